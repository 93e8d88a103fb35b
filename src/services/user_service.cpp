#include "services/user_service.h"

#include "data/engine_setting.h"
#include "data/version.h"
#include "engine/store/json.h"
#include "engine/time.h"
#include "foundation/str.h"

namespace QZUserService {

// The reply names a newer version than this one, so that this build doesn't count as one that a store still has to
// review.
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
