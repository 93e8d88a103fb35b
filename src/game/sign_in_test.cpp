// Signing in to a real HTTPS server, and what the game's start does after invalid answers.
#include "data/release_mode_tool.h"
#include "data/version.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "engine/store/web.h"
#include "game/start_test.h"
#include "game/user_server_test.h"
#include "services/user_client.h"
#include "services/user_info_cache.h"

namespace {

using namespace QZUserService;
using test_server::Sealed, test_server::Server;

const std::string api = "/user-api/v2/user/";

std::string Key(const char* name) { return std::string("com.quazel.sdk.userservice.engineplugin.editor.") + name; }
std::string Stored(const char* name) { return EngineSetting::GetString(Key(name), "none"); }

Server::Handler Says(std::string body, int status = 200) {
  return [=](httplib::Response& reply) {
    reply.status = status;
    reply.set_content(body, "application/json");
  };
}

// Sends the whole text, but has announced one more byte.
Server::Handler BreaksOff(std::string body) {
  return [=](httplib::Response& reply) {
    reply.set_content_provider(body.size() + 1, "application/json", [=](size_t, size_t, httplib::DataSink& sink) {
      sink.write(body.data(), body.size());
      return false;
    });
  };
}

struct Asker : Component {
  Sequence Take(Answer<Reply> answer) { reply = co_await answer; }
  std::optional<Reply> reply;
};

class SignInTest : public StartTest {
 protected:
  SignInTest() {
    setenv("no_proxy", "*", 1);
    std::filesystem::create_directories(path);
    config.TrustedCertificates = path + "/trusted.pem";
    server.certificate.WriteTo(config.TrustedCertificates);
    config.Hosts = {"api.localhost", "dev-api.localhost", "content.localhost", "other.localhost"};
    config.Base_Url = server.Domain();
    config.UserServiceKey = test_server::serviceKey;
    config.UserServiceTimeout = 0s;
    online = GameSetup::GoOnline();
    users->SetBaseUrlString(server.Domain());
    ListenToLog([this](LogLevel, const std::string& line) { return log += line + "\n", false; });
  }
  ~SignInTest() override {
    ListenToLog([](LogLevel, const std::string&) { return false; });
    config = shipped;
  }

  static Reply Await(Answer<Reply> answer) {
    Ref<Asker> asker = Scene().Create("Asker").Add<Asker>();
    ::Run(asker->Take(answer));
    Soon([&] { return asker->reply.has_value(); });
    Reply reply = asker->reply.value_or(Reply{.text = "no reply"});
    asker.Destroy();
    return reply;
  }

  // Returns the paths of all requests since the last call.
  std::string Asked() {
    std::string targets;
    const std::vector<Server::Heard> all = std::exchange(server->heard, {});
    for (const Server::Heard& heard : all) targets += heard.request.target.substr(api.size()) + " ";
    return targets;
  }

  void ExpectOneFailure(const std::string& text) {
    EXPECT_EQ(Await(users->Login()), (Reply{-1, text}));
    static std::string recorded;
    recorded.clear();
    Lasting success = Listen("LoginSuccess", [] { recorded += "success;"; });
    Lasting failure = Listen<std::string>("LoginFailed", [](std::string code) { recorded += code + ";"; });
    EXPECT_LT(Start(), 5);  // seconds of game time: the start doesn't wait until its time-out
    EXPECT_EQ(recorded, "-1;");
    EXPECT_EQ(Stored("user_id") + Stored("user_info") + Stored("user_env"), "nonenonenone");
  }

  QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  const QZVGameSetup::GameSetupConfig shipped = config;
  const QZUserServiceSDK users;
  Server server;
  Lasting online;
  std::string log;
};

}  // namespace

TEST_F(SignInTest, SignsUpThenLogsIn) {
  EXPECT_EQ(users->GetUserId() + users->GetUserInfo() + users->GetOnlineParams(), "{}{}");
  SetWallClock([] { return 1800000000123; });
  users->SetCustomerUserId("Zoë \"7\"");
  users->SetAppsflyerDeviceId("device");
  server->switches = R"({"NoNeedHatch":true})";
  const Reply reply = Await(users->Login());
  ASSERT_EQ(reply.code, 200) << reply.text;
  EXPECT_TRUE(reply.text.starts_with(R"({"user":{"user_id":"user1"},"utc_time")"));
  EXPECT_EQ(Stored("user_id"), "user1");
  EXPECT_EQ(users->GetUserInfo(), R"({"user_id":"user1"})");
  EXPECT_EQ(users->GetOnlineParams(), R"({"switchers_config":{"NoNeedHatch":true}})");

  const std::string version(appVersion);
  const Server::Heard first = server->heard.at(0);
  EXPECT_EQ(first.payload, R"({"user_service_sdk_version":"102.3","bundle_id":"example.calmo","app_version":")" +
                               version + R"(","app_name":"Calmo","customer_user_id":"Zoë \"7\"",)" +
                               R"("appsflyer_device_id":"device","force_define_env":"prod"})");
  const std::pair<const char*, std::string> headers[] = {
      {"Host", "api." + server.Domain()}, {"Platform", "android"},
      {"Bundle-Id", "example.calmo"},     {"Client-Version", version},
      {"Timestamp", "1800000000123"},     {"App-Name", "Calmo"},
      {"Sdk-Version", "102.3"},           {"Content-Type", "application/json"}};
  for (const auto& [name, value] : headers) EXPECT_EQ(first.request.get_header_value(name), value);

  Editor::QZUserServiceSDKEditor developer;
  developer.isTestMode = true;
  developer.SetBaseUrlString(server.Domain());
  developer.SetForceDefineEnv(QZForceDefineEnv::Debug);
  EXPECT_EQ(Await(developer.Login()).code, 200);
  const Server::Heard second = server->heard.at(1);
  EXPECT_EQ(second.request.get_header_value("Host"), "dev-api." + server.Domain());
  EXPECT_TRUE(second.payload.ends_with(R"("force_define_env":"debug"})"));
  EXPECT_EQ(Asked(), "sign-in login/user1 ");
}

TEST_F(SignInTest, SignsUpAgainOnlyWhenTheServerForgotTheUser) {
  Await(users->Login());
  server->instead["login"] = Says(R"({"code": 20001, "message": "later"})", 403);
  EXPECT_EQ(Await(users->Login()), (Reply{-1, "later"}));
  EXPECT_EQ(Asked(), "sign-in login/user1 ");

  server->instead.clear();
  server->users.clear();
  EXPECT_EQ(Await(users->Login()).code, 20002);
  EXPECT_EQ(Stored("user_id") + Stored("original_user_id"), "user2none");
  const std::vector<Server::Heard> heard = server->heard;
  EXPECT_EQ(heard.at(0).request.get_header_value("Request-Id"), heard.at(1).request.get_header_value("Request-Id"));
  EXPECT_EQ(Asked(), "login/user1 sign-in ");

  for (const char* step : {"login", "sign-in"})
    server->instead[step] = Says(R"({"code": 20000, "message": "no"})", 404);
  EXPECT_EQ(Await(users->Login()), (Reply{-1, "no"}));
  EXPECT_EQ(Asked(), "login/user2 sign-in ");
  EXPECT_EQ(Stored("original_user_id") + Stored("user_id") + Stored("user_info") + Stored("user_env"),
            "user2nonenonenone");
}

TEST_F(SignInTest, SendsUserInfoOnlyAfterLogin) {
  for (const char* text : {"", " \n", "[1]", "{"})
    EXPECT_EQ(Await(users->UpdateUserInfo(text)), (Reply{-2, "user info is not json."}));
  EXPECT_EQ(Await(users->UpdateUserInfo(R"({"name": "Ann", "coins": 1})")), (Reply{20001, "user not login."}));
  Await(users->UpdateUserInfo(R"({"coins": 2})"));
  EXPECT_EQ(Stored("before_login_user_info"), R"({"name":"Ann","coins":2})");
  EXPECT_EQ(Asked(), "");

  Await(users->Login());
  EXPECT_EQ(Await(users->UpdateUserInfo(R"({"coins": 3})")).code, 200);
  EXPECT_EQ(users->GetUserInfo(), R"({"user_id":"user1","coins":3})");
  server->users.clear();
  EXPECT_EQ(Await(users->UpdateUserInfo("{}")), (Reply{20000, "who is user1?"}));
  EXPECT_EQ(Asked(), "sign-in user1 user1 ");
}

TEST_F(SignInTest, RejectsInvalidUserIdsAndEscapesOthersInUrls) {
  for (const std::string& id : std::vector<std::string>{"", "  ", ".", "..", "sign-in", std::string(300, 'x')}) {
    EXPECT_EQ(Await(users->SetUserId(id)), (Reply{-2, "user id is invalid."}));
    users->SyncUserId(id);
    EXPECT_EQ(Stored("user_id"), "none");
  }
  server->users["friend"] = "{}";
  EXPECT_EQ(Await(users->SetUserId("friend")).code, 200);
  EXPECT_EQ(Await(users->SetUserId("who else#")).code, 20000);
  EXPECT_EQ(users->GetUserId(), "friend");
  users->SyncUserId("../sign-in");
  Await(users->Login());
  EXPECT_EQ(Asked(), "friend who%20else%23 login/..%2Fsign-in sign-in ");
}

TEST_F(SignInTest, ReportsOneFailureForEachBadReply) {
  const std::string good = R"({"user": {"user_id": "7"}})";
  const std::tuple<const char*, Server::Handler, const char*> cases[] = {
      {"nothing", Says("", 500), "empty response"},
      {"cut", BreaksOff(Sealed(good)), "empty response"},
      {"too long", Says(Sealed(good) + std::string(2 << 20, ' ')), "empty response"},
      {"refused", Says(R"({"code": 7, "message": "closed"})"), "closed"},
      {"good but for its status", Says(Sealed(good), 500), ""},
      {"a page", Says("<html>"), "unreadable response"},
      {"too deep", Says(std::string(100000, '[')), "unreadable response"},
      {"no code", Says(R"({"code": {}})"), "unreadable response"},
      {"no data", Says(R"({"code": 200, "data": 5})"), "unreadable response"},
      {"no Base64", Says(R"({"code": 200, "data": "?"})"), "unreadable response"},
      {"another key", Says(Sealed(good, "the wrong secret")), "unreadable response"},
      {"no JSON inside", Says(Sealed("hello")), "unreadable user data"},
      {"no id", Says(Sealed(R"({"user": {"user_id": []}, "remote_config": {}})")), "unreadable user data"},
      {"no switches", Says(Sealed(R"({"user": {"user_id": "7"}, "remote_config": 1})")), "unreadable user data"}};
  for (const auto& [name, handler, text] : cases) {
    SCOPED_TRACE(name);
    server->instead["sign-in"] = handler;
    ExpectOneFailure(text);
    EXPECT_EQ(Asked(), "sign-in sign-in ");
  }
  EXPECT_NE(log.find("signup failed -1: unreadable user data"), log.npos);
  EXPECT_EQ(log.find("closed"), log.npos) << "the server's message must not be logged";
}

TEST_F(SignInTest, GivesUpOnASilentServer) {
  server->instead["sign-in"] = [this](httplib::Response&) { server.KeepSilent(); };
  config.UserServiceTimeout = 0.2s;
  ExpectOneFailure("empty response");
}

TEST_F(SignInTest, CancelsTheLoginWhenTheGameIsClosed) {
  server->instead["sign-in"] = [this](httplib::Response&) { server.KeepSilent(); };
  Answer<Reply> answer = users->Login();
  while (server->heard.empty()) std::this_thread::yield();
  online.Stop();
  EXPECT_EQ(Await(answer).code, -1);
}

TEST_F(SignInTest, SendsNothingToUntrustedServers) {
  config.UserServiceProductPrefix = "other.";  // the server's certificate doesn't contain this name
  ExpectOneFailure("empty response");
  config.UserServiceProductPrefix = "api.";
  config.UserServiceKey = "short";
  ExpectOneFailure("service key is invalid.");
  config.UserServiceKey = test_server::serviceKey;
  config.TrustedCertificates = "";  // uses the system's certificates, which don't include the server's
  online.Stop();
  online = GameSetup::GoOnline();
  users->SetBaseUrlString(server.Domain());
  ExpectOneFailure("empty response");
  EXPECT_EQ(Asked(), "");
}

TEST_F(SignInTest, ShippedConfigurationSendsNoRequests) {
  online.Stop();
  config = shipped;
  config.Base_Url = server.Domain();
  online = GameSetup::GoOnline();
  Start();
  EXPECT_TRUE(shipped.Hosts.empty());
  EXPECT_TRUE(SDKManager::Instance()->IsLoginSuccess);
  EXPECT_EQ(Asked() + Stored("user_id"), "none");
}

TEST_F(SignInTest, KeepsDownloadedConfigAndLevelsWhenTheServerIsDown) {
  server->switches = R"({"onlineVersion": "0.9", "CalmoGameLevelJson_version": 4, "cdn": "https://content.)" +
                     server.Domain() + "/\"}";
  server->files["/Config/Android/v13/CalmoGame_Level_v13.json"] = R"({"Levels": [{"levelId": "Darts"}]})";
  for (bool isServed : {true, false}) {
    Start();
    EXPECT_EQ(SDKManager::Instance()->IsLoginSuccess, isServed);
    EXPECT_EQ(QZVClient::QZVUserInfoCache().CurrentUser().user_id, "user1");
    EXPECT_TRUE(ReleaseModeTool::IsReleaseMode());  // by these switches, only versions below 0.9 are published
    EXPECT_EQ(GameData::calmoGameLevelList().at(0).levelId, "Darts");
    EXPECT_EQ(UserData::calmoGameLevelList_Version, 4);

    server.Stop();
    End();
    EngineSetting::Reopen();
    GameData::BindCalmoGameData(inside::ReadText("CalmoGame_Level.json"));
  }
  EXPECT_NE(log.find("signup succeed"), log.npos);
  for (const char* secret : {"user1", test_server::serviceKey, "switchers_config"})
    EXPECT_EQ(log.find(secret), log.npos) << secret;
}

TEST_F(SignInTest, PassesOnTheUserIdSavedByAnEarlierVersion) {
  struct Phone : IQZUserServiceSDK {
    std::string id = " ";
    std::string GetUserId() override { return id; }
    void SyncUserId(std::string userId) override { id = userId; }
  };
  Use<IQZUserServiceSDK>(std::make_unique<Phone>());
  for (const char* earlier : {"old", "another"}) {
    EngineSetting::SetString(Key("user_id"), earlier);
    EXPECT_EQ(QZUserServiceSDK()->GetUserId(), "old");
  }
}
