// Tests singletons, the main thread dispatcher, object pools, screen limits, and loading from the package.
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/assets/package.h"
#include "engine/messages.h"
#include "engine/run/frame.h"
#include "engine/run/frames_test.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/heard_test.h"
#include "foundation/object_pool.h"
#include "foundation/other_helper.h"
#include "foundation/threads.h"
#include "stock/foundation/client_singleton.h"
#include "stock/foundation/loading.h"

using ManagersTest = HearingTest;

namespace Tower {
struct Clockwork : Singleton<Clockwork> {};
}  // namespace Tower

TEST_F(ManagersTest, SingletonsHaveOnlyOneInstance) {
  using Tower::Clockwork;
  Ref<Clockwork> first = Clockwork::Instance();
  // The constructor of Singleton finds place_ taken and destroys this second node after 1 ms,
  // which is why frames must pass before `second` is empty.
  Ref<Clockwork> second = Scene().Create("Second").Add<Clockwork>();
  NextFrameOfGame();
  NextFrameOfGame();
  EXPECT_FALSE(second);
  EXPECT_TRUE(first && first == Clockwork::Instance());
  EXPECT_EQ(first.Name(), "Tower.Clockwork");

  struct Slow : QZVClient::Utils::Singleton<Slow> {
    // The pause keeps the constructor busy for 5 ms, so that the other thread is likely to ask for
    // the instance before it is complete.
    Slow() { made++, std::this_thread::sleep_for(5ms); }
    std::atomic<int> made = 0;
  };
  std::vector<std::thread> threads;
  std::atomic<Slow*> found[2];
  for (auto& slow : found) threads.emplace_back([&] { slow = &Slow::Instance(); });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(found[0], found[1]);
  EXPECT_EQ(found[0].load()->made, 1);
}

// ---- Threads

TEST_F(ManagersTest, DelayedWorkWaitsForTheLaunch) {
  using Dispatcher = EngineMainThreadDispatcher;
  auto say = [](const char* word) { return [=] { heard += word; }; };
  // These three wait in the list, as DelayLaunch is false. The second throws, to check that the
  // third still runs, and the third adds another delayed action while the list is being worked
  // off.
  Dispatcher::Enqueue(say("login "), true);
  Dispatcher::Enqueue([] { throw std::runtime_error("broken"); }, true);
  Dispatcher::Enqueue([=] { Dispatcher::Enqueue(say("more "), true); }, true);
  // join() ensures that the outer action is queued before the frame begins. The inner one is added
  // during that frame, and still runs in it.
  std::thread([=] { Dispatcher::Enqueue([=] { Dispatcher::Enqueue(say("now "), false); }, false); }).join();
  Dispatcher::Instance();
  NextFrameOfGame();
  EXPECT_EQ(heard, "now ");

  // This posted action runs before EveryFrame, which therefore sees DelayLaunch set in the same
  // frame. It posts the three waiting actions, then loops once more for "more ".
  Dispatcher::Enqueue([=] { Dispatcher::Instance()->DelayLaunch = true, heard += "open "; }, false);
  NextFrameOfGame();
  EXPECT_EQ(heard, "now open login more ");
  EXPECT_EQ(errors.size(), 1);
}

TEST_F(ManagersTest, OtherThreadsCanEnqueueCoroutinesAndDelayedCalls) {
  std::thread([] {
    EngineMainThreadDispatcher::Enqueue([](const Component& host) { return SayTwice(host, "early "); }, false);
    EngineMainThreadDispatcher::Enqueue([] { heard += "last"; }, 0.2s, false);
  }).join();
  // The first frame starts the coroutine, which speaks and then pauses for 0.1 s, and starts the
  // count of 0.2 s for "last".
  Frames(1);
  EXPECT_EQ(heard, "early ");
  Frames(15);
  EXPECT_EQ(heard, "early early last");
}

TEST_F(ManagersTest, OnUpdateIsCalledOncePerFrame) {
  struct Counter : IUpdate {
    int count = 0;
    void OnUpdate() override { count++; }
  };
  {
    Counter counter;
    ThreadManager::AddUpdate(&counter);
    // Adding the same object again must have no effect: two frames give a count of 2, not 4.
    ThreadManager::AddUpdate(&counter);
    NextFrameOfGame();
    NextFrameOfGame();
    EXPECT_EQ(counter.count, 2);
  }
  NextFrameOfGame();  // the destroyed counter must not be called
}

// ---- Pools and positions

TEST_F(ManagersTest, ObjectPoolsReuseReleasedNodes) {
  Node level = Scene().Create("Level"), dust = level.Create("Dust"), foam = level.Create("Foam");
  GameObjectPool::WarmPool(dust, 3, false);
  GameObjectPool::WarmPool(foam, 1, false);
  std::vector<Node> copies;
  for (int i = 0; i < 4; i++) copies.push_back(GameObjectPool::CreateObject(dust, {i, 0}));
  // Two prefabs, four copies of dust and one of foam. The pool was warmed with three, so the
  // fourth CreateObject had to make a copy.
  EXPECT_EQ(level.ChildCount(), 2 + 4 + 1);
  EXPECT_EQ(copies[3].Position(), Vec(3, 0));

  GameObjectPool::ReleaseObject(copies[1]);
  EXPECT_FALSE(copies[1].IsShown());
  // All the other copies are in use, so the search can only end at the released one.
  EXPECT_EQ(GameObjectPool::CreateObject(dust), copies[1]);
  EXPECT_TRUE(copies[1].IsShown());
  GameObjectPool::ShowLog();
  GameObjectPool::ReleaseAllObject(dust);
  for (Node copy : copies) EXPECT_FALSE(copy.IsShown());
  level.Destroy();
  GameObjectPool::ReleaseAllObject(dust);  // does nothing: the pool was destroyed with the level
  EXPECT_TRUE(errors.empty());
}

TEST_F(ManagersTest, ToolsStayOnTheScreen) {
  namespace OtherHelper = QZCommon::OtherHelper;
  SetScreen(1080, 1920);
  EXPECT_EQ(OtherHelper::CheckoutToolPos({-5, 3000, 7}), Vec(0, 1920, 7));
  EXPECT_EQ(OtherHelper::CheckoutToolPos({500, 600, 1}), Vec(500, 600, 1));
  // The allowed y runs from the banner at 180 to 1920 - 257 = 1663, so -1 rises to 180 and 1900
  // drops to 1663.
  EXPECT_EQ(OtherHelper::CheckoutScreenPosInUI({10, -1}, 180), Vec(10, 180));
  EXPECT_EQ(OtherHelper::CheckoutScreenPosInUI({10, 1900}, 180), Vec(10, 1920 - 257));
  SetScreen(540, 960);  // on this screen, the upper buttons are half as high
  EXPECT_EQ(OtherHelper::CheckoutScreenPosInUI({10, 950}, 90), Vec(10, 960 - 257 / 2.f));
  SetScreen(1125, 2436);
}

// ---- The package

TEST_F(ManagersTest, LoadsResourcesAndReturnsEmptyForMissingOnes) {
  EXPECT_EQ(ResManager::Load<std::string>("Main/Json/Nothing.json"), "");
  EXPECT_TRUE(ResManager::Load<Json>("Main/Json/effects.json").IsObject());
  draw::Picture picture = ResManager::Load<draw::Picture>("Main/Sprite/TurnOnLight/Switch.png");
  EXPECT_GT(picture.At(picture.width / 2, picture.height / 2).a, 0);
  EXPECT_EQ(ResManager::Load("effects.json"), inside::ReadBytes("effects.json"));
  EXPECT_FALSE(ResManager::Load<ResManager::Sprite>("No.png"));
  EXPECT_FALSE(ResManager::Load<SoundClip>("No.mp3"));
  EXPECT_TRUE(ResManager::Load<SoundClip>("Main/Sound/Boom.mp3"));

  // The callback isn't called for the missing file, and no error is logged for it either, as the
  // list below shows.
  for (const char* path : {"Nothing.txt", "effects.json"})
    ResManager::LoadSync<std::string>(path, [](std::string handle, std::string) { heard += handle; });
  EXPECT_EQ(heard, "effects.json");
  ResManager::LoadAsync<Json>("effects.json", [](std::string, Json json) { heard = json.IsObject() ? "loaded" : ""; });
  EXPECT_EQ(heard, "effects.json");
  NextFrameOfGame();
  EXPECT_EQ(heard, "loaded");
  EXPECT_EQ(errors,
            (std::vector<std::string>{"not exist Main/Json/Nothing.json ", "not exist No.png ", "not exist No.mp3 "}));
}

TEST_F(ManagersTest, SpritesInUseSurviveUnloading) {
  ResManager::Handle handle;
  Node node = Scene().Create("Thing");
  node.SetSprite(ResManager::Load<draw::Picture>("Main/Sprite/TurnOnLight/Switch.png", handle));
  ResManager::UnloadHanler("");
  ResManager::UnloadHanler(handle);
  ResManager::OnLowMemory();
  NextFrameOfGame();
  // The node still shows the sprite, so it must keep its size after its handle is unloaded and
  // memory runs low.
  EXPECT_GT(node.SpriteSize().x, 0);
  EXPECT_EQ(errors, std::vector<std::string>{"内存过低! (memory is low)"});
  node.Destroy();
}

TEST_F(ManagersTest, IsExistChecksTheResourceType) {
  for (const char* path : {"Main/Prefabs/TurnOnLight.prefab", "TurnOnLight", "Main/Sprite/TurnOnLight/Switch.png",
                           "Main/Sound/Boom.mp3", "Main/Json/effects.json"})
    EXPECT_TRUE(ResManager::IsExist(path)) << path;
  // Boom is a sound and TurnOnLight a scene, so a match of the name alone isn't enough. The folder
  // counts as well: effects.json is in the package, but Fold/effects.json is not.
  for (const char* path : {"Main/Prefabs/Boom.prefab", "Main/Sprite/TurnOnLight.png", "Main/Sound/TurnOnLight.mp3",
                           "Main/Svg/TurnOnLight.txt", "Main/Json/Nothing.json", "Main/Json/Fold/effects.json"})
    EXPECT_FALSE(ResManager::IsExist(path)) << path;
  EXPECT_TRUE(errors.empty());
}

TEST_F(ManagersTest, FailedUpdatesContinueWithTheInstalledPackage) {
  // Static, because the lambdas below have no captures and could not use ordinary local variables.
  static PendingAnswer<std::int64_t> size;
  static PendingAnswer<bool> download;
  static Callback<float> progress;
  ResManager::Initialization(
      {.check = [] { return size.Ask(); }, .download = [](Callback<float> p) { return progress = p, download.Ask(); }});
  Lasting listening = Listen("BundleUpdateFinish", [] { heard = std::to_string(ResManager::GetProgress()); });
  size.Give(1000);
  progress(0.5);
  EXPECT_FLOAT_EQ(ResManager::GetProgress(), 0.4);
  download.Give(false);
  EXPECT_TRUE(Soon([] { return ResManager::GetProgress() == 1; }));
  // The message is sent before progress becomes 1, so the listener still reads 0.8.
  EXPECT_EQ(heard, std::to_string(0.8f));
  EXPECT_EQ(errors, std::vector<std::string>{"下载取消 (the download of an update has ended early)"});

  ResManager::Initialization({.check = [] { return size.Ask(); }});  // the check for updates never gets an answer
  // Begin gives up after 10 s without news, stops the download and goes on with the installed
  // package.
  EXPECT_TRUE(Soon([] { return ResManager::GetProgress() == 1; }));
  progress(0.6);  // a late progress report, which must be ignored
  // NoteProgress keeps the greater value, and 0.8 * 0.6 = 0.48 is less than 1.
  EXPECT_EQ(ResManager::GetProgress(), 1);
}

TEST_F(ManagersTest, ABrokenPackageIsNotReady) {
  inside::OpenPackage("nowhere");
  ResManager::Initialization();
  // Listening this late misses nothing, because Begin waits for at least one frame before it
  // checks the package.
  Lasting listening = Listen("BundleUpdateFinish", [] { heard = "ready"; });
  EXPECT_TRUE(Soon(ResManager::IsBroken));
  EXPECT_EQ(heard, "");
  EXPECT_LT(ResManager::GetProgress(), 1);
}
