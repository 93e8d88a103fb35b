// For tests: a local HTTPS server that answers like the user service and the content server. It doesn't use the game's
// encryption and JSON code, as it would then make the same mistakes.
#ifndef GAME_USER_SERVER_TEST_H
#define GAME_USER_SERVER_TEST_H

#include <httplib.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <future>
#include <map>
#include <mutex>
#include <regex>
#include <thread>

namespace test_server {

using Bytes = std::vector<unsigned char>;
constexpr char serviceKey[] = "a key for a test";

inline std::string Base64(const Bytes& bytes) {
  Bytes text(bytes.size() * 2 + 8);
  return {text.begin(), text.begin() + EVP_EncodeBlock(text.data(), bytes.data(), int(bytes.size()))};
}

inline Bytes Aes(const Bytes& bytes, const char* key, bool enciphers) {
  EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
  Bytes result(bytes.size() + 16);
  int size = 0, last = 0;
  EVP_CipherInit(cipher, EVP_aes_128_ecb(), reinterpret_cast<const unsigned char*>(key), nullptr, enciphers);
  EVP_CipherUpdate(cipher, result.data(), &size, bytes.data(), int(bytes.size()));
  EVP_CipherFinal(cipher, result.data() + size, &last);
  EVP_CIPHER_CTX_free(cipher);
  result.resize(size + last);
  return result;
}

inline std::string Sealed(const std::string& text, const char* key = serviceKey) {
  return R"({"code": 200, "trace": [1], "data": ")" + Base64(Aes({text.begin(), text.end()}, key, true)) + "\"}";
}

inline std::string Opened(const std::string& data) {
  Bytes text(data.begin(), data.end()), bytes(data.size());
  bytes.resize(std::max(0, EVP_DecodeBlock(bytes.data(), text.data(), int(text.size()))) / 16 * 16);
  bytes = Aes(bytes, serviceKey, false);
  return {bytes.begin(), bytes.end()};
}

inline std::string RequestId(const httplib::Request& request, const std::string& data) {
  std::string text = "request", hex;
  for (const char* name : {"Platform", "Bundle-Id", "Client-Version", "Timestamp"})
    text += "_" + request.get_header_value(name);
  text += "_" + data;
  unsigned char digest[16];
  EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_md5(), nullptr);
  for (unsigned char byte : digest) hex += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
  return Base64({hex.begin(), hex.end()});
}

// A self-signed certificate
struct Certificate {
  explicit Certificate(const char* names) {
    X509_set_version(x509, X509_VERSION_3);
    X509_gmtime_adj(X509_getm_notBefore(x509), -86400);
    X509_gmtime_adj(X509_getm_notAfter(x509), 86400);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "O", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("A test"), -1, -1, 0);
    X509_set_issuer_name(x509, X509_get_subject_name(x509));
    X509_set_pubkey(x509, key);
    X509_EXTENSION* hosts = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, names);
    X509_add_ext(x509, hosts, -1);
    X509_EXTENSION_free(hosts);
    X509_sign(x509, key, EVP_sha256());
  }
  Certificate(const Certificate&) = delete;
  ~Certificate() {
    X509_free(x509);
    EVP_PKEY_free(key);
  }
  void WriteTo(const std::string& path) const {
    BIO* file = BIO_new_file(path.c_str(), "w");
    PEM_write_bio_X509(file, x509);
    BIO_free(file);
  }

  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* x509 = X509_new();
};

// Listens on localhost. Hosts with a prefix, such as "api.localhost", always lead to this machine, too.
class Server {
 public:
  using Handler = std::function<void(httplib::Response&)>;
  struct Heard {
    httplib::Request request;
    std::string payload;
  };
  struct State {
    std::map<std::string, std::string> users;  // JSON records, by user id
    std::string switches = "{}";
    std::map<std::string, std::string> files;  // contents, by path
    // Handlers that replace the usual answers, by the first part of the path after "user/"
    std::map<std::string, Handler> instead;
    std::vector<Heard> heard;  // requests to the user service
    int signUps = 0;
  };

  Server() {
    https_.Post("/user-api/v2/user/([^/]+)(?:/(.+))?", [this](auto& request, auto& reply) { Serve(request, reply); });
    https_.Get(".*", [this](const httplib::Request& request, httplib::Response& reply) {
      std::lock_guard lock(mutex_);
      if (state_.files.contains(request.path)) reply.set_content(state_.files[request.path], "application/json");
      else reply.status = 404;
    });
    constexpr time_t forEver = 3600;  // no time-outs, even on a busy machine
    https_.set_read_timeout(forEver).set_write_timeout(forEver).set_keep_alive_timeout(forEver);
    port_ = https_.bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { https_.listen_after_bind(); });
    while (!https_.is_running()) std::this_thread::yield();
  }
  ~Server() { Stop(); }

  void Stop() {
    if (!thread_.joinable()) return;
    ending_.set_value();
    https_.stop();
    thread_.join();
  }
  std::string Domain() const { return "localhost:" + std::to_string(port_); }
  void KeepSilent() const { hasEnded_.wait(); }  // call this in a handler to leave a request unanswered

  // Access to the server's state, which is locked during the expression: server->users.clear();
  auto operator->() {
    struct Locked {
      std::unique_lock<std::mutex> lock;
      State* state;
      State* operator->() const { return state; }
    };
    return Locked{std::unique_lock(mutex_), &state_};
  }

  const Certificate certificate{"DNS:api.localhost,DNS:dev-api.localhost,DNS:content.localhost"};

 private:
  void Serve(const httplib::Request& request, httplib::Response& reply) {
    std::smatch data;
    if (!std::regex_match(request.body, data, std::regex(R"re(\{"data":"([A-Za-z0-9+/=]+)"\})re")) ||
        request.get_header_value("Request-Id") != RequestId(request, data[1])) {
      reply.status = 400;
      return reply.set_content(R"({"code": 400, "message": "forged"})", "application/json");
    }
    const std::string step = request.matches[1], payload = Opened(data[1]);
    std::unique_lock lock(mutex_);
    state_.heard.push_back({request, payload});
    if (!state_.instead.contains(step))
      return reply.set_content(Answer(step, request.matches[2], payload), "application/json");
    const Handler handler = state_.instead[step];
    lock.unlock();
    handler(reply);
  }

  std::string Answer(const std::string& step, std::string id, const std::string& payload) {
    if (step == "sign-in") {
      id = "user" + std::to_string(++state_.signUps);
      state_.users[id] = R"({"user_id":")" + id + "\"}";
    } else if (step != "login") {
      id = step;
      if (state_.users.contains(id)) state_.users[id] = R"({"user_id":")" + id + "\"," + payload.substr(1);
    }
    if (!state_.users.contains(id)) return R"({"code": 20000, "message": "who is )" + id + "?\"}";
    return Sealed(R"({"user":)" + state_.users[id] + R"(,"utc_time":1800000000,"remote_config":{"switchers_config":)" +
                  state_.switches + "}}");
  }

  httplib::SSLServer https_{certificate.x509, certificate.key};
  int port_ = 0;
  std::thread thread_;
  std::promise<void> ending_;
  const std::shared_future<void> hasEnded_ = ending_.get_future();
  std::mutex mutex_;
  State state_;
};

}  // namespace test_server
#endif
