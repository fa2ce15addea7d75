#pragma once
// The clubs' scene, there for as long as that is loaded. It shows one of the three pages, turns
// changes of the membership into pages and popups, and knows what a tap on a club or member opens.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"
#include "social/clubs/ClubScreens.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubs/Profile.h"

#include <string>
#include <string_view>

class AvatarConfig;
class PanelryMonolithTutorialHighlights;
class TweenCoinsText;

namespace KVQ::Social::Leagues {

class LeaguesUIManager : public KestrelSingleton<LeaguesUIManager>, public ClubScreens {
 public:
  // Both are used up by the next start of the scene.
  static int& openDirectlyToContainer;  // not -1: a member begins on the club's own page
  static Event<>& DoOnStart;

  Ref<SceneObject> noGuildContainer, hasGuildContainer, tierStandingsContainer;
  Ref<Toggle> defaultNoGuildContainerToggle, defaultHasGuildContainerToggle;
  Ref<TweenCoinsText> coinsText;
  Ref<PanelryMonolithTutorialHighlights> tutorialHighlights;
  Ref<SceneObject> loadingPopup;  // while lists fill

  static const AvatarConfig& guildAvatarHandler();
  static const AvatarConfig& memberAvatarHandler();
  PanelryMonolithTutorialHighlights* GetMyClubTutorialHighlights() const;

  // ---- pages ----
  void ShowHasGuildContainer();
  void ShowNoGuildContainer();
  void ShowTierStandingsContainer();  // only for a member
  void ToggleLoadingPopup(bool state);
  void AnimateCreditGain(const Decimal& creditsToGain, float seconds);  // Nothing calls this yet.

  // ---- windows ----
  void OnShowContributePopup();
  void ShowGuildInfoPopup(int guildId);
  // The editor for the player's own id, also outside the scene. For another member the controls, on
  // that row, if there is one and the player has the right.
  static void ShowPlayerProfile(int serverId, SceneObject* gridItem = nullptr);
  static bool MayControl(const Profile& member);
  void ShowConnectionRequired();

  // ---- leaving ----
  static void LeaveLeaguesScene();
  static void OnSceneLeft();  // the scene below is back, with its music and counters
  void HandleBackButtonClose() { LeaveLeaguesScene(); }
  // Fills the message that a lost connection has.
  static void SetupConnectionLost(WGMessagePopup* popup, Action onAnswer = {});

  // ---- what the clubs tell ----
  void OnGuildJoinSuccess(bool created) override;
  void OnRemovedFromGuild() override;
  void OnLeftGuild() override;
  void OnSeasonRollover() override;
  void OnBecameMaster() override;
  void OnBecameOfficer() override;
  void OnGotGuildInvite() override;
  WGMessagePopup* ShowErrorWindow() override;
  WGMessagePopup* ShowMessageNext() override;
  void ShowWaitNext(std::string_view message, LeaguesNotifyType until) override;
  void OnError_Null_Response();
  void OnMyGuildUpdate();

  void OnStart() override;

 private:
  void ShowPage(const SceneObject* page);
  void ShowWithoutGuild(const std::string& why);
  void Congratulate(const std::string& message);

  bool welcomeDue_ = false;
};

}  // namespace KVQ::Social::Leagues
