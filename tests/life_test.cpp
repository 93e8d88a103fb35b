// The lifetime of nodes, components and coroutines; also that an error in one component never ends the game.
#include <gtest/gtest.h>

#include <map>
#include <stdexcept>
#include <thread>

#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/log.h"
#include "engine/node.h"
#include "engine/objects/object.h"
#include "engine/particles.h"
#include "engine/random.h"
#include "engine/run/frames_test.h"
#include "engine/run/posted.h"
#include "engine/time.h"

using namespace engine;

namespace {

// All recorders share this list, so entries show the order of calls across components. Life
// empties it before each test, because the end of the previous test still adds entries.
std::vector<std::string> heard;  // reports of the components in a test
using List = std::vector<std::string>;

// Records each call from the engine in `heard`, and then calls `then`.
struct CallRecorder : Component {
  // Runs inside the engine's callback, so a test can destroy nodes or throw from there. It is
  // still empty while the constructor tells "made".
  std::function<void(const std::string&)> then;
  bool isTellingOfFrames = true;
  CallRecorder() { Tell("made"); }

  void Tell(std::string what) {
    heard.push_back(object.Name() + " " + what);
    // Calls a copy, because the function may set `then` to nullptr or destroy this component while
    // it runs.
    if (auto act = then) act(what);
  }
  void BeforeFirstFrame() override { Tell("begins"); }
  void EveryPhysicsStep(Seconds) override { TellOfFrame("step"); }
  void EveryFrame(Seconds) override { TellOfFrame("frame"); }
  void AfterMoves(Seconds) override { TellOfFrame("late"); }
  void WhenShown() override { Tell("shown"); }
  void WhenHidden() override { Tell("hidden"); }
  void WhenDestroyed() override { Tell("ends"); }
  // When the flag is off, neither `heard` nor `then` learns of steps and frames, which keeps
  // expected lists short.
  void TellOfFrame(const char* what) {
    if (isTellingOfFrames) Tell(what);
  }

  // Coroutines
  using Component::After;
  void Start(Seconds time) { Run(TellAfter(time)); }
  // The body runs up to its first co_await as soon as it is called. From then on `leaving` tells
  // "left" when the coroutine goes away, whether it finished or was stopped.
  Sequence TellAfter(Seconds time) {
    Leaving leaving{this};
    co_await time;
    Tell("waited");
  }
  Sequence TellAfter(Awaitable other) {
    co_await other;
    Tell("went on");
  }
  Answer<int> Count(int from) {
    co_await NextFrame;
    co_return from + 1;
  }
  // Each Count takes one frame, and they run one after the other, so the sum 2 + 3 = 5 is told
  // after two frames.
  Sequence Add() {
    int sum = co_await Count(1) + co_await Count(2);
    Tell(std::to_string(sum));
  }
  Sequence StopItself() {
    // Returns to the caller first, so that the caller can store the sequence in `itself` before
    // Stop is called on it.
    co_await NextFrame;
    itself.Stop();
    // Stop doesn't interrupt code that is running: this line is still reached, and the coroutine
    // ends at its next co_await.
    Tell("is stopped");
    co_await NextFrame;
    Tell("never");
  }
  Sequence Fail() {
    co_await NextFrame;
    throw std::runtime_error("a mistake");
  }
  // Its destructor uses the recorder, so the engine must destroy a component's coroutines while
  // the component's members still exist.
  struct Leaving {
    CallRecorder* recorder;
    ~Leaving() { recorder->Tell("left"); }
  };
  Sequence itself;
};
COMPONENT(CallRecorder);

// Gives each test a "Level" node and collects the errors logged meanwhile. A test that provokes
// errors must either list them in `expectedErrors` or empty `errors` before it ends.
struct Life : testing::Test {
  Life() {
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
    SetClockRunning(true);
    heard.clear();
  }
  ~Life() override {
    // Destroys the level and runs a frame while still listening, so errors during the cleanup
    // count too. The listener holds `this` and must be gone before the fixture is.
    level.Destroy();
    Frames(1);
    ListenToLog(nullptr);
    EXPECT_EQ(errors, expectedErrors);
  }
  // Without a parent, the node goes into the level. The flag is set only after the component is
  // made, but no frame has run by then.
  Ref<CallRecorder> Add(const char* name, bool isTellingOfFrames = false, Node parent = {}) {
    Ref<CallRecorder> recorder = (parent ? parent : level).Create(name).Add<CallRecorder>();
    recorder->isTellingOfFrames = isTellingOfFrames;
    return recorder;
  }

  Node level = Scene().Create("Level");
  List errors, expectedErrors;
};

// ---- Nodes and components

TEST_F(Life, ComponentCallbacksRunInOrder) {
  Ref<CallRecorder> a = Add("a", true);
  Add("b", true, a);
  // One frame in six has no physics step, so this may take more than one frame.
  for (int tries = 0; tries < 3 && !std::ranges::count(heard, "a step"); tries++) {
    // Each try starts with an empty list and a new "c", so the compared frame also shows that a
    // new component begins before the older ones get their step. As "c" is silent about frames, it
    // adds just two entries.
    heard.clear();
    Add("c");
    Frames(1);
  }
  // Each kind of call reaches both parent and child before the next kind starts, with the parent
  // "a" first.
  EXPECT_EQ(heard, (List{"c made", "c begins", "a step", "b step", "a frame", "b frame", "a late", "b late"}));
}

struct Box : CallRecorder {
  // Initializing this reference adds the recorder to the child, which must therefore exist before
  // Box is added. The base class is constructed first, hence "Box made" before "Lid made".
  Ref<CallRecorder> lid = Child("Lid");
};

TEST_F(Life, ParentsStartBeforeChildren) {
  Node box = level.Create("Box");
  box.Create("Lid");
  box.Add<Box>()->isTellingOfFrames = false;
  Frames(1);
  // The lid's recorder keeps its default of telling about frames. Erasing these entries also makes
  // it irrelevant whether the frame had a physics step.
  std::erase(heard, "Lid frame"), std::erase(heard, "Lid late"), std::erase(heard, "Lid step");
  EXPECT_EQ(heard, (List{"Box made", "Lid made", "Box begins", "Lid begins"}));
}

TEST_F(Life, HiddenComponentsStartOnlyWhenShown) {
  Ref<CallRecorder> a = Add("a");
  // Hiding before the first frame reports nothing, since the component has not begun. Its
  // beginning is then delayed until the node is shown.
  a.Hide();
  Frames(2);
  a.Show();
  Frames(1);
  a.Hide(), a.Show();
  // Disabling reports "hidden" once, although it is called twice. While the component is disabled,
  // hiding and showing its node reports nothing, and removing it reports just "ends".
  a->SetEnabled(false), a->SetEnabled(false);
  a.Hide(), a.Show();
  a.Remove();
  EXPECT_EQ(heard, (List{"a made", "a begins", "a hidden", "a shown", "a hidden", "a ends"}));
}

// Destroys a node with its children from inside each of its own callbacks. The rest of the callback must still run
// safely.
TEST_F(Life, NodesMayDestroyThemselvesInAnyCallback) {
  for (std::string when : {"begins", "step", "frame", "late", "shown", "hidden", "waited", "left", "ends"}) {
    Ref<CallRecorder> self = Add("self", true), other = Add("other", true);
    Ref<CallRecorder> child = Add("child", true, self);
    // `self` becomes empty when the node is destroyed, but the callback still needs the component
    // afterwards, so it uses a plain pointer.
    CallRecorder* recorder = self.operator->();
    int calls = 0, atEnd = 0;
    recorder->then = [&](const std::string& what) {
      atEnd += what == "ends";
      // Acts on the first matching call only. Otherwise the Destroy made during "ends" could lead
      // to the same callback again.
      if (what != when || calls++ > 0) return;
      Node node = recorder->object;
      node.Destroy();
      node.Destroy();
      recorder->isTellingOfFrames = true;  // the component's members still exist
      if (when == "ends") return;          // the node is still being destroyed
      EXPECT_FALSE(node) << when;
      EXPECT_FALSE(child) << when;
      EXPECT_FALSE(level.Child("self")) << when;
      EXPECT_EQ(level.ChildCount(), 1) << when;
    };
    // Provides "waited" and "left": 0.1 s are 6 frames, which fit into the frames run below.
    recorder->Start(0.1s);
    if (when != "begins") Frames(1);
    // A component that begins visible doesn't report "shown", so the node must be hidden first to
    // get that call.
    if (when == "shown" || when == "hidden") self.Hide();
    if (self && when == "shown") self.Show();
    if (when == "ends") self.Destroy();
    Frames(8);
    EXPECT_EQ(calls, 1) << when;
    EXPECT_EQ(atEnd, 1) << when;
    heard.clear();
    Frames(1);
    EXPECT_TRUE(std::ranges::count(heard, "other frame")) << when;
    EXPECT_FALSE(std::ranges::count(heard, "self frame") + std::ranges::count(heard, "child frame")) << when;
    other.Destroy();
  }
}

TEST_F(Life, HandlesToDestroyedNodesStayEmpty) {
  Ref<CallRecorder> old = Add("old");
  Frames(1);
  Node handle = old;
  // Counted after a frame with one "old" node alive. Each round below ends in the same state, so a
  // higher count at the end would mean that destroyed nodes are kept.
  int nodes = inside::ObjectCount();
  for (int i = 0; i < 100; i++) {
    old.Destroy();
    EXPECT_FALSE(Scene().Child("old"));
    old = Add("old");
    Frames(1);
  }
  EXPECT_FALSE(handle) << "a handle to a destroyed node must not refer to the node that reuses its memory";
  EXPECT_EQ(inside::ObjectCount(), nodes);
}

TEST_F(Life, ErrorsEndOnlyTheCallbackThatCausedThem) {
  Ref<CallRecorder> self = Add("self", true);
  Add("other", true);
  Node gone = level.Create("Gone");
  gone.Destroy();
  // The order matters: "begins" happens only once, "shown" needs a hidden node, and "ends" leaves
  // no component for further cases.
  for (std::string what : {"begins", "frame", "late", "step", "hidden", "shown", "ends"}) {
    self->then = [&](const std::string& told) {
      if (told != what) return;
      // Without this, the callback would fail again in each of the three frames, and there would
      // be more than one error.
      self->then = nullptr;
      // Using a destroyed node must also leave the callback, just as an exception does, so the
      // failure below isn't reached.
      if (what == "frame") gone.SetPosition({1, 2});
      else throw std::runtime_error(what);
      ADD_FAILURE() << "the callback continued after the error";
    };
    if (what == "hidden") self.Hide();
    if (what == "shown") self.Show();
    if (what == "ends") self.Destroy();
    heard.clear();
    Frames(3);
    EXPECT_EQ(std::ranges::count(heard, "other frame"), 3);
    EXPECT_EQ(errors.size(), 1) << what;
    errors.clear();
  }
}

TEST_F(Life, ErrorsNameTheComponentThatCausedThem) {
  Node gone = level.Create("Gone"), box = level.Create("Box");
  gone.Destroy();
  Ref<CallRecorder> self = Add("self", false, box);
  // The error names the component whose callback is running, not the node that was misused. This
  // also holds for coroutines and for functions given to After.
  self->then = [=](const std::string& what) {
    if (what == "begins") gone.Hide();
    if (what == "waited") Node().Hide();
  };
  self->Start(0.1s);
  self->After(0.2s, [=] { gone.Show(); });
  Frames(15);
  box.Add<Particles>()->SetEffect("starz");
  // Takes the errors out of the list, so that the fixture finds none left when it compares them at
  // the end.
  EXPECT_EQ(std::exchange(errors, {}), (List{"A destroyed node was used by CallRecorder of Level/Box/self",
                                             "An empty node was used by CallRecorder of Level/Box/self",
                                             "A destroyed node was used by CallRecorder of Level/Box/self",
                                             "Unknown effect \"starz\" of Level/Box"}));
  self->then = nullptr;
}

struct Lamp : Component {
  bool isLit = false;
  // Carries `isLit` over to a copy; the next test relies on it.
  void CopyFrom(const Component& original) override { CopyFields(original, &Lamp::isLit); }
};

TEST_F(Life, CopiesHaveTheCurrentStateOfTheOriginal) {
  Node original = level.Create("Cup"), handle = original.Create("Handle");
  original.SetPosition({1, 2}), original.SetAngles({.z = 30}), original.SetScale(0.5f);
  original.SetTag("fragile"), original.SetObjectLayer("Toys"), original.SetOrder(7);
  handle.Hide();
  Ref<CallRecorder> recorder = original.Add<CallRecorder>();
  recorder->SetEnabled(false);
  original.Add<Lamp>()->isLit = true;
  Node shelf = level.Create("Shelf");
  shelf.SetPosition({5, 5});
  Node copy = shelf.CreateCopy(original);
  EXPECT_EQ(copy.Name(), "Cup");
  // The copy keeps its local position (1, 2) below the shelf at (5, 5), which gives (6, 7) in the
  // world.
  EXPECT_EQ(copy.Position(), Vec(6, 7));
  EXPECT_EQ(copy.LocalAngles(), original.LocalAngles());
  EXPECT_EQ(copy.Scale(), original.Scale());
  EXPECT_EQ(copy.Tag(), "fragile");
  EXPECT_EQ(copy.ObjectLayer(), "Toys");
  EXPECT_EQ(copy.Order(), 7);
  EXPECT_FALSE(copy.Child("Handle").IsShown());
  ASSERT_TRUE(copy.Get<CallRecorder>());
  EXPECT_NE(copy.Get<CallRecorder>(), recorder);
  EXPECT_FALSE(copy.Get<CallRecorder>()->IsEnabled());
  EXPECT_TRUE(copy.Get<Lamp>()->isLit);
}

TEST_F(Life, NodesCanBeCopiedIntoThemselves) {
  Node shelf = level.Create("Shelf"), box = shelf.Create("Box");
  // The copy contains the box but not itself, or copying would not end. Afterwards the shelf has
  // two children, the box and the copy, so the next copy of it has 2.
  EXPECT_EQ(shelf.CreateCopy(shelf).ChildCount(), 1);
  EXPECT_EQ(box.CreateCopy(shelf).ChildCount(), 2);
  EXPECT_EQ(box.ChildCount(), 1);
}

TEST_F(Life, SetParentKeepsTheWorldTransform) {
  Node turned = level.Create("Turned"), flat = level.Create("Flat"), node = level.Create("Thing");
  turned.SetPosition({3, 1}), turned.SetAngles({.z = 90}), turned.SetScale(2);
  node.SetPosition({1, 1});
  node.SetParent(turned);
  EXPECT_NEAR(node.Position().x, 1, 1e-5);
  EXPECT_NEAR(node.Angles().z, 0, 1e-4);
  // The node keeps its world size of 1 below a parent of scale 2, so its own scale becomes 1 / 2.
  EXPECT_NEAR(node.Scale().x, 0.5, 1e-5);
  turned.SetPosition({4, 1});
  EXPECT_NEAR(node.Position().x, 2, 1e-5);
  EXPECT_NEAR(node.WorldScale().y, 1, 1e-5);
  EXPECT_NEAR(Length(turned.DirectionToWorld({0, 1}) - Vec(-2, 0)), 0, 1e-5) << "the parent's up is the world's left";
  EXPECT_NEAR(Length(turned.DirectionToLocal({-2, 0}) - Vec(0, 1)), 0, 1e-5);
  // The offset from the parent was (1, 1) - (3, 1) = (-2, 0). Turned back by 90 degrees and
  // halved, it is (0, 1), and moving the parent didn't change it.
  Vec local = node.LocalPosition();
  // Unlike SetParent, this keeps the local values, so the node jumps in the world. The level is
  // neither moved nor scaled, so world and local position are then equal.
  node.SetParentLocally(level);
  EXPECT_EQ(node.Position(), local);
  EXPECT_EQ(node.Scale().x, 0.5f);
  flat.SetScale(0);
  EXPECT_EQ(flat.ToLocal({5, 5}), Vec()) << "a scale of 0 must not give NaN";
}

TEST_F(Life, DescendantsUseTheCameraOfTheirScreen) {
  Node screen = level.CreateFrom("MaskForm"), node = level.Create("Thing"), part = node.Create("Part");
  // Moves the same node from one parent to the other, so a camera remembered from the first round
  // would fail the second. `part` is a grandchild, so the change must reach deeper descendants.
  for (Node parent : {screen, level}) {
    node.SetParent(parent);
    EXPECT_EQ(CameraOf(part), parent == screen ? CameraNamed("UICamera") : MainCamera());
  }
}

TEST(Components, DuplicateComponentNamesStopTheProgram) {
  // COMPONENT above has already registered this name. The dots in the pattern stand for the
  // parentheses, which have a special meaning in regular expressions.
  EXPECT_DEATH(inside::Registered("CallRecorder", inside::New<CallRecorder>), "COMPONENT.CallRecorder. exists twice");
}

TEST(RandomNumbers, AreEvenlyDistributedAndRepeatable) {
  std::vector<int> dealt(12), again(12);
  Random::Seed(7);
  for (int& number : dealt) number = Random::Int(-2, 3);
  Random::Seed(7);
  for (int& number : again) number = Random::Int(-2, 3);
  EXPECT_EQ(dealt, again);

  std::map<int, int> counts;
  for (int i = 0; i < 5000; i++) counts[Random::Int(-2, 3)]++;
  // The upper bound is excluded: Int(-2, 3) gives -2 to 2. That makes five values, each expected
  // 5000 / 5 = 1000 times.
  EXPECT_EQ(counts.size(), 5);
  for (auto [number, count] : counts) EXPECT_NEAR(count, 1000, 150) << number;
  for (int i = 0; i < 1000; i++) EXPECT_LE(Length(Random::InUnitCircle()), 1);

  const std::vector<int> cards{1, 2, 3, 4};
  for (int i = 0; i < 200; i++) {
    std::vector<int> moved = cards;
    Random::ShuffleAll(moved);
    // ShuffleAll must move every card away from its place, which is stricter than a plain shuffle.
    for (size_t place = 0; place < cards.size(); place++) EXPECT_NE(moved[place], cards[place]);
    EXPECT_TRUE(std::ranges::is_permutation(moved, cards));
  }
  std::vector<int> equal{5, 5, 5};
  Random::ShuffleAll(equal);  // must end, although equal values have no other order
}

// ---- Coroutines and callbacks

// A callback with captures can only be constructed with an owner.
using Nobodys = decltype([number = 1] { return number; });
static_assert(!std::constructible_from<Callback<>, Nobodys>);
static_assert(std::constructible_from<Callback<>, const Component*, Nobodys>);

TEST_F(Life, WaitingTimesAreRoundedUpToWholeFrames) {
  struct {
    Seconds time;
    // At 60 frames per second, 0.02 s are 1.2 frames and take 2. A wait of 0 s still takes one
    // frame.
    int frames;
  } cases[] = {{0s, 1}, {0.005s, 1}, {1s / 60.f, 1}, {0.02s, 2}, {0.3s, 18}, {10s, 600}};
  Ref<CallRecorder> recorder = Add("a");
  Frames(1);
  for (auto [time, frames] : cases) {
    heard.clear();
    recorder->Start(time);
    // Stopping one frame early proves that the wait is not too short, and the single frame after
    // it that it is not too long.
    Frames(frames - 1);
    EXPECT_TRUE(heard.empty()) << time.count();
    Frames(1);
    EXPECT_EQ(heard, (List{"a waited", "a left"})) << time.count();
  }
  heard.clear();
  // Calls come in the order of their due times, and those due together in the order in which they
  // were requested.
  recorder->After(0.2s, [&] { recorder->Tell("second"); });
  recorder->After(0.1s, [&] { recorder->Tell("first"); });
  recorder->After(0.2s, [&] { recorder->Tell("third"); });
  SetClockRunning(false);
  // Frames with a stopped clock don't count towards the wait: the full 12 frames for 0.2 s are
  // still needed afterwards.
  Frames(60);
  EXPECT_TRUE(heard.empty());
  SetClockRunning(true);
  Frames(12);
  EXPECT_EQ(heard, (List{"a first", "a second", "a third"}));
}

TEST_F(Life, PausingAlsoDelaysWhatIsDueInTheSameFrame) {
  Ref<CallRecorder> recorder = Add("a");
  Frames(1);
  heard.clear();
  recorder->After(0.1s, [&] { recorder->Tell("due"); });
  recorder.MoveTo({.x = 1}, 0.1s).OnEnd({recorder.operator->(), [&] { recorder->Tell("arrived"); }});
  Frames(5);
  // Both the timer and the movement are due in the sixth frame. The posted task stops the clock in
  // that same frame, before either of them is handled.
  Post([] { SetClockRunning(false); });
  Frames(60);
  EXPECT_TRUE(heard.empty());
  SetClockRunning(true);
  Frames(1);
  EXPECT_EQ(heard, (List{"a due", "a arrived"}));
}

TEST_F(Life, CoroutinesEndWithTheirComponent) {
  Ref<CallRecorder> a = Add("a"), b = Add("b");
  Sequence waiting = a->TellAfter(1s), beyond = b->TellAfter(waiting);
  Frames(1);
  heard.clear();
  a.Remove();
  // "left" comes last, so the component's coroutines are destroyed after WhenDestroyed.
  EXPECT_EQ(heard, (List{"a hidden", "a ends", "a left"}));
  EXPECT_FALSE(waiting.IsRunning());
  EXPECT_FALSE(beyond.IsRunning()) << "a coroutine must end if the one that it awaits was stopped";
  // Longer than the 60 frames of the wait, so a coroutine that had survived would have added an
  // entry.
  Frames(70);
  EXPECT_EQ(heard.size(), 3);
}

TEST_F(Life, CoroutinesReturnAnswersAndCanBeStopped) {
  Ref<CallRecorder> a = Add("a");
  Frames(1);
  heard.clear();
  // Needs the namespace, because inside a test the plain name would find the Run method of
  // testing::Test.
  engine::Run(a->Add());
  Frames(2);
  a->itself = a->StopItself();
  Frames(3);
  Sequence stopped = a->TellAfter(0.1s);
  // The second Stop has no effect, so "left" is told only once, and "waited" not at all.
  stopped.Stop(), stopped.Stop();
  Frames(10);
  EXPECT_EQ(heard, (List{"a 5", "a is stopped", "a left"}));
  Sequence failing = a->Fail(), after = a->TellAfter(failing);
  Frames(2);
  EXPECT_FALSE(after.IsRunning());
  // The mistake is logged once, although it also ends the coroutine that was waiting for the
  // failed one.
  expectedErrors = {"Exception: a mistake"};
}

TEST_F(Life, CallbacksDoNothingOnceTheirOwnerIsDestroyed) {
  Ref<CallRecorder> a = Add("a"), b = Add("b");
  CallRecorder *first = a.operator->(), *second = b.operator->();
  Callback<> one(first, [=] { first->Tell("called"); }), other(second, [=] { second->Tell("called"); });
  first->After(0.1s, [=] { first->Tell("late"); });
  one(), other();
  // Covers both ways to lose an owner: with its whole node, or alone while the node stays. The
  // plain pointers in the functions dangle from here on, so calling them would be an error.
  a.Destroy();
  b.Remove();
  heard.clear();
  one(), other();
  Frames(10);
  EXPECT_TRUE(heard.empty());
}

TEST_F(Life, LastingEndsWithItsLastCopy) {
  int ended = 0;
  Lasting kept([&] { ended++; }), copy = kept;
  // `copy` still shares the same ending, so nothing runs yet. Assigning to `copy` gives up the
  // last share and adds 1; stopping the new one adds 10, once, for a total of 11.
  kept.Stop();
  EXPECT_EQ(ended, 0);
  copy = Lasting([&] { ended += 10; });
  EXPECT_EQ(ended, 1);
  copy.Stop(), copy.Stop();
  EXPECT_EQ(ended, 11);
}

TEST_F(Life, TasksPostedByOtherThreadsRunInTheNextFrame) {
  List done;
  std::thread([&] {
    EXPECT_FALSE(IsMainThread());
    Post([&] {
      EXPECT_TRUE(IsMainThread());
      done.push_back("first");
      // A task posted by a running task still runs in the same frame, but after those already
      // waiting, hence "last" behind "second".
      Post([&] { done.push_back("last"); });
    });
    // Stands between the others to show that a failing task doesn't keep later ones from running.
    Post([&] { throw std::runtime_error("a mistake"); });
    Post([&] { done.push_back("second"); });
  }).join();
  EXPECT_TRUE(done.empty());
  Frames(1);
  EXPECT_EQ(done, (List{"first", "second", "last"}));
  expectedErrors = {"Exception: a mistake"};
}

}  // namespace
