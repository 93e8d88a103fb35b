#include "game/pokes.h"

#include <map>
#include <set>
#include <sstream>

#include "data/global.h"
#include "engine/assets/package.h"
#include "engine/assets/texture.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/engine.h"
#include "engine/objects/object.h"
#include "engine/puppets/puppets.h"
#include "engine/sound.h"
#include "engine/store/json.h"
#include "engine/touch/listeners.h"
#include "engine/touch/sight.h"
#include "engine/toy.h"
#include "foundation/edges.h"
#include "game/game_controller.h"
#include "game/sound_mgr.h"

namespace {

using inside::Object;

constexpr int pokesUntilHearts = 3;
// In widths of a phone's screen. A puppet that is wider is a room, and any other thing with a face on it may be a rug.
constexpr float widestPuppet = 0.95, widestThing = 0.25;

// ---- Who has a face

// What the build has found in the drawings: for each picture the names of its things that have one.
using Names = std::set<std::string, std::less<>>;
const Names& FacesIn(std::string_view picture) {
  static const std::map<std::string, Names, std::less<>> faces = [] {
    std::map<std::string, Names, std::less<>> all;
    std::istringstream lines(inside::ReadText("Faces.txt", inside::IfMissing::Fine));
    for (std::string line, name; std::getline(lines, line);) {
      std::istringstream words(line);
      std::getline(words, name, '\t');
      Names& things = all[name];
      while (std::getline(words, name, '\t')) things.insert(name);
    }
    return all;
  }();
  static const Names none;
  auto found = faces.find(picture);
  return found == faces.end() ? none : found->second;
}

bool ShowsFace(const Object& thing) {
  return thing.isShown && (Pokes::HasFace(thing) ||
                           std::ranges::any_of(thing.children, [](const Object* part) { return ShowsFace(*part); }));
}

bool IsWithin(float widths, Object& thing) {
  constexpr float phone = 1125.f / 2436;
  const Rect place = WithSeenParts(thing.Handle());
  return std::max(place.width, place.height / 2) < 2 * MainCamera()->Size() * phone * widths;
}

// The scene describes how, by a clip. It is meant for who taps the parts that this moves, or any part if it moves all.
// Then they need no face, and may be as large as they like.
bool HasOwnAnswer(Ref<Puppet> puppet, const Object& picture) {
  const Json* clips = inside::SettingOf(*puppet.operator->(), "clips");
  const Json* clip = clips ? clips->Find(inside::poked) : nullptr;
  if (!clip) return false;
  for (const char* whole : {"like", "move", "turn", "grow"})
    if (clip->Find(whole)) return true;
  for (const Object* part = &picture; part && part != &Object::Must(puppet); part = part->parent)
    for (const Json::Member& member : clip->AllMembers())
      if (!part->name.empty() && (", " + member.name + ",").find(" " + part->name + ",") != std::string::npos)
        return true;
  return false;
}

// The puppet that it is a part of, else itself
Node CharacterOf(Object& picture, const Object& level) {
  for (Object* thing = &picture; thing && thing != &level; thing = thing->parent) {
    const Ref<Puppet> puppet = thing->Handle().Get<Puppet>();
    if (puppet && (HasOwnAnswer(puppet, picture) || (ShowsFace(*thing) && IsWithin(widestPuppet, *thing))))
      return puppet;
  }
  const bool isPlace = picture.name.find("MatchPos") != std::string::npos;  // where something belongs
  if (!Pokes::HasFace(picture) || isPlace || !IsWithin(widestThing, picture)) return {};
  const Node thing = picture.name.empty() ? picture.parent->Handle() : picture.Handle();
  return thing.All<Collider>().empty() && !thing.Above<Collider>() ? thing : Node();
}

// ---- What it answers

struct PokeListener : Component {
  Node character_;           // under the finger
  bool isTaken_ = false;     // the level follows that finger, too,
  bool isAnswered_ = false;  // or has made a sound at the moment of the press: then it has answered itself
  Node friend_;              // who was poked last, and how often
  int pokes_ = 0;
  SoundPlayer voice_;  // of its own: no level waits for this sound, or begins its own anew

  PokeListener() {
    inside::whenPoked = [this](const std::string& sound) { Say(SoundName::Named(sound), 1); };
    EnableTouchInput();
  }

  void HandleFingerDown(const Finger& finger) override {
    character_ = IsAnythingCarried(finger) ? Node() : Pokes::CharacterAt(finger.position);
    isTaken_ = isAnswered_ = false;
    if (character_) Run(HearWhetherLevelAnswers());
    else IgnoreFinger();
  }
  void HandleFingerUpdate(const Finger& finger) override {
    isTaken_ |= inside::IsFollowed(finger, *this);
    if (finger.isSwiping) IgnoreFinger();
  }
  void HandleFingerUp(const Finger& finger) override {
    isTaken_ |= inside::IsFollowed(finger, *this);
    const Node character = std::exchange(character_, {});
    if (!finger.isTap || !character || !character.IsShown() || inside::IsTapAwaited(finger)) return;
    if ((!isTaken_ || !IsTouchable(character, finger)) && !inside::IsMovedByAnother(character))
      Run(Answer(character, finger.WorldPoint()));
  }

  Sequence HearWhetherLevelAnswers() {
    const std::vector<HeardSound> before = SoundsHeard();
    co_await AtEndOfFrame;
    isAnswered_ |= std::ranges::any_of(SoundsHeard(), [&](const HeardSound& sound) {
      return !sound.isLooping && std::ranges::find(before, sound) == before.end();
    });
  }

  static bool IsAnythingCarried(const Finger& by) {
    return std::ranges::any_of(
        Fingers(), [&](const Finger& other) { return other.index != by.index && other.isSwiping && !other.isLifted; });
  }

  // The level may have meant it by a collider on the character, on a part of it or on what it is a part of.
  static bool IsTouchable(Node character, const Finger& finger) {
    auto isBelow = [](Node thing, Node above) {
      while (thing && thing != above) thing = thing.Parent();
      return bool(thing);
    };
    return std::ranges::any_of(Pick(finger.position), [=](Node hit) {
      return isBelow(hit, character) || (isBelow(character, hit) && IsWithin(widestPuppet, Object::Must(hit)));
    });
  }

  Sequence Answer(Node character, Vec finger) {
    co_await HearWhetherLevelAnswers();
    if (isAnswered_ || !character) co_return;
    pokes_ = character == friend_ ? pokes_ + 1 : 1;
    friend_ = character;
    Run(character.Add<Puppet>()->PlayOver(inside::pokedTrack, inside::poked));
    const bool isLarge = WithSeenParts(character).height > MainCamera()->Size() / 2;
    Say("cat_popup", isLarge ? 0.9f : 1.2f);
    if (pokes_ >= pokesUntilHearts) Run(Love(finger));
  }

  void Say(SoundName sound, float pitch) {
    voice_.SetEnabled(Global::IsActiveSound);
    voice_.SetPitch(pitch);
    voice_.PlayOnce(SoundClip(sound.Name()), 0.7f);
  }

  // The hearts don't fly on over what comes after the level.
  Sequence Love(Vec place) {
    const Node level = GameController::CurrentGameObj();
    const Ref<Particles> hearts = object.Create("Hearts").Add<Particles>();
    hearts.SetPosition(place);
    hearts.SetLayer(Layer::Top);
    hearts->SetEffect("hearts");
    hearts->Play();
    while (level && hearts->IsPlaying()) co_await NextFrame;
    hearts.Destroy();
  }
};
COMPONENT(PokeListener);

}  // namespace

bool Pokes::HasFace(const Object& thing) {
  if (!thing.sprite || !thing.sprite->texture) return false;
  const std::string_view page = thing.sprite->texture->file;
  const bool isFront = thing.name.empty() && thing.parent;  // shapes of its parent
  return FacesIn(page.substr(0, page.find('.'))).contains(isFront ? thing.parent->name + "/" : thing.sprite->name);
}

void Pokes::Begin() {
  [[maybe_unused]] static const Ref<PokeListener> listener = Scene().Create("Pokes").Add<PokeListener>();
}

void Pokes::Greet(Node character) {
  character.Add<Puppet>()->PlayOver(inside::pokedTrack, inside::poked);
  PlaySound("cat_popup");
}

Node Pokes::CharacterAt(Vec point) {
  const Node level = GameController::CurrentGameObj();
  if (!level) return {};
  // Pixels are read only where there is somebody.
  const std::vector<Object*> pictures = inside::PicturesAt(point);
  std::vector<Node> characters;
  for (Object* picture : pictures) characters.push_back(CharacterOf(*picture, Object::Must(level)));
  while (!characters.empty() && !characters.back()) characters.pop_back();
  for (size_t i = 0; i < characters.size(); i++) {
    if (!inside::IsSeenAt(*pictures[i], point)) continue;
    const std::vector<Ref<Toy>> toys = level.All<Toy>();
    return toys.empty() || !ToySeenAt(point, toys) ? characters[i] : Node();
  }
  return {};
}
