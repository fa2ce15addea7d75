/*
 * Declares the picture-pair game's overrides of three shared behaviors and of the package
 * definitions, which PSQMetaGameBehavior hands out through getDefinitions. Plain answers are given
 * inline, and the rest are worked out in the source file. None of these classes declares a field,
 * so they keep no state of their own between calls.
 */
#pragma once
// What the shared frame asks of the picture-pair game: which features it has, what its store
// sells, what tracking hears, and its part in the debug pages.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/catalogue/PackageDefinitions.h"

namespace KVQ::Pairsnap {

class PSQMetaGameBehavior : public MetaGameBehavior {
 public:
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool ListsCreditPackAt(float salePrice) const override;
  bool GemsUnlocked() const override { return false; }

  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  // Follows the active scene at the time of the call, so the lobby gets false.
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  void OnClickHome() override { LoadScene(SceneType::Lobby, false); }
  SceneObject* OpenPauseMenu() override { return OpenFeatureMenu(); }
  int FTUXLevel() const override { return 1; }

  // A pattern, not a finished address: {0} has to be filled in first.
  std::string GetUrlSharePrefix() const override { return "https://{0}/word/invite?"; }
  std::string GetTitleFormat() const override { return "•{0}•"; }

  bool supportsGOTDPopup() const override { return false; }
  bool supportsEmailCollectPopup() const override { return false; }
  bool supportsChallenges() const override { return false; }
  bool supportsSubscriptions() const override { return false; }

  std::string GetLevelForTracking() const override { return ToText(PlayerLevel()); }
  bool alwaysForceReviewTracking() const override { return true; }
  // The override ignores eventName, so every event gets the same set of properties.
  void AppendUserProperties(std::string_view eventName, Json& userProperties) const override;
};

class PSQGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
};

class PSQHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  // The view points at a literal, so it stays valid for the whole run.
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Pairsnap"; }
};

class PSQPackageDefinitions : public PackageDefinitions {
 public:
  // Built on each call, as one pack's credits depend on the game's econ.
  Packages StandardCreditsScheme() const override;
};

}  // namespace KVQ::Pairsnap
