/*
 * Translates between JSON payloads and the service's encrypted messages, without sending anything
 * itself. MakeRequest() encrypts a payload, encodes it as Base64 and wraps it as "data"; the
 * caller adds the URL. ReadReply() undoes these steps and turns each failure into an Outcome.
 */
#include "services/user_connection.h"

#include <utility>

#include "data/game_setup.h"
#include "data/version.h"
#include "engine/store/cipher.h"
#include "engine/time.h"
#include "services/user_service.h"

namespace QZUserService::Editor {

namespace {

constexpr char platform[] = "android";
constexpr size_t mostBytes = 1 << 20;  // limit for replies; the complete remote config takes a few thousand bytes

std::vector<std::pair<std::string, std::string>> GetHeaders(const std::string& encryptBody) {
  const std::string &bundle = GameSetup::appConfig().ApplicationIdentifier, version(appVersion);
  const std::string timestamp = std::to_string(UnixMilliseconds());
  // Built from the very values sent as headers and from the encoded body, so the timestamp is read
  // once and neither may change afterwards.
  const std::string signedText =
      std::string("request_") + platform + "_" + bundle + "_" + version + "_" + timestamp + "_" + encryptBody;
  return {{"Platform", platform},
          {"Bundle-Id", bundle},
          {"Client-Version", version},
          {"Timestamp", timestamp},
          {"App-Name", std::string(productName)},
          {"Sdk-Version", QZUserServiceSDK::VERSION},
          {"Request-Id", ToBase64(Md5(signedText))},
          {"Content-Type", "application/json"}};
}

std::string TextIn(const Json& object, std::string_view name) {
  const Json* member = object.Find(name);
  return member && member->Text() ? *member->Text() : "";
}

// Returns nothing if the code is missing or isn't an int, which ReadReply() treats as an
// unreadable reply.
std::optional<int> CodeIn(const Json& object) {
  const Json* member = object.Find("code");
  int code = 0;
  return member && FromJson(*member, code) ? std::optional(code) : std::nullopt;
}

Outcome Failure(std::string text) { return {.code = QZUserServiceCode::SDK_INTERNAL_ERROR, .text = std::move(text)}; }

}  // namespace

std::optional<Json> ParseObject(std::string_view text) {
  std::string message;
  std::optional<Json> json = Json::Parse(text, "user service", message);
  return json && json->IsObject() ? json : std::nullopt;
}

std::optional<WebRequest> MakeRequest(const Json& payload) {
  const QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  std::optional<std::string> enciphered = Encrypt(payload.ToText(), config.UserServiceKey);
  if (!enciphered) return std::nullopt;
  // The hash covers this Base64 text, not the raw bytes, so the headers and the body must share
  // it.
  const std::string data = ToBase64(*enciphered);
  Json body;
  body["data"] = data;
  return WebRequest{
      .headers = GetHeaders(data), .body = body.ToText(), .timeout = config.UserServiceTimeout, .mostBytes = mostBytes};
}

Outcome ReadReply(const WebReply& reply) {
  if (reply.body.empty()) return Failure("empty response");
  const std::optional<Json> json = ParseObject(reply.body);
  const std::optional<int> code = json ? CodeIn(*json) : std::nullopt;
  if (!code) return Failure("unreadable response");
  // A transport error with a readable body keeps the service's code and message. Even code 200 is
  // then a failure, since isSuccess stays false.
  if (!reply.error.empty() || code != QZUserServiceCode::SUCCESS)
    return {.code = *code, .text = TextIn(*json, "message"), .isQuoted = true};
  // Reverses MakeRequest(): first Base64, then the cipher. If either step fails, the reply is
  // unreadable.
  const std::optional<std::string> bytes = FromBase64(TextIn(*json, "data"));
  const std::optional<std::string> text = bytes ? Decrypt(*bytes, GameSetup::appConfig().UserServiceKey) : std::nullopt;
  return text ? Outcome{.isSuccess = true, .text = *text} : Failure("unreadable response");
}

}  // namespace QZUserService::Editor
