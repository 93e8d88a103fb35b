// The mat, and the invisible walls that keep the toys on it. The walls stand at the edges of the screen, whatever its
// aspect ratio.
#ifndef PUZZLES_TRIPLE_MATCH_SCENE_MANAGER_H
#define PUZZLES_TRIPLE_MATCH_SCENE_MANAGER_H

#include "engine/engine.h"
#include "puzzles/triple_match/spawn_places.h"

namespace TripleMatch {

class SceneManager : public Component {
 public:
  void ReGenerate();                  // rebuilds the walls
  SpawnPlaces SetItemCreateHigh();    // rebuilds the walls, and returns the room for new toys between them
  void MakeRoomInFront(float depth);  // moves the near wall back by `depth`, which pushes the toys away from the player
  float NearEdge() const;             // z of the near wall's inner side

 private:
  Node AddWall(std::string_view name, Vec size, Vec place);

  Node farLeft_ = Child("FarLeft"), nearRight_ = Child("NearRight");  // corners of the mat in the drawing
  Node walls_ = object.Create("Walls"), nearWall_;
  Vec farRight_, nearLeft_;  // corners of the floor between the walls, in world space
  float nearWallHome_ = 0;
};

Vec PointBehind(Node drawn, float y);  // the 3D point at height y that the camera shows at the position of a 2D node

}  // namespace TripleMatch
#endif
