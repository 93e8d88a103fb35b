#include "play/long_play.h"

#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <random>

#include "data/user_data.h"
#include "engine/draw/device.h"
#include "engine/draw/scene.h"
#include "engine/random.h"
#include "engine/run/frame.h"
#include "game/game_controller.h"
#include "play/game.h"
#include "play/picture.h"
#include "play/script.h"
#include "play/stage.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

namespace play {

namespace {

constexpr int warmingUp = 25;  // levels after which everything that stays in memory has been loaded, such as sounds
constexpr double mostGrowth = 1.1;
// Fails if a level that takes longLevel or more is followed by one that takes more than shortLevel.
constexpr Seconds longLevel = 35s, shortLevel = 18s;
constexpr int mostSteps = 200;  // a failure if it takes more steps to get from one level to the next

double LiveMegabytes() {
#if __has_feature(address_sanitizer)
  return double(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
  const struct mallinfo2 heap = mallinfo2();
  return double(heap.uordblks + heap.hblkhd) / 1e6;
#endif
}

// Draws a frame. Otherwise the driver would keep everything that is still to be drawn, and the memory check counts the
// driver's memory, too.
void Draw() {
  inside::DrawScene();
  draw::Read();
  draw::ShowFrame();
}

bool IsSeen(std::string_view name) {
  const Node node = Find(name);
  return node && node.IsShown();
}

bool IsNextTileSeen() {
  return IsSeen("Levels/Play") &&
         ScreenRectOf(Find("Levels/Play")).Centre().y > ScreenRectOf(Find("CalmoTab")).Centre().y + 150;
}
bool IsCurtainSeen() { return IsSeen("TransitionsBlackForm"); }

// Screens that may appear between two levels, and the script lines that deal with them. If several are visible, the
// first in this list is dealt with first.
constexpr struct {
  const char *seen, *answer;
} interruptions[] = {
    {"AdForm", "ad watched"},
    {"RateDialog", "wait 0.7 \n tap RateDialog/Cancel \n gone RateDialog"},
    {"PetGameCompletedView/Claim", "tap PetGameCompletedView/Claim \n see PetsView \n wait 12"},
    {"PetHatchSuccessView", "tap PetHatchSuccessView/Tap \n gone PetHatchSuccessView \n wait 2"},
    {"PetNameView", R"(tap NameInput
                       type Mochi
                       tap Save
                       tap BtnOK
                       see TxtMsg
                       pull StrokeArea by 160 0
                       follow Pointer
                       tap Body/Free
                       gone ConfirmPurchaseView
                       follow Pointer
                       gone PetHatchGuideView)"},
    {"PetsView", "tap CalmoTab"},
};

struct Stuck {
  std::string why;
};

class LongPlay {
 public:
  explicit LongPlay(std::string pictureFile) : pictureFile_(std::move(pictureFile)) {}

  bool Run(int first, int last) {
    try {
      BeginAt(first);
      for (int level = first; level <= last; level++) {
        WinLevel(level);
        if (level == first + warmingUp - 1) early_ = MemoryAtHome();
      }
      CheckMemory();  // before the puzzles, because each of them keeps the data of all its boards
      if (last == int(levels_.size())) WinPuzzles();
    } catch (const Stuck& stuck) {
      Fail(stuck.why);
    }
    TellWaits();
    return !hasFailed_;
  }

 private:
  void BeginAt(int first) {
    for (int level = 1; level < first; level++) UserData::SetCategoryLevelFinished("CalmoGame", levels_[level - 1]);
    UserData::SetLastLevelIndex(first);
    Do("restart");
  }

  // A level that fails is skipped, so that failures of later levels are found, too.
  void WinLevel(int number) {
    const std::string& level = levels_[number - 1];
    GoOnUntil([] { return !RunningLevel().empty(); }, [this] { TapTowardsNextLevel(); });
    if (RunningLevel() != level) throw Stuck{RunningLevel() + " was started instead of " + level};
    const bool wasLong = length_ >= longLevel;
    if (Win(std::to_string(number) + " " + level, ReadScriptOf(level))) {
      if (wasLong && length_ > shortLevel) Fail("After a long level there must be a short one, not " + level);
      return;
    }
    GameController::OnGameCompleted();
    GameController::GoHome();
  }

  void WinPuzzles() {
    int tile = 0;
    for (const GameData::GameCategory& category : GameData::categoryList()) {
      if (category.gameCategoryEnumName == GameCategoryEnum::CalmoGame) continue;
      GoHome();
      Do("tap PlayTab \n tap Categories/Page0/" + std::to_string(tile++));
      GoOnUntil([] { return !RunningLevel().empty(); }, [] {});
      if (!Win(category.categoryId, ScriptOfFirstLevel(category))) GameController::GoHome();
    }
  }

  static Script ScriptOfFirstLevel(const GameData::GameCategory& category) {
    const std::vector<std::string> beginning{"category", category.categoryId,
                                             GameData::LevelIds(category.gameCategoryEnumName).at(0)};
    for (const auto& [name, file] : AllScripts()) {
      Script script = ReadScript(file);
      auto won = std::ranges::find(script.lines, "won", &Line::text);
      if (won == script.lines.end() || script.lines[0].words != beginning) continue;
      script.lines = std::vector(script.lines.begin() + 1, won + 1);
      return script;
    }
    throw Stuck{"no script wins the first level of " + category.categoryId};
  }

  // Shortens a "wait" at the beginning of a script by the time that the level has already run, behind the black
  // transition screen.
  void CountFromBeginning(Script& script) const {
    auto first = std::ranges::find_if(script.lines, [](const Line& line) { return line.words[0] != "only"; });
    if (first == script.lines.end() || first->words[0] != "wait") return;
    first->words.at(1) = std::to_string(std::stof(first->words.at(1)) - float(framesOfLevel_) / 60);
  }

  bool Win(const std::string& title, Script script) {
    CountFromBeginning(script);
    Draw();
    const int begin = framesSoFar_;
    const std::string failure = PlayOn(script, hand_);
    if (!failure.empty()) return Fail(title + ": " + failure), false;
    length_ = Seconds(framesSoFar_ - begin) / 60;
    waits_.emplace_back(Seconds(framesSinceTouch_) / 60, title);
    Do("see PetGameCompletedView");
    std::printf("%-40s %5.1f s %6.1f MB\n", title.c_str(), length_.count(), LiveMegabytes());
    std::fflush(stdout);
    return true;
  }

  // ---- Between levels

  template <class IsThere, class Step> void GoOnUntil(IsThere isThere, Step step) {
    for (int steps = 0; steps < mostSteps; steps++) {
      for (int frames = 0; frames < 600 && IsCurtainSeen(); frames++) hand_.Wait(0s);
      auto interruption = std::ranges::find_if(interruptions, [](const auto& one) { return IsSeen(one.seen); });
      if (interruption != std::end(interruptions)) Do(interruption->answer);
      else if (isThere()) return;
      else step(), hand_.Wait(0.2s);
    }
    throw Stuck{"no next level starts after " + GameController::CurrentLevelId()};
  }

  void TapTowardsNextLevel() {
    if (!IsSeen("HomeView_v2")) TapIfFree("PetGameCompletedView/Next");
    else if (IsNextTileSeen()) TapIfFree("Levels/Play");
    else Do("pull Levels by 0 1100 \n wait 1");
  }

  void GoHome() {
    GoOnUntil([] { return IsSeen("HomeView_v2"); }, [this] { TapIfFree("PetGameCompletedView/Home"); });
  }

  // Taps the button if nothing covers it. A script's "tap" would wait for that, but a rating dialog or an egg may come
  // first.
  void TapIfFree(std::string_view button) {
    const std::optional<Vec> place = IsSeen(button) ? WhereToTouch(Find(button), false) : std::nullopt;
    if (place) hand_.Tap(*place);
  }

  void Do(const std::string& lines) {
    const std::string failure = PlayOn(ScriptFrom(lines, "after " + GameController::CurrentLevelId()), hand_);
    if (!failure.empty()) throw Stuck{failure};
  }

  // Sets the random seed before each level, so that its random choices are the same as when its script is played alone.
  void NextFrame() {
    framesSoFar_++;
    framesOfLevel_ = RunningLevel().empty() ? 0 : framesOfLevel_ + 1;
    if (framesOfLevel_ == 0 && IsCurtainSeen()) Random::Seed(std::mt19937_64::default_seed);
    NextFrameOfGame();
    if (!IsWon()) framesSinceTouch_ = hand_.IsDown() ? 0 : framesSinceTouch_ + 1;
  }

  // ---- Results

  double MemoryAtHome() {
    GoHome();
    for (const GameData::GameCategory& category : GameData::categoryList())
      // Loads the long lists before each measurement, as they stay in memory once they are used.
      GameData::LevelIds(category.gameCategoryEnumName);
    GameData::DotPositionJsonData();
    for (const char* tab : {"PlayTab", "CalmoTab"}) {  // their pictures stay in memory once they were shown
      Do("tap " + std::string(tab) + " \n wait 3");
      Draw();
    }
    return LiveMegabytes();
  }

  void CheckMemory() {
    if (!early_) return;
    const double late = MemoryAtHome();
    std::printf("At home: %.1f MB after %d levels, %.1f MB in the end\n", *early_, warmingUp, late);
    if (late > *early_ * mostGrowth) Fail("Memory has grown.");
  }

  void TellWaits() {
    if (waits_.empty()) return;
    std::ranges::sort(waits_, std::greater());
    std::printf("From the last touch to the win, %.1f s in the median:\n", waits_[waits_.size() / 2].first.count());
    for (const auto& [wait, title] : waits_) std::printf("%5.1f s %s\n", wait.count(), title.c_str());
  }

  void Fail(const std::string& why) {
    std::cerr << why << "\n";
    if (!std::exchange(hasFailed_, true) && !pictureFile_.empty()) SavePicture(pictureFile_, &hand_);
  }

  const std::vector<std::string> levels_ = Levels();
  const std::string pictureFile_;  // where to save a picture of the first failure
  Hand hand_{[this] { NextFrame(); }};
  int framesSoFar_ = 0, framesOfLevel_ = 0, framesSinceTouch_ = 0;
  Seconds length_{};                                    // duration of the last script that has won
  std::vector<std::pair<Seconds, std::string>> waits_;  // for each win, the time since the last touch
  std::optional<double> early_;
  bool hasFailed_ = false;
};

}  // namespace

int PlayThrough(const Options& options) {
  // Renders without extra threads. With them, a software renderer keeps images of earlier frames in memory, and more of
  // them on a slower machine.
  setenv("LP_NUM_THREADS", "0", true);
  draw::Open(draw::Display::Hidden, options.screen);
  // Draws as on a device without a graphics processor. Only there does the splash screen prepare the renderer.
  draw::device.hasNoGpu = true;
  draw::device.isSmall = true;  // halves the resolution: drawing at full size took half of the test's time
  const int count = int(Levels().size());
  int first = 1, last = count, end = 0;
  if (!options.name.empty()) std::sscanf(options.name.c_str(), "%9d-%9d%n", &first, &last, &end);
  if (end != int(options.name.size()) || first < 1 || last < first || last > count) {
    std::cerr << "Expected a range of levels within 1-" << count << ".\n";
    return 1;
  }
  return LongPlay(options.file).Run(first, last) ? 0 : 1;
}

}  // namespace play
