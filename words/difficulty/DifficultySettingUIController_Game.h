#pragma once
// Tells in the game scene what a challenging level is, when the first one begins and nothing
// covers it. A tap or a little time takes the text away.

#include "app/KestrelSingleton.h"

class DifficultySettingUIController_Game
    : public KestrelSingleton<DifficultySettingUIController_Game> {
 public:
  Ref<SceneObject> tooltip;
  float displayDuration = 7;  // seconds

  void ShowTooltip();
  void HideTooltip();

 private:
  Routine Explain();
};
