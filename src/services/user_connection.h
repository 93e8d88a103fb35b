// One request to the user service, as it travels: enciphered both ways, with the headers that the servers check.
#ifndef SERVICES_USER_CONNECTION_H
#define SERVICES_USER_CONNECTION_H

#include "engine/engine.h"
#include "engine/store/json.h"
#include "engine/store/web.h"

namespace QZUserService::Editor {

struct Outcome {
  bool isSuccess = false;
  int code = 0;           // of a failure: the service's own, or -1 if it hasn't said one
  std::string text;       // deciphered; or what went wrong
  bool isQuoted = false;  // the service has said that
};

// Without its address. Nothing: this build has no key of 16 characters.
std::optional<WebRequest> MakeRequest(const Json& payload);
Outcome ReadReply(const WebReply&);

std::optional<Json> ParseObject(std::string_view text);  // nothing unless it is a JSON object

}  // namespace QZUserService::Editor
#endif
