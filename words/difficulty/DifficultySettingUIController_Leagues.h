#pragma once
// Shows on the screens of the clubs how hard the player wants the levels, once that can be chosen.

#include "app/KestrelSingleton.h"
#include "engine/ui/Sprites.h"

#include <string_view>

class DifficultySettingUIController_Leagues
    : public KestrelSingleton<DifficultySettingUIController_Leagues> {
 public:
  static constexpr std::string_view UPDATE_DIFFICULTY_SETTING_ICON =
      "UpdateDifficultySettingIcon_Leagues";

  Ref<SceneObject> difficultySettingGroup;  // optional
  Ref<Image> difficultyMeter;
  SpriteRef normalDifficultySp, challengingDifficultySp;

  void UpdateDifficultySettingIcon_Leagues();
  void ShowDifficultySettingPopup_Leagues();

 protected:
  void InitKestrelSingleton() override;
};
