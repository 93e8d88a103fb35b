/*
 * Implements the user service over HTTPS, with the saved game settings as its only store of player
 * data. A public call picks an address and a payload, and ConnectionMananger::Request() sends
 * them, decodes the reply and saves the user and the remote config from it. The getters read these
 * saved values back, so they change only after a reply has been saved, the id has been synced or
 * the user forgotten. The saved id also steers the calls: without a usable one, Login() signs up
 * and UpdateUserInfo() sends nothing.
 */
#include "services/user_client.h"

#include "data/engine_setting.h"
#include "data/game_setup.h"
#include "data/version.h"
#include "foundation/str.h"
#include "services/user_connection.h"

namespace QZUserService::Editor {

using namespace QZUserServiceCode;

namespace {

// The key under which QZUserServiceSDK looks for an earlier id, so such an id is found here
// without being copied.
constexpr const char* kUserIdPlayserPrefs = QZUserServiceSDK::kV1UserIdPlayserPrefs;
// Holds an id that the servers didn't know, from ForgetUser() until the sign-up that replaces it
// succeeds.
constexpr char kOriginalUserIdPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.original_user_id";
constexpr char kUserInfoPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.user_info";
constexpr char kUserEnvPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.user_env";
constexpr char kUserBeforeLoginPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.before_login_user_info";

// ---- Saved data

constexpr char signUpStep[] = "sign-in";

// The id becomes a segment of a URL path, where "." and "..", even encoded, or the name of the sign-up step would lead
// to another address.
bool IsUserId(const std::string& id) {
  // In bytes, and inclusive: an id of 256 bytes passes, one of 257 doesn't.
  constexpr size_t longest = 256;
  return !Str::IsBlank(id) && id != "." && id != ".." && id != signUpStep && id.size() <= longest;
}

// Treats a member that is null like a missing one, so "user": null in a reply leaves the saved
// user alone.
const Json* Said(const Json& object, std::string_view name) {
  const Json* member = object.Find(name);
  return member && !member->IsNull() ? member : nullptr;
}

// Accepts text or a whole number: 42 becomes "42". Anything else gives an empty id, which
// IsUserId() refuses.
std::string IdOf(const Json& user) {
  const Json* id = Said(user, "user_id");
  return id && id->Text() ? *id->Text() : id && id->Int() ? std::to_string(*id->Int()) : "";
}

// Saves the whole reply, or nothing if any part of it is invalid.
bool SaveUserData(const std::string& result) {
  const std::optional<Json> json = ParseObject(result);
  if (!json) return false;
  // Both parts are checked before the first write, so a bad config can't leave a new user beside
  // the old config. A part that is absent is valid and keeps its saved value.
  const Json *user = Said(*json, "user"), *config = Said(*json, "remote_config");
  if ((user && !IsUserId(IdOf(*user))) || (config && !config->IsObject())) return false;
  if (user) {
    EngineSetting::SetString(kUserIdPlayserPrefs, IdOf(*user));
    EngineSetting::SetString(kUserInfoPlayserPrefs, user->ToText());
  }
  if (config) EngineSetting::SetString(kUserEnvPlayserPrefs, config->ToText());
  EngineSetting::Save();
  return true;
}

// Once the id is gone, the next Login() goes straight to sign-up, even if the sign-up that follows
// this call fails.
void ForgetUser(const std::string& userId) {
  EngineSetting::SetString(kOriginalUserIdPlayserPrefs, userId);
  for (const char* key : {kUserIdPlayserPrefs, kUserInfoPlayserPrefs, kUserEnvPlayserPrefs}) EngineSetting::Remove(key);
  EngineSetting::Save();
}

// Merges with what was kept before, and newer values win: {"a":1,"b":2} followed by {"b":3} gives
// {"a":1,"b":3}. Kept text that can't be parsed counts as empty.
void KeepForLater(const Json& userInfo) {
  Json kept = ParseObject(EngineSetting::GetString(kUserBeforeLoginPlayserPrefs)).value_or(Json::Object());
  for (const auto& [name, value] : userInfo.AllMembers()) kept[name] = value;
  EngineSetting::SetString(kUserBeforeLoginPlayserPrefs, kept.ToText());
  EngineSetting::Save();
}

// ---- Requests

Reply AsReply(const Outcome& outcome) {
  // USER_NOT_FOUND is the one service code that passes through, because Login() acts on it.
  // Another code, say 500, becomes SDK_INTERNAL_ERROR, but its text is kept.
  return {outcome.isSuccess                ? SUCCESS
          : outcome.code == USER_NOT_FOUND ? USER_NOT_FOUND
                                           : SDK_INTERNAL_ERROR,
          outcome.text};
}

// The coroutines take their arguments by value, so that these outlive the caller's temporaries
// while a request is pending.
class ConnectionMananger : public Singleton<ConnectionMananger> {
 public:
  using Prepared = std::optional<WebRequest>;

  Answer<Reply> SignUp(std::string endpoints, Prepared request) {
    Reply reply = co_await Request("signup", endpoints + signUpStep, request);
    // A caller of Login() or SignUp() thus never receives USER_NOT_FOUND from a sign-up.
    if (reply.code != SUCCESS) reply.code = SDK_INTERNAL_ERROR;
    co_return reply;
  }

  Answer<Reply> Login(std::string endpoints, std::string userId, Prepared request) {
    Reply reply = co_await Request("login", endpoints + "login/" + ForUrl(userId), request);
    // Other failures, such as a lost connection, must leave the saved id in place, or the player
    // would lose the account.
    if (reply.code != USER_NOT_FOUND) co_return reply;
    ForgetUser(userId);
    // Request() sets the URL on its own copy, so the same prepared request can be sent again to
    // another address.
    reply = co_await SignUp(endpoints, request);
    if (reply.code != SUCCESS) co_return reply;
    EngineSetting::Remove(kOriginalUserIdPlayserPrefs);
    co_return Reply{USER_FORCE_SIGNUP, reply.text};
  }

  // Logs our own error messages, but no texts from the servers: these may contain the player's id, which is enough to
  // log in.
  Answer<Reply> Request(std::string operation, std::string endpoint, Prepared request) {
    // This outcome stands if MakeRequest() returned nothing; then nothing is sent.
    Outcome outcome{.code = SDK_INTERNAL_ERROR, .text = "service key is invalid."};
    if (request) {
      request->url = endpoint;
      outcome = ReadReply(co_await AskWeb(this, *request));
    }
    // SUCCESS therefore implies that the reply's user and config, if present, have been saved.
    if (outcome.isSuccess && !SaveUserData(outcome.text))
      outcome = {.code = SDK_INTERNAL_ERROR, .text = "unreadable user data"};
    // After a success this contains the decrypted reply, so it may be used only in the failure
    // branch below.
    const std::string why = outcome.isQuoted ? "" : ": " + outcome.text;
    Log(operation + (outcome.isSuccess ? " succeed" : " failed " + std::to_string(outcome.code) + why));
    co_return AsReply(outcome);
  }

  // Gives refusals the same awaitable form as real requests, without contacting the servers.
  Answer<Reply> Refuse(int code, std::string text) { co_return Reply{code, text}; }
};

Ref<ConnectionMananger> Connection() { return ConnectionMananger::Instance(); }

}  // namespace

std::string QZUserServiceSDKEditor::Address(const std::string& baseUrlString, bool isTestMode) {
  const QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  return "https://" + (isTestMode ? config.UserServiceDevelopPrefix : config.UserServiceProductPrefix) + baseUrlString;
}

// Ends with a slash because callers append an id or a step directly.
std::string QZUserServiceSDKEditor::Endpoints() const {
  return Address(baseUrlString_, isTestMode) + "/user-api/v2/user/";
}

Json QZUserServiceSDKEditor::DevicePayload() const {
  Json payload;
  payload["user_service_sdk_version"] = QZUserServiceSDK::VERSION;
  payload["bundle_id"] = GameSetup::appConfig().ApplicationIdentifier;
  payload["app_version"] = appVersion;
  payload["app_name"] = productName;
  payload["customer_user_id"] = customerUserId_;
  payload["appsflyer_device_id"] = appsflyerDeviceId_;
  // Independent of isTestMode, which selects the servers' address.
  payload["force_define_env"] = forceDefineEnv_ == QZForceDefineEnv::Debug ? "debug" : "prod";
  return payload;
}

// A saved id that IsUserId() refuses counts as none, and the device signs up again.
Answer<Reply> QZUserServiceSDKEditor::Login() {
  if (!IsUserId(GetUserId())) return Connection()->SignUp(Endpoints(), MakeRequest(DevicePayload()));
  return Connection()->Login(Endpoints(), GetUserId(), MakeRequest(DevicePayload()));
}

Answer<Reply> QZUserServiceSDKEditor::SetUserId(std::string userId) {
  if (!IsUserId(userId)) return Connection()->Refuse(PARAMS_INVALID, "user id is invalid.");
  // The saved id isn't touched here; it changes when the reply names a user.
  return Connection()->Request("set user id", Endpoints() + ForUrl(userId), MakeRequest(DevicePayload()));
}

Answer<Reply> QZUserServiceSDKEditor::UpdateUserInfo(std::string userInfo) {
  const std::optional<Json> info = ParseObject(userInfo);
  if (!info) return Connection()->Refuse(PARAMS_INVALID, "user info is not json.");
  // Checked after parsing, so only a valid JSON object is ever kept for later.
  if (IsUserId(GetUserId()))
    return Connection()->Request("set user info", Endpoints() + ForUrl(GetUserId()), MakeRequest(*info));
  KeepForLater(*info);
  Log("user not login.");
  return Connection()->Refuse(USER_NOT_LOGIN, "user not login.");
}

void QZUserServiceSDKEditor::SyncUserId(std::string userId) {
  if (!IsUserId(userId)) return;
  EngineSetting::SetString(kUserIdPlayserPrefs, userId);
  EngineSetting::Save();
}

std::string QZUserServiceSDKEditor::GetUserId() { return EngineSetting::GetString(kUserIdPlayserPrefs); }
// Before a reply has been saved, callers still get an empty JSON object that they can parse.
std::string QZUserServiceSDKEditor::GetUserInfo() { return EngineSetting::GetString(kUserInfoPlayserPrefs, "{}"); }
std::string QZUserServiceSDKEditor::GetOnlineParams() { return EngineSetting::GetString(kUserEnvPlayserPrefs, "{}"); }

}  // namespace QZUserService::Editor
