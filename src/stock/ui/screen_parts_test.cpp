// Tests the optional UI components: buttons, effects, lists, name rules, gradients and screen adaptors.
#include "stock/ui/lists_and_pictures.h"

#include "data/player_test.h"
#include "engine/draw/sprite.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "play/stage.h"
#include "play/tap_test.h"
#include "services/outside_test.h"
#include "stock/ui/auto_bind.h"
#include "stock/ui/breathing_buttons.h"
#include "stock/ui/screen_adaptors.h"

namespace {

struct CallbackRecorder : Component {
  std::string heard;
  template <class... A> Callback<A...> Says(std::string what) {
    return {this, [this, what](A...) { heard += what; }};
  }
};

class SmallWidgetsTest : public PlayerTest {
 protected:
  ~SmallWidgetsTest() override {
    screen_.Destroy();
    Frames(1);
  }

  static void Drag(Vec from, Vec way) {
    PressFinger(0, from);
    for (int i = 0; i <= 10; i++) {
      MoveFinger(0, from + way * (float(i) / 10));
      Frames(1);
    }
    LiftFinger(0);
    Frames(1);
  }

  Node screen_ = Scene().CreateFrom("Buttons");
  Ref<CallbackRecorder> recorder_ = screen_.Add<CallbackRecorder>();
  Ref<ButtonHandler> handler_ = screen_.Child("Handler").Get<ButtonHandler>();
  Ref<ScrollViewHelper> list_ = screen_.Child("List").Get<ScrollViewHelper>();
};

TEST_F(SmallWidgetsTest, ButtonTypesDifferInRepeatDelayAndPressedSize) {
  struct Case {
    const char* name;
    int framesApart;
    size_t clicks;  // expected clicks for three taps
    float pressedSize;
  };
  SetClickSound([] { ADD_FAILURE() << "these buttons must not play a click sound"; });
  for (Case c : {Case{"Handler", 18, 1, 0.9f},
                 {"Handler", 32, 3, 0.9f},
                 {"Quick", 4, 3, 1},
                 {"Scale", 8, 2, 0.8f},
                 {"Loop", 4, 3, 0.85f}}) {
    Ref<Button> button = screen_.Child(c.name).Get<Button>();
    button->OnClick(recorder_->Says("x"));
    recorder_->heard.clear();
    for (int i = 0; i < 3; i++) play::Tap(button, c.framesApart - 2);
    EXPECT_EQ(recorder_->heard.size(), c.clicks) << c.name;
    if (Ref<ButtonScaler> scaler = button.Get<ButtonScaler>()) scaler->Restart();
    PressFinger(0, play::ScreenPointOf(button));
    Frames(60);
    EXPECT_NEAR(button.Scale().x, c.pressedSize, 0.02) << c.name;
    LiftFinger(0);
    Frames(40);
  }
  SetClickSound(nullptr);
}

TEST_F(SmallWidgetsTest, ButtonHandlerReportsTouchesAndLetsItsListScroll) {
  handler_->onDown = recorder_->Says<Vec>("down ");
  handler_->onExit = recorder_->Says<Vec>("exit ");
  handler_->onUp = recorder_->Says<Vec>("up ");
  handler_->OnClick(recorder_->Says("click "));
  Drag(play::ScreenPointOf(handler_), {});
  EXPECT_EQ(std::exchange(recorder_->heard, ""), "down up click ");
  Frames(42);
  EXPECT_GT(handler_.Scale().x, 1.1) << "the button's pulse must start again";

  Drag(play::ScreenPointOf(handler_), {60, 0});  // the list doesn't scroll in this direction
  EXPECT_EQ(std::exchange(recorder_->heard, ""), "down exit up ");
  Drag(play::ScreenPointOf(handler_), {0, 100});
  EXPECT_EQ(std::exchange(recorder_->heard, ""), "down exit ");
  EXPECT_GT(ButtonHandler::FindScrollParent<ScrollView>(handler_)->ScrollOffset(), 60);
  handler_.Hide();
  EXPECT_EQ(recorder_->heard, "exit ");
}

TEST_F(SmallWidgetsTest, ArrowsSwingAndButtonsPulse) {
  Node arrow = screen_.Child("Arrow"), late = screen_.Child("Late");
  Ref<LoopScaleButton> loop = screen_.Child("Loop").Get<LoopScaleButton>();
  float rest = arrow.LocalPosition().x;
  Frames(37);
  EXPECT_NEAR(arrow.LocalPosition().x, rest - 10, 1);
  EXPECT_EQ(late.Scale().x, 0);
  Frames(23);
  EXPECT_NEAR(loop.Scale().x, 0.92, 0.005);
  loop->ForceCancelLoopScale();
  Frames(300);
  EXPECT_EQ(loop.Scale().x, 1);
  EXPECT_NEAR(late.Scale().x, 1, 0.001);
  loop->TriggerLoopScale();
  Frames(60);
  EXPECT_NEAR(loop.Scale().x, 0.92, 0.005);
}

TEST_F(SmallWidgetsTest, ListReportsAPullBeyondItsEnd) {
  list_->callback2 = recorder_->Says("more");
  Drag(play::ScreenPointOf(list_), {0, 200});
  EXPECT_EQ(recorder_->heard, "");
  list_.Add<ScrollViewNevigation>()->NevigateNoAnimation(screen_.Child("Last"));
  EXPECT_EQ(list_->Position(), 0);
  Drag(play::ScreenPointOf(list_), {0, 200});
  EXPECT_EQ(recorder_->heard, "more");
}

TEST_F(SmallWidgetsTest, ListScrollsToAnItemUnlessAFingerDragsIt) {
  Ref<ScrollViewNevigation> guide = list_.Add<ScrollViewNevigation>();
  guide->Nevigate(screen_.Child("Last"));
  Frames(50);
  EXPECT_EQ(list_->Position(), 0);
  list_->SetPosition(1);
  guide->Nevigate(screen_.Child("Last"));
  Frames(10);
  Drag(play::ScreenPointOf(list_), {0, -400});
  Frames(50);
  EXPECT_EQ(list_->Position(), 1);
}

TEST_F(SmallWidgetsTest, FindsBoundComponentsByIndex) {
  Ref<ComponentAutoBindTool> bound = screen_.Get<ComponentAutoBindTool>();
  EXPECT_EQ(bound->GetBindComponent<Button>(0), screen_.Child("Quick"));
  EXPECT_FALSE(bound->GetBindComponent<Button>(1));
  EXPECT_FALSE(bound->GetBindComponent<Button>(2));
  EXPECT_EQ(complaints,
            (std::vector<std::string>{"类型无效 (it is of another type)", "索引无效 (the list is shorter)"}));
}

TEST_F(SmallWidgetsTest, NodeNamesDefineTheBoundComponents) {
  struct Case {
    const char *name, *strictly, *withUnderlines;
    size_t complaints;
  };
  for (Case c : {Case{"m_btn_Close", "m_btn_Close:Button ", "m_btn_Close:Button ", 0},
                 {"m_btn_m_img_Up", "m_btn_Up:Button m_img_Up:Image ", "m_btn_m_img_Up:Button ", 0},
                 {"m_mask2d_Top", "m_mask2d_Top:Window ", "m_mask2d_Top:Mask ", 0},
                 {"m_txt_Time_Left", "no", "m_txt_Time_Left:Text ", 1},
                 {"m_what_Ever", "no", "no", 2},
                 {"m_", "no", "no", 2},
                 {"Close", "no", "no", 0}}) {
    auto bind = [&](auto rule) {
      IAutoBindRuleHelper::Names fields, kinds;
      if (!(DefaultAutoBindRuleHelper().*rule)(screen_.Create(c.name), fields, kinds)) return std::string("no");
      std::string all;
      for (size_t i = 0; i < fields.size(); i++) all += fields[i] + ":" + kinds.at(i) + " ";
      return all;
    };
    complaints.clear();
    EXPECT_EQ(bind(&IAutoBindRuleHelper::IsValidBind), c.strictly);
    EXPECT_EQ(bind(&IAutoBindRuleHelper::IsValidBindAllowUnderline), c.withUnderlines);
    EXPECT_EQ(complaints.size(), c.complaints) << c.name;
  }
}

TEST_F(SmallWidgetsTest, FramesKeepTheirSizeWhileTheirContentIsScaledDown) {
  struct WideDisplay : Device {
    std::optional<Vec> Resolution() override { return Vec(2250, 2436); }
  };
  Instead<Device, WideDisplay> device;
  Node adapted = screen_.CreateFrom("Adapted");
  for (auto [name, size] :
       {std::pair{"Plain", Vec(500, 250)}, {"Top", {400, 250}}, {"Left", {500, 200}}, {"Right", {400, 200}}}) {
    Ref<ScreenRect> frame = adapted.Child(name).Get<ScreenRect>();
    EXPECT_LT(Length(frame->Size() - size), 6) << name;
    EXPECT_FLOAT_EQ(frame.Scale().x, 0.8f) << name;
  }
  const Node plain = adapted.Child("Plain");
  const Vec drawnAt = plain.LocalPosition();
  for (float scale : {2.f, 0.5f}) plain.Get<IOSAdaptorHelper>()->HandleAdaptor(scale, {10, 0});
  EXPECT_FLOAT_EQ(plain.Scale().x, 0.5f);
  EXPECT_FLOAT_EQ(plain.LocalPosition().x, drawnAt.x + 10);
  EXPECT_FLOAT_EQ(adapted.Child("Display").Scale().x, 1.6f) << "the game uses half of the display's width";
  EXPECT_FLOAT_EQ(adapted.Child("Display").Get<Camera>()->Size(), 4.5f);
}

TEST_F(SmallWidgetsTest, OnNarrowTabletsOnlyTheCameraIsAdapted) {
  struct Known : Device {
    explicit Known(std::string model) : model(std::move(model)) {}
    std::string DeviceModel() override { return model; }
    std::string model;
  };
  const Rect usual = Screen();
  for (auto [width, height, model, size, scale] : {std::tuple(1080, 1920, "", 9, 1.f),
                                                   {1080, 1920, "iPad14,1", 3, 1},
                                                   {1640, 2360, "", 3, 1},
                                                   {1536, 2048, "", 3, 1.3f}}) {
    SetScreen(width, height);
    Instead<Device, Known> device(model);
    Node adapted = screen_.CreateFrom("Adapted");
    EXPECT_FLOAT_EQ(adapted.Child("Display").Get<Camera>()->Size(), size) << width;
    EXPECT_FLOAT_EQ(adapted.Child("Plain").Scale().x, scale) << width;
  }
  SetScreen(int(usual.width), int(usual.height));
}

TEST_F(SmallWidgetsTest, ImagesCanShowAGradientOrOneCellOfAGrid) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  Node shaded = screen_.Child("Quick"), piece = screen_.Child("Scale");
  shaded.Add<ImageGradient>()->Show({{"#FF0000", 0.4f}, {"#0000FF", 0.6f}}, 0);
  draw::Picture cells(40, 40);  // 4 x 4 cells; the second cell of the top row is green
  for (int x = 0; x < 40; x++)
    for (int y = 0; y < 40; y++) cells.Set(x, y, x / 10 == 1 && y >= 30 ? "#00FF00" : "#FF0000");
  Ref<ExtendImage> cell = piece.Add<ExtendImage>();
  cell->SetMask(inside::MakeSprite(cells));
  cell->vec = {1, 0};
  cell->offset2 = {75, 75};

  draw::Picture seen = CameraNamed("UICamera")->TakePicture(1125, 2436);
  auto at = [&](Node node, int right) {
    return seen.At(int(play::ScreenPointOf(node).x) + right, int(play::ScreenPointOf(node).y));
  };
  EXPECT_GT(at(shaded, -60).r - at(shaded, -60).b, 0.8);
  EXPECT_NEAR(at(shaded, 0).r, at(shaded, 0).b, 0.15);
  EXPECT_GT(at(shaded, 60).b - at(shaded, 60).r, 0.8);
  EXPECT_GT(at(piece, 0).g, 0.9);
  EXPECT_GT(at(piece, 90).r, 0.9) << "the piece must also show part of the next cell";
}

}  // namespace
