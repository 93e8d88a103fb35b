#include "services/user_service.h"

#include "data/engine_setting.h"
#include "data/version.h"
#include "engine/store/json.h"
#include "engine/time.h"
#include "foundation/str.h"

namespace QZUserService {

// Sets onlineVersion to a newer version than this build. Otherwise the game would assume that a store is still
// reviewing the build.
Answer<Reply> IQZUserServiceSDK::Login() {
  Json reply = Json::Object();
  reply["user"]["user_id"] = "player";
  reply["remote_config"]["switchers_config"]["onlineVersion"] = std::string(appVersion) + ".1";
  reply["utc_time"] = UnixSeconds();
  return AnswerNextFrame<Reply>({QZUserServiceCode::SUCCESS, reply.ToText()});
}

QZUserServiceSDK::QZUserServiceSDK() {
  IQZUserServiceSDK& service = The<IQZUserServiceSDK>();
  const std::string earlier = EngineSetting::GetString(kV1UserIdPlayserPrefs);
  if (Str::IsBlank(service.GetUserId()) && !Str::IsBlank(earlier)) service.SyncUserId(earlier);
}

}  // namespace QZUserService
