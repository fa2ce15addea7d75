/*
 * Brings the player into the clubs' overlay scene and holds its place until that scene is gone.
 * Enabling starts a three second wait, then a request for data if the manager calls for one. The
 * answer opens the scene, while an error notice, a timeout or a failed connectivity check puts a
 * connection message in the popup's stead. The static flag loadingLeagues is up from the start of
 * the wait until the scene is there or the attempt ends, and answers that come while it is down
 * are dropped.
 */
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"

#include "app/NotificationCenter.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

DESCRIBE(WGLeaguesLoadingPopup, Component) {
  REQUIRED(hintText);
  FIELDS(isFlyout);
  FUNCTIONS(OnDataUpdate, OnError_Null_Response);
  Function(NetworkConnectivityPinger::ONRESPONSE,
           &WGLeaguesLoadingPopup::OnNetworkConnectivityResponse);
}

static bool& loadingLeagues = PerWorld(false);

template <class W>
static W* ShowAmongMainPopups(bool showNext = false) {
  return dynamic_cast<W*>(
      WindowRoutes::Windows().Show(TypeName<W>(), showNext, WindowRoutes::kMain));
}

WGLeaguesLoadingPopup* WGLeaguesLoadingPopup::Open() {
  return ShowAmongMainPopups<WGLeaguesLoadingPopup>();
}

bool WGLeaguesLoadingPopup::LoadingLeagues() {
  return loadingLeagues;
}

void WGLeaguesLoadingPopup::NoteAccessPoint(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // Matters only inside a level, as from the lobby the lobby's access point is taken whatever this
  // says.
  const bool daily =
      MetaGame().DailyChallengeSupported() && PlayerHooks::Get().playingDailyChallenge();
  AmplitudePluginHelper::lastFeatureAccessPoint = !inLevel ? leagues_lobby_theleague_button
                                                  : daily  ? leagues_dc_league_button
                                                           : leagues_gameplay_leagues_button;
}

// ---- the way in ----

void WGLeaguesLoadingPopup::OnEnabled() {
  SceneDictator::Instance()->OnSceneUnloaded.AddOnce(this, &WGLeaguesLoadingPopup::OnSceneUnloaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, NetworkConnectivityPinger::ONRESPONSE);
  // Without hints the label keeps the text it has.
  if (const auto hints = MetaGame().LeagueHints(); !hints.empty()) {
    const auto& [key, english] = Random().Pick(hints);
    hintText->SetText(Localization::Localize(key, english));
  }
  NotificationCenter::DefaultCenter()->PostNotification(
      this, ToText(LeaguesNotifyType::OnLoadingLeagues));
  StartRoutine(DelayLoadLeagues());
}

Routine WGLeaguesLoadingPopup::DelayLoadLeagues() {
  // Raised before the wait, since OnDataUpdate does nothing without it, and this routine calls
  // that directly when there is no data to wait for.
  loadingLeagues = true;
  co_await Seconds(3);
  LeaguesManager* const manager = LeaguesManager::Instance();
  if (!manager || !manager->WaitFullDataUpdate()) co_return OnDataUpdate();
  // Listening comes before the request, so that an answer given at once is heard too.
  ListenForData(true);
  manager->RequestInitialData();
}

// A player whom the server does not know yet asks nothing, and would hear nothing.
void WGLeaguesLoadingPopup::ListenForData(bool listen) {
  constexpr float kPatience = 20;  // seconds
  NotificationCenter* const notices = NotificationCenter::DefaultCenter();
  if (listen) {
    notices->AddObserver(this, {"OnDataUpdate", "OnError_Null_Response"});
    // Twenty seconds of silence count as an error. The timer has a name so that the other branch
    // can cancel it.
    After(kPatience, "Patience", {this, &WGLeaguesLoadingPopup::OnError_Null_Response});
  } else {
    notices->RemoveObserver(this, "OnDataUpdate");
    notices->RemoveObserver(this, "OnError_Null_Response");
    CancelTimer("Patience");
  }
}

void WGLeaguesLoadingPopup::OnDataUpdate() {
  if (!running() || !loadingLeagues) return;
  // Stops the patience timer as well, which could otherwise report an error while the scene is
  // still opening.
  ListenForData(false);
  StartRoutine(WaitLoadLeagues());
}

Routine WGLeaguesLoadingPopup::WaitLoadLeagues() {
  OverlayScene::Open(SceneType::Leagues, {}, &LeaguesUIManager::OnSceneLeft);
  // The second condition ends the wait if the scene is closed again before it was ever found;
  // without it this would wait for a scene that no longer comes.
  co_await Until([] {
    return OverlayScene::Find(SceneType::Leagues) || !OverlayScene::IsOpen(SceneType::Leagues);
  });
  loadingLeagues = false;
  // A popup that is no flyout stays behind the scene, and OnSceneUnloaded closes it later.
  if (isFlyout || !OverlayScene::IsOpen(SceneType::Leagues)) Close();
}

// ---- the ways out ----

// A link may lead to the screen that the player has not left yet.
static const Step calledOff(kAllGames, BehaviorHooks::Get().sceneWillShow, 10, [] {
  // With the flag down, data that arrives before the popups are gone no longer opens the scene.
  loadingLeagues = false;  // it takes a moment to leave
  for (const WGLeaguesLoadingPopup* popup : Scenes::FindAll<WGLeaguesLoadingPopup>())
    KVQWindow::CloseWindow(popup->object());
});

void WGLeaguesLoadingPopup::OnSceneUnloaded(SceneType sceneType) {
  if (sceneType == SceneType::Leagues) Close();
}

void WGLeaguesLoadingPopup::OnNetworkConnectivityResponse() {
  // A good connection changes nothing here, as the data is still to come.
  if (!NetworkConnectivityPinger::Connected()) OnError_Null_Response();
}

// Once the scene is there it tells of a lost connection itself, where the player can see it.
void WGLeaguesLoadingPopup::OnError_Null_Response() {
  if (OverlayScene::IsOpen(SceneType::Leagues)) return;
  constexpr bool kNext = true;
  LeaguesUIManager::SetupConnectionLost(ShowAmongMainPopups<WGMessagePopup>(kNext));
  Close();
}

void WGLeaguesLoadingPopup::Close() {
  KVQWindow::CloseWindow(object());
}

void WGLeaguesLoadingPopup::OnDisabled() {
  loadingLeagues = false;
  // When the whole world is going down, the shared centers are not touched and the exit action
  // does not run.
  if (World::quitting()) return;
  SceneDictator::Instance()->OnSceneUnloaded.Remove(this);
  NotificationCenter::DefaultCenter()->RemoveObserver(this, NetworkConnectivityPinger::ONRESPONSE);
  ListenForData(false);
  if (isFlyout && onLeaguesExitAction)
    Log::Error(
        "WGLeaguesLoadingPopup warning - unexpectedly triggering onLeaguesExitAction on a flyout "
        "that is getting disabled/destroyed.");
  // The action is taken out of the field before it runs, so that a second disabling, even one that
  // the action itself brings about, cannot run it again.
  std::exchange(onLeaguesExitAction, nullptr)();
}

}  // namespace KVQ::Social::Leagues
