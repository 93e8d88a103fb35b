#include "engine/store/web.h"

#include <SDL_misc.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <memory>

#include "engine/run/posted.h"
#include "engine/run/process.h"

namespace engine {

namespace {

const WebReply noHost = {.error = "There is no such host"};
std::unique_ptr<Web> web = std::make_unique<ScriptedWeb>();

size_t Receive(char* bytes, size_t, size_t size, void* to) {
  static_cast<std::string*>(to)->append(bytes, size);
  return size;
}

std::string HostOf(const std::string& url) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
  char* host = nullptr;
  bool isRight = url.starts_with("https://") && curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) == CURLUE_OK &&
                 curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) == CURLUE_OK;
  std::string text = isRight ? host : "";
  curl_free(host);
  return text;
}

WebReply Ask(const WebRequest& request) {
  WebReply reply;
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
  curl_slist* headers = nullptr;
  for (const auto& [name, value] : request.headers) headers = curl_slist_append(headers, (name + ": " + value).c_str());
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> keptHeaders(headers, curl_slist_free_all);

  curl_easy_setopt(curl.get(), CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "https");
  curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, long(request.timeout.count() * 1000));
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Receive);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &reply.body);
  if (request.body) {
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body->size()));
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, request.body->c_str());
  }
  CURLcode result = curl_easy_perform(curl.get());
  long status = 0;
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
  reply.status = int(status);
  if (result != CURLE_OK) reply.error = curl_easy_strerror(result);
  else if (status >= 300) reply.error = "The server answered " + std::to_string(status);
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

HostedWeb::HostedWeb(std::vector<std::string> hosts) : hosts_(std::move(hosts)) {
  curl_global_init(CURL_GLOBAL_DEFAULT);
}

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
  if (SDL_OpenURL(url.c_str()) != 0) LogWarning("Nothing here opens " + url.substr(0, url.find(':')));
}

void HostedWeb::Send(WebRequest request, Callback<const WebReply&> callback) {
  if (std::ranges::find(hosts_, HostOf(request.url)) == hosts_.end()) return ReplyOnNextFrame(callback, noHost);
  for (const auto& [name, value] : request.headers)
    if ((name + value).find_first_of("\r\n") != std::string::npos)
      return ReplyOnNextFrame(callback, {.error = "A header has a line break in it"});
  auto reply = std::make_shared<WebReply>();
  InBackground([reply, request = std::move(request)] { *reply = Ask(request); },
               [reply, callback] { callback(*reply); });
}

Web& TheWeb() { return *web; }
void UseWeb(std::unique_ptr<Web> another) { web = std::move(another); }

}  // namespace engine
