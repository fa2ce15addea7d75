/*
 * Decides when to look for popups that are due, and adds three entries of its own to the list. A
 * scene change, a return to the app and the event of ZareRir all lead to ShowAvailablePopups,
 * which turns back until the deferred event has fired and then hands over to StartPopups::Run.
 * After a scene change the look may first wait for the level to stand or for its generation to
 * end.
 */
#include "ui/windows/WGWindowManager.h"

#include "app/ZareRir.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/BackButtonSceneController.h"
#include "app/scenes/SceneDictator.h"
#include "engine/ui/Camera.h"
#include "net/tracking/TrackingComponent.h"
#include "ui/windows/DescribeWindowManager.h"
#include "ui/windows/StartPopups.h"

static const auto windowDescribed =
    DescribeWindowManager<WGWindowManager, WGWindow>("WGWindowManager", "WGWindow");

static const WindowRoute windowRoute(kAllGames, WindowRoutes::Windows(), WindowRoutes::kMain,
                                     []() -> WindowHost* { return WGWindowManager::Instance(); });

// Without a manager the answer is no.
static const Answer hasWindows(kAllGames, BackButtonSceneController::HasWindows(), [] {
  const auto* const manager = WGWindowManager::Instance();
  return manager && manager->HasQueuedWindows();
});

void WGWindowManager::InitKestrelSingleton() {
  KVQWindowManager::InitKestrelSingleton();
  // A scene that loads before the deferred event gets no popups from OnScreenChanged, so the event
  // itself sets off another look.
  ZareRir::DeferredGameUIReadyEvent.Add(this,
                                        [this] { ShowAvailablePopups(false, "OnZareRirUIReady"); });
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &WGWindowManager::OnScreenChanged);
}

void WGWindowManager::WindowStateChanged(bool anyActiveOrQueuedWindows) {
  WindowsChanged().Run(anyActiveOrQueuedWindows);
}

// ---- when to look for popups that are due ----

// Soon back from an ad, a purchase or the like, the player goes on where that began.
void WGWindowManager::OnPause(bool paused) {
  if (paused) return StartPopups::OnLeft();
  const bool wasLedAway =
      TrackingComponent::LastIntent() != TrackingComponent::AppPauseIntent::None;
  // Having been led away is not enough to skip the popups: after an absence long enough for
  // WasAway, even a return from an ad counts as an arrival.
  if (wasLedAway && !StartPopups::WasAway()) return;
  // A link that has brought him leads on in a moment, and what is due comes where it leads.
  constexpr float kUntilLinksLead = 0.2f;
  After(kUntilLinksLead, "return", [this] {
    if (!IsLedOn()()) ShowAvailablePopups(true, "OnFocus");
  });
}

void WGWindowManager::OnScreenChanged(SceneType type) {
  // A wait begun for the scene before would otherwise go on and show popups for a scene that has
  // been left.
  StopRoutine(waitingForGeneration_);
  // The first case that fits wins: the event of the level, then the wait for generation, and only
  // then the plain look. Only this last one asks whether the scene type allows popups.
  if (Event<>* const levelStands = LevelStands()()) {
    levelStands->AddOnce(this, &WGWindowManager::OnLevelStands);
  } else if (type == SceneType::Game && Gameplay().WaitForGenerationBeforeGamePopups()) {
    waitingForGeneration_ = StartRoutine(WaitForGeneration());
  } else if (MetaGame().ArePopupsAllowedForSceneType(type)) {
    ShowAvailablePopups(false, "OnScreenChanged");
  }
}

void WGWindowManager::OnLevelStands() {
  if (Event<>* const levelStands = LevelStands()())
    levelStands->Remove(this, &WGWindowManager::OnLevelStands);
  ShowAvailablePopups(false, "OnScreenChanged");
}

Routine WGWindowManager::WaitForGeneration() {
  // At least one frame passes before the question is asked again, since the caller has just heard
  // that generation is still going on.
  do {
    co_await EndOfFrame();
  } while (Gameplay().WaitForGenerationBeforeGamePopups());
  ShowAvailablePopups(false, "OnScreenChanged:AfterGeneration");
}

// ---- the list ----

static const StartPopup ofTheGame(kAllGames, 130,
                                  [](Arrival&) { MetaGame().ShowGameSpecificPopup(); });

// ShowHintTutorial stands last in the condition because asking it already shows the tutorial. One
// that was shown ends the list, so what comes later waits for the next arrival.
static const StartPopup hintTutorial(kAllGames, 200, [](Arrival& arrival) {
  if (!arrival.fromMinimize && Gameplay().SupportsHintTutorials() &&
      WGWindowManager::Instance()->ShowHintTutorial())
    arrival.EndList();
});

static const StartPopup ofTheScene(kAllGames, 280, [](Arrival&) {
  MetaGameBehavior& game = MetaGame();
  game.ShowAdditionalSceneChangePopups(game.getActiveSceneType());
});

void WGWindowManager::ShowAvailablePopups(bool fromMinimize, std::string_view entry) {
  if (!ZareRir::DeferredEventHasFired()) return;
  AddOp(Format("WindowManager: Show Available Popups ... ({0})", entry), "#99BBCC");
  // The notification is left out when Run returns false, that is, when an entry ended the list or
  // all have to wait.
  if (StartPopups::Run({.fromMinimize = fromMinimize, .inGame = SceneDictator::IsInGameScene()}))
    NotificationCenter::DefaultCenter()->PostNotification(this, "DoneQueuingAvailablePopups");
}

bool WGWindowManager::ShowHintTutorial() {
  return HintTutorials::ShowNext();
}

// ---- cameras ----

Camera* WGWindowManager::GetCameraByTransform(const SceneObject* object) {
  return object->GetAbove<Camera>();
}

Vec2 WGWindowManager::GetWorldPosInSelCamera(const SceneObject*, const SceneObject* target) {
  return target->worldPosition();
}
