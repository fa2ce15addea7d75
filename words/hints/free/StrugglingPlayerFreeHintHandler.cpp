/*
 * Offers a free regular hint after a wait that grows with the level's usual completion time and
 * its number of words. OnLevelStarted must come first: it loads the allowance, sets the figures
 * for the wait and starts the routine that counts seconds. When the time is up, Offer makes the
 * hint available and puts a popup on the button. Using it lowers the stored allowance and begins a
 * new wait, while a paid hint sets the running count back to zero.
 */
#include "words/hints/free/StrugglingPlayerFreeHintHandler.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/hints/FreeHintEcon.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/WGHintButton.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(StrugglingPlayerFreeHintHandler, Component) {}

static constexpr std::string_view kStrugglingPlayerFreeHintLevel = "lastSrLevel";
static constexpr std::string_view kHintsLeft = "srHntRm";

bool StrugglingPlayerFreeHintHandler::freeHintEligable() const {
  const FreeHintEcon& econ = FreeHintEcon::Get();
  return !PlayerHooks::Get().playingDailyChallenge() &&
         GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), econ.spHintStartLevel) &&
         MetaGame().PlayerLevel() <= econ.spHintEndLevel;
}

bool StrugglingPlayerFreeHintHandler::hasFreeHintsRemaining() const {
  // An allowance is not enough: the hint also has to have been offered, which happens only after
  // the wait.
  return freeHintEligable() && freeHintsRemaining > 0 && freeHintAvailableNow;
}

// The allowance of a level stays used up when the level is left and begun again.
static int AllowanceOfLevel() {
  // The default of -1 makes the first call fill the store. With 2 hints left, coming back to the
  // same level finds its number stored and keeps the 2; another level starts with the full number.
  if (CKeystash::GetInt(kStrugglingPlayerFreeHintLevel, -1) != MetaGame().PlayerLevel()) {
    CKeystash::SetInt(kHintsLeft, FreeHintEcon::Get().spHintsPerLevel);
    CKeystash::SetInt(kStrugglingPlayerFreeHintLevel, MetaGame().PlayerLevel());
  }
  return CKeystash::GetInt(kHintsLeft);
}

void StrugglingPlayerFreeHintHandler::OnLevelStarted() {
  if (!freeHintEligable()) return;
  const WordRegion* const board = WordRegion::instance();
  wordsInThisLevel = board ? static_cast<int>(board->lines.size()) : 0;
  currentCompletionTime = PlayingLevel::GetLevelForPlayerLevel(false)->avgCompletionTime;
  // A negative average means no wait and no offer, while zero falls back to the default.
  if (currentCompletionTime < 0) return;
  if (currentCompletionTime == 0) currentCompletionTime = DEFAULT_AVG_COMPLETION_TIME;
  freeHintAvailableNow = false;
  freeHintsRemaining = AllowanceOfLevel();
  WaitAgain();
}

float StrugglingPlayerFreeHintHandler::TimeToWaitBetweenHints() const {
  constexpr float kNever = 99999;
  // With no words the product would be 0 and the offer immediate, so a wait of more than a day
  // stands in.
  if (wordsInThisLevel == 0) return kNever;
  // A constant of 0.5, an average of 60 seconds and 8 words make 240 seconds.
  return FreeHintEcon::Get().spHintConstant * currentCompletionTime *
         static_cast<float>(wordsInThisLevel);
}

void StrugglingPlayerFreeHintHandler::WaitAgain() {
  // Two routines would both raise timeWaited and halve the wait.
  waitingRoutine.Stop();
  if (freeHintsRemaining > 0) waitingRoutine = StartRoutine(WaitThenDisplayPopup());
}

Routine StrugglingPlayerFreeHintHandler::WaitThenDisplayPopup() {
  co_await NextFrame();
  timeWaited = 0;
  if (CompanyDevices::CompanyDevice())
    Log::Warning(Format(
        "with {0} lines, {1} second constant, and {2} current avg completion time, we wait {3}",
        wordsInThisLevel, FreeHintEcon::Get().spHintConstant, currentCompletionTime,
        TimeToWaitBetweenHints()));
  // Counts whole seconds, so a limit of 2.5 is reached at 3. The count rests while the picker is
  // active and may be reset from OnHintUsed between rounds.
  while (timeWaited < TimeToWaitBetweenHints()) {
    if (!Gameplay().IsPickerHintActivated()) ++timeWaited;
    co_await Seconds(1);
  }
  Offer();
}

void StrugglingPlayerFreeHintHandler::Offer() {
  if (MainController* const flow = MainController::instance()) flow->SetStruggleHintProvided(true);
  auto* const features = HintFeatureManager::Instance();
  if (!features || !features->wgHbutton) return;
  // Set before the update, because hasFreeHintsRemaining answers no without it.
  freeHintAvailableNow = true;
  features->UpdateFreeHintEligable();
  features->wgHbutton->SetPopup(Localization::Localize("try_free_hint", "Try a FREE Hint!"), true);
}

void StrugglingPlayerFreeHintHandler::OnMyFreeHintUsed() {
  if (MainController* const flow = MainController::instance())
    flow->SetStruggleHintsUsed(flow->StruggleHintsUsed() + 1);
  ++App::Player()->properties->LifetimeStruggleHints;
  freeHintAvailableNow = false;
  // Stored at once, so leaving the level does not bring the hint back. When this reaches 0,
  // WaitAgain starts nothing more.
  CKeystash::SetInt(kHintsLeft, --freeHintsRemaining);
  WaitAgain();
  App::Tracker()->track(Events::STRUGGLE_HINT_USED);
}
