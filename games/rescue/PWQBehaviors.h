/*
 * Answers the shared frame's questions for one game, mostly with constants given inline. The scene
 * answers build on one another: the active scene's name yields a type, and ads are allowed while
 * that type is Game, so the lobby gets none. The hack class sends chapter completion on to level
 * completion, and the gameplay class adds nothing to its base.
 */
#pragma once
// What the shared frame asks of the pet-rescue game: its scenes, which features it has, what its
// store lists, what tracking hears, and its part in the debug pages.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"

class PWQMetaGameBehavior : public MetaGameBehavior {
 public:
  std::string GetSceneNameFromSceneType(SceneType type) const override;
  SceneType GetSceneTypeFromSceneName(std::string_view name) const override;
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  void OnClickHome() override { LoadScene(SceneType::Lobby, false); }
  void ShowFTUXWindow() override;
  int FTUXLevel() const override { return 1; }

  bool ListsCreditPackAt(float salePrice) const override;
  bool GemsUnlocked() const override { return false; }
  std::string GetUrlSharePrefix() const override { return "https://{0}/word/invite?"; }

  bool supportsGOTDPopup() const override { return false; }
  bool supportsEmailCollectPopup() const override { return false; }
  bool supportsChallenges() const override { return false; }
  bool supportsSubscriptions() const override { return false; }

  void AppendUserProperties(std::string_view eventName, Json& userProperties) const override;
  void AppendCommonEventProperties(std::string_view eventName,
                                   Json& eventProperties) const override;
};

// Empty, yet a type of its own, because the game's entry in GameTypes names it as the class to
// make.
class PWQGameplayBehavior : public GameplayBehavior {};

class PWQHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  // There is no separate chapter step: this finishes the one level, just as the level hack does.
  void Hack_CompleteChapterBehavior() override { Hack_CompleteLevelBehavior(); }
  void Hack_RestartLevel() override;
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Pawlexa"; }
  void AppendGameLevelInfo(std::string& text) const override;
};
