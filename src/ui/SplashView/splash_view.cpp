// The splash screen: a capybara in its bath, and a progress bar.
// Argument: the parts of the start-up, whose average progress is shown
#include "data/pet_data.h"
#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/draw/sprite.h"
#include "engine/draw/warm_up.h"
#include "engine/run/window.h"
#include "game/services.h"
#include "game/start.h"
#include "game/view.h"

namespace {

struct SplashView : View {
  Ref<Slider> bar_ = Child("LoadingSlider");
  Ref<Text> caption_ = Child("Caption");
  Ref<Puppet> capybara_ = Child("Capybara");
  Ref<Image> still_ = Child("Still");
  std::vector<IProgress> parts_;
  float progress_ = 0, barSpeed_ = 0.5;  // `barSpeed_`: how much the bar can grow in a second
  bool isFinished_ = false;
  Seconds captionAge_{}, captionTime_ = 0.6s;
  int moreDots_ = 0;

  void Init(const ViewArguments& data) override {
    parts_ = data.Get<std::vector<IProgress>>(0);
    bar_->SetEnabled(false);  // the slider can't be dragged
    bar_->SetValue(0);
    After(0.1s, [this] { ShowCaption(); });  // later, because preparing the first text would delay the first frame
  }

  void EveryFrame(Seconds time) override {
    float all = 0;
    for (const IProgress& progress : parts_) all += std::clamp(progress.GetProgress(), 0.f, 1.f);
    float average = parts_.empty() ? 0 : all / float(parts_.size());
    progress_ = std::min(progress_ + time.count() * barSpeed_, average);
    bar_->SetValue(progress_);
    if (progress_ >= 0.5f && !UserData::HasDeletedOldPetData()) GameData::DeleteUserPetInfo();
    if (progress_ >= 1 && !std::exchange(isFinished_, true)) Run(OnLoadFinish());
    ChangeCaption(time);
    if (!IsLate()) draw::WarmUpNext();  // prepares the renderer for the game, one step per frame
  }

  void ChangeCaption(Seconds time) {
    captionAge_ += time;
    if (captionAge_ <= captionTime_) return;
    captionAge_ = {};
    moreDots_ = (moreDots_ + 1) % 3;
    ShowCaption();
  }

  // Dots that aren't shown are transparent, so that the word doesn't move.
  void ShowCaption() {
    std::string seen(moreDots_ + 1, '.'), unseen(2 - moreDots_, '.');
    if (ResManager::IsBroken()) caption_->SetText(Translate("Please install the game again."));
    else caption_->SetText(Translate("Loading") + seen + "<color=#FFFFFF00>" + unseen + "</color>");
  }

  Sequence OnLoadFinish() {
    capybara_->Play("wakes");
    co_await GameLauncher::Instance()->OnLoadFinish();
    co_await 0.2s;
    BecomeStill();
    object.Add<Group>()->EnableTouch(false);  // the home screen behind can already be touched
    co_await object.FadeTo(0, 0.5s, Ease::InQuart);
    Close();
  }

  // Replaces the screen by a single picture of it, because separate nodes would show through each other while they
  // fade. Half the resolution is enough, and takes a quarter of the time.
  void BecomeStill() {
    const draw::Texture seen = draw::MakeTexture(int(Screen().width / 2), int(Screen().height / 2));
    CameraNamed("UICamera")->Draw(Screen(), seen, Color(0, 0, 0, 0));
    still_->SetSprite(inside::MakeSprite(seen, draw::SizeOf(seen)));
    for (Node node : object.Children()) node.Show(node == still_);
  }
};
COMPONENT(SplashView);

}  // namespace
