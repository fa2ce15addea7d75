#pragma once
// Whether the next or current level is to be a challenging one: harder words, more golden apples,
// cheaper hints. Players of the English game choose it in WGDifficultySettingPopup. The level in
// play keeps the difficulty it was built with: ask its record, or DifficultySettingManagerGameplay.

#include "app/KestrelSingleton.h"
#include "words/difficulty/DifficultySetting.h"

class DifficultySettingManager : public KestrelSingleton<DifficultySettingManager> {
 public:
  DifficultySetting Setting;

  static bool IsOffered();  // by this game, in this language
  bool IsPlayingChallengingLevels() const;
  static bool WantsChallengingLevels() {
    return Instance() && Instance()->IsPlayingChallengingLevels();
  }
  static float GetCurrentPointMultiplier();  // of golden apples; 0 on a normal level
  DifficultyMode GetMode() const { return Setting.Mode; }
  void UpdateSetting(DifficultyMode mode);  // from the next level on

  void ShowOnPromptLevel();  // once
  void ShowDifficultySettingPopup();
  void ShowDifficultySettingPopup_Leagues();  // on the screens of the clubs

 protected:
  void InitKestrelSingleton() override { Setting.LoadFromJSON(); }
};
