// The earlier screen after a won level, without pets: the level's picture, buttons to go on, and other games.
#include "foundation/engine_extension.h"
#include "game/services.h"
#include "ui/completed_view.h"
#include "ui/widgets/play_more_panel.h"

namespace {

using enum GameCategoryEnum;

// What the screen shows for a category. The finished puzzle stays visible for the categories in `decorations`; all
// other levels are covered by a background with a frame.
struct Decoration {
  GameCategoryEnum category;
  bool wellDone = false, title = false, badge = false, isPanelClear = true, isFramed = false;
};
// The fallback for categories without an entry in the table below. Its own category is never
// compared, as Init searches only the table.
constexpr Decoration framed{.category = None, .isPanelClear = false, .isFramed = true};
constexpr Decoration decorations[] = {{.category = PolySphere, .wellDone = true, .isPanelClear = false},
                                      {.category = OneLine, .title = true},
                                      {.category = WaterSort, .title = true, .badge = true},
                                      {.category = TapAway, .title = true, .badge = true},
                                      {.category = RiseUp, .title = true, .badge = true},
                                      {.category = Jigsaw, .wellDone = true},
                                      {.category = PaperFold, .wellDone = true}};

// Argument: the path of the jigsaw's picture; only used for jigsaws
struct GameCompletedView : CompletedView {
  Node background_ = Child("Bg"), frame_ = Child("Frame"), jigsawFrame_ = Child("JigsawFrame");
  Node wellDone_ = Child("WellDone");
  Ref<Image> record_ = Child("Record"), jigsaw_ = Child("JigsawPicture");
  Ref<PlayMorePanel> playMore_ = Child("PlayMore");
  GameCategoryEnum category_ = GameController::CurrentGameCategory();

  void Init(const ViewArguments& data) override {
    // Domino, for example, has no entry, so the search reaches the end and the level is covered by
    // background and frame, without praise, title or badge.
    auto found = std::ranges::find(decorations, category_, &Decoration::category);
    const Decoration& look = found == std::end(decorations) ? framed : *found;
    for (Node part : {background_, frame_}) part.Show(look.isFramed);
    wellDone_.Show(look.wellDone);
    headline_.Show(look.title);
    like_.Show(look.badge);
    jigsawFrame_.Show(category_ == Jigsaw);
    // The argument is read for jigsaws alone, so other categories can open the screen without one.
    if (category_ == Jigsaw) jigsaw_->SetSpriteIfThere(data.Get<std::string>(0));
    // The category is tested first, so no picture is looked up for other games. If the level's
    // picture isn't there, the node stays hidden.
    record_.Show(category_ == CalmoGame && record_->SetSpriteIfThere(PictureOfLevel()));
    playMore_->Init(home_);
    if (look.isPanelClear) playMore_->LetShineThrough();
    CompletedView::Init(data);
  }

  static std::string PictureOfLevel() {
    // Level id "12" gives "Main/Sprite/CalmoGameComplete/12_after.png" if the level has a separate
    // picture for its completed state, else ".../12.png".
    const char* ending = GameController::CurrentCalmoLevel().isDiffCompleteImg ? "_after.png" : ".png";
    return "Main/Sprite/CalmoGameComplete/" + GameController::CurrentLevelId() + ending;
  }

  void Show() override {
    next_->OnClick({this, &GameCompletedView::OnBtnNext});
    CompletedView::Show();
    // At 1.5 s the button for replaying has just finished its fade in AddToEntrance, which starts
    // at 1 s and takes 0.5 s.
    After(1.5s, [this] { CheckRate(); });
  }

  void AddToEntrance(Timeline& show) override {
    Pop(show, wellDone_, 0.17s, 0.33s, 0.27s);
    Pop(show, headline_, 0.17s, 0.42s, 0.28s);
    Praise(show, 0.57s, 0.57s);
    show.Insert(1s, replay_.FadeTo(1, 0.5s).From(0.f));
    show.Insert(1s, playMore_->ComeIn());
  }

  // The distances are multiplied by the way and added to the current positions, so moving back
  // down takes the same way with a negative sign. With a way of 1, "Next" rises by 150, or by 180
  // if "Well done" is shown.
  void RaiseForBanner(float way) override {
    float buttons = wellDone_.IsShown() ? 180 : 150;
    const std::pair<Node, float> ways[] = {{next_, buttons}, {replay_, buttons}, {like_, 135},       {headline_, 126},
                                           {wellDone_, 48},  {frame_, 63},       {jigsawFrame_, 130}};
    for (auto [node, up] : ways) EngineExtension::AddLocalPositionY(node, way * up);
    // The panel gets the state instead of a distance, and places itself.
    playMore_->SetRaised(Raised());
  }

  Sequence OnBtnNext() {
    // BeginLeaving comes second, so that a refused tap doesn't start the leaving.
    if (!CanGoOn() || !BeginLeaving()) co_return;
    // The next game starts only after the ad's sequence has ended.
    co_await PlayNextAd(DecideNextAd());
    GameController::DoNextGame();
  }
};
COMPONENT(GameCompletedView);

}  // namespace
