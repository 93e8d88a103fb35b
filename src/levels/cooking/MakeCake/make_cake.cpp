// A birthday cake: the player puts the sponge on its stand, coats it with three creams, pipes dollops, decorates it,
// strikes a match and lights the candles.
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float bagTilt = -22;
constexpr Vec margin{0.8, 0.8};  // enlarges the target areas: an item that only touches its outline counts, too
constexpr Vec dollopSize{1.32, 1.28};
constexpr Vec wickSize{1.2, 2};
constexpr float leastStrike = 0.2646;  // shortest movement of the match in one frame that counts as a strike
constexpr int strikesThatSpark = 4;

// Items of the same type share their places, such as "Candle_1" and "Candle_2".
std::string TypeOf(Node item) { return item.Name().substr(0, item.Name().find('_')); }

struct MakeCakeController : BaseController {
  struct Place {
    Node item;  // the item that the drawing shows in this place
    Vec position;
    float scatteredAngle = 0;
    bool isTaken = false;

    Rect Area() const { return Rect::Around(position, item.Child("Body").SpriteSize() * 1.2f + margin); }
  };

  Ref<Picker> picker_ = object.Add<Picker>();
  Ref<Marks> marks_ = Child("Marks");
  Node sponge_ = Child("Cake"), decorations_ = Child("Objects"), plate_ = Child("Plate"), hints_ = Child("Hint");
  Ref<RubbedLayer> rough_ = Child("CakeWithPinkCreamRough"), smooth_ = Child("CakeWithPinkCreamSmooth"),
                   cream_ = Child("CakeCream");
  Node tools_ = Child("Tools"), brush_ = Child("BrushTool"), knife_ = Child("CreamKnife"),
       whiteBag_ = Child("CakeCreamTool"), yellowBag_ = Child("CreamItemTool");
  Node match_ = Child("Match"), matchBox_ = Child("MatchBox");
  const std::vector<Node> flames_{Child("Candle_1/Burn"), Child("Candle_2/Burn")};
  // Start pose of each decoration: x, y and the angle.
  std::vector<Vec> scattered_ = FromScene("scattered", std::vector<Vec>());

  std::vector<Place> places_;
  std::vector<Vec> rests_;  // start positions of the tools
  int arrived_ = 0, topOrder_ = 100;
  Node rightTool_, hint_;
  Vec lastSeen_;
  Event<float> moved_;  // the tool that is needed now has moved by this distance

  Sequence Play() override {
    LayTheTable();
    Lasting reminder = Remind([this] { return NextItem(); });
    co_await Until([this] { return arrived_ == 1; });  // the sponge is on its stand
    reminder.Stop();
    co_await Spread(rough_, brush_);
    co_await Spread(smooth_, knife_);
    rough_.FadeTo(0, 0.3s);
    co_await Spread(cream_, whiteBag_);
    co_await PipeDollops();
    co_await Decorate();
    co_await StrikeMatch();
    co_await LightCandles();
    match_.FadeTo(0, 0.3s);
    Child("Confetti").Get<Particles>()->Play();
    Child("Present").Get<Puppet>()->Play("cheers");
    co_await FinishAfter(0.5s);
  }

  void LayTheTable() {
    for (Node item : decorations_.Children()) {
      Vec pose = scattered_.at(item.Index());
      places_.push_back({item, item.Position(), pose.z});
      item.SetPosition({pose.x, pose.y});
      item.SetAngles({.z = pose.z});
    }
    places_.push_back({sponge_, Child("CakePlace").Position()});
    for (Node tool : tools_.Children()) rests_.push_back(tool.Position());
    picker_->choose = [this](Node hit, const Finger& finger) {
      // A finger that slides over a tool doesn't pick it up.
      return finger.isSwiping && hit.Parent() == tools_ ? Node() : hit;
    };
    picker_->onTake = {this, &MakeCakeController::Take};
    picker_->onMove = {this, &MakeCakeController::Move};
    picker_->onDrop = {this, &MakeCakeController::Drop};
    picker_->EnableTouchInput();
  }

  // ---- The steps of the recipe

  Sequence Spread(Ref<RubbedLayer> layer, Node tool) {
    rightTool_ = tool;
    layer.Show();
    tool.Child("Paint").Show();
    Lasting reminder = Remind([=] { return NextMove{.node = tool, .over = layer}; });
    co_await layer->RubbedIn(0.95, {.sound = "spread_foam"});
    tool.Child("Paint").Hide();
    PutBack(tool);
  }

  void PutBack(Node tool) {
    marks_->PlayRightAnimation();
    if (picker_->Held() == tool) picker_->LetGo();
    tool.RotateTo({.z = 0}, 0.2s);
    tool.MoveTo(rests_[tool.Index()], 0.5s);
  }

  Sequence PipeDollops() {
    rightTool_ = yellowBag_;
    std::vector<Node> dollops = Child("CreamRoot").Children();
    Lasting reminder = Remind([=, this] { return NextTouch(dollops); });
    while (!std::ranges::all_of(dollops, &Node::IsShown)) {
      Node dollop = co_await Touched(dollops, dollopSize);
      PlaySound("bubble_wipe", 1, true);
      dollop.Show();
      dollop.ScaleTo(0.9, 0.2s).From(0.f);
      Vibration::VibratePeek();
    }
    reminder.Stop();
    HideHint();
    for (Ref<Collider> collider : tools_.All<Collider>()) collider.Remove();
    PutBack(yellowBag_);
    co_await 0.5s;
    co_await SlideOut(tools_);
  }

  // Waits until the tip of `rightTool_` touches one of the nodes that are still hidden, and returns it.
  Answer<Node> Touched(std::vector<Node> nodes, Vec size) {
    for (;;) {
      co_await moved_.Next();
      Vec tip = rightTool_.Child("Trigger").Position();
      for (Node node : nodes)
        if (!node.IsShown() && Rect::Around(node.Position(), size).Contains(tip)) co_return node;
    }
  }

  Sequence Decorate() {
    SlideIn(plate_);
    SlideIn(decorations_);
    Lasting reminder = Remind([this] { return NextItem(); });
    co_await Until([this] { return arrived_ == int(places_.size()); });
    co_await SlideOut(plate_);
  }

  Sequence StrikeMatch() {
    rightTool_ = match_;
    SlideIn(match_);
    co_await SlideIn(matchBox_);
    Lasting reminder = Remind([this] { return NextMove{.node = match_, .over = matchBox_, .time = 0.6s}; });
    for (int strikes = 0;;) {
      float way = co_await moved_.Next();
      if (way < leastStrike || !matchBox_.Bounds().Contains(match_.Child("Trigger").Position())) continue;
      if (++strikes > strikesThatSpark) break;
      match_.Child("Spark").Get<Particles>()->Play();
      PlaySound("match_lighting");
    }
    match_.Child("Spark").Hide();
    match_.Child("Burn").Show();
    PlaySound("match_lighting2");
  }

  Sequence LightCandles() {
    Lasting reminder = Remind([this] { return NextTouch(flames_); });
    while (!std::ranges::all_of(flames_, &Node::IsShown)) (co_await Touched(flames_, wickSize)).Show();
  }

  // ---- The next move, for the reminder hand

  // The hand ends below the target position, because a held node hangs above the finger.
  NextMove Bring(Node node, Vec place) const {
    return {node, place - Vec(0, picker_->height) - GrabArea(node).Centre()};
  }

  NextMove NextTouch(const std::vector<Node>& nodes) const {
    for (Node node : nodes)
      if (!node.IsShown())
        return Bring(rightTool_, node.Position() + rightTool_.Position() - rightTool_.Child("Trigger").Position());
    return {};
  }

  NextMove NextItem() const {
    for (const Place& place : places_)
      if (place.item.Get<Collider>() && (arrived_ > 0) == (place.item != sponge_))
        return Bring(place.item, place.position);
    return {};
  }

  // ---- Sliding in and out

  static float FarRight() { return MainCamera()->ToWorld({Screen().width, 0}).x + 7; }
  static Tween SlideIn(Node node) {
    node.Show();
    return node.MoveTo({.x = 0}, 0.5s).From({.x = FarRight()});
  }
  Sequence SlideOut(Node node) {
    co_await node.MoveTo({.x = -FarRight()}, 0.5s);
    node.Hide();
  }

  // ---- Dragging

  bool IsTool(Node node) const { return node.Parent() == tools_ || node == match_; }
  bool IsBag(Node node) const { return node == whiteBag_ || node == yellowBag_; }

  void Take(Node node) {
    lastSeen_ = node.Position();
    node.Child("Shadow").Hide();
    node.SetLayer(Layer::Top);
    node.SetOrder(topOrder_ += 10);
    if (IsBag(node)) node.RotateTo({.z = bagTilt}, 0.2s);
    if (node == yellowBag_ && node == rightTool_) ShowHint("Cream");
    if (IsTool(node)) return;
    if (node != sponge_) ShowHint(TypeOf(node));
    node.ScaleTo(1.05, 0.2s);
    node.RotateTo({.z = 0}, 0.2s);
  }

  void Move(Node node) {
    float way = Length(node.Position() - std::exchange(lastSeen_, node.Position()));
    if (node == rightTool_) moved_.Tell(way);
  }

  void Drop(Node node) {
    HideHint();
    if (IsTool(node)) return DropTool(node);
    node.ScaleTo(1, 0.31s);
    if (std::optional<Vec> place = picker_->FindWhereLetGo(node, [&] { return TakePlace(node); }))
      return Run(MoveToTarget(node, *place));
    node.Child("Shadow").Show();
    node.RotateTo({.z = std::ranges::find(places_, node, &Place::item)->scatteredAngle}, 0.2s);
  }

  void DropTool(Node tool) {
    tool.Child("Shadow").Show();
    if (IsBag(tool)) tool.RotateTo({.z = 0}, 0.2s);
    if (tool == rightTool_) return;
    tool.MoveTo(rests_[tool.Index()], 0.5s);
    marks_->PlayWrongAnimation();
  }

  // Reserves the nearest free place of the item's type, if the item was tapped, or dropped on the cake or on any place
  // of its type. Returns the place's position.
  std::optional<Vec> TakePlace(Node item) {
    auto distance = [=](const Place* place) { return Length(place->position - item.Position()); };
    Place* nearest = nullptr;
    bool isOverOne =
        picker_->WasTapped() || (item != sponge_ && sponge_.Child("Body").Bounds().Contains(item.Position()));
    for (Place& place : places_) {
      if (TypeOf(place.item) != TypeOf(item)) continue;
      isOverOne |= place.Area().Contains(item.Position());
      if (!place.isTaken && (!nearest || distance(&place) < distance(nearest))) nearest = &place;
    }
    if (!isOverOne) return {};
    nearest->isTaken = true;
    return nearest->position;
  }

  Sequence MoveToTarget(Node item, Vec place) {
    PlaySound("cookie_right");
    item.Get<Collider>().Remove();
    co_await item.LocalMoveTo(place, 0.3s);
    item.SetLayer(Layer::Default);
    item.SetOrder(0);
    arrived_++;
  }

  void ShowHint(std::string_view name) { (hint_ = hints_.Child(name)).Show(); }
  void HideHint() {
    if (hint_) std::exchange(hint_, {}).Hide();
  }

  void DrawDebug() override {
    for (const Place& place : places_)
      if (place.item.IsShown()) DrawOutline(place.Area(), "#00FFFF");
    for (Node flame : flames_) DrawOutline(Rect::Around(flame.Position(), wickSize), "#FFFF00");
  }
};
COMPONENT(MakeCakeController);

}  // namespace
