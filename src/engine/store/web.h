// Requests to servers. Replies come on a later frame.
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
  std::string url;                                           // https only; other texts in it go through ForUrl
  std::vector<std::pair<std::string, std::string>> headers;  // are sent in this order
  std::optional<std::string> body;                           // with one it is a POST, else a GET
  Seconds timeout{};                                         // 0: none
  size_t mostBytes = 4 << 20;                                // a longer reply is an error
};

struct WebReply {
  int status = 0;     // 200; 0: no server answered
  std::string error;  // "": all went well
  std::string body;   // text or bytes, also with a bad status; nothing of a reply that broke off
};

std::string ForUrl(std::string_view text);  // "a/b c" as one part of a path: "a%2Fb%20c"

class Web {
 public:
  virtual ~Web() = default;
  virtual void Send(WebRequest, Callback<const WebReply&>) = 0;
  virtual bool IsOnline() const { return true; }  // the device has a network; a server may still not answer
  virtual void Open(const std::string& url) = 0;  // in another program: a page, or a letter ("mailto:")
};

// Knows no server but those that a test sets up: all else fails on the next frame.
class ScriptedWeb : public Web {
 public:
  void Send(WebRequest, Callback<const WebReply&>) override;
  bool IsOnline() const override { return isOnline; }
  void Open(const std::string& url) override { opened.push_back(url); }

  std::vector<std::pair<std::string, WebReply>> replies;  // the first whose text is part of the address
  std::vector<WebRequest> requests;                       // all that were sent
  std::vector<std::string> opened;
  bool isOnline = true;
};

// The real one. It talks to the hosts that the build names, and to no other.
class HostedWeb : public Web {
 public:
  // Their certificates are checked against those in a file, or else against the system's.
  explicit HostedWeb(std::vector<std::string> hosts, std::string trustedFile = "");
  ~HostedWeb() override;  // breaks off what is on its way
  bool Knows(const std::string& url) const;
  void Send(WebRequest, Callback<const WebReply&>) override;
  bool IsOnline() const override;
  void Open(const std::string& url) override;

 private:
  std::vector<std::string> hosts_;
  std::string trustedFile_;
  std::atomic<bool> isEnding_ = false;
};

// The one that the game asks. Until another is named, it knows no server.
Web& TheWeb();
void UseWeb(std::unique_ptr<Web>);
Answer<WebReply> AskWeb(const Component* asker, WebRequest);  // co_await AskWeb(this, {.url = address})

}  // namespace engine
#endif
