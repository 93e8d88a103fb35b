#include "engine/store/web.h"

#include <SDL2/SDL_misc.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <memory>

#include "engine/inside.h"
#include "engine/run/posted.h"
#include "engine/run/process.h"

namespace engine {

namespace {

const WebReply noHost = {.error = "Unknown host"};
std::unique_ptr<Web> web = std::make_unique<ScriptedWeb>();

struct Download {
  std::string& body;
  size_t mostBytes;
};

size_t Receive(char* bytes, size_t, size_t size, void* to) {
  auto& [body, mostBytes] = *static_cast<Download*>(to);
  if (size > mostBytes - body.size()) return 0;  // aborts the download
  body.append(bytes, size);
  return size;
}

int IsToEnd(void* isEnding, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  return *static_cast<const std::atomic<bool>*>(isEnding);
}

std::string HostOf(const std::string& url) {
  std::unique_ptr<CURLU, decltype([](CURLU* url) { curl_url_cleanup(url); })> parts(curl_url());
  char* host = nullptr;
  bool isRight = url.starts_with("https://") && curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) == CURLUE_OK &&
                 curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) == CURLUE_OK;
  std::string text = isRight ? host : "";
  curl_free(host);
  return text;
}

WebReply Ask(const WebRequest& request, const std::string& trustedFile, const std::atomic<bool>& isEnding) {
  WebReply reply;
  Download download{reply.body, request.mostBytes};
  std::unique_ptr<CURL, decltype([](CURL* asked) { curl_easy_cleanup(asked); })> curl(curl_easy_init());
  curl_slist* headers = nullptr;
  for (const auto& [name, value] : request.headers) headers = curl_slist_append(headers, (name + ": " + value).c_str());
  std::unique_ptr<curl_slist, decltype([](curl_slist* all) { curl_slist_free_all(all); })> keptHeaders(headers);

  curl_easy_setopt(curl.get(), CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "https");
  curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, long(request.timeout.count() * 1000));
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Receive);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &download);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, IsToEnd);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &isEnding);
  curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
  if (!trustedFile.empty()) {
    curl_easy_setopt(curl.get(), CURLOPT_CAINFO, trustedFile.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_CAPATH, nullptr);
  }
  if (request.body) {
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body->size()));
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, request.body->c_str());
  }
  CURLcode result = curl_easy_perform(curl.get());
  long status = 0;
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
  reply.status = int(status);
  if (result != CURLE_OK) return {.status = reply.status, .error = curl_easy_strerror(result)};
  if (status >= 300) reply.error = "The server answered " + std::to_string(status);
  return reply;
}

void ReplyOnNextFrame(const Callback<const WebReply&>& callback, WebReply reply) {
  inside::Delay({}, true, [callback, reply = std::move(reply)] { callback(reply); });
}

}  // namespace

std::string ForUrl(std::string_view text) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  constexpr char digits[] = "0123456789ABCDEF";
  std::string url;
  for (unsigned char c : text) {
    if (plain.find(char(c)) != plain.npos) url += char(c);
    else url += {'%', digits[c >> 4], digits[c & 15]};
  }
  return url;
}

void ScriptedWeb::Send(WebRequest request, Callback<const WebReply&> callback) {
  auto isMeant = [&](const auto& scripted) { return request.url.find(scripted.first) != std::string::npos; };
  auto found = std::ranges::find_if(replies, isMeant);
  ReplyOnNextFrame(callback, found == replies.end() ? noHost : found->second);
  requests.push_back(std::move(request));
}

HostedWeb::HostedWeb(std::vector<std::string> hosts, std::string trustedFile)
    : hosts_(std::move(hosts)), trustedFile_(std::move(trustedFile)) {
  curl_global_init(CURL_GLOBAL_DEFAULT);
}

HostedWeb::~HostedWeb() {
  isEnding_ = true;
  FinishBackgroundWork();
}

bool HostedWeb::Knows(const std::string& url) const { return std::ranges::find(hosts_, HostOf(url)) != hosts_.end(); }

bool HostedWeb::IsOnline() const {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;
  bool isOnline = false;
  for (ifaddrs* one = all; one; one = one->ifa_next) {
    bool isOfNetwork = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    isOnline |= isOfNetwork && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(all);
  return isOnline;
}

void HostedWeb::Open(const std::string& url) {
  if (SDL_OpenURL(url.c_str()) != 0)
    LogWarning("No program here opens links that begin with " + url.substr(0, url.find(':')));
}

void HostedWeb::Send(WebRequest request, Callback<const WebReply&> callback) {
  if (!Knows(request.url)) return ReplyOnNextFrame(callback, noHost);
  for (const auto& [name, value] : request.headers)
    if ((name + value).find_first_of("\r\n") != std::string::npos)
      return ReplyOnNextFrame(callback, {.error = "A header has a line break in it"});
  auto reply = std::make_shared<WebReply>();
  InBackground([this, reply, request = std::move(request)] { *reply = Ask(request, trustedFile_, isEnding_); },
               [reply, callback] { callback(*reply); });
}

Web& TheWeb() { return *web; }
void UseWeb(std::unique_ptr<Web> another) { web = std::move(another); }

Answer<WebReply> AskWeb(const Component* asker, WebRequest request) {
  auto later = std::make_shared<PendingAnswer<WebReply>>();
  TheWeb().Send(std::move(request), {asker, [later](const WebReply& reply) { later->Give(reply); }});
  return later->Ask();
}

}  // namespace engine
