// What lives beside the scene: managers, work on other threads, spare things, the package.
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/messages.h"
#include "engine/run/frame.h"
#include "engine/run/frames_test.h"
#include "foundation/animation_helper.h"
#include "foundation/color_util.h"
#include "foundation/engine_extension.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/object_pool.h"
#include "foundation/other_helper.h"
#include "foundation/res_manager.h"
#include "foundation/scene_components.h"
#include "foundation/threads.h"
#include "foundation/util_set.h"

namespace {

std::string heard;

class ManagersTest : public testing::Test {
 protected:
  ManagersTest() {
    inside::OpenPackage("resources");
    heard.clear();
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
  }
  ~ManagersTest() override { ListenToLog({}); }

  std::vector<std::string> errors;
};

struct Clockwork : Singleton<Clockwork> {};

Sequence SayTwice(const Component&, std::string word) {
  heard += word;
  co_await 0.1s;
  heard += word;
}

}  // namespace

TEST_F(ManagersTest, ThereIsOneOfEach) {
  Ref<Clockwork> first = Clockwork::Instance();
  Ref<Clockwork> second = Scene().Create("Second").Add<Clockwork>();
  NextFrameOfGame();
  NextFrameOfGame();
  EXPECT_FALSE(second);
  EXPECT_TRUE(first && first == Clockwork::Instance());
  EXPECT_EQ(QZCommon::OtherHelper::Instance().Name(), "QZCommon.OtherHelper");

  struct Slow {
    Slow() { made++, std::this_thread::sleep_for(5ms); }
    std::atomic<int> made = 0;
  };
  std::vector<std::thread> threads;
  std::atomic<Slow*> found[2];
  for (auto& slow : found) threads.emplace_back([&] { slow = &SingletonClass<Slow>::Instance(); });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(found[0], found[1]);
  EXPECT_EQ(found[0].load()->made, 1);
}

// ---- Threads

TEST_F(ManagersTest, DelayedWorkWaitsForTheLaunch) {
  using Dispatcher = EngineMainThreadDispatcher;
  auto say = [](const char* word) { return [=] { heard += word; }; };
  Dispatcher::Enqueue(say("login "), true);
  Dispatcher::Enqueue([] { throw std::runtime_error("broken"); }, true);
  Dispatcher::Enqueue([=] { Dispatcher::Enqueue(say("more "), true); }, true);
  std::thread([=] { Dispatcher::Enqueue([=] { Dispatcher::Enqueue(say("now "), false); }, false); }).join();
  Dispatcher::Instance();
  NextFrameOfGame();
  EXPECT_EQ(heard, "now ");

  Dispatcher::Enqueue([=] { Dispatcher::Instance()->DelayLaunch = true, heard += "open "; }, false);
  NextFrameOfGame();
  EXPECT_EQ(heard, "now open login more ");
  EXPECT_EQ(errors.size(), 1);
}

TEST_F(ManagersTest, OtherThreadsHandOverWhatTakesTime) {
  auto say = [](const char* word) { return [=](const Component& host) { return SayTwice(host, word); }; };
  std::thread([=] {
    ThreadManager::MainThread(say("late "));
    ThreadManager::MainThread(HostedSequence());
    ThreadManager::DealyCall(0s, nullptr);
    EngineMainThreadDispatcher::Enqueue(say("early "), false);
    EngineMainThreadDispatcher::Enqueue([] { heard += "last"; }, 0.2s, false);
  }).join();
  ThreadManager::MainThread(say("now "));
  EXPECT_EQ(heard, "now ");
  Frames(1);
  EXPECT_EQ(heard, "now early late ");
  Frames(15);
  EXPECT_EQ(heard, "now early late now early late last");
  EXPECT_TRUE(errors.empty());
}

TEST_F(ManagersTest, TasksReportOnTheMainThread) {
  static bool wasHere = true;
  static int result = 0;
  ThreadRuner runner;
  runner.Task([] { return wasHere = ThreadManager::IsMainThread(), 42; })
      ->Delay(0.1s)
      .OnComplete([](std::any answer) { result = std::any_cast<int>(answer) * ThreadManager::IsMainThread(); })
      .Start();
  runner.Task([] { throw std::runtime_error("no net"); })
      ->OnComplete([] { heard += "done"; })
      .OnError([](std::string error) { heard += error; })
      .Start();
  runner.Task([] { throw std::runtime_error("unheard"); })->Start();
  runner.Task([] { heard += "cancelled"; })->Delay(0.05s).Start()->Cancel();
  for (int frame = 0; frame < 10; frame++) {
    runner.Update();
    NextFrameOfGame();
    if (frame < 5) EXPECT_EQ(result, 0);
  }
  EXPECT_FALSE(wasHere);
  EXPECT_EQ(result, 42);
  EXPECT_EQ(heard, "no net");
  EXPECT_EQ(errors, std::vector<std::string>{"A task went wrong: unheard"});
}

TEST_F(ManagersTest, HostsWaitForOthers) {
  static std::atomic<int> begun = 0;
  for (int i = 0; i < 2; i++) ThreadManager::ChildThread([] { begun++; });
  FinishBackgroundWork();
  EXPECT_EQ(begun, 1);

  ThreadMgr::Instance()->ActionsQueue = {[] { heard += "one "; }, [] { heard += "two "; }};
  CoroMgr::Wait(0.1s, [] { heard += "waited "; });
  CoroMgr::Wait(0.2s, [](const Component& host) { return SayTwice(host, "said "); });
  CoroMgr::StopCoro(CoroMgr::Wait(0.1s, [] { heard += "stopped "; }));
  Frames(1);
  EXPECT_EQ(heard, "one ");
  Frames(30);
  EXPECT_EQ(heard, "one two waited said said ");
}

TEST_F(ManagersTest, UpdatesComeOnceAFrame) {
  struct Counter : IUpdate {
    int count = 0;
    void OnUpdate() override { count++; }
  };
  {
    Counter counter;
    ThreadManager::AddUpdate(&counter);
    ThreadManager::AddUpdate(&counter);
    NextFrameOfGame();
    NextFrameOfGame();
    EXPECT_EQ(counter.count, 2);
  }
  NextFrameOfGame();  // it is gone, and nobody calls it
}

// ---- Things

TEST_F(ManagersTest, PoolsHandOutWhatIsFree) {
  Node level = Scene().Create("Level"), dust = level.Create("Dust"), foam = level.Create("Foam");
  GameObjectPool::WarmPool(dust, 3, false);
  GameObjectPool::WarmPool(foam, 1, false);
  std::vector<Node> copies;
  for (int i = 0; i < 4; i++) copies.push_back(GameObjectPool::CreateObject(dust, {i, 0}));
  EXPECT_EQ(level.ChildCount(), 2 + 4 + 1);
  EXPECT_EQ(copies[3].Position(), Vec(3, 0));

  GameObjectPool::ReleaseObject(copies[1]);
  EXPECT_FALSE(copies[1].IsShown());
  EXPECT_EQ(GameObjectPool::CreateObject(dust), copies[1]);
  EXPECT_TRUE(copies[1].IsShown());
  GameObjectPool::ShowLog();
  GameObjectPool::ReleaseAllObject(dust);
  for (Node copy : copies) EXPECT_FALSE(copy.IsShown());
  level.Destroy();
  GameObjectPool::ReleaseAllObject(dust);  // gone, with its pool
  EXPECT_TRUE(errors.empty());
}

TEST_F(ManagersTest, ListsComeBackEmpty) {
  using Lists = QZCommon::UGUI::Collections::ListPool<int>;
  auto list = Lists::Get(), other = Lists::Get();
  list->assign({1, 2});
  Lists::Recycle(list);
  EXPECT_THROW(Lists::Recycle(list), std::logic_error);
  EXPECT_EQ(Lists::Get(), list);
  EXPECT_TRUE(list->empty());
}

TEST_F(ManagersTest, ToolsStayOnTheScreen) {
  using QZCommon::OtherHelper;
  SetScreen(1080, 1920);
  EXPECT_EQ(OtherHelper::CheckoutToolPos({-5, 3000, 7}), Vec(0, 1920, 7));
  EXPECT_EQ(OtherHelper::CheckoutToolPos({500, 600, 1}), Vec(500, 600, 1));
  EXPECT_TRUE(OtherHelper::ChenkOutToolPos({500, 1921}));
  EXPECT_EQ(OtherHelper::CheckoutScreenPosInUI({10, -1}, 180), Vec(10, 180));
  EXPECT_EQ(OtherHelper::CheckoutScreenPosInUI({10, 1900}, 180), Vec(10, 1920 - 257));
  SetScreen(1125, 2436);
}

TEST_F(ManagersTest, MessagesGoToOneOfTwo) {
  Lasting listener = Listen<int>("Count", [](int number) { heard += std::to_string(number); });
  for (bool isFirst : {true, false})
    UtilSet::DoMethod(isFirst, [] { UtilSet::Broadcast("Count", 1); }, [] { UtilSet::Broadcast("Count", 2); });
  UtilSet::DoMethod(true, [] { heard += "alone"; }, nullptr);
  EXPECT_EQ(heard, "12");
}

TEST_F(ManagersTest, SetDelayWaitsForTheEndOfTheNextFrame) {
  QZCommon::OtherHelper::SetDelay([] { heard = "called"; });
  NextFrameOfGame();
  EXPECT_EQ(heard, "");
  NextFrameOfGame();
  EXPECT_EQ(heard, "called");
}

TEST_F(ManagersTest, ThingsMoveAlongOneAxis) {
  Node thing = Scene().Create("Thing");
  thing.SetPosition({1, 2, 3});
  EngineExtension::SetPositionX(thing, 9);
  EngineExtension::AddLocalPositionZ(thing, 1);
  EXPECT_EQ(thing.Position(), Vec(9, 2, 4));
  EngineExtension::LookAt2D(thing, {10, 4});  // from x 9, z 4 along x
  EXPECT_NEAR(thing.Angles().y, 90, 0.01);
  UtilSet::Translate(thing, 3);
  EXPECT_EQ(thing.Position(), Vec(9, 5, 4));
  thing.Destroy();
}

TEST_F(ManagersTest, AChildOrAComponentThatIsMissingIsMade) {
  using namespace EngineExtendtions;
  Node thing = Scene().Create("Thing");
  Node child = FindChildIf(thing, "Child");
  EXPECT_EQ(FindChildIf(thing, "Child"), child);
  EXPECT_EQ(FindChildComponentIf<BoxCollider>(thing, "Other"), GetLastChild(thing));
  EXPECT_TRUE(MonoExtensions::Must<BoxCollider>(child));
  for (int times = 0; times < 2; times++) MonoExtensions::RemoveComponent<BoxCollider>(child);
  EXPECT_FALSE(child.Get<BoxCollider>());
  thing.Destroy();
}

TEST_F(ManagersTest, AnAreaFillsTheOneThatItIsPutInto) {
  Node frame = Scene().Create("Frame"), filling = Scene().Create("Filling");
  frame.SetPosition({1, 2, 3});
  frame.Add<Area>()->SetSize({3, 2});
  EngineExtendtions::AddChild(frame, filling.Add<Area>());
  EXPECT_EQ(filling.Get<Area>()->Size(), Vec(3, 2));
  EXPECT_EQ(filling.Position(), frame.Position());
  EXPECT_EQ(Extend::GetCenter({frame}, {1, 2, 5}), Vec(1, 2, 4));
  frame.Destroy();
}

TEST_F(ManagersTest, PointsOfATextureHaveTheirPlaceInTheWorld) {
  Node sheet = Scene().Create("Sheet");
  sheet.SetPosition({10, 0});
  const Extend::UvMesh mesh{{{0, 0}, {4, 0}, {0, 4}, {4, 4}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, {0, 1, 2, 1, 3, 2}};
  EXPECT_EQ(Extend::UvTo3D({0.25, 0.5}, mesh, sheet), Vec(11, 2));
  EXPECT_EQ(Extend::UvTo3D({0.75, 0.5}, mesh, sheet), Vec(13, 2));
  EXPECT_EQ(Extend::UvTo3D({1.5, 0.5}, mesh, sheet), Vec());
  sheet.Destroy();
}

TEST_F(ManagersTest, ClipsTellWhenTheyComeByAMoment) {
  Ref<Puppet> door = Scene().Create("Door").Add<Puppet>();
  QZCommonMain::AnimationHelper helper(door);
  helper.PlayAnimationWithCallback("opens", {{0.75, [] { heard += "late "; }}, {0.5, [] { heard += "half "; }}});
  const int frames = int(helper.GetAnimationLength("opens").count() * 60);
  Frames(int(frames * 0.6));
  EXPECT_EQ(heard, "half ");
  door->Play("opens");
  Frames(frames + 1);
  EXPECT_EQ(heard, "half late ");

  EXPECT_NEAR(helper.JumpToFixedFrameAndPause("opens", frames / 2), 0.5, 0.02);
  NextFrameOfGame();
  EXPECT_NEAR(door->Share(), 0.5, 0.02);
  door.Destroy();
}

TEST_F(ManagersTest, ComponentsFitTheirThingsToTheScreen) {
  Node level = Scene().Create("Level");
  for (const char* name : {"LeftWall", "RightWall"}) level.Create(name).Add<BoxCollider>()->SetSize({2, 10});
  level.Add<SideColliderAdapter>();
  Ref<AutoRotateScript> wheel = level.Create("Wheel").Add<AutoRotateScript>();
  wheel.SetOrder(5);
  wheel.Add<SortOrder>();
  Ref<OnParticlePlayOver> sparks = level.Create("Sparks").Add<OnParticlePlayOver>();
  sparks->AddPlayOverListener([] { heard += "a"; });
  sparks->AddPlayOverListener([] { heard += "b"; });
  sparks.Get<Particles>()->SetEffect("hair");
  sparks.Get<Particles>()->Play();
  Frames(120);

  Rect view = MainCamera()->View(), left = level.Child("LeftWall").Get<BoxCollider>()->Bounds();
  EXPECT_NEAR(left.x + left.width, view.x, 0.001);
  EXPECT_NEAR(level.Child("RightWall").Get<BoxCollider>()->Bounds().x, view.x + view.width, 0.001);
  EXPECT_NEAR(wheel.LocalAngles().z, 360 - 80, 1);
  EXPECT_EQ(wheel.Order(), 0);  // as its component says
  EXPECT_EQ(heard, "ab");
  level.Destroy();
}

TEST_F(ManagersTest, NarrowScreensShowTheWholeWidth) {
  const Rect usual = Screen();
  Ref<Camera> own = Scene().Create("Own").Add<Camera>();
  for (auto [width, height, size] : {std::tuple(1125, 2436, 7.f), {750, 1334, 7.f}, {1080, 2400, 7.184f}})
    for (Ref<Camera> camera : {MainCamera(), own}) {
      SetScreen(width, height);
      camera->SetSize(1);
      Ref<CameraWidthLimit> limit = Scene().Create("Limit").Add<CameraWidthLimit>();
      if (camera == own) limit->camera = own;
      NextFrameOfGame();
      EXPECT_NEAR(camera->Size(), size, 0.001);
      limit.Destroy();
    }
  own.Destroy();
  SetScreen(int(usual.width), int(usual.height));
}

// ---- The package

TEST_F(ManagersTest, WhatIsMissingIsNothing) {
  EXPECT_EQ(ResManager::Load<std::string>("Main/Json/Nothing.json"), "");
  EXPECT_TRUE(ResManager::Load<Json>("Main/Json/effects.json").IsObject());
  draw::Picture picture = ResManager::Load<draw::Picture>("Main/Sprite/TurnOnLight/Switch.png");
  EXPECT_GT(picture.At(picture.width / 2, picture.height / 2).a, 0);
  EXPECT_EQ(ResManager::Load("effects.json"), inside::ReadBytes("effects.json"));
  EXPECT_FALSE(ResManager::Load<ResManager::Sprite>("No.png"));
  EXPECT_FALSE(ResManager::Load<SoundClip>("No.mp3"));
  EXPECT_TRUE(ResManager::Load<SoundClip>("Main/Sound/Boom.mp3"));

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

TEST_F(ManagersTest, WhatIsShownOutlivesItsUnloading) {
  ResManager::Handle handle;
  Node thing = Scene().Create("Thing");
  thing.SetSprite(ResManager::Load<draw::Picture>("Main/Sprite/TurnOnLight/Switch.png", handle));
  ResManager::UnloadHanler("");
  ResManager::UnloadHanler(handle);
  ResManager::OnLowMemory();
  NextFrameOfGame();
  EXPECT_GT(thing.SpriteSize().x, 0);
  EXPECT_EQ(errors, std::vector<std::string>{"内存过低!"});
  thing.Destroy();
}

TEST_F(ManagersTest, OnlyWhatIsOfTheRightKindExists) {
  for (const char* path : {"Main/Prefabs/TurnOnLight.prefab", "TurnOnLight", "Main/Sprite/TurnOnLight/Switch.png",
                           "Main/Sound/Boom.mp3", "Main/Json/effects.json"})
    EXPECT_TRUE(ResManager::IsExist(path)) << path;
  for (const char* path : {"Main/Prefabs/Boom.prefab", "Main/Sprite/TurnOnLight.png", "Main/Sound/TurnOnLight.mp3",
                           "Main/Svg/TurnOnLight.txt", "Main/Json/Nothing.json", "Main/Json/Fold/effects.json"})
    EXPECT_FALSE(ResManager::IsExist(path)) << path;
  EXPECT_TRUE(errors.empty());
}

TEST_F(ManagersTest, AFailedUpdateGoesOnWithWhatIsThere) {
  static Later<std::int64_t> size;
  static Later<bool> download;
  static Callback<float> progress;
  ResManager::Initialization(
      {.check = [] { return size.Ask(); }, .download = [](Callback<float> p) { return progress = p, download.Ask(); }});
  Lasting listening = Listen("BundleUpdateFinish", [] { heard = std::to_string(ResManager::GetProgress()); });
  size.Give(1000);
  progress(0.5);
  EXPECT_FLOAT_EQ(ResManager::GetProgress(), 0.4);
  download.Give(false);
  EXPECT_TRUE(Soon([] { return ResManager::GetProgress() == 1; }));
  EXPECT_EQ(heard, std::to_string(0.8f));
  EXPECT_EQ(errors, std::vector<std::string>{"下载取消"});

  ResManager::Initialization({.check = [] { return size.Ask(); }});  // nobody ever answers
  EXPECT_TRUE(Soon([] { return ResManager::GetProgress() == 1; }));
  progress(0.6);  // and here it comes too late
  EXPECT_EQ(ResManager::GetProgress(), 1);
}

TEST_F(ManagersTest, ABrokenPackageIsNotReady) {
  inside::OpenPackage("nowhere");
  ResManager::Initialization();
  Lasting listening = Listen("BundleUpdateFinish", [] { heard = "ready"; });
  EXPECT_TRUE(Soon(ResManager::IsBroken));
  EXPECT_EQ(heard, "");
  EXPECT_LT(ResManager::GetProgress(), 1);
}
