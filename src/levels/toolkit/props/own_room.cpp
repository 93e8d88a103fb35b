#include "levels/toolkit/props/own_room.h"

#include "engine/collider.h"
#include "levels/toolkit/props/hops.h"

namespace {

// A finger makes it cheer as well, until all is done, and its friends hop. What is played with comes first.
struct OnlookerTouch : Component {
  OwnRoom room;
  std::vector<Node> friends;

  void BeforeFirstFrame() override {
    EnableTouchInput();
    object.Get<Puppet>()->OnEvent({this, [](std::string sound) { PlaySound(SoundName::Named(sound), 1, true); }});
  }

  void HandleFingerDown(const Finger& finger) override {
    IgnoreFinger();
    const Vec point = finger.WorldPoint(object.Position().z);
    if (!Pick(finger.position).empty()) return;
    for (Node one : friends)
      if (IsSeenAt(one, point) && Tween::Changing(one).empty()) Answer(one);
    if (IsBusy() || !IsSeenAt(object, point)) return;
    PlaySound("cat_popup");
    room.Cheer();
  }

  // Higher than the finger that lies over it, and long enough to be seen after that has gone
  static void Answer(Node one) {
    PlaySound("cat_popup");
    HopInTurn({one}, {0.9, 0.2s});
    ShakeAngles(one, 12, 1.2s, {.vibrato = 5, .randomness = 0});
  }

  bool IsBusy() const {
    Ref<Puppet> puppet = object.Get<Puppet>();
    return puppet->Clip() == "rejoices" || (puppet->Share() > 0 && puppet->Share() < 1);
  }

  static bool IsSeenAt(Node thing, Vec point) {
    auto isThere = [=](Node part) { return IsSeenAt(part, point); };
    return thing.IsShown() && (thing.Bounds().Contains(point) || std::ranges::any_of(thing.Children(), isThere));
  }
};

}  // namespace

OwnRoom::OwnRoom(Node level, const std::string& picture)
    : room_(level.CreateFrom(picture)), onlooker_(room_.Child("Onlooker")), company_(room_.Child("Company")) {
  room_.SetLayer(Layer::Bottom);
  // The room is drawn as one. Who has a layer of their own there may stand in front of what is played with.
  if (onlooker_ && onlooker_.Layer() != Layer::Default) onlooker_.SetParent(level);
  if (!onlooker_) return;
  Ref<OnlookerTouch> touch = onlooker_.Add<OnlookerTouch>();
  touch->room = *this;
  if (Node friends = room_.Child("Friends")) touch->friends = friends.Children();
}

void OwnRoom::Play(std::string_view clip) const {
  onlooker_.Get<Puppet>()->Play(clip);
  room_.Child("Sparkles").Get<Particles>()->Play();
}

void OwnRoom::JoinIn(int number) const {
  if (company_) company_.Get<Puppet>()->PlayOver(number - 1, std::to_string(number));
}

Vec OwnRoom::MouthOf(int number) const {
  return number <= company_.ChildCount() ? company_.Child(number - 1).Position() : Mouth();
}
