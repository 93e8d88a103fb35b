/*
 * Emits, moves and draws the particles of effects. Play starts the emitters of a node and its
 * descendants and enters them in a shared list; StepParticles advances the listed ones frame by
 * frame and, when one has nothing left, ends what waits for it and calls its callback. A particle
 * stores only what was chosen at its birth; its place, size and colour are worked out from its age
 * at each draw, so drawing doesn't change the effect. Jets point into effects that they don't own,
 * which must outlive them.
 */
#include "engine/particles.h"

#include <cmath>
#include <limits>

#include "engine/draw/effects.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/objects/at_work.h"
#include "engine/run/clock.h"
#include "engine/run/process.h"

namespace engine {

namespace inside {

namespace {

// Particles have their own random generator, so that they don't change the game's random sequence.
float RandomFraction() {
  // Must not be 0, as shifts and exclusive ors would then give 0 forever.
  static std::uint32_t state = 1;
  state ^= state << 13, state ^= state >> 17, state ^= state << 5;
  // The upper 24 bits fit a float exactly, so the result stays below 1 and picking from a list
  // can't run past its end.
  return float(state >> 8) / float(1 << 24);
}
float Any(Range range) { return std::lerp(range.from, range.to, RandomFraction()); }
// The list must not be empty.
template <class T> const T& Any(const std::vector<T>& items) {
  return items[size_t(RandomFraction() * float(items.size()))];
}

// Returns a value from -0.5 to 0.5 for the particle with the index `count`. Consecutive values are spread evenly, as
// independent random values would leave gaps.
float Spread(int count, float step) {
  // With a step of 0.618, and leaving out the random part, the first values are -0.5, 0.118,
  // -0.264 and 0.354.
  float place = float(count) * step + RandomFraction() * 0.15f;
  return place - std::floor(place) - 0.5f;
}

float Wave(float turns) { return std::sin(turns * 360 * degree); }
Vec Turned(Vec v, float degrees) {
  float sin = std::sin(degrees * degree), cos = std::cos(degrees * degree);
  return {v.x * cos - v.y * sin, v.x * sin + v.y * cos};
}

// Interpolates between values at even intervals: {0, 1, 0} is 1 halfway, and 0 at both ends.
float Along(const std::vector<float>& steps, float fraction) {
  // No steps give 1, which leaves size or opacity as it is.
  if (steps.size() < 2) return steps.empty() ? 1 : steps[0];
  float place = fraction * float(steps.size() - 1);
  // Stops at the last pair, so that a fraction of 1 doesn't read beyond the end. For {0, 1, 0} and
  // 0.75, the place is 1.5, which gives 0.5.
  size_t before = std::min(size_t(place), steps.size() - 2);
  return std::lerp(steps[before], steps[before + 1], place - float(before));
}

// Origin and axes of an emitter. The scale of parents is ignored, as they may grow from zero while the effect plays.
struct Place {
  Vec origin, right{1, 0}, up{0, 1};
  float unit = 1;
  Vec Direction(Vec v) const { return right * v.x + up * v.y; }
};

// Takes the directions from the world transform, but the length of both axes from the node's own
// horizontal scale, so that an effect is never stretched.
Place PlaceOf(Object& object) {
  // On screens, an effect's unit is 100 pixels long, and 2436 pixels are 10 world units.
  constexpr float onScreen = 1000 / 2436.f;
  const Affine& at = object.World();
  Place place{.origin = at.origin, .unit = object.isOnScreen ? onScreen : 1};
  if (object.scale.x != 0) place.unit *= std::abs(object.scale.x);
  // An axis that has shrunk to almost nothing has no usable direction, so the default one stays
  // and nothing is divided by 0.
  if (float length = std::hypot(at.x.x, at.x.y); length > 1e-6f) place.right = Vec(at.x.x, at.x.y) / length;
  if (float length = std::hypot(at.y.x, at.y.y); length > 1e-6f) place.up = Vec(at.y.x, at.y.y) / length;
  place.right = place.right * place.unit, place.up = place.up * place.unit;
  return place;
}

struct Particle {
  std::int64_t born;
  int life;  // in frames
  const Sprite* picture;
  Color color;
  // The emitter's place at birth. The particle stays with it when the emitter moves on, unless the
  // spray follows its node.
  Place from;
  Vec start, speed;
  float size, angle, turn, sway, phase;
};

// The running state of one Spray.
struct Jet {
  const Spray* spray;
  // The first frame is excluded and the last included: Step emits while begin < frame <= end.
  std::int64_t begin = 0, end = 0;  // the frames in which it emits particles
  // Particles owed so far; the fraction left over is carried to the next frame.
  float due = 0;
  int count = 0;  // number of particles emitted so far
  std::vector<Particle> flying = {};
};

std::vector<Particles*> playing;

}  // namespace

struct Emitter {
  std::vector<Jet> jets;
  std::vector<Ref<Particles>> below;  // effects on descendant nodes; this one ends when they have ended, too
  // One for each call of Play since the effect last ended; they all end together.
  std::vector<std::shared_ptr<Process>> waited;
  Callback<> ended;
  std::optional<Color> color;
  std::optional<Vec> area;
  bool playsAtOnce = false, isPaused = false, isPlaying = false;
  std::int64_t frame = 0;  // number of frames that the effect has played, without pauses

  void Begin();
  void Step(Object&);
  bool HasMore() const;

 private:
  void Add(Jet&, Object&);
};

void Emitter::Begin() {
  for (Jet& jet : jets) {
    const Spray& spray = *jet.spray;
    // Only a jet that has finished, or never ran, gets its delay again. One that is still emitting
    // or waiting merely has its end moved.
    if (jet.end <= frame) {
      jet.begin = frame + std::lround(spray.after.count() * framesPerSecond);
      // Lets the first particle appear in the first frame without raising the total: 10 particles
      // end with 10.99 due, of which 10 are emitted.
      jet.due = 0.99f;
    }
    jet.end = spray.isEndless ? std::numeric_limits<std::int64_t>::max()
                              : std::max(jet.begin, frame) + FramesOf(spray.during);
  }
}

void Emitter::Step(Object& object) {
  frame++;
  for (Jet& jet : jets) {
    std::erase_if(jet.flying, [this](const Particle& particle) { return frame - particle.born >= particle.life; });
    if (frame <= jet.begin || frame > jet.end) continue;
    // For 90 particles in 60 frames, 1.5 are added per frame, so 2 and 1 come out in turn. An
    // endless spray keeps this rate.
    jet.due += float(jet.spray->count) / float(FramesOf(jet.spray->during));
    for (; jet.due >= 1; jet.due--) Add(jet, object);
  }
}

void Emitter::Add(Jet& jet, Object& object) {
  const Spray& spray = *jet.spray;
  Vec room = area.value_or(spray.area);
  Particle& particle = jet.flying.emplace_back();
  particle.born = frame;
  // At least one frame, as PutCorners divides by the life.
  particle.life = std::max(1, int(Any(spray.life) * framesPerSecond));
  particle.picture = spray.pictures.empty() ? nullptr : Any(spray.pictures).get();
  // A colour is picked from the spray even when it is overridden, so spray.colors needs at least
  // one entry.
  particle.color = color.value_or(Any(spray.colors));
  particle.from = PlaceOf(object);
  // The two steps differ so that the points fill the area instead of lining up. The count goes up
  // only after all values that use it have been chosen.
  particle.start = {room.x * Spread(jet.count, 0.7549f), room.y * Spread(jet.count, 0.5698f)};
  // An angle of 0 points up and positive ones turn to the left. The spread is the full angle: 60
  // gives from -30 to 30 degrees.
  particle.speed = Turned({0, Any(spray.speed)}, spray.towards + spray.spread * Spread(jet.count, 0.618f));
  jet.count++;
  particle.size = Any(spray.size), particle.angle = Any(spray.angle), particle.turn = Any(spray.turn);
  particle.sway = Any(spray.sway), particle.phase = RandomFraction();
}

// Computes the place directly from the age, without adding up frames. With drag, speed dies away
// exponentially: slowed is the time that would cover the same way at full speed, and fallen is the
// matching factor for gravity. For a drag of 2 after 1 second they are about 0.43 and 0.28,
// instead of 1 and 0.5. Without drag, the plain formulas avoid a division by 0.
Vec PointAt(float time, const Particle& particle, const Spray& spray, const Place& from) {
  float slowed = spray.drag > 0 ? (1 - std::exp(-spray.drag * time)) / spray.drag : time;
  float fallen = spray.drag > 0 ? (time - slowed) / spray.drag : time * time / 2;
  Vec way = particle.start + particle.speed * slowed;
  way.x += particle.sway * Wave(particle.phase + time * spray.swaysPerSecond);
  Vec point = from.origin + from.Direction(way);
  // Gravity pulls down in the world however the emitter is turned, but grows with its unit.
  point.y -= spray.gravity * fallen * from.unit;
  return point;
}

void PutCorners(const Particle& particle, const Spray& spray, const Place& from, std::int64_t frame, Color tint,
                Rect part, std::vector<draw::Vertex>& corners) {
  float time = float(frame - particle.born) / framesPerSecond, fraction = float(frame - particle.born) / particle.life;
  Vec centre = PointAt(time, particle, spray, from);
  float angle = particle.angle + particle.turn * time;
  if (spray.isAlongWay) {
    // The direction comes from the place a hundredth of a second later, so drag, sway and gravity
    // all count. Moving up gives 0 degrees, moving left 90, as in Turned.
    Vec way = PointAt(time + 0.01f, particle, spray, from) - centre;
    angle = std::atan2(-way.x, way.y) / degree;
  }

  Vec size = particle.picture ? particle.picture->Size() : Vec(1, 1);
  // The longer side gets the particle's size and the other keeps the proportions. The result is
  // halved because corners lie on both sides of the centre: a 2 by 1 picture at size 0.5 gives
  // (0.25, 0.125).
  size = size * (particle.size * Along(spray.grows, fraction) * from.unit / std::max(size.x, size.y) / 2);
  // The sine also turns negative, which mirrors the picture like a flake that shows its other
  // side.
  if (spray.flipsPerSecond > 0) size.x *= Wave(particle.phase + time * spray.flipsPerSecond);
  Vec right = Turned({size.x, 0}, angle), up = Turned({0, size.y}, angle);

  const Color& own = particle.color;
  Color color(own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a * Along(spray.fades, fraction));
  float left = part.x, end = part.x + part.width, top = part.y, bottom = part.y + part.height;
  corners = {{centre - right - up, left, bottom, color},
             {centre + right - up, end, bottom, color},
             {centre + right + up, end, top, color},
             {centre - right + up, left, top, color}};
}

bool Emitter::HasMore() const {
  // A jet that still waits for its delay counts too, as its end lies ahead. An endless one counts
  // until Stop.
  return std::ranges::any_of(jets, [this](const Jet& jet) { return frame < jet.end || !jet.flying.empty(); }) ||
         std::ranges::any_of(below, [](const Ref<Particles>& other) { return other && other->IsPlaying(); });
}

void StepParticles() {
  for (size_t i = 0; i < playing.size(); i++) {  // indices, as callbacks may add to the list
    Particles& particles = *playing[i];
    Emitter& emitter = *particles.emitter_;
    Object* object = Object::Of(particles.object);
    // Effects on screens go on while the game's clock stands still; those in the world wait for
    // it.
    bool isRunning = object && (object->isOnScreen || clock.IsRunning()) && !emitter.isPaused;
    if (!emitter.isPlaying || !isRunning) continue;
    emitter.Step(*object);
    if (emitter.HasMore()) continue;
    // Cleared before the callback runs, so that a callback that plays the effect again sets it
    // anew and the effect survives the removal after the loop.
    emitter.isPlaying = false;
    emitter.below.clear();
    // A copy, as the callback may replace itself through OnEnd while it runs.
    Callback<> ended = emitter.ended;
    // Taken out of the emitter first, so that processes added by a restart aren't ended along with
    // the old ones.
    for (auto& process : std::exchange(emitter.waited, {})) process->End();
    Guard([&] { ended(); });
  }
  std::erase_if(playing, [](Particles* particles) { return !particles->emitter_->isPlaying; });
}

}  // namespace inside

using inside::Emitter;

Particles::Particles() : emitter_(std::make_unique<Emitter>()) {
  std::string effect = FromScene("effect", "");
  if (!effect.empty()) SetEffect(effect);
  emitter_->playsAtOnce = FromScene("playsAtOnce", false);
}
Particles::~Particles() { std::erase(inside::playing, this); }

// Copies what to emit, but no running state: the copy has no particles in flight and isn't
// playing.
void Particles::CopyFrom(const Component& original) {
  const Emitter& from = *static_cast<const Particles&>(original).emitter_;
  emitter_->jets.clear();
  for (const inside::Jet& jet : from.jets) emitter_->jets.push_back({jet.spray});
  emitter_->color = from.color;
  emitter_->area = from.area;
}

Awaitable Particles::Play() {
  emitter_->below.clear();
  // The list includes this component itself, which is begun like the others but must not wait for
  // its own end.
  for (const Ref<Particles>& particles : object.All<Particles>()) {
    particles->Begin();
    if (particles != object) emitter_->below.push_back(particles);
  }
  return Awaitable(emitter_->waited.emplace_back(inside::Begin()));
}

void Particles::Begin() {
  emitter_->Begin();
  emitter_->isPlaying = true;
  // If an effect's OnEnd callback has restarted the effect, it is still in the list.
  if (!std::ranges::count(inside::playing, this)) inside::playing.push_back(this);
}

void Particles::Stop() {
  // Never moves an end to a later frame. Particles in flight live out their lives, and only then
  // does the effect end.
  for (const Ref<Particles>& particles : object.All<Particles>())
    for (inside::Jet& jet : particles->emitter_->jets) jet.end = std::min(jet.end, particles->emitter_->frame);
}

// The effect still ends in the usual way, with its callback, at the next step that runs.
void Particles::Clear() {
  Stop();
  for (const Ref<Particles>& particles : object.All<Particles>())
    for (inside::Jet& jet : particles->emitter_->jets) jet.flying.clear();
}

void Particles::Pause(bool isPaused) {
  for (const Ref<Particles>& particles : object.All<Particles>()) particles->emitter_->isPaused = isPaused;
}

bool Particles::IsPlaying() const { return emitter_->isPlaying; }
void Particles::OnEnd(Callback<> callback) { emitter_->ended = std::move(callback); }

void Particles::SetEffect(std::string_view name) {
  emitter_->jets.clear();
  const inside::Effect* effect = inside::EffectNamed(name);
  if (!effect) LogError("Unknown effect \"" + std::string(name) + "\" of " + PathOf(inside::Object::Must(object)));
  // An unknown name leaves no jets, so playing it ends at the first step.
  for (size_t i = 0; effect && i < effect->size(); i++) emitter_->jets.push_back({&(*effect)[i]});
}
void Particles::SetColor(Color color) { emitter_->color = color; }
void Particles::SetSpread(Vec size) { emitter_->area = size; }

void Particles::BeforeFirstFrame() { WhenShown(); }
void Particles::WhenShown() {
  if (emitter_->playsAtOnce) Play();
}
void Particles::WhenDestroyed() {
  // StepParticles then skips the effect and drops it from the list. Waiting processes are stopped
  // rather than ended, and the callback isn't called.
  emitter_->isPlaying = false;
  for (auto& process : std::exchange(emitter_->waited, {})) process->Stop();
}

void Particles::Draw(const DrawStyle& style) {
  using namespace inside;
  // Kept between calls to save an allocation per particle; PutCorners replaces its whole content.
  static std::vector<draw::Vertex> corners;
  const draw::View& view = draw::ViewOfFrame();
  for (const Jet& jet : emitter_->jets)
    for (const Particle& particle : jet.flying) {
      OnTexture picture = particle.picture ? OnGpu(*particle.picture) : OnTexture();
      Place here = jet.spray->isFollowing ? PlaceOf(*Object::Of(object)) : particle.from;
      PutCorners(particle, *jet.spray, here, emitter_->frame, style.color, picture.part, corners);
      // The corner's offset from the emitter is added to the emitter's place in view space, and
      // the sum is taken back to the world.
      if (view.is3D)  // in 3D, particles fly parallel to the view plane
        for (draw::Vertex& corner : corners)
          corner.position = view.ToWorld(view.ToView(here.origin) + corner.position - here.origin);
      draw::Draw({.picture = picture.texture, .veil = style.veil}, corners, style.masks);
    }
}
COMPONENT(Particles);

}  // namespace engine
