// The one-line puzzle: the player draws a figure in one stroke. Each link can be drawn once, a double link twice. The
// finished figure shows its colours. The puzzle is a category of its own, and three levels of the main collection.
#ifndef PUZZLES_ONELINE_DOT_READ_CONFIG_CONTROLLER_H
#define PUZZLES_ONELINE_DOT_READ_CONFIG_CONTROLLER_H

#include "game/level.h"
#include "puzzles/oneline/dot_manager.h"
#include "ui/InGameView/in_game_view.h"

namespace Dot {

class DotReadConfigController : public BaseController {
 public:
  Sequence Play() override;

  int CurrentLevel() const { return currentLevel_; }
  void SetSpriteType(E_DotPoint_SpriteType type) { pointSpriteType_ = type; }  // takes effect with the next LoadLevel
  Sequence LoadLevel(int levelIndex);
  void DrawAllDot();  // shows the whole grid, for designing figures

 private:
  void SetPlayMode(GameCategoryEnum);
  void WhenDestroyed() override;

  void LoadLevelData(const std::string& levelPath);
  void UpdateDot(const DotLevelModel&);
  Ref<DotPoint> PlacePoint(int pointIndex) const;
  void DrawPoint(int pointIndex);
  Node DrawArrow(Vec start, Vec end) const;
  Ref<DoubleLine> DrawDoubleLine(Vec start, Vec end) const;
  void DrawColours(const DotLevelModel&) const;
  void DrawPatch(const Patch&, Node parent) const;
  Vec InWorld(Vec pixel) const;

  void UndoGame();
  Sequence ReplayGame();
  void ResetState();
  void Hint();
  Sequence ShowTipPoint();
  Sequence NumberPoints();

  void ShowColours();
  Sequence GameWin();
  Sequence StepBack();

  Ref<DotManager> dotManager_ = object.Add<DotManager>();
  Ref<HintLineDrawer> hintLineDrawer_ = Child("Hints");
  const std::string roomName_ = FromScene("room", "SewingRoom");
  Ref<Puppet> room_ = Child("Room").CreateFrom(roomName_).Get<Puppet>();
  Node bg_ = room_.Child("BG"), dotRoot_ = Child("Dots");
  Node lining_ = Child("Lining"), areas_ = Child("Areas"), details_ = Child("Details");
  Node dotPointPrefab_ = Child("Stock/Point"), arrowPrefab_ = Child("Stock/Arrow"),
       doubleLinePrefab_ = Child("Stock/Badge");
  Ref<InGameView> inGameView_;

  int currentLevel_ = FromScene("currentLevel", 1);
  E_DotPoint_SpriteType pointSpriteType_ = FromScene("pointSpriteType", E_DotPoint_SpriteType::Point);
  const Vec recordCameraPos_ = FromScene("recordCameraPos");
  const Seconds tipInterval_ = FromScene("tipInterval", 0.5s);

  GameCategoryEnum category_ = GameCategoryEnum::None;
  float heightOffset_ = 0.9f;
  Points points_;
  std::vector<int> tipPointIndexList_;
  size_t nowShowedNum_ = 0;
  bool canShowTip_ = true, isWin_ = false;
  std::vector<Lasting> listening_;
};

}  // namespace Dot
#endif
