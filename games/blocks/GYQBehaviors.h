/*
 * Three subclasses answer the questions the shared frame puts to a game, most of them inline with
 * a fixed value. The scene questions hang together: permission for ads follows from the active
 * scene type, and a click on home goes through the same scene loading as everything else here. A
 * change to how scenes are typed or loaded therefore reaches those answers too.
 */
#pragma once
// What the shared frame asks of the block puzzle: its scenes, which features it has, what tracking
// hears, and its part in the debug pages.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"

namespace Tessarock {

// These names also register the scenes in Timberlyn.cpp, so both sides must keep using the
// constants instead of spelling the text out again.
inline constexpr std::string_view kLobbyScene = "Brickhollow_Main";
inline constexpr std::string_view kChallengeScene = "Brickhollow_Game";
inline constexpr std::string_view kZenScene = "Brickhollow_Zen";

class GYQMetaGameBeavior : public MetaGameBehavior {
 public:
  // Zen is loaded as GameMode02, but counts as Game once it stands.
  std::string GetSceneNameFromSceneType(SceneType type) const override;
  SceneType GetSceneTypeFromSceneName(std::string_view name) const override;
  SceneType getActiveSceneType() const override;
  void LoadScene(SceneType scene, bool immediate) override;  // never fades
  void ReloadScene(bool fadeOut) override;
  void OnClickHome() override { LoadScene(SceneType::Lobby, false); }

  // Zen needs no case of its own, because it reports Game once it stands. Any other type answers
  // false.
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  bool BannerAdsSkipPlayerLevelCheck() const override;
  bool GemsUnlocked() const override { return false; }
  bool supportsGOTDPopup() const override { return false; }
  bool supportsDailyLoginRewardPopup() const override;
  bool supportsFriendInviter() const override { return true; }
  bool supportsChallenges() const override { return false; }
  bool supportsSubscriptions() const override { return false; }

  std::string GetUrlSharePrefix() const override { return "https://{0}/"; }
  std::string GetShareTextScreenShot() const override { return "I found a new puzzle game! {0}"; }
  std::string NotifImgUrlDailyBonus() const override;
  std::string NotifImgUrlPostAd() const override;

  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
  void AppendCommonEventProperties(std::string_view eventName, Json& properties) const override;
};

class GYQGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
};

class GYQHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  void Hack_CompleteChapterBehavior() override;
  void Hack_RestartLevel() override;
  // The view points at a literal, which lives as long as the program. Text put together inside the
  // method would be gone before the caller could read it.
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Slabwise"; }
  void AppendGameLevelInfo(std::string& text) const override;
};

}  // namespace Tessarock
