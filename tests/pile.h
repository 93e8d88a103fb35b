// Toys that are dropped into a tray, for tests and benchmarks.
#ifndef TESTS_PILE_H
#define TESTS_PILE_H

#include "engine/assets/model.h"
#include "engine/random.h"
#include "engine/space.h"
#include "engine/toy.h"

namespace engine {

struct Pile {
  // Seeding first makes the random angles repeat, so equal arguments build the same pile. This
  // also restarts the generator for other code that uses Random.
  Pile(Node level, int count, int seed = 7) {
    Random::Seed(seed);
    // Each pair is a box's middle and size. The floor's top is at y = 0, and the walls' inner
    // faces are at x = ±3.1 and z = ±4.2.
    const std::pair<Vec, Vec> tray[] = {{{0, -1, 0}, {20, 2, 20}},
                                        {{-4.1f, 9, 0}, {2, 20, 20}},
                                        {{4.1f, 9, 0}, {2, 20, 20}},
                                        {{0, 9, -5.2f}, {20, 20, 2}},
                                        {{0, 9, 5.2f}, {20, 20, 2}}};
    for (auto [middle, size] : tray) {
      Node wall = level.Create("Wall");
      wall.SetPosition(middle);
      wall.Add<BoxCollider3D>()->SetSize(size);
    }
    const char* names[] = {"duck", "mushroom", "cactus", "capybara", "beachball", "pin", "domino"};
    // A layer holds 5 by 7 toys. Toy 36 is the second of layer two: (-1, 2, -3) * 1.15.
    for (int i = 0; i < count; i++)
      Drop(level.Create("Toy"), names[i % 7], Vec(i % 5 - 2, 1 + i / 35, i / 5 % 7 - 3) * 1.15f);
  }

  void Drop(Node node, const char* name, Vec place) {
    Ref<Toy> toy = node.Add<Toy>();
    toy->SetKind(name);
    // A bulk of 1.5 gives a scale of 0.5, while a bulk of 0.5 would give 1.5 and is held at 1.2.
    node.SetScale(std::min(0.75f / toy->Shape()->bulk, 1.2f));
    node.SetPosition(place);
    node.SetAngles({Random::Float(0, 360), Random::Float(0, 360), Random::Float(0, 360)});
    node.Add<HullCollider>()->SetHeavyAt({0, -0.06f, 0.2f});
    Ref<Body3D> body = toys.emplace_back(node.Add<Body3D>());
    body->SetPiled(true);
    body->SetGravityScale(2);
    body->SetDrag(0.36f, 2.3f);
  }

  // The index must be valid, and later toys move down by one.
  void Take(int which) {
    Ref<Body3D> toy = toys[size_t(which)];
    toys.erase(toys.begin() + which);
    toy->SetType(BodyType::Kinematic);
    toy.Get<Collider>()->SetEnabled(false);
    toy.MoveTo({0, 3, -8}, 0.4s);
  }

  int Awake() const {
    return int(std::ranges::count_if(toys, [](Ref<Body3D> toy) { return !toy->IsAtRest(); }));
  }

  std::vector<Ref<Body3D>> toys;
};

}  // namespace engine
#endif
