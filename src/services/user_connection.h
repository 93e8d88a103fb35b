// Requests to the user service: encrypted in both directions, with the headers that the servers check.
#ifndef SERVICES_USER_CONNECTION_H
#define SERVICES_USER_CONNECTION_H

#include "engine/engine.h"
#include "engine/store/json.h"
#include "engine/store/web.h"

namespace QZUserService::Editor {

struct Outcome {
  bool isSuccess = false;
  int code = 0;           // the service's error code, or -1 if it gave none
  std::string text;       // the decrypted reply, or an error message
  bool isQuoted = false;  // the error message comes from the service
};

// Returns a request without a URL, or nothing if this build has no 16-character key.
std::optional<WebRequest> MakeRequest(const Json& payload);
Outcome ReadReply(const WebReply&);

std::optional<Json> ParseObject(std::string_view text);  // returns nothing if the text isn't a JSON object

}  // namespace QZUserService::Editor
#endif
