#pragma once
// What the letter-tile game answers to the shared screens and to the debug panel. It is a quiet
// game: a store, videos and the daily bonus, and nothing else around its levels.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"

namespace KVQ::Tilewhirl {

class ZVTMetaGameBehavior : public MetaGameBehavior {
 public:
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  void OnClickHome() override { LoadScene(SceneType::Lobby, false); }
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }

  bool isWordGame() const override { return true; }
  std::string GetLevelForTracking() const override { return ToText(PlayerLevel()); }
  bool supportsSales() const override { return false; }
  bool supportsGOTDPopup() const override { return false; }
  bool supportsEmailCollectPopup() const override { return false; }
  bool supportsRecommendPopup() const override { return false; }
  bool supportsChallenges() const override { return false; }
  bool supportsSubscriptions() const override { return false; }
  bool supportsSilverTicketDisplay() const override { return false; }
  bool canShowGoldenTicketStoreItem() const override { return false; }
  bool GemsUnlocked() const override { return false; }
};

class ZVTGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
};

class ZVTHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Tilewhirl"; }
  void AppendGameLevelInfo(std::string& text) const override;
};

}  // namespace KVQ::Tilewhirl
