/*
 * Carries one level through State: it is Playing until Fail or OnLevelCompleted changes that, and
 * a paid continue turns a failed level back to Playing. The clock is a function in frameSkipper,
 * which StartTimer sets and PauseTimer removes. Fail blocks input and, after a delay, AskHowToGoOn
 * offers the continue. Winning and giving up both end in NextLevel, which sets ended_ and raises
 * the player's level. Change state_ before calling StartTimer or PauseTimer, because both look at
 * it.
 */
#include "games/pairs/play/PSQGameplayController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/timing/FrameSkipper.h"
#include "common/Prices.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionCompletePopup.h"
#include "games/pairs/collections/PSQCollectionUI.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/endings/PSQLevelCompletePopup.h"
#include "games/pairs/endings/PSQLevelFailPopup.h"
#include "games/pairs/play/PSQPointsCollectAnimation.h"
#include "games/pairs/play/PSQUIController.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQGameplayController, Component) {
  REQUIRED(uiController);
  FUNCTIONS(OnBombExplodes);
}

bool& PSQGameplayController::AdsDisplaying = PerWorld(false);

static std::array<WindowQueue*, 2> Queues() {
  return {WGWindowManager::Instance(), WGFlyoutManager::Instance()};
}

static bool AnyWindow() {
  return std::ranges::any_of(Queues(),
                             [](auto* queue) { return queue && queue->HasQueuedWindows(); });
}

// The next level loads behind the interstitial, and not every ad sends the app to the background.
static bool UnderAnAd() {
  const auto* const ads = ApplovinMaxPlugin::Instance();
  return ads && ads->showingAd();
}

// ---- the start ----

void PSQGameplayController::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, ON_BOMB_EXPLODES);
}

void PSQGameplayController::OnStart() {
  if (!PSQDataController::Instance()) return;  // shown alone, as a template
  for (WindowQueue* const queue : Queues()) {
    queue->onWindowOpened.Add(this, [this](bool) { PauseTimer(); });
    queue->onWindowClosed.Add(this, &PSQGameplayController::OnWindowClosed);
  }
  frameSkipper = GetOrAdd<FrameSkipper>();
  Init();
}

// The level has to be filled before uiController->Init, which shows its remaining time. Player
// levels count from 1 and GetNewLevel takes one less, so level 1 asks for 0. The clock waits for
// OnBoardWasLoaded.
void PSQGameplayController::Init() {
  boardController = PSQBoardController::Instance();
  CurrentLevel = PSQDataController::Instance()->GetNewLevel(MetaGame().PlayerLevel() - 1);
  CurrentLevel.LoadFromJSON();
  boardController->LoadLevel(CurrentLevel);
  uiController->Init();
  if (auto* const points = PSQPointsCollectAnimation::Instance()) points->Init();
  TrackLevelStart("");
  PlayAnyMusic(MusicType::Gameplay);
}

void PSQGameplayController::OnBoardWasLoaded() {
  if (IsPlaying()) uiController->StartRoutine(uiController->SetupFTUX());
  // A resumed level may come with hintShown set. The hint is lit again without a charge, and
  // Prices::changed makes the button show that it costs nothing.
  if (CurrentLevel.hintShown) boardController->ShowHint(false);
  Prices::changed();
  StartTimer();
}

// ---- the clock ----

void PSQGameplayController::StartTimer() {
  // Callers need not know whether the clock may run: while something holds it, this returns
  // quietly and leaves it stopped.
  if (!IsPlaying() || !isInApp || !boardController || !boardController->opened()) return;
  if (AnyWindow()) return;
  // Both values are copied now, so a later change to CurrentLevel.timeRemaining counts only after
  // another StartTimer; the running function would overwrite it.
  frameSkipper->updateLogic = {
      this, [this, start = Clock::realSeconds(), remaining = CurrentLevel.timeRemaining] {
        UpdateTimer(start, remaining);
      }};
}

// Each second is saved, so that a level goes on with the clock that it had. The last one is not:
// a level that is closed when it was lost is lost again. What day it is may turn out only now, when
// the server answers, and takes no second of the level.
void PSQGameplayController::UpdateTimer(double startTime, int startTimeRemaining) {
  if (boardController->isLevelCompleted) return;
  // StartTimer takes a new start time with the seconds left at the last update, so what passed
  // under the ad drops out.
  if (UnderAnAd()) return StartTimer();  // that time does not count
  // Counted from the start and not update by update, so uneven frames add no error: with 90 at the
  // start and 12.7 seconds gone, 90 - 12 = 78 are left. The cap stops at 0 when more time has
  // passed than was left.
  const int remainingTime =
      startTimeRemaining -
      int(std::min<double>(Clock::realSeconds() - startTime, startTimeRemaining));
  const bool changed = std::exchange(CurrentLevel.timeRemaining, remainingTime) != remainingTime;
  uiController->UpdateTimer(remainingTime);
  if (remainingTime == 0) return Fail(State::TimeOut, 0);
  if (!changed) return;
  SaveTime();
  if (remainingTime <= 10) PlaySound("PairsTick");
}

void PSQGameplayController::PauseTimer() {
  // OnStart attaches the window handlers before it makes the frameSkipper, and makes none for a
  // template, so a pause may come without one.
  if (!frameSkipper) return;
  frameSkipper->updateLogic = nullptr;
  if (IsPlaying()) SaveTime();
}

void PSQGameplayController::SaveTime() {
  const Deeds::TimePasses noDeed;
  CurrentLevel.SaveToJSON();
}

void PSQGameplayController::OnPause(bool paused) {
  // Pause and loss of focus both arrive here and may report the same departure. If isInApp already
  // had the new value, nothing is done twice.
  if (std::exchange(isInApp, !paused) == !paused) return;
  paused ? PauseTimer() : StartTimer();
}

// Not every way out of the store leads back. A lost level must never stand without its question.
void PSQGameplayController::OnWindowClosed() {
  StartTimer();
  After(0.1f, "ask", {this, &PSQGameplayController::AskHowToGoOn});
}

void PSQGameplayController::AskHowToGoOn() {
  // Undoes the SwitchOff in Fail, whether or not a question follows. If another window is still
  // open the question waits, since closing that window leads here again.
  Input::SwitchOn(this);
  if (HasFailed() && !ended_ && !AnyWindow()) ShowFailPopup();
}

// Both totals grow together, so TimeElapsed stays the same: 30 left of 120 plus 15 gives 45 left
// of 135, still 90 elapsed. PauseTimer saves the new time, and StartTimer is needed because the
// running clock still counts from the old one.
void PSQGameplayController::AddExtraTime(int seconds) {
  if (!IsPlaying()) return;
  CurrentLevel.timeRemaining += seconds;
  CurrentLevel.totalTime += seconds;
  PauseTimer();
  uiController->AddExtraTime(CurrentLevel.timeRemaining, seconds);
  StartTimer();
}

void PSQGameplayController::QA_HACK_SetTime(int seconds) {
  PauseTimer();
  CurrentLevel.timeRemaining = std::max(seconds, 0);
  StartTimer();
}

// ---- power-ups ----

static Price PriceOfHelp(int cost, std::string_view source) {
  return {.amount = cost,
          .source = std::string(source),
          .helpsIn = std::string(PSQLevel::LEVEL_PROGRESS_KEY)};
}

// The state and the board are checked before Charge, so no coins go for help that can't be given
// now. On false the caller must change nothing; on true the use is already counted for the level
// and the player.
bool PSQGameplayController::BuyPowerUp(int cost, std::string_view source,
                                       TrackerPurchasePoints point, int& inLevel, int& inAll) {
  const Price price = PriceOfHelp(cost, source);
  if (!IsPlaying() || !boardController->IsReady() || !WGStoreProxy::Charge(price, point))
    return false;
  ++inLevel;
  ++inAll;
  App::Player()->SaveState();
  return true;
}

void PSQGameplayController::OnClickHint() {
  if (CurrentLevel.hintShown) return boardController->RemindOfHint();
  if (!BuyPowerUp(PairsEcon().HintCost, "hint_used", TrackerPurchasePoints::Game_Hint_OOC,
                  CurrentLevel.hintsUsed, App::Player()->properties->LifetimeHints))
    return;
  boardController->ShowHint(false);
  // Set before Prices::changed, on which the hint button reads it, and before AddExtraTime, which
  // saves the level.
  CurrentLevel.hintShown = true;
  Prices::changed();
  PlaySound(GeneralClip::UseHint);
  AddExtraTime(PairsEcon().pUpBonusTime);
  App::Tracker()->track(Events::HINT_USED);
}

void PSQGameplayController::OnClickShuffle() {
  if (!BuyPowerUp(PairsEcon().ShuffleCost, "Shuffle Powerup", TrackerPurchasePoints::Shuffle_OOC,
                  CurrentLevel.shufflesUsed, App::Player()->properties->LifetimeMegaHints))
    return;
  boardController->ShufflePowerUp();
  AddExtraTime(PairsEcon().pUpBonusTime);
}

void PSQGameplayController::OnChangeImageSet() {
  if (!BuyPowerUp(PairsEcon().ChangeImagesCost, "Change Image Powerup",
                  TrackerPurchasePoints::Game_Hint_OOC, CurrentLevel.imageChangesUsed,
                  App::Player()->properties->LifetimeHintPickers))
    return;
  // The level changes its set first, because SetupCollections looks up the collection by the
  // level's imageSetIndex.
  PSQDataController::Instance()->ChangeImageSet(CurrentLevel);
  boardController->UpdateImageSet();
  uiController->SetupCollections();
  PlaySound(GeneralClip::ShuffleWords);
  AddExtraTime(PairsEcon().pUpBonusTime);
}

void PSQGameplayController::CollectItem(const PSQGridTile* tile) {
  ++CurrentLevel.collectedCollectionItems;
  uiController->collectionUI->ShowCollectionItem(tile);
}

// ---- losing, and going on ----

void PSQGameplayController::OnBombExplodes() {
  if (!IsPlaying()) return;
  constexpr float kExplosion = 0.6f;
  Log::Info("BOMB EXPLODES :( ");
  Fail(State::BombExploded, kExplosion);
}

void PSQGameplayController::Fail(State why, float secondsToSeeIt) {
  // Must come before PauseTimer, which saves only while playing: so a clock that has reached 0 is
  // not written.
  state_ = why;
  PauseTimer();
  PSQLevel::ForbidRestart();  // or closing the game would undo the loss
  Input::SwitchOff(this);     // nobody leaves before the question
  After(secondsToSeeIt, "ask", {this, &PSQGameplayController::AskHowToGoOn});
}

void PSQGameplayController::ShowFailPopup() {
  MetaGame().ShowPanelryMonolith<PSQLevelFailPopup>();
}

// Refused unless a lost level still awaits its answer. If the charge fails the level stays lost,
// and onClose brings the question back. Playing is set before the caller goes on, since StartTimer
// and AddExtraTime do nothing in a failed state.
bool PSQGameplayController::BuyContinue(int cost, std::string_view source) {
  if (!HasFailed() || ended_) return false;
  const Price price = PriceOfHelp(cost, source);
  if (!WGStoreProxy::Charge(price, TrackerPurchasePoints::Extra_Life_OOC,
                            {.onClose = {this, [] { ShowFailPopup(); }}}))
    return false;
  state_ = State::Playing;
  return true;
}

void PSQGameplayController::NoBombsSave() {
  if (!BuyContinue(PairsEcon().BombSaveCost, "Bomb Saver")) return;
  boardController->NoBombs();
  StartTimer();
  TrackLevelStart("Bomb");
}

void PSQGameplayController::ExtraTimeSave() {
  if (!BuyContinue(PairsEcon().ExtraTimeCost, "Extra Time")) return;
  AddExtraTime(CurrentLevel.LevelDefinition.ExtraTime());
  TrackLevelStart("Time");
}

// ---- the end ----

void PSQGameplayController::OnLevelCompleted() {
  if (ended_) return;
  constexpr float kLastPairLeaves = 0.9f;
  state_ = State::Completed;
  PauseTimer();
  CurrentLevel.totalStars = CurrentLevel.Points;
  // Comes before NextLevel, which calls Delete on the level and raises the player's level. Both
  // are done before the delay, so the win already counts when the panels appear.
  PSQTreasureChestController::Instance()->Owe(CurrentLevel);
  NextLevel();
  After(kLastPairLeaves, "show", {this, &PSQGameplayController::ShowWhatIsWon});
}

void PSQGameplayController::ShowWhatIsWon() {
  uiController->EndFTUX();
  uiController->SetActiveUI(false);
  if (PSQCollectionsManager::ShowCompletedCollection())
    MetaGame().ShowPanelryMonolith<PSQCollectionCompletePopup>();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<PSQLevelCompletePopup>())
    popup->ShowWithEffects();
}

void PSQGameplayController::NextLevel() {
  // From here on a second completion, giving up and buying a continue are all refused, so the
  // level can't rise twice. Tracking comes before SetPlayerLevel, so that it reports the level
  // just played.
  ended_ = true;
  TrackLevelComplete();
  CurrentLevel.Delete();
  MetaGame().SetPlayerLevel(MetaGame().PlayerLevel() + 1);
  // Reports each new level below 10 and then every tenth: 9, 10 and 20 are tracked, 11 is not.
  if (const int level = MetaGame().PlayerLevel(); level < 10 || level % 10 == 0)
    App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", level));
}

// ---- tracking ----

void PSQGameplayController::TrackLevelStart(std::string_view startEvent) const {
  Json facts;
  facts.Set("Current Lvl", Player::GetLevelForTracking())
      .Set("Coin Balance", CurrencyController::GetBalance())
      .Set("Chest Present", CurrentLevel.ChestReward > 0)
      .Set("Collection Piece Present", CurrentLevel.collectionItems > 0);
  if (!startEvent.empty()) facts.Set("Continued Level", startEvent);
  App::Tracker()->track(Events::WG_LEVEL_START, facts);
}

void PSQGameplayController::TrackLevelComplete() const {
  const PSQLevel& level = CurrentLevel;
  Json facts;
  facts.Set("Current Lvl", Player::GetLevelForTracking())
      .Set("Hint Powerups Used", level.hintsUsed)
      .Set("Change Image Powerups Used", level.imageChangesUsed)
      .Set("Shuffle Powerups Used", level.shufflesUsed)
      .Set("Free Hints Used", level.freeHintsUsed)
      .Set("Chest Present", level.ChestReward > 0)
      .Set("Chest Collected", level.collectedChestRewards > 0)
      .Set("Collection Piece Present", level.collectionItems > 0)
      .Set("Collection Piece Collected", level.collectedCollectionItems > 0);
  // Reads state_, which must be settled before NextLevel. A level that is given up after a loss
  // keeps its failed state and so reports the cause.
  if (state_ == State::Completed) facts.Set("Level Success", true);
  if (HasFailed()) facts.Set("Level Failed", state_ == State::TimeOut ? "Out of Time" : "Bomb");
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE, facts);
}

}  // namespace KVQ::Pairsnap
