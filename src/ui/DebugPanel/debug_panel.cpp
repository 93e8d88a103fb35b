// The debug panel for developers and testers. A handle at the upper edge opens a list of switches, numbers and actions.
#include <iomanip>
#include <sstream>

#include "data/data_manager.h"
#include "data/sr_options.h"
#include "engine/controls.h"
#include "engine/draw/quality.h"
#include "engine/messages.h"
#include "engine/scroll.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/outside.h"

namespace {

Saved<int> Depth{"ChangeDepthInt", 8}, Type{"renderTextureType", 0};

constexpr int click = 1;
constexpr std::pair<const char*, int> primitives[] = {
    {"PRIMITIVE_NOOP", 0},      {"PRIMITIVE_THUD", 2},       {"PRIMITIVE_SPIN", 3}, {"PRIMITIVE_QUICK_RISE", 4},
    {"PRIMITIVE_SLOW_RISE", 5}, {"PRIMITIVE_QUICK_FALL", 6}, {"PRIMITIVE_TICK", 7}};

struct DebugPanel : View {
  Ref<Button> handle_ = Child("Handle"), close_ = Child("Close");
  Ref<Group> sheet_ = Child("Sheet");
  Node lines_ = Child("Lines"), heading_ = Child("Heading");
  Node switchLine_ = Child("SwitchLine"), numberLine_ = Child("NumberLine"), actionLine_ = Child("ActionLine");

  void Show() override {
    sheet_->BlockTouches();
    handle_->OnClick({this, [this] { Open(true); }});
    close_->OnClick({this, [this] { Open(false); }});
  }

  // Opening the panel rebuilds all lines, so that they show the current values.
  void Open(bool isOpen) {
    for (Node line : lines_.Children()) line.Destroy();
    sheet_.Show(isOpen);
    handle_.Show(!isOpen);
    if (!isOpen) return;
    AddAll();
    lines_.Get<Column>()->Arrange();
  }

  void AddAll() {
    using namespace SROptions;
    AddHeading("TestSwitcher");
    AddSwitch("AdUserBoolean", AdUserBoolean);
    AddSwitch("SkipAdBoolean", SkipAdBoolean);
    AddSwitch("IsZhCNBoolean", IsZhCNBoolean);
    AddSwitch("OpenScreenShot", OpenScreenShot);

    AddHeading("Add Money 100");
    AddAction("AddMoney", [] {
      UserData::Money = UserData::Money + 100;
      Send("Event_UpdateCoin");
    });
    AddHeading("CloseBGM");
    AddAction("CloseBGM", [] { SoundMgr::BGMPlayer().SetVolume(0); });

    AddVibrations();

    AddHeading("抗锯齿等级");
    AddNumber("AntiLevel", draw::quality.antiAliasing, {0, 3});
    AddHeading("顶点光照个数");
    AddNumber("LightCount", draw::quality.lightCount, {0, 4});
    AddHeading("阴影质量");
    AddNumber("ShadowLevel", draw::quality.shadowResolution, {0, 3});
    AddHeading("全局阴影开关");
    AddNumber("ShadowQuality", draw::quality.shadows, {0, 2});
    AddHeading("Bias");
    AddNumber("Bias", Bias, {0, 2, 0.05f});
    AddHeading("normalBias");
    AddNumber("NormalBias", NormalBias, {0, 3, 0.05f});
    AddHeading("ChangeDepth");
    AddNumber("Depth", Depth, {0, 32});
    AddHeading("ChangeRenderTexture");
    AddNumber("Type", Type, {0, 32});

    AddHeading("Clear UserData");  // at the end, where nobody taps it by accident
    AddAction("ClearUserData", [] { DataManager::ClearSaveData(); });
  }

  // These buttons vibrate even if the player has disabled vibration.
  void AddVibrations() {
    AddHeading("Vibration");
    AddNumber("VibrationValue", SROptions::VibrationValue, {0, 1000});
    AddNumber("AmplitudeValue", SROptions::AmplitudeValue, {1, 255});
    AddAction("DEFAULT_AMPLITUDE",
              [] { The<Vibrator>().Vibrate(Vibrator::Time(SROptions::VibrationValue), Vibrator::usualStrength); });
    for (const char* effect : {"EFFECT_CLICK", "EFFECT_DOUBLE_CLICK", "EFFECT_HEAVY_CLICK", "EFFECT_TICK"})
      AddAction(effect, {this, [effect] { The<Vibrator>().PlayEffect(effect); }});
    AddAction("HandheldVibrate", [] { The<Vibrator>().VibratePlainly(); });
    AddAction("Version", [] { Log("SDK level " + std::to_string(The<Vibrator>().SdkLevel())); });

    AddHeading("Vibration_Compose");
    AddAction("PRIMITIVE_CLICK", [] { The<Vibrator>().Compose({click, click, click}); });
    for (auto [name, id] : primitives) AddAction(name, {this, [id] { The<Vibrator>().Compose({id}); }});
  }

  // ---- Types of lines

  Node AddLine(Node like, std::string_view words) {
    Node line = lines_.CreateCopy(like);
    line.Show();
    line.Child("Label").Get<Text>()->SetText(words);
    if (like != heading_) line.SetName(words);
    return line;
  }

  void AddHeading(std::string_view title) { AddLine(heading_, title); }

  void AddAction(std::string_view name, Callback<> action) {
    AddLine(actionLine_, name).Add<Button>()->OnClick(std::move(action));
  }

  void AddSwitch(std::string name, bool& value) {
    Ref<Switch> toggle = AddLine(switchLine_, name).Child("Toggle").Add<Switch>();
    toggle->Set(value);
    Callback<bool> change(this, [name, &value](bool isOn) {
      Log("[DebugPanel] " + name + " value changed to " + (isOn ? "True" : "False"));
      value = isOn;
    });
    toggle->OnChange(change);
  }

  struct Range {
    float least, most, step = 1;
  };
  template <class N> void AddNumber(std::string_view name, N& value, Range range) {
    using Plain = std::conditional_t<std::same_as<N, float>, float, int>;
    Node line = AddLine(numberLine_, name);
    Ref<Slider> slider = line.Child("Track").Add<Slider>();
    auto show = [=, &value] {
      std::ostringstream number;
      number << std::fixed << std::setprecision(2) << Plain(value);
      line.Child("Value").Get<Text>()->SetText(number.str());
      slider->SetValue((float(Plain(value)) - range.least) / (range.most - range.least));
    };
    auto set = [=, &value](float to) {
      value = Plain(std::clamp(std::round(to / range.step) * range.step, range.least, range.most));
      show();
    };
    slider->OnChange({this, [=](float fraction) { set(std::lerp(range.least, range.most, fraction)); }});
    for (auto [button, by] : {std::pair{"Less", -range.step}, {"More", range.step}})
      line.Child(button).Add<Button>()->OnClick({this, [=, &value] { set(float(Plain(value)) + by); }});
    show();
  }
};
COMPONENT(DebugPanel);

}  // namespace
