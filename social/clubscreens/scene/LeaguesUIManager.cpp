/*
 * Runs the club scene: it picks the page to begin with, opens windows over it and reacts to
 * changes of the membership. OnStart needs the LeaguesManager and takes what was left for it in
 * openDirectlyToContainer and DoOnStart. Three containers serve as pages, and ShowPage shows one
 * of them at a time. Windows can fail to open, so their pointers are checked before use. News
 * about the club arrives through the On... methods, which change the page, clear what was waiting
 * to be told and show a message.
 */
#include "social/clubscreens/scene/LeaguesUIManager.h"

#include "app/App.h"
#include "app/SceneType.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "common/Extensions.h"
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
#include "ui/audio/Play.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/backdrop/PanelryMonolithTutorialHighlights.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIManager, Component) {
  REQUIRED(noGuildContainer, hasGuildContainer, tierStandingsContainer,
           defaultNoGuildContainerToggle, defaultHasGuildContainerToggle, coinsText,
           tutorialHighlights, loadingPopup);
  FUNCTIONS(OnError_Null_Response, OnMyGuildUpdate);
}

// Other code reaches the club screens through this answer; it is null unless the scene exists and
// is running.
static const Answer screens(kAllGames, ClubScreens::Open(), []() -> ClubScreens* {
  LeaguesUIManager* const scene = LeaguesUIManager::Instance();
  return scene && scene->running() ? scene : nullptr;
});

// -1 means no wish. Any other value makes the next OnStart open the club's own page.
int& LeaguesUIManager::openDirectlyToContainer = PerWorld(-1);
Event<>& LeaguesUIManager::DoOnStart = PerWorld();

const AvatarConfig& LeaguesUIManager::guildAvatarHandler() {
  return LeaguesManager::guildAvatarHandler();
}

const AvatarConfig& LeaguesUIManager::memberAvatarHandler() {
  return LeaguesManager::memberAvatarHandler();
}

PanelryMonolithTutorialHighlights* LeaguesUIManager::GetMyClubTutorialHighlights() const {
  return tutorialHighlights;
}

// ---- coming and going; the OverlayScene beside this hides what lies below ----

void LeaguesUIManager::OnStart() {
  Get<OverlayScene>()->onBack = {this, &LeaguesUIManager::HandleBackButtonClose};
  Observe(this, {LeaguesNotifyType::OnError_Null_Response, LeaguesNotifyType::OnMyGuildUpdate});
  LeaguesManager* const manager = LeaguesManager::Instance();
  // A missing first response is logged and the scene goes on; a missing manager ends the start
  // here, before the page is chosen.
  if (!manager || !manager->InitialResponseSuccess())
    Log::Error("ERROR: Shouldn't be in Leagues Scene w/o initial response success!");
  if (!manager) return;

  // Reset as it is read, so the wish holds for one visit. Having no club outweighs it: the page
  // for players without one is shown then.
  const bool directly = std::exchange(openDirectlyToContainer, -1) != -1;
  ShowPage(!Clubs()->MyGuild() ? noGuildContainer
           : directly          ? hasGuildContainer
                               : tierStandingsContainer);
  // Runs once the page stands, so that waiting actions may open windows or change the page.
  // Cleared afterwards, or they would run again at the next visit.
  DoOnStart();
  DoOnStart.Clear();
  Clubs()->ShowNews();
  manager->ResetRefreshTime();

  if (CurrentMusic() != MusicType::Menu && MetaGame().playMusicInLeaugues())
    PlayAnyMusic(MusicType::Menu);
}

void LeaguesUIManager::LeaveLeaguesScene() {
  OverlayScene::Close(SceneType::Leagues);
}

void LeaguesUIManager::OnSceneLeft() {
  // The clubs can be opened over a running level, whose music has to return; any loaded scene of
  // the Game type tells so.
  const bool overALevel = std::ranges::any_of(Scenes::all(), [](const Scene* scene) {
    return MetaGame().GetSceneTypeFromSceneName(scene->name()) == SceneType::Game;
  });
  if (overALevel) PlayAnyMusic(MusicType::Gameplay);
  // The counters below have not heard of what was spent without an animation.
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
}

// ---- pages ----

void LeaguesUIManager::ShowPage(const SceneObject* page) {
  ShowOnly(page, {noGuildContainer, hasGuildContainer, tierStandingsContainer});
}

void LeaguesUIManager::ShowHasGuildContainer() {
  ShowPage(hasGuildContainer);
}

void LeaguesUIManager::ShowNoGuildContainer() {
  ShowPage(noGuildContainer);
}

void LeaguesUIManager::ShowTierStandingsContainer() {
  // The standings are for members; without a club the present page stays.
  if (Clubs()->MyGuild()) ShowPage(tierStandingsContainer);
}

void LeaguesUIManager::ToggleLoadingPopup(bool state) {
  SetShown(loadingPopup, state);
}

void LeaguesUIManager::AnimateCreditGain(const Decimal& creditsToGain, float seconds) {
  // The balance must already include the gain: with 1500 credits and a gain of 200, the counter
  // runs from 1300 to 1500.
  const Decimal credits = App::Player()->credits();
  SetShown(coinsText, true);
  coinsText->Tween(credits - creditsToGain, credits, seconds);
}

// ---- windows ----

void LeaguesUIManager::OnShowContributePopup() {
  ShowInClubs<ClubLevelContribution_Window>();
}

void LeaguesUIManager::ShowGuildInfoPopup(int guildId) {
  const GuildPtr mine = Clubs()->MyGuild();
  // The player's own club has a page of its own and needs no window.
  if (mine && guildId == mine->ServerId) return ShowHasGuildContainer();
  // -1 stands for no club: it leads a player without one to the page for that, and does nothing
  // for a member.
  if (guildId == -1) {
    if (!mine) ShowNoGuildContainer();
  } else if (auto* const window = ShowInClubs<ClubInfo_Window>()) {
    window->ShowGuild(guildId);
  }
}

// The leader may control every member of the club, an officer just those who are neither officer
// nor leader. Nobody controls members of another club.
bool LeaguesUIManager::MayControl(const Profile& member) {
  const GuildPtr mine = Clubs()->MyGuild();
  if (!mine || member.GuildServerId != mine->ServerId) return false;
  return Clubs()->IsMaster() || (Clubs()->IsOfficer() && !member.Officer && !member.GuildMaster);
}

void LeaguesUIManager::ShowPlayerProfile(int serverId, SceneObject* gridItem) {
  // Comes before the other checks, since the player's own profile opens the editor even without a
  // grid item or a club.
  if (serverId == Clubs()->MyProfile()->ServerId) {
    MetaGame().ShowPanelryFlyOut<EditProfileFlyout>();
    return;
  }
  const ProfilePtr member = Clubs()->GetGuildMember(serverId);
  if (!gridItem || !member || !MayControl(*member)) return;
  const bool leader = Clubs()->IsMaster();
  // The two last arguments are never both true. For a leader they are true and false on a plain
  // member, false and true on an officer; for an officer both are false.
  if (auto* const controls = MetaGame().ShowPanelryFlyOut<GuildMemberControlsFlyout>())
    controls->SetupControls(gridItem, member, leader && !member->Officer,
                            leader && member->Officer);
}

void LeaguesUIManager::ShowConnectionRequired() {
  WGMessagePopup::TellOfflineIn(ShowErrorWindow());
}

// Null when there is no flyout manager, so a caller has to expect that.
WGMessagePopup* LeaguesUIManager::ShowErrorWindow() {
  LeaguesFlyoutManager* const flyouts = LeaguesFlyoutManager::Instance();
  return flyouts ? flyouts->ShowPanelryMonolith<LeaguesError_Window>() : nullptr;
}

WGMessagePopup* LeaguesUIManager::ShowMessageNext() {
  return ShowNextInClubs<WGMessagePopup>();
}

void LeaguesUIManager::ShowWaitNext(std::string_view message, LeaguesNotifyType until) {
  if (auto* const window = ShowNextInClubs<Wait_Window>()) window->ShowError(message, "", until);
}

void LeaguesUIManager::SetupConnectionLost(WGMessagePopup* popup, Action onAnswer) {
  // Without a popup there is no button, and onAnswer does not run.
  if (!popup) return;
  popup->SetupMessage(
      Localization::Localize("connection_lost_upper", "CONNECTION LOST"),
      Localization::Localize("league_requires_connection", "Leagues Requires a Network Connection"),
      {true, false}, {Localization::Localize("return_home_upper", "RETURN HOME"), ""}, false,
      {[onAnswer] { return onAnswer(), true; }});
}

void LeaguesUIManager::OnError_Null_Response() {
  // An empty response counts as a lost connection just when the requester is missing or cannot
  // reach the server.
  if (!running() || (App::ApiRequester() && App::ApiRequester()->Reachable())) return;
  SetupConnectionLost(ShowMessageNext(), &LeaguesUIManager::LeaveLeaguesScene);
}

// ---- changes of the membership ----

static void Tell(const std::string& title, const std::string& message,
                 const std::string& button = Localization::Localize("ok_upper", "OK")) {
  if (auto* const popup = ShowInClubs<WGMessagePopup>())
    popup->SetupMessage(title, message, {true, false},
                        {button, Localization::Localize("close_upper", "CLOSE")});
}

void LeaguesUIManager::OnGuildJoinSuccess(bool created) {
  ShowHasGuildContainer();
  defaultHasGuildContainerToggle->SetOn(true);
  // Set before OnMyGuildUpdate is called, which shows the welcome at once if the club is known and
  // otherwise leaves it due for the notice. A founder gets none.
  welcomeDue_ = !created;
  OnMyGuildUpdate();
}

// Who is let into a private club may hear of it before the game knows that club.
void LeaguesUIManager::OnMyGuildUpdate() {
  // The club is tested first: the other way round, the flag would be used up while the club is
  // still unknown, and the welcome lost.
  if (Clubs()->MyGuild() && std::exchange(welcomeDue_, false)) ShowInClubs<LeaguesWelcome_Window>();
}

void LeaguesUIManager::ShowWithoutGuild(const std::string& why) {
  // Cleared because the change is told right here; left set, it would still count as waiting to be
  // shown.
  Clubs()->statusChangeToShowThisSession = GuildStateChange::none;
  ShowNoGuildContainer();
  // The toggle is set along with the page, so that the tabs match what is shown.
  defaultNoGuildContainerToggle->SetOn(true);
  Tell(Localization::Localize("club_notice_upper", "CLUB NOTICE"), why,
       Localization::Localize("join_another_club", "JOIN ANOTHER CLUB"));
}

void LeaguesUIManager::OnRemovedFromGuild() {
  ShowWithoutGuild(
      Localization::Localize("removed_from_club", "You've been removed from your club."));
}

void LeaguesUIManager::OnLeftGuild() {
  ShowWithoutGuild(Localization::Localize("left_club", "You have left your club."));
}

void LeaguesUIManager::OnSeasonRollover() {
  // Cleared even if the window does not open, so the results are not left marked as due.
  Clubs()->needToShowSeasonResultsThisSession = false;
  if (auto* const window = ShowInClubs<SeasonResult_Window>()) window->Show();
}

void LeaguesUIManager::Congratulate(const std::string& message) {
  // As in ShowWithoutGuild, the change is told now and no longer waits. The page stays, since the
  // membership itself goes on.
  Clubs()->statusChangeToShowThisSession = GuildStateChange::none;
  PlaySound("ClubFanfare");
  Tell(Localization::Localize("congrats_upper", "CONGRATULATIONS!"), message);
}

void LeaguesUIManager::OnBecameMaster() {
  Congratulate(Localization::Localize("league_now_leader",
                                      "You are now the LEADER of your club!\nCongratulations!"));
}

void LeaguesUIManager::OnBecameOfficer() {
  Congratulate(Localization::Localize("league_now_co_leader",
                                      "You are now a CO-LEADER of your club!\nCongratulations!"));
}

// Just a message: the page, welcomeDue_ and statusChangeToShowThisSession stay as they are.
void LeaguesUIManager::OnGotGuildInvite() {
  Tell("", Localization::Localize("join_request_success", "Join request successful!"));
}

}  // namespace KVQ::Social::Leagues
