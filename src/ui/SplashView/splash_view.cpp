// The first thing that a player sees: a capybara in its bath, and how far the game has got.
#include "data/pet_data.h"
#include "engine/camera.h"
#include "engine/controls.h"
#include "game/services.h"
#include "game/start.h"
#include "game/view.h"

namespace {

struct SplashView : View {
  Ref<Slider> LoadingSlider = Child("LoadingSlider");
  Ref<Text> ProgressText = Child("Caption");
  Ref<Puppet> capybara_ = Child("Capybara");
  Ref<Image> still_ = Child("Still");
  std::vector<IProgress> progressDic;
  float progress_ = 0, barSpeed = 0.5;  // of the bar, in a second
  bool isFinish_ = false;
  Seconds loadingTime{}, loadingChangeTime = 0.6s;
  int loadingIndex = 0;

  void Init(const Values& data) override {
    progressDic = data.Get<std::vector<IProgress>>(0);
    LoadingSlider->SetEnabled(false);  // it only shows
    LoadingSlider->SetValue(0);
    ShowCaption();
  }

  void EveryFrame(Seconds time) override {
    float all = 0;
    for (const IProgress& progress : progressDic) all += std::clamp(progress.GetProgress(), 0.f, 1.f);
    float average = progressDic.empty() ? 0 : all / float(progressDic.size());
    progress_ = std::min(progress_ + time.count() * barSpeed, average);
    LoadingSlider->SetValue(progress_);
    if (progress_ >= 0.5f && !UserData::HasDeletedOldPetData()) GameData::DeleteUserPetInfo();
    if (progress_ >= 1 && !std::exchange(isFinish_, true)) Run(OnLoadFinish());
    ChangeCaption(time);
  }

  void ChangeCaption(Seconds time) {
    loadingTime += time;
    if (loadingTime <= loadingChangeTime) return;
    loadingTime = {};
    loadingIndex = (loadingIndex + 1) % 3;
    ShowCaption();
  }

  // All three dots are always there, so that the word stands still.
  void ShowCaption() {
    std::string seen(loadingIndex + 1, '.'), unseen(2 - loadingIndex, '.');
    if (ResManager::IsBroken()) ProgressText->SetText(Translate("Please install the game again."));
    else ProgressText->SetText(Translate("Loading") + seen + "<color=#FFFFFF00>" + unseen + "</color>");
  }

  Sequence OnLoadFinish() {
    capybara_->Play("wakes");
    co_await GameLauncher::Instance()->OnLoadFinish();
    co_await 0.2s;
    BecomeStill();
    co_await object.FadeTo(0, 0.5s, Ease::InQuart);
    Close();
  }

  // One picture of all: the things in it would show through each other while they fade. Half its size is enough for
  // that, and takes a quarter of the time.
  void BecomeStill() {
    still_->SetPicture(CameraNamed("UICamera")->TakePicture(int(Screen().width / 2), int(Screen().height / 2)));
    for (Node thing : object.Children()) thing.Show(thing == still_);
  }
};
COMPONENT(SplashView);

}  // namespace
