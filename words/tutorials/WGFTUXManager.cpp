/*
 * Decides whether the first tutorial is shown and offers experienced players a jump ahead. When a
 * level has loaded, the step below stores the way to skip levels and lets OnMainControllerLoaded
 * open the demo if it is due. The offer is a start popup of its own, tied to one level and
 * remembered in Prefs once closed. Both ways ahead end in SkipToLevel, which needs the callback
 * stored by that step. The settings come from the shipped configuration first and then from the
 * server's knobs.
 */
#include "words/tutorials/WGFTUXManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/EconConfig.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "ui/popups/WGAdvancedPlayerPopup.h"
#include "ui/stage/StageHooks.h"
#include "ui/tutorials/FTUXDemoWindow.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/WordLevelEcon.h"

DESCRIBE(WGFTUXManager, Component) {
  FUNCTIONS(OnServerSync);
}

static const SceneManager<WGFTUXManager> ftuxManager(kWordGames, "WGFTUXManager", SceneType::Game,
                                                     50);
// A running demo counts by itself, because ShowFTUX makes no check and can open one when CanShow
// is false.
static const Answer tutorial(kWordGames, StageHooks::Get().firstTutorial,
                             [] { return WGFTUXManager::IsShowing() || WGFTUXManager::CanShow(); });

// ---- when it is due ----

int WGFTUXManager::FTUX_LEVEL_LIMIT() {
  return MetaGame().FTUXLevel();
}

// The limit is included: with a limit of 1, a player whose highest level is 1 still qualifies and
// one at 2 does not. The highest level counts, so going back to an early level does not bring the
// tutorial back.
bool WGFTUXManager::timeToShow() {
  return MetaGame().PlayerLevelHighest() <= FTUX_LEVEL_LIMIT() && SceneDictator::IsInGameScene() &&
         !PlayerHooks::Get().playingDailyChallenge() && !LevelHooks::Get().playingEventGameMode();
}

bool WGFTUXManager::isEnabled() {
  return WordLevelEcon::Get().ftuxTutorialEnabled;
}

bool WGFTUXManager::IsShowing() {
  const WGFTUXManager* const manager = Instance();
  return manager && manager->currDemoWindow();
}

FTUXDemoWindow* WGFTUXManager::currDemoWindow() const {
  return FTUXDemoWindow::Shown();
}

// Who found a word and comes back to the level knows how to play.
static bool FoundWord() {
  const WordRegion* const board = WordRegion::instance();
  // Without a board no word counts as found.
  return board && !board->GetCompletedWords().empty();
}

bool WGFTUXManager::IsDue() {
  return CanShow() && !FoundWord();
}

// ---- the demo ----

static const Step begin(kWordGames, FlowHooks::Get().levelLoaded, 0, [](MainController& flow) {
  WGFTUXManager* const manager = WGFTUXManager::Instance();
  if (!manager) return;
  // Stored before the demo can open, because its skip button leads to SkipToLevel.
  manager->SkipToLevelCallback = {&flow, &MainController::SkipToLevel};
  manager->OnMainControllerLoaded();
});

void WGFTUXManager::OnMainControllerLoaded() {
  if (!timeToShow()) return;
  if (!isEnabled()) {
    // Notes that only the switch kept the tutorial away. It is set even when a word has been
    // found, as that is asked only on the other branch.
    App::Player()->properties->FTUXWasBlockedByKnob = true;
  } else if (!FoundWord()) {
    ShowFTUX();
  }
}

void WGFTUXManager::ShowFTUX() {
  // Whatever window is open makes way first.
  if (auto* const windows = WGWindowManager::Instance()) windows->CloseCurrentWindow();
  MetaGame().ShowFTUXWindow();
}

void WGFTUXManager::SkipTutorial() {
  SkipToLevel(SkipTutorialLevel);
  PlayerProperties& player = *App::Player()->properties;
  player.SkippedTutorial = true;
  player.Save(true);
  SkipTutorialCallback();
}

// ---- the offer ----

static const StartPopup offer(kWordGames, 170, [](Arrival& arrival) {
  WGFTUXManager* const manager = WGFTUXManager::Instance();
  // The list of popups ends only when the offer really opened; if it was made before, the others
  // get their turn.
  if (manager && manager->CheckAvailable() && manager->ShowAdvancedPlayerPopup()) arrival.EndList();
});

static const Answer leadsTo(kWordGames, WGAdvancedPlayerPopup::AdvancedPlayerLevelSkip(), [] {
  const WGFTUXManager* const manager = WGFTUXManager::Instance();
  return manager ? manager->AdvancedPlayerLevelSkip : 0;  // none for a picture of the popup alone
});
// The popup passes on the level, and the jump takes the same callback as skipping the tutorial.
static const Step taken(kWordGames, WGAdvancedPlayerPopup::SkipToLevel(), 0,
                        [](int level) { WGFTUXManager::Instance()->SkipToLevel(level); });

bool WGFTUXManager::CheckAvailable() const {
  // The level must match exactly: with 3, a player at level 4 no longer gets the offer. Unlike
  // timeToShow this looks at the current level, not the highest.
  return Gameplay().SupportAdvancedPlayerPopup() && SceneDictator::IsInGameScene() &&
         !LevelHooks::Get().playingEventGameMode() && DisplayAdvancedPlayerPopup &&
         MetaGame().PlayerLevel() == DisplayAdvancedPlayerLevel;
}

bool WGFTUXManager::ShowAdvancedPlayerPopup() {
  // The mark is written by OnOfferClosed and not here, so opening the popup alone does not use up
  // the offer.
  if (Prefs::GetInt(FTUX_SKIP_PROMPTED) > 0) return false;
  auto* const popup = MetaGame().ShowPanelryMonolith<WGAdvancedPlayerPopup>();
  if (popup) popup->Get<KVQWindow>()->Action_OnClose = {this, &WGFTUXManager::OnOfferClosed};
  return popup;
}

// Who has left the game instead of answering is asked again. The offer ended the list of popups,
// but the tutorial of a hint has only its one level.
void WGFTUXManager::OnOfferClosed() {
  Prefs::SetInt(FTUX_SKIP_PROMPTED, 1);
  auto* const windows = WGWindowManager::Instance();
  if (windows && !MetaGame().IsLoadingScene() && Gameplay().SupportsHintTutorials())
    windows->ShowHintTutorial();
}

// ---- knobs ----

void WGFTUXManager::InitKestrelSingleton() {
  // The shipped values go in first and the server's knobs after them; the other way round they
  // would overwrite what the server had tuned. The observer then takes care of later syncs.
  const EconConfig& shipped = *App::Configuration()->econConfig;
  DisplayAdvancedPlayerPopup = shipped.AdvancedPlayerEnabled;
  DisplayAdvancedPlayerLevel = shipped.AdvancedPlayerPopupDisplay;
  AdvancedPlayerLevelSkip = shipped.AdvancedPlayerLevelToSkip;
  OnServerSync();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
}

bool WGFTUXManager::DisplaySkipTutorial() const {
  // Both must agree: the server's knob and the game itself.
  return displaySkipTutorial_ && MetaGame().SkipTutorialEligible();
}

void WGFTUXManager::OnServerSync() {
  knobs.Follow();
}

// A server that tunes the game at all means the offer to be made, unless it says otherwise.
const FeatureKnobs WGFTUXManager::knobs([]() -> KnobTable {
  WGFTUXManager* const manager = Instance();
  if (!manager) return {};
  // These defaults are set before the table names the fields, so a knob that the server leaves out
  // does not keep its shipped value. The two target levels are bounded from 1 to the last level;
  // the level at which the offer appears has no bounds here.
  manager->displaySkipTutorial_ = manager->DisplayAdvancedPlayerPopup = true;
  manager->SkipTutorialLevel = manager->DisplayAdvancedPlayerLevel = 3;
  manager->AdvancedPlayerLevelSkip = 50;
  return {{"skip_tutorial", manager->displaySkipTutorial_},
          {"tutorial_level", manager->SkipTutorialLevel, 1, Player::kLastLevel},
          {"adv_e", manager->DisplayAdvancedPlayerPopup},
          {"adv_d_l", manager->DisplayAdvancedPlayerLevel},
          {"adv_r_l", manager->AdvancedPlayerLevelSkip, 1, Player::kLastLevel}};
});
