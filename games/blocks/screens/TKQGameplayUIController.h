#pragma once
// The screen of a Challenge level. It starts the game, opens the tutorial steps that are due, shows
// a bar when no piece fits any more, and leads to the windows that end the level.

#include "app/KestrelSingleton.h"
#include "games/blocks/powerups/PowerUpType.h"
#include "games/blocks/tutorials/FtuxId.h"

namespace Tessarock {

struct Level;
class TKQPowerupShapeButton;
class TKQTrashShapeButton;

class TKQGameplayUIController : public KestrelSingleton<TKQGameplayUIController> {
 public:
  Ref<Button> buttonTapEnd;
  Ref<Label> buttonEndText, levelLabel;
  Ref<TKQPowerupShapeButton> buttonPowerupBomb, buttonPowerupFill;
  Ref<TKQTrashShapeButton> buttonPowerupTrash;
  Ref<SceneObject> freeCoinsButton, howToPlayButton;  // one of them shows

  void OnStart() override;

 private:
  Routine DelayedGameplayInit();
  void OnLevelInitialized(const Level& level);
  void OnWindowClosed();
  void OnShapesChecked(bool canFit);
  void OnPowerupUsed(PowerUpType type);
  void OnGameOver(bool success);
  void OnLevelWon();

  bool MayShowFTUX() const;
  FtuxId DueAtLevelStart(const Level& level) const;
  bool CheckShowFTUX(const Level& level);
  void CheckShowFTUXDelayed();
  FtuxId CheckShowFTUXOnInputResolved(const Level& level);

  void UpdateTapToEndButtonText();
  void PointAtWhatHelps();
  void OnButtonTapToEndClicked();

  bool isIntroAnimQueued = false;
  bool levelContainsStones = false, levelContainsDots = false;
  bool suppressFtuxWindows = false;  // from the end of a level to the start of the next
};

}  // namespace Tessarock
