// What the slot screen teaches, and how it invites a newcomer to the restaurant.

#include "app/scenes/BackButtonSceneController.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Trail.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

// ---- tutorial steps ----

bool InGuidedOpening() {
  // The opening counts as guided only if somebody answers showFTUX; with nobody to show its steps,
  // the player is treated as free.
  return !LDQManager::IsGameStartFtuxFinished() && RestaurantHooks::Get().showFTUX.answered();
}

// Once the opening is over, a step missed in it is no longer asked for.
static bool OpeningLacks(LDQFTUXType step) {
  return !Me().IsCompleteFTUX(step) && !LDQManager::IsGameStartFtuxFinished();
}

// For the steps that have a flag of their own. False when none shows.
static bool TeachOnce(LDQFTUXType step, int LDQProgress::*taught, Action then = {}) {
  // The flag is set and saved in the callback, not when the step appears, so a step that was shown
  // but not completed can come again.
  if (Me().*taught) return false;
  return RestaurantHooks::Get().showFTUX(step, [taught, then] {
    then();
    Me().*taught = 1;
    Me().SaveState();
  });
}

// FinishFTUX is both the step's callback and the end of this routine, so it must bear being called
// twice, and also when no step was shown.
Routine LDQSlotUIManager::TeachPayout(LDQFTUXType step) {
  if (OpeningLacks(step))
    OnFTUX = RestaurantHooks::Get().showFTUX(step, {this, &LDQSlotUIManager::FinishFTUX});
  co_await AwaitOthers([](const LDQSlotUIManager& slot) { return slot.OnFTUX; }, "tutorial step");
  FinishFTUX();
}

// Also when the gift of a new restaurant, which comes first, has been handed over.
void LDQSlotUIManager::TeachWhatIsNew() {
  if (spinning || LDQRestaurantManager::Instance()->CanCollectForestChest()) return;
  CheckBetMultiplierFTUX();
  CheckSlotSpinFTUX();
  CheckExtraShieldFTUX();
  CheckIncreaseRechargeableSpinAmountFTUX();
}

void LDQSlotUIManager::CheckBetMultiplierFTUX() {
  // From the unlock level upward, so a player who passed it untaught still gets the step. The
  // shield steps below need the exact level.
  if (Me().level() >= LDQGameEcon::Instance()->betMultiplierUnlockLevel)
    TeachOnce(LDQFTUXType::BetMultiplier, &LDQProgress::bet_multiplier_tutorial_completed);
}

void LDQSlotUIManager::CheckSlotSpinFTUX() {
  if (OpeningLacks(LDQFTUXType::SlotSpin_5))
    RestaurantHooks::Get().showFTUX(LDQFTUXType::SlotSpin_5, {});
}

void LDQSlotUIManager::CheckExtraShieldFTUX() {
  const LDQGameEcon& econ = *LDQGameEcon::Instance();
  // The fourth and fifth shield share one tutorial step but have a flag each, so it can be shown
  // once for either.
  if (Me().level() == econ.unlockLevel4thShield)
    TeachOnce(LDQFTUXType::ExtraShield, &LDQProgress::extra_shield_4th_tutorial_completed);
  if (Me().level() == econ.unlockLevel5thShield)
    TeachOnce(LDQFTUXType::ExtraShield, &LDQProgress::extra_shield_5th_tutorial_completed);
}

void LDQSlotUIManager::CheckIncreaseRechargeableSpinAmountFTUX() {
  constexpr int kFirstWithHigherCap = 75;
  // The level is tested first because TeachOnce already shows the step. StartFTUX follows only if
  // it did, and FinishFTUX is handed over as its counterpart.
  if (Me().level() == kFirstWithHigherCap &&
      TeachOnce(LDQFTUXType::IncreaseRechargeable,
                &LDQProgress::increase_rechargeable_spin_tutorial_completed,
                {this, &LDQSlotUIManager::FinishFTUX}))
    StartFTUX();
}

// ---- the invitation ----

static constexpr float kSecondsUntilHint = 2, kSecondsBetweenSpins = 0.4f;

// Until the player has, nothing else shows that a swipe leads back.
static bool HasNeverComeBackToBuild() {
  return !InGuidedOpening() && !Me().IsCompleteFTUX(LDQFTUXType::KeepBuilding_17);
}

void LDQSlotUIManager::OnUpdate() {
  if (Me().level() > 1) {
    if (isOnSwipePrompt) FinishSwipePrompt();  // the server has brought further progress
    return;
  }
  // Runs in every frame of a spin or an open window, which holds noActionTimer at 0; the wait
  // begins when these end.
  if (spinning || BackButtonSceneController::HasWindows()()) return FinishSwipePrompt();
  noActionTimer += Time::delta();
  if (!CanSwipeUp()) return;
  // Set before the call, since SwipePrompt returns at once without it.
  isOnSwipePrompt = true;
  SwipePrompt();
}

// There are two reasons to invite. Without spins the hint comes after 2 s, if there is something
// to build or unseen news. With spins left it comes after 0.4 s, but only while the player has
// never come back to build and there is something to build.
bool LDQSlotUIManager::CanSwipeUp() const {
  const bool firstTime = Me().spins > 0 && HasNeverComeBackToBuild() && RestaurantTodoCount() > 0;
  return (Me().spins <= 0 || firstTime) &&
         noActionTimer > (firstTime ? kSecondsBetweenSpins : kSecondsUntilHint) &&
         !isOnSwipePrompt && !OnFTUX &&
         LDQReelsController::spinStatus == LDQReelsController::IDLE &&
         RestaurantHooks::Get().currentFTUX() != LDQFTUXType::OutOfSpins_18 &&
         RestaurantTodoCount() + LDQNewsPopup::UnseenNewsCount() > 0;
}

// Each round takes 4 s and starts the next from its own completion, until FinishSwipePrompt kills
// the sequence and clears the flag.
void LDQSlotUIManager::SwipePrompt() {
  if (!isOnSwipePrompt) return;
  swipePromptHand->SetPosition({0, 0});
  swipePromptHand->SetActive(true);
  swipePromptMessage->SetAlpha(0);
  SceneObject* const message = swipePromptMessage->object();
  SwipePromptTweener = Sequence(this)
                           .Append(Tween::MoveY(swipePromptHand, 500, 1))
                           .Call([this] {
                             // Emptied before the hand goes, so that the next round does not begin
                             // with the old streak.
                             swipePromptTrail->Clear();
                             swipePromptHand->SetActive(false);
                           })
                           .Append(Tween::Alpha(message, 1, 0.5f))
                           .Wait(1)
                           .Append(Tween::Alpha(message, 0, 0.5f))
                           .Wait(1)
                           .OnComplete(this, &LDQSlotUIManager::SwipePrompt);
}

void LDQSlotUIManager::FinishSwipePrompt() {
  std::exchange(SwipePromptTweener, {}).Kill();
  // Also restarts the wait when no prompt was showing, so any action puts the next one off.
  noActionTimer = 0;
  isOnSwipePrompt = false;
  swipePromptMessage->SetAlpha(0);
  swipePromptHand->SetActive(false);
}

void LDQSlotUIManager::OnGameAction() {
  // Above level 1 there is no prompt to put off, and OnUpdate ends one that is left over.
  if (Me().level() <= 1) FinishSwipePrompt();
}

}  // namespace Larderlux
