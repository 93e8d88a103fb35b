#include "services/outside.h"

#include "data/version.h"
#include "engine/store/files.h"
#include "engine/store/json.h"
#include "engine/time.h"

Answer<bool> Gallery::Save(std::string album, std::string name, std::string picture) {
  return AnswerNextFrame(DataFolder().Write(album + "/" + name, picture));
}

// Players have a later version than this one: so this one isn't a version that a store still has to review.
Answer<UserService::Reply> UserService::Login(Question) {
  Json reply = Json::Object();
  reply["user"]["user_id"] = "player";
  reply["remote_config"]["switchers_config"]["onlineVersion"] = std::string(appVersion) + ".1";
  reply["utc_time"] = UnixSeconds();
  return AnswerNextFrame<Reply>({.code = 200, .text = reply.ToText()});
}
