// Requests to web servers. Replies arrive in a later frame.
#ifndef ENGINE_STORE_WEB_H
#define ENGINE_STORE_WEB_H

#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/sequence.h"

namespace engine {

struct WebRequest {
  std::string url;                                           // https only; pass texts that you insert through ForUrl
  std::vector<std::pair<std::string, std::string>> headers;  // sent in this order
  std::optional<std::string> body;                           // with a body it is a POST request, else a GET request
  Seconds timeout{};                                         // 0: no limit
  size_t mostBytes = 4 << 20;                                // the request fails if the reply is longer
};

struct WebReply {
  int status = 0;     // HTTP status, such as 200; 0: no server answered
  std::string error;  // "" if the request was successful
  std::string body;   // text or bytes, even if the status is an error; empty if the transfer was interrupted
};

std::string ForUrl(std::string_view text);  // escapes a text for use in a URL: "a/b c" becomes "a%2Fb%20c"

class Web {
 public:
  virtual ~Web() = default;
  virtual void Send(WebRequest, Callback<const WebReply&>) = 0;
  virtual bool IsOnline() const { return true; }  // the device is connected to a network; a server may still not answer
  virtual void Open(const std::string& url) = 0;  // opens a web page or an e-mail ("mailto:") in another program
};

// Sends nothing, and returns the replies that a test has prepared. Requests without a prepared reply fail in the next
// frame.
class ScriptedWeb : public Web {
 public:
  void Send(WebRequest, Callback<const WebReply&>) override;
  bool IsOnline() const override { return isOnline; }
  void Open(const std::string& url) override { opened.push_back(url); }

  // Parts of URLs, and the replies to them; the first match is returned
  std::vector<std::pair<std::string, WebReply>> replies;
  std::vector<WebRequest> requests;  // all requests so far
  std::vector<std::string> opened;
  bool isOnline = true;
};

// Sends real requests, but only to the hosts passed to the constructor.
class HostedWeb : public Web {
 public:
  // Checks the servers' certificates against those in `trustedFile` or, if that is empty, against the system's.
  explicit HostedWeb(std::vector<std::string> hosts, std::string trustedFile = "");
  ~HostedWeb() override;  // aborts running requests
  bool Knows(const std::string& url) const;
  void Send(WebRequest, Callback<const WebReply&>) override;
  bool IsOnline() const override;
  void Open(const std::string& url) override;

 private:
  std::vector<std::string> hosts_;
  std::string trustedFile_;
  std::atomic<bool> isEnding_ = false;
};

// The Web that the game uses. Until UseWeb is called, all requests fail.
Web& TheWeb();
void UseWeb(std::unique_ptr<Web>);
Answer<WebReply> AskWeb(const Component* asker, WebRequest);  // co_await AskWeb(this, {.url = address})

}  // namespace engine
#endif
