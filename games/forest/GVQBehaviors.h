#pragma once
// What makes the shared word game the forest game: its golden currency is acorns, its special scene
// the forest, a pause leads there, and pets, packs and the library stay away.

#include "words/behaviours/LXQBehaviors.h"

namespace Groveline {

class GVQMetaGameBehavior : public LetterWheelMetaGameBehavior {
 public:
  // ---- scenes and windows ----
  std::string GetSceneNameFromSceneType(SceneType type) const override;
  SceneType GetSceneTypeFromSceneName(std::string_view name) const override;
  void LoadScene(SceneType scene, bool immediate) override;
  bool overlaySceneShowing() const override;
  bool ArePopupsAllowedForSceneType(SceneType scene) const override;
  SceneObject* OpenPauseMenu() override;

  // ---- levels ----
  int PlayerStructureLevel() const override;
  int HighestAvailableUniqueStructureLevel() const override;
  int PickerHintUnlockLevel() const override;
  int PlayerInitialGoldenCurrency() const override;
  std::span<const std::string_view> BuildsWith() const override;
  int BuiltIn(const Json& save) const override;

  // ---- which features the game has ----
  bool DailyChallengeRevamped() const override { return true; }
  int DailyChallengeVersion() const override { return 7; }
  bool StoryModeSupported() const override { return false; }
  bool GemsUnlocked() const override { return false; }
  bool supportsLocalization() const override { return true; }
  bool supportsWordIQ() const override { return false; }
  bool supportsDifficultySetting() const override { return false; }
  bool supportsRestoreProgression() const override { return false; }
  bool supportsDailyChallengeTutorial() const override { return false; }
  bool supportsTournaments() const override { return false; }

  // ---- texts and tracking ----
  std::vector<std::string> GetSupportedLanguageNames() const override { return {"en", "es"}; }
  std::string GetGoldenAppleNameForGame() const override;
  std::string GetSpecialCurrencyLocalizationKey() const override { return "acorns_meta"; }
  std::vector<std::pair<std::string, std::string>> LeagueHints() const override;
  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
  void InjectGameSpecificGlobals(Json& globals) const override;
  void InjectAdditionalLevelStartTrackings(Json& eventData) const override;
};

class GVQGameplayBehavior : public LXQGameplayBehavior {
 public:
  float SetWordTileScale(int numTile) const override;
  bool IsMoveUnderWay() const override;
};

class GVQHackBehavior : public LXQHackBehavior {
 public:
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Groveline"; }
  void ResetPlayer() override;
  void Hack_RestartLevel() override;  // its extra words can be found again, too
};

}  // namespace Groveline
