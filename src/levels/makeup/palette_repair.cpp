#include "levels/makeup/palette_repair.h"

#include "foundation/edges.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

constexpr float offstage = -15;  // x of objects that have left the screen, also on a tablet
constexpr Seconds slide = 0.5s;
constexpr float clean = 0.05, covered = 0.95;
constexpr float over = 1.2;  // largest distance from the centre of a pan, a slot or a vessel that counts as above it
constexpr Vec stampHeight(0, 0.32), stampLift(0, 1);

bool IsNear(Vec point, Node node, float reach) { return Length(point - node.Position()) < reach; }

// Whether an object that is dropped at the point falls into the vessel. The point may be on the vessel's image, or just
// above it.
bool FallsInto(Node vessel, Vec point) {
  Rect area = WithSeenParts(vessel);
  area.height += over;
  return area.Contains(point);
}

Node FirstNear(Vec point, const std::vector<Node>& nodes, float reach) {
  auto found = std::ranges::find_if(nodes, [=](Node node) { return IsNear(point, node, reach); });
  return found == nodes.end() ? Node() : *found;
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
}

// ---- Cleaning

Sequence PaletteRepair::ClipBlocks() {
  Lasting current = tweezers_->MakeCurrent(), reminder = Remind([this] { return NextMove{tweezers_}; });
  Node grip = tweezers_.Child("Grip");
  std::vector<Awaitable> falling;
  while (blocks_.ChildCount() > 0) {
    const Node block = co_await Reached(
        tweezers_, grip, [=, this](bool) { return FirstNear(grip.Position(), blocks_.Children(), 0.7); });
    block.SetParent(grip);
    block.LocalMoveTo(Vec(), 0.25s);
    Awaitable shutting = After(0.05s, [this] { ShutTweezers(true); });

    const Shade shade =
        *std::ranges::find_if(shades_, [=](const Shade& one) { return block.NameContains(one.slot.Name()); });
    co_await Reached(tweezers_, block, [=](bool isLetGo) {
      const Vec place = block.Position();
      return IsNear(place, shade.vessel, over) || (isLetGo && FallsInto(shade.vessel, place)) ? block : Node();
    });
    shutting.Stop();
    ShutTweezers(false);
    falling.push_back(Gather(block, shade));
  }
  co_await AllOf(falling);
}

// Calls `findIt` after each movement or drop of the tool, until it finds a target, and returns that target. `part` is
// the part of the tool that has to be at the target, or the tool itself.
Answer<Node> PaletteRepair::Reached(Ref<PaletteTool> tool, Node part, std::function<Node(bool isLetGo)> findIt) {
  for (;;) {
    const bool isLetGo = co_await tool->MovedOrDropped();
    auto find = [&] { return findIt(isLetGo); };
    if (Node found = isLetGo ? tool->FindWhereLetGo(part, find) : find()) co_return found;
  }
}

void PaletteRepair::ShutTweezers(bool isShut) {
  tweezers_.Child("OpenJaw").Show(!isShut);
  tweezers_.Child("ShutJaw").Show(isShut);
  if (isShut) PlaySound("clip");
  else PlaySound("put_down");
}

Sequence PaletteRepair::Gather(Node block, Shade shade) {
  block.StopTweens();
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
  powder.Hide();
}

Sequence PaletteRepair::ScrubToFoam() {
  Lasting current = toothbrush_->MakeCurrent();
  Node lather = toothbrush_.Child("Lather");
  co_await Reached(toothbrush_, lather, [=, this](bool) {
    return IsNear(lather.Position(), water_, 1.6) ? water_ : Node();  // anywhere in the puddle of cleanser
  });
  lather.Show();
  water_.Add<CoverageLayer>()->BeginWiping();
  foam_.Show();
  co_await foam_->RubbedIn(covered, {.with = toothbrush_.Get<Tool>(), .sound = "spread_foam"});
  case_.Child("Dirt").Hide();
  water_.Destroy();
  Tick(Mark::Up);
}

Sequence PaletteRepair::WipeOffFoam() {
  co_await foam_->RubbedOff(clean, {.with = towel_.Get<Tool>(), .sound = "roll_paper"});
  foam_.Hide();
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

// ---- Making new eyeshadow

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
  co_await AllOf(crushing);
  co_await knife_->Leave();
}

// The blocks fade as the pile of powder grows.
Sequence PaletteRepair::Crush(Shade shade) {
  Node pile = shade.bowl.Child("Pile"), heap = shade.bowl.Child("Heap");
  Callback<> fade(this, [=] { heap.SetAlpha(1 - pile.Get<CoverageLayer>()->AlphaRatio()); });
  pile.Show();
  co_await pile.Add<RubbedLayer>()->RubbedIn(covered,
                                             {.with = knife_.Get<Tool>(), .sound = "roll_paper", .onProgress = fade});
  heap.Destroy();
  Tick(Mark::Down);
}

Sequence PaletteRepair::PourIntoPans() {
  std::vector<Vec> homes;
  for (Node bowl : bowls_.Children()) homes.push_back(bowl.Position());
  const Callback<Node> flyHome(this, [homes](Node bowl) { bowl.MoveTo(homes[bowl.Index()], 0.3s); });
  std::vector<Awaitable> pouring;
  PutInHand(&Shade::bowl);
  while (pouring.size() < shades_.size())
    pouring.push_back(Pour(co_await Brought(&Shade::bowl, &Shade::pan, 1, flyHome)));
  hand_->Unload();
  co_await AllOf(pouring);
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
  co_await stamp_->ComeIn();
  while (!left.empty()) {
    Node imprint = std::exchange(nextImprint_, {});
    if (!imprint) {
      const Lasting current = stamp_->MakeCurrent();
      imprint = co_await Reached(stamp_, stamp_, [&](bool isLetGo) {
        return FirstNear(stamp_.Position() - stampHeight, left, isLetGo ? over : 0.5f);
      });
    }
    std::erase(left, imprint);
    Sequence noting = NoteNextImprint(left);
    co_await PressStamp(imprint);
    noting.Stop();
    Awaitable tick = Tick(Mark::Down);
    if (left.empty()) co_await tick;
  }
  for (Node nodes : {bowls_, pans_}) nodes.MoveTo({.x = offstage}, slide);
  co_await stamp_->Leave();
}

// While the stamp is pressing, the player may already drag it to the next pan. When the finger is lifted, remembers the
// pan that the stamp would have reached (or, after a long stroke, the finger), so that the stamp goes there next.
Sequence PaletteRepair::NoteNextImprint(std::vector<Node> left) {
  const std::optional<Finger> first = ActingFinger();
  if (!first || first->isLifted) co_return;
  constexpr float longStroke = 1.5;  // after a short stroke, the finger may be over a neighbouring pan by chance
  const Vec place = stamp_.Position() - stampHeight;
  for (;; co_await NextFrame)
    for (const Finger& finger : Fingers()) {
      if (finger.index != first->index || !finger.isLifted) continue;
      const Vec way = finger.WorldPoint() - first->WorldPoint();
      nextImprint_ = FirstNear(place + Vec(way.x * stamp_->speed.x, way.y * stamp_->speed.y), left, over);
      if (!nextImprint_ && Length(way) > longStroke) nextImprint_ = FirstNear(finger.WorldPoint(), left, over);
      co_return;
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
  Lasting current = glue_->MakeCurrent();
  for (std::vector<Node> left = case_.Child("GlueSpots").Children(); !left.empty();) {
    const Vec way = co_await glue_->Moved(), nozzle = glue_.Position() + glue_->tip;
    for (float before = 1; before >= 0; before -= 0.1f)  // a quick stroke passes several spots in one frame
      while (Node spot = FirstNear(nozzle - way * before, left, over)) {
        std::erase(left, spot);
        spot.Show();
        PlaySound("foam", 1, true);
        if (table_.glueIsSqueezed) glue_.ScaleTo({.x = 0.8}, 0.15s).From(1.f).ThereAndBack();
      }
  }
  current.Stop();
  case_.MoveTo({table_.middle, 1.5}, slide);
  SlideIn(pans_, {table_.middle, -5.01});
  co_await glue_->Leave();
}

Sequence PaletteRepair::SetPansIn() {
  // Sends back a pan that is dropped on a wrong slot: it would hide the pan that belongs there.
  const Callback<Node> clearSlot(this, [this](Node pan) {
    auto isOn = [=](const Shade& shade) { return IsNear(pan.Position(), shade.slot, over); };
    if (std::ranges::any_of(shades_, isOn)) SendBack(pan, hand_->TakenFrom());
  });
  PutInHand(&Shade::pan);
  for (size_t set = 0; set < shades_.size(); set++) {
    const Shade shade = co_await Brought(&Shade::pan, &Shade::slot, 0.5, clearSlot);
    shade.pan.SetParent(shade.slot);
    shade.pan.LocalMoveTo(Vec(), slide);
    shade.pan.ScaleTo(1, 0.49s);
    PlaySound("put_down");
    Tick(Mark::Up);
  }
  hand_->Unload();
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

void PaletteRepair::PutInHand(Node Shade::* node) {
  for (const Shade& shade : shades_) (shade.*node).Add<BoxCollider>();
  hand_->Init();
}

// Waits until the player taps a shade's `node`, or drags it near the shade's `place`, and returns that shade. The node
// can't be picked up any more. `missed` is called for each node that is dropped elsewhere.
Answer<PaletteRepair::Shade> PaletteRepair::Brought(Node Shade::* node, Node Shade::* place, float near,
                                                    Callback<Node> missed) {
  for (Node held = hand_->Held();; held = hand_->Held()) {  // another finger may already hold the next one
    auto shade = std::ranges::find(shades_, held, node);
    while (shade == shades_.end()) shade = std::ranges::find(shades_, held = co_await hand_->Taken(), node);
    held.StopTweens();
    held.SetOrder(topOrder_++);
    const Node goal = (*shade).*place;
    const Awaitable dropping = hand_->Dropped();
    co_await Until([&] { return IsNear(held.Position(), goal, near) || !dropping.IsRunning(); });
    auto isThere = [&] { return IsNear(held.Position(), goal, over); };
    if (dropping.IsRunning() || hand_->WasTapped() || hand_->FindWhereLetGo(held, isThere)) {
      if (hand_->Held() == held) hand_->ReleaseObjs();
      held.Get<BoxCollider>().Remove();
      co_return *shade;
    }
    missed(held);
  }
}

// ---- Used by all steps

Awaitable PaletteRepair::Tick(Mark mark) {
  marks_.Child("Right").SetPosition(mark == Mark::Up ? Vec(3.9, 5.21) : Vec(3.81, -0.95));
  return marks_->PlayRightAnimation();
}

void PaletteRepair::SlideIn(Node nodes, Vec place) {
  nodes.Show();
  nodes.MoveTo(place, slide).From(Vec(offstage, place.y));
}
