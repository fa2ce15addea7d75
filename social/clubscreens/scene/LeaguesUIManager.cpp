#include "social/clubscreens/scene/LeaguesUIManager.h"

#include "app/App.h"
#include "app/SceneType.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Toggle.h"
#include "net/JsonApiRequester.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/giving/ClubLevelContribution_Window.h"
#include "social/clubscreens/lists/ClubInfo_Window.h"
#include "social/clubscreens/members/GuildMemberControlsFlyout.h"
#include "social/clubscreens/myclub/LeaguesWelcome_Window.h"
#include "social/clubscreens/profile/EditProfileFlyout.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/clubscreens/scene/SmallWindows.h"
#include "social/clubscreens/scene/Wait_Window.h"
#include "social/clubscreens/seasons/SeasonResult_Window.h"
#include "social/identity/AvatarConfig.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGAudioDefinition.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/backdrop/PanelryMonolithTutorialHighlights.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using This = LeaguesUIManager;

static const auto described =
    Describe<This, Component>("LeaguesUIManager")
        .Required("noGuildContainer", &This::noGuildContainer)
        .Required("hasGuildContainer", &This::hasGuildContainer)
        .Required("tierStandingsContainer", &This::tierStandingsContainer)
        .Required("defaultNoGuildContainerToggle", &This::defaultNoGuildContainerToggle)
        .Required("defaultHasGuildContainerToggle", &This::defaultHasGuildContainerToggle)
        .Required("coinsText", &This::coinsText)
        .Required("tutorialHighlights", &This::tutorialHighlights)
        .Required("loadingPopup", &This::loadingPopup)
        .Function("OnError_Null_Response", &This::OnError_Null_Response)
        .Function("OnMyGuildUpdate", &This::OnMyGuildUpdate);

static const Answer screens(kAllGames, ClubScreens::Open(), []() -> ClubScreens* {
  This* const scene = This::Instance();
  return scene && scene->running() ? scene : nullptr;
});
static const Step leaveFirst(kAllGames, BehaviorHooks::Get().sceneWillLoad, 20, [] {
  if (This::Instance()) This::LeaveLeaguesScene();
});

int This::openDirectlyToContainer = -1;
Event<> This::DoOnStart;
static const ResetWith reset([] {
  This::openDirectlyToContainer = -1;
  This::DoOnStart.Clear();
});

const AvatarConfig& This::guildAvatarHandler() {
  return LeaguesManager::guildAvatarHandler();
}

const AvatarConfig& This::memberAvatarHandler() {
  return LeaguesManager::memberAvatarHandler();
}

PanelryMonolithTutorialHighlights* This::GetMyClubTutorialHighlights() const {
  return tutorialHighlights;
}

// ---- coming and going; the OverlayScene beside this hides what lies below ----

void This::OnStart() {
  Get<OverlayScene>()->onBack = {this, &This::HandleBackButtonClose};
  Observe(this, {LeaguesNotifyType::OnError_Null_Response, LeaguesNotifyType::OnMyGuildUpdate});
  LeaguesManager* const manager = LeaguesManager::Instance();
  if (!manager || !manager->InitialResponseSuccess())
    Log::Error("ERROR: Shouldn't be in Leagues Scene w/o initial response success!");
  if (!manager) return;

  const bool directly = std::exchange(openDirectlyToContainer, -1) != -1;
  ShowPage(!Clubs()->MyGuild() ? noGuildContainer
           : directly          ? hasGuildContainer
                               : tierStandingsContainer);
  DoOnStart();
  DoOnStart.Clear();
  manager->ResetRefreshTime();

  const WGAudioController* const audio = WGAudioController::Instance();
  if (audio && audio->music->CurrentType() != MusicType::Menu && MetaGame().playMusicInLeaugues())
    audio->music->PlayRandomMusicTrack(MusicType::Menu);
}

void This::LeaveLeaguesScene() {
  const bool overALevel = std::ranges::any_of(Scenes::all(), [](const Scene* scene) {
    return MetaGame().GetSceneTypeFromSceneName(scene->name()) == SceneType::Game;
  });
  if (const WGAudioController* const audio = WGAudioController::Instance(); audio && overALevel)
    audio->music->PlayRandomMusicTrack(MusicType::Gameplay);
  OverlayScene::Close(SceneType::Leagues);
  // The counters below have not heard of what was spent without an animation.
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
}

// ---- pages ----

void This::ShowPage(const SceneObject* page) {
  for (SceneObject* one : {noGuildContainer, hasGuildContainer, tierStandingsContainer})
    one->SetActive(one == page);
}

void This::ShowHasGuildContainer() {
  ShowPage(hasGuildContainer);
}

void This::ShowNoGuildContainer() {
  ShowPage(noGuildContainer);
}

void This::ShowTierStandingsContainer() {
  if (Clubs()->MyGuild()) ShowPage(tierStandingsContainer);
}

void This::ToggleLoadingPopup(bool state) {
  SetShown(loadingPopup, state);
}

void This::AnimateCreditGain(const Decimal& creditsToGain, float seconds) {
  const Decimal credits = App::Player()->credits();
  SetShown(coinsText, true);
  coinsText->Tween(credits - creditsToGain, credits, seconds);
}

// ---- windows ----

void This::OnShowContributePopup() {
  ShowInClubs<ClubLevelContribution_Window>();
}

void This::ShowGuildInfoPopup(int guildId) {
  const GuildPtr mine = Clubs()->MyGuild();
  if (mine && guildId == mine->ServerId) return ShowHasGuildContainer();
  if (guildId == -1) {
    if (!mine) ShowNoGuildContainer();
  } else if (auto* const window = ShowInClubs<ClubInfo_Window>()) {
    window->ShowGuild(guildId);
  }
}

bool This::MayControl(const Profile& member) {
  const GuildPtr mine = Clubs()->MyGuild();
  if (!mine || member.GuildServerId != mine->ServerId) return false;
  return Clubs()->IsMaster() || (Clubs()->IsOfficer() && !member.Officer && !member.GuildMaster);
}

void This::ShowPlayerProfile(int serverId, SceneObject* gridItem) {
  if (serverId == Clubs()->MyProfile()->ServerId) {
    MetaGame().ShowPanelryFlyOut<EditProfileFlyout>();
    return;
  }
  const ProfilePtr member = Clubs()->GetGuildMember(serverId);
  if (!gridItem || !member || !MayControl(*member)) return;
  const bool leader = Clubs()->IsMaster();
  if (auto* const controls = MetaGame().ShowPanelryFlyOut<GuildMemberControlsFlyout>())
    controls->SetupControls(gridItem, member, leader && !member->Officer,
                            leader && member->Officer);
}

void This::ShowConnectionRequired() {
  if (auto* const error = ShowInClubs<LeaguesError_Window>(true)) error->SetupInternetRequired();
}

WGMessagePopup* This::QueueErrorWindow() {
  return ShowInClubs<LeaguesError_Window>();
}

WGMessagePopup* This::ShowMessageNext() {
  return ShowInClubs<WGMessagePopup>(true);
}

void This::ShowWaitNext(std::string_view message, LeaguesNotifyType until) {
  if (auto* const window = ShowInClubs<Wait_Window>(true)) window->ShowError(message, "", until);
}

void This::SetupConnectionLost(WGMessagePopup* popup, Action onAnswer) {
  if (!popup) return;
  popup->SetupMessage(
      Localization::Localize("connection_lost_upper", "CONNECTION LOST"),
      Localization::Localize("league_requires_connection", "Leagues Requires a Network Connection"),
      {true, false}, {Localization::Localize("return_home_upper", "RETURN HOME"), ""}, false,
      {[onAnswer] { return onAnswer(), true; }});
}

void This::OnError_Null_Response() {
  if (!running() || (App::ApiRequester() && App::ApiRequester()->Reachable())) return;
  SetupConnectionLost(ShowMessageNext(), &This::LeaveLeaguesScene);
}

// ---- changes of the membership ----

static void Tell(const std::string& title, const std::string& message,
                 const std::string& button = Localization::Localize("ok_upper", "OK")) {
  if (auto* const popup = ShowInClubs<WGMessagePopup>())
    popup->SetupMessage(title, message, {true, false},
                        {button, Localization::Localize("close_upper", "CLOSE")});
}

void This::OnGuildJoinSuccess(bool created) {
  ShowHasGuildContainer();
  defaultHasGuildContainerToggle->SetOn(true);
  welcomeDue_ = !created;
  OnMyGuildUpdate();
}

// Who is let into a private club may hear of it before the game knows that club.
void This::OnMyGuildUpdate() {
  if (Clubs()->MyGuild() && std::exchange(welcomeDue_, false)) ShowInClubs<LeaguesWelcome_Window>();
}

void This::OnRemovedFromGuild() {
  Clubs()->statusChangeToShowThisSession = GuildStateChange::none;
  ShowNoGuildContainer();
  defaultNoGuildContainerToggle->SetOn(true);
  Tell(Localization::Localize("club_notice_upper", "CLUB NOTICE"),
       Localization::Localize("removed_from_club", "You've been removed from your club."),
       Localization::Localize("join_another_club", "JOIN ANOTHER CLUB"));
}

void This::OnSeasonRollover() {
  Clubs()->statusChangeToShowThisSession = GuildStateChange::none;
  Clubs()->needToShowSeasonResultsThisSession = false;
  if (auto* const window = ShowInClubs<SeasonResult_Window>()) window->Show();
}

void This::Congratulate(const std::string& message) {
  Clubs()->statusChangeToShowThisSession = GuildStateChange::none;
  PlaySound("ClubFanfare");
  Tell(Localization::Localize("congrats_upper", "CONGRATULATIONS!"), message);
}

void This::OnBecameMaster() {
  Congratulate(Localization::Localize("league_now_leader",
                                      "You are now the LEADER of your club!\nCongratulations!"));
}

void This::OnBecameOfficer() {
  Congratulate(Localization::Localize("league_now_co_leader",
                                      "You are now a CO-LEADER of your club!\nCongratulations!"));
}

void This::OnGotGuildInvite() {
  Tell("", Localization::Localize("join_request_success", "Join request successful!"));
}

}  // namespace KVQ::Social::Leagues
