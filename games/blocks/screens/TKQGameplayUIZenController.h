#pragma once
// The screen of Zen, the endless game. It keeps the score, cheers for many lines at once and for a
// new best, and ends the game as soon as no piece fits.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"
#include "games/blocks/board/GamePlay.h"

namespace Tessarock {

class TKQGameplayUIZenController : public KestrelSingleton<TKQGameplayUIZenController> {
 public:
  Ref<Label> scoreBestLabel, scoreCurrentLabel;
  Ref<FadeGroup> multiLineCelebrationGroup, highScoreCelebrationGroup;
  Ref<Label> multiLineCelebrationText, highScoreCelebrationText;

  void OnStart() override;
  void OnDestroyed() override;

 private:
  void OnLevelInitialized(const Level& level);
  void OnShapePlaced(ShapeInfo* shape);
  void OnBlocksCleared(const GamePlay::Lines& blocksCleared);
  void OnShapesChecked(bool canFit);
  void OnGameOver(bool success);

  void UpdatePlayerScore(int scoreToAdd);
  void ShowMultilineCelebration(int lineCount);
  void ShowHighScoreCelebration();
  void Slide(SceneObject* banner);
  static void TrackModeStart();
  static void TrackModeComplete(bool isOutOfMoves);

  Tween tweenerScoreCurrent, tweenerScoreBest, celebrationSeq;
  bool isGameOverShown = false;
};

}  // namespace Tessarock
