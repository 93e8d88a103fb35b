#include "levels/makeup/palette_repair.h"

#include "levels/toolkit/guide/reminder.h"

namespace {

constexpr float offstage = -15;  // also on a tablet
constexpr Seconds slide = 0.5s;
constexpr float clean = 0.05, covered = 0.95;
constexpr Seconds oneByOne = 0.3s;
constexpr float atEdge = 0.5;  // so much more of a pan counts
constexpr Vec stampHeight(0, 0.32), stampLift(0, 1);

// Who has done half of a row has understood it. The others follow by themselves.
size_t LeftToOthers(size_t all) { return all / 2; }

bool IsNear(Vec point, Node thing, float reach) { return Length(point - thing.Position()) < reach; }

// Or nearly: some let go of it a little too low.
bool Touches(Node one, Node other) {
  constexpr float margin = 0.6;
  const Rect area = other.Bounds();
  return one.Bounds().OverlapArea(Rect::Around(area.Centre(), {area.width + margin, area.height + margin})) > 0;
}

Node FirstNear(Vec point, const std::vector<Node>& things, float reach) {
  auto found = std::ranges::find_if(things, [=](Node thing) { return IsNear(point, thing, reach); });
  return found == things.end() ? Node() : *found;
}

}  // namespace

PaletteRepair::PaletteRepair(Table table) : table_(table) {
  Node bottles = object.Child("Bottles");
  for (Node slot : case_.Child("Slots").Children()) {
    const std::string colour = slot.Name();
    Shade& shade = shades_.emplace_back();
    shade.slot = slot;
    shade.bowl = bowls_.Child(colour);
    shade.vessel = bottles ? bottles.Child(colour) : shade.bowl;
    shade.pan = pans_.Child(colour);
    for (Node block : blocks_.Children())
      if (block.NameContains(colour)) shade.blocks.push_back(block);
  }
  if (overlay_) overlay_->ShowPopBalloonUI(0);
}

// ---- Cleaning

Sequence PaletteRepair::ClipBlocks() {
  Lasting turn = tweezers_->Turn();
  Node grip = tweezers_.Child("Grip");
  std::vector<Awaitable> falling;
  Lasting reminder = Remind([=, this] {
    const Node held = grip.ChildCount() > 0 ? grip.Child(0) : Node();
    if (!held && blocks_.ChildCount() == 0) return NextMove();
    const Vec way =
        held ? ShadeOf(held).vessel.Position() - held.Position() : blocks_.Child(0).Position() - grip.Position();
    return NextMove{.thing = tweezers_, .way = way, .done = float(blocks_.ChildCount()) + (held ? 0.5f : 0)};
  });
  auto blockAtGrip = [=, this] { return FirstNear(grip.Position(), blocks_.Children(), 0.7); };
  tweezers_->fetches = blocks_;
  const int toOthers = int(LeftToOthers(size_t(blocks_.ChildCount())));
  while (blocks_.ChildCount() > toOthers) {
    const bool isLetGo = co_await tweezers_->Used();
    Node block = std::exchange(tweezers_->meant, {});
    if (!block) block = isLetGo ? tweezers_->FindWhereLetGo(grip, blockAtGrip) : blockAtGrip();
    if (!block) continue;
    block.SetParent(grip);
    block.LocalMoveTo(Vec(), 0.25s);
    Awaitable shutting = After(0.05s, [this] { ShutTweezers(true); });

    auto isThere = [=, this] {  // from a wrong vessel it hops over into its own
      return std::ranges::any_of(shades_, [=](const Shade& shade) { return Touches(block, shade.vessel); });
    };
    while (!(co_await tweezers_->Used() ? tweezers_->FindWhereLetGo(block, isThere) : isThere())) continue;
    shutting.Stop();
    tweezers_->meant = {};
    ShutTweezers(false);
    falling.push_back(Gather(block));
  }
  reminder.Stop();
  turn.Stop();
  for (Node block : blocks_.Children()) {
    co_await oneByOne;
    PlaySound("put_down");
    falling.push_back(Gather(block));
  }
  co_await AllOf(falling);
  CountStep();
}

const PaletteRepair::Shade& PaletteRepair::ShadeOf(Node block) const {
  return *std::ranges::find_if(shades_, [=](const Shade& shade) { return block.NameContains(shade.slot.Name()); });
}

void PaletteRepair::ShutTweezers(bool isShut) {
  tweezers_.Child("OpenJaw").Show(!isShut);
  tweezers_.Child("ShutJaw").Show(isShut);
  if (isShut) PlaySound("clip");
  else PlaySound("put_down");
}

Sequence PaletteRepair::Gather(Node block) {
  const Shade shade = ShadeOf(block);
  block.StopMoving();
  block.SetParent(shade.vessel.Child("Heap"));
  co_await LetFall(block);
  if (block.Parent().ChildCount() == std::ssize(shade.blocks)) Tick(Mark::Up);
}

Sequence PaletteRepair::BrushOffPowder(Seconds after) {
  Node powder = case_.Child("Powder");
  std::vector<Ref<RubbedLayer>> layers;
  for (Node layer : powder.Children()) layers.push_back(layer.Add<RubbedLayer>());
  Rubbing how{
      .with = brush_.Get<Tool>(), .also = {layers.begin() + 1, layers.end()}, .after = after, .sound = "brush_teeth"};
  co_await layers[0]->RubbedOff(clean, how);
  Tick(Mark::Up);
  CountStep();
  powder.Hide();
}

Sequence PaletteRepair::ScrubToFoam() {
  Lasting turn = toothbrush_->Turn();
  Node lather = toothbrush_.Child("Lather");
  Lasting reminder = Remind([=, this] { return NextMove{toothbrush_, water_.Position() - lather.Position()}; });
  do co_await toothbrush_->Moved();
  while (!IsNear(lather.Position(), water_, 1.6));
  reminder.Stop();
  lather.Show();
  water_.Add<CoverageLayer>()->WipeOff();
  foam_.Show();
  co_await foam_->RubbedIn(covered, {.with = toothbrush_.Get<Tool>(), .sound = "spread_foam"});
  case_.Child("Dirt").Hide();
  water_.Destroy();
  Tick(Mark::Up);
  CountStep();
}

Sequence PaletteRepair::WipeOffFoam() {
  co_await foam_->RubbedOff(clean, {.with = towel_.Get<Tool>(), .sound = "roll_paper"});
  foam_.Hide();
  CountStep();
}

Sequence PaletteRepair::ScrubAndDry() {
  co_await toothbrush_->ComeIn();
  co_await ScrubToFoam();
  co_await toothbrush_->Leave();

  co_await towel_->ComeIn();
  co_await WipeOffFoam();
  Run(towel_->Leave());
  co_await Tick(Mark::Up);
}

Sequence PaletteRepair::PushCaseAside() { co_await case_.MoveTo({.x = offstage}, table_.caseLeaves); }

// ---- Making it anew

Sequence PaletteRepair::Remake() {
  SlideIn(pans_, table_.pansWait);
  co_await CrushBlocks();
  co_await PourIntoPans();
  co_await StampPans();
  co_await GlueSlots();
  co_await SetPansIn();
  co_await FinishAfter(ShowOff());
}

Sequence PaletteRepair::CrushBlocks() {
  co_await knife_->ComeIn();
  std::vector<Awaitable> crushing;
  for (const Shade& shade : shades_) crushing.push_back(Crush(shade));
  co_await Until(
      [&] { return std::ranges::count_if(crushing, &Awaitable::IsRunning) <= int(LeftToOthers(shades_.size())); });
  for (const Shade& shade : shades_) {
    const Ref<CoverageLayer> pile = shade.bowl.Child("Pile").Get<CoverageLayer>();
    if (pile->AlphaRatio() == 1) continue;
    co_await oneByOne;
    pile->Finish();
  }
  co_await AllOf(crushing);
  CountStep();
  co_await knife_->Leave();
}

// The blocks fade as the pile of powder grows.
Sequence PaletteRepair::Crush(Shade shade) {
  Node pile = shade.bowl.Child("Pile"), heap = shade.bowl.Child("Heap");
  Callback<> fade(this, [=] { heap.SetAlpha(1 - pile.Get<CoverageLayer>()->AlphaRatio()); });
  pile.Show();
  Rubbing how{.with = knife_.Get<Tool>(), .everyFrame = true, .sound = "roll_paper", .onProgress = fade};
  co_await pile.Add<RubbedLayer>()->RubbedIn(covered, how);
  co_await heap.FadeTo(0, 0.2s);
  heap.Destroy();
  Tick(Mark::Down);
}

Sequence PaletteRepair::PourIntoPans() {
  std::vector<Vec> homes;
  for (Node bowl : bowls_.Children()) homes.push_back(bowl.Position());
  const Callback<Node> flyHome(this, [homes](Node bowl) { bowl.MoveTo(homes[bowl.Index()], 0.3s); });
  std::vector<Awaitable> pouring;
  const Callback<Shade> pour(this, [&](Shade shade) { pouring.push_back(Pour(shade)); });
  co_await CarryEach(&Shade::bowl, &Shade::pan, 1, pour, flyHome);
  co_await AllOf(pouring);
  CountStep();
}

Sequence PaletteRepair::Pour(Shade shade) {
  if (Node label = shade.pan.Child("Label")) label.Hide();
  PlaySound("roll_paper");
  co_await shade.bowl.MoveTo(shade.pan.Position(), 0.15s);
  shade.bowl.Hide();
  shade.pan.Child("Fill").Show();
  co_await Tick(Mark::Down);
}

Sequence PaletteRepair::StampPans() {
  std::vector<Node> left;
  for (const Shade& shade : shades_)
    if (Node imprint = shade.pan.Child("Imprint")) left.push_back(imprint);
  const size_t toOthers = LeftToOthers(left.size());
  co_await stamp_->ComeIn();
  while (!left.empty()) {
    const Node imprint = left.size() > toOthers ? co_await Stamped(left) : left[0];
    std::erase(left, imprint);
    co_await PressStamp(imprint);
    Awaitable tick = Tick(Mark::Down);
    if (left.empty()) co_await tick;
  }
  CountStep();
  for (Node things : {bowls_, pans_}) things.MoveTo({.x = offstage}, slide);
  co_await stamp_->Leave();
}

Answer<Node> PaletteRepair::Stamped(std::vector<Node> imprints) {
  Lasting turn = stamp_->Turn(),
          reminder =
              Remind([=, this] { return NextMove{stamp_, imprints[0].Position() + stampHeight - stamp_.Position()}; });
  auto imprintBelow = [&, this] {
    const Vec foot = stamp_.Position() - stampHeight;
    if (Node near = FirstNear(foot, imprints, 0.5)) return near;
    for (const Shade& shade : shades_) {
      const Rect pan = shade.pan.Bounds();
      if (!Rect::Around(pan.Centre(), {pan.width + atEdge, pan.height + atEdge}).Contains(foot)) continue;
      const Node imprint = shade.pan.Child("Imprint");
      if (!imprint) return imprints[0];  // from a pan that gets none it hops over to one that does
      if (std::ranges::count(imprints, imprint) > 0) return imprint;
    }
    return Node();
  };
  for (;;) {  // those on the way stay as they are
    const bool isLetGo = co_await stamp_->Used();
    if (!isLetGo) continue;
    if (Node imprint = stamp_->FindWhereLetGo(stamp_, imprintBelow)) co_return imprint;
  }
}

Sequence PaletteRepair::PressStamp(Node imprint) {
  const Vec down = imprint.Position() + stampHeight, up = down + stampLift;
  co_await stamp_.MoveTo(up, 0.2s);
  co_await stamp_.MoveTo(down, 0.2s);
  imprint.Show();
  PlaySound("stamp_put");
  co_await 0.15s;
  co_await stamp_.MoveTo(up, 0.2s);
  if (table_.stampReturns) co_await stamp_.LocalMoveTo(stamp_->rest, 0.2s);
}

Sequence PaletteRepair::GlueSlots() {
  case_.MoveTo(Vec(), slide);
  case_.Child("Swatches").Show();
  co_await glue_->ComeIn();
  std::vector<Node> left = case_.Child("GlueSpots").Children();
  Lasting turn = glue_->Turn(),
          reminder = Remind([&, this] {
            return NextMove{
                .thing = glue_, .way = left[0].Position() - glue_.Position() - glue_->tip, .done = float(left.size())};
          });
  auto squeezeOut = [&](Node spot) {
    std::erase(left, spot);
    spot.Show();
    PlaySound("foam", 1, true);
    if (table_.glueIsSqueezed) glue_.ScaleTo({.x = 0.8}, 0.15s).From(1.f).ThereAndBack();
  };
  const size_t toOthers = LeftToOthers(left.size());
  while (left.size() > toOthers) {
    const Vec way = co_await glue_->Moved();
    // A quick stroke passes several in one frame. The finger that leads it is a little below.
    for (Vec point : {glue_.Position() + glue_->tip, glue_->BelowHead()})
      for (float share = 0; share <= 1; share += 0.1f)
        while (Node spot = SpotUnder(point - way * (1 - share), left)) squeezeOut(spot);
  }
  reminder.Stop();
  while (!left.empty()) {
    co_await oneByOne;
    squeezeOut(left[0]);
  }
  turn.Stop();
  CountStep();
  case_.MoveTo({table_.middle, 1.5}, slide);
  SlideIn(pans_, {table_.middle, -5.01});
  co_await glue_->Leave();
}

// All of a slot counts as its spot: nobody sees where exactly that is.
Node PaletteRepair::SpotUnder(Vec nozzle, const std::vector<Node>& spots) const {
  for (const Shade& shade : shades_) {
    const Rect slot = Rect::Around(shade.slot.Position(), shade.pan.SpriteSize());
    auto spot = std::ranges::find_if(spots, [=](Node one) { return slot.Contains(one.Position()); });
    if (spot != spots.end() && slot.Contains(nozzle)) return *spot;
  }
  return FirstNear(nozzle, spots, table_.glueReach);
}

Sequence PaletteRepair::SetPansIn() {
  Callback<Shade> set(this, [this](Shade shade) {
    shade.pan.SetParent(shade.slot);
    shade.pan.LocalMoveTo(Vec(), slide);
    shade.pan.ScaleTo(1, 0.49s);
    PlaySound("put_down");
    Tick(Mark::Up);
  });
  co_await CarryEach(&Shade::pan, &Shade::slot, 0.5, set);
  CountStep();
}

Sequence PaletteRepair::ShowOff() {
  co_await 2.1s;
  case_.MoveTo({table_.middle, -2}, 0.35s);
  for (Node picture : {case_.Child("Portrait"), case_.Child("Stars")}) {
    picture.Show();
    picture.FadeTo(1, 0.5s).From(0.f);
  }
  object.Child("Onlooker").Add<Puppet>()->Play("cheers");
  co_await 1s;
}

// The player taps a thing of each colour, or carries it until it is near its place. There it leaves the hand for good.
// From another's place it hops over into its own.
Sequence PaletteRepair::CarryEach(Node Shade::* thing, Node Shade::* place, float near, Callback<Shade> arrived,
                                  Callback<Node> dropped) {
  std::vector<Shade> left = shades_;
  for (const Shade& shade : left) (shade.*thing).Add<BoxCollider>();
  auto arrive = [&](Node carried) {
    const auto shade = std::ranges::find(left, carried, thing);
    if (shade == left.end()) return;
    hand_->ReleaseObjs();
    carried.Get<BoxCollider>().Remove();
    arrived(*shade);
    left.erase(shade);
  };
  auto look = [&](Node held) {
    const auto shade = std::ranges::find(left, held, thing);
    if (shade == left.end()) return;
    const Node goal = *shade.*place;
    if (IsNear(held.Position(), goal, near) || goal.Bounds().Contains(held.Position())) arrive(held);
  };
  hand_->onTake = {this, [this](Node taken) { taken.StopMoving(), taken.SetOrder(topOrder_++); }};
  hand_->onMove = {this, look};
  auto isAtAPlace = [&](Node held) {
    return std::ranges::any_of(shades_, [&](const Shade& one) { return IsNear(held.Position(), one.*place, 1.5); });
  };
  hand_->onDrop = {this, [&](Node held) {
                     if (hand_->WasTapped() || isAtAPlace(held)) arrive(held);
                     else dropped(held);
                   }};
  hand_->Init();
  Lasting reminder = Remind([&] {
    if (left.empty()) return NextMove();
    const Node next = left[0].*thing;
    return NextMove{next, (left[0].*place).Position() - next.Position()};
  });
  co_await Until([&] { return left.size() <= LeftToOthers(shades_.size()); });
  reminder.Stop();
  hand_->Unload();
  while (!left.empty()) {
    co_await oneByOne;
    const Node next = left[0].*thing;
    next.SetOrder(topOrder_++);
    arrive(next);
  }
}

// ---- For all steps

Awaitable PaletteRepair::Tick(Mark mark) {
  marks_.Child("Right").SetPosition(mark == Mark::Up ? Vec(3.9, 5.21) : Vec(3.81, -0.95));
  return marks_->PlayRightAnimation();
}

// Each tool has a step of its own, and for two the bare hand will do.
void PaletteRepair::CountStep() {
  const size_t steps = object.All<PaletteTool>().size() + 2;
  if (overlay_) overlay_->goal->SetShare(float(++stepsDone_) / float(steps));
}

void PaletteRepair::SlideIn(Node things, Vec place) {
  things.Show();
  things.MoveTo(place, slide).From(Vec(offstage, place.y));
}
