// The mat, and the unseen walls that keep the toys on it. They stand where the screen ends, whatever its shape.
#ifndef PUZZLES_TRIPLE_MATCH_SCENE_MANAGER_H
#define PUZZLES_TRIPLE_MATCH_SCENE_MANAGER_H

#include "engine/engine.h"
#include "puzzles/triple_match/spawn_places.h"

namespace TripleMatch {

class SceneManager : public Component {
 public:
  void ReGenerate();                  // builds the walls anew
  SpawnPlaces SetItemCreateHigh();    // and finds room between them for the toys
  void MakeRoomInFront(float depth);  // the near wall shoves the toys back by so much
  float NearEdge() const;             // its z

 private:
  Node AddWall(std::string_view name, Vec size, Vec place);

  Node farLeft_ = Child("FarLeft"), nearRight_ = Child("NearRight");  // corners of the mat, as it is drawn
  Node walls_ = object.Create("Walls"), nearWall_;
  Vec farRight_, nearLeft_;  // between the walls, on the floor
  float nearWallHome_ = 0;
};

Vec SeenAtHeight(Node drawn, float y);  // the place in space that covers a thing of the picture

}  // namespace TripleMatch
#endif
