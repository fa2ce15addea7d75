#pragma once
// What the games with a letter wheel answer about everything around the puzzle. The default game
// and its sisters derive from it and say only what sets them apart.

#include "app/behavior/MetaGameBehavior.h"

class LetterWheelMetaGameBehavior : public MetaGameBehavior {
 public:
  // ---- scenes and windows ----
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  void WildWeekedOnContinue() override;
  void OnClickHome() override;
  SceneObject* OpenPauseMenu() override { return OpenFeatureMenu(); }

  // ---- levels ----
  int FTUXLevel() const override { return 1; }
  int HintTutorialLevel() const override;
  int PickerHintTutorialLevel() const override;

  // ---- which features the games have ----
  bool DailyChallengeSupported() const override { return true; }
  bool StoryModeSupported() const override { return true; }
  bool supportsEvents() const override { return true; }
  bool supportsFriendInviter() const override { return true; }
  bool supportsExtraWordsList() const override { return true; }
  bool supportsChallengeFLyout() const override { return true; }
  bool supportsNotificationLifecylce() const override { return true; }
  bool supportsDifficultySetting() const override { return true; }
  bool supportsRestoreProgression() const override { return true; }
  bool supportsDailyChallengeTutorial() const override { return true; }
  bool supportsTournaments() const override { return true; }
  bool SupportsFreeHints() const override { return false; }
  bool ShowV2HintTutorial() const override { return true; }
  bool ShowV2PickerHintTutorial() const override { return true; }
  bool SkipTutorialEligible() const override { return false; }

  // ---- texts and tracking ----
  std::string GetTitleFormat() const override;
  std::string GetUrlSharePrefix() const override { return "https://{0}/word/invite?"; }
  std::string GetLevelForTracking() const override;
  std::string GetLevelNameForTracking() const override;
};
