/*
 * Runs one tutorial step at a time, from the request through its popup to its end. The hooks at
 * the top pass requests on to the one manager and still answer when there is none. ShowFTUX
 * replaces the running step, EndStep finishes it and calls whoever waits, and DropStep gives it up
 * without a call. The step, its popup, its callback and the opening routine belong together, and
 * Clear resets all but the callback.
 */
#include "games/restaurant/opening/LDQFTUXManager.h"

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/opening/LDQFTUXPlayDemoPopup.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

static const GameManager<LDQFTUXManager> ftuxManager(kRestaurantGame, "LDQFTUXManager", 40);

static const Answer ftuxShows(kRestaurantGame, RestaurantHooks::Get().showFTUX,
                              [](LDQFTUXType step, Action then) {
                                // False tells the caller that nobody has taken `then`, so it will
                                // not be called.
                                LDQFTUXManager* const tutorial = LDQFTUXManager::Instance();
                                if (tutorial) tutorial->ShowFTUX(step, std::move(then));
                                return tutorial != nullptr;
                              });
static const Answer current(kRestaurantGame, RestaurantHooks::Get().currentFTUX, [] {
  return LDQFTUXManager::Instance() ? LDQFTUXManager::Instance()->CurrentSlotPlayFTUXType
                                    : LDQFTUXType::None;
});
static const Step<bool> used(kRestaurantGame, RestaurantHooks::Get().ftuxUsed, 0, [](bool done) {
  if (LDQFTUXManager* const tutorial = LDQFTUXManager::Instance()) tutorial->EndStep(done);
});

int LDQFTUXManager::CompleteFTUX(LDQFTUXType type) {
  return LDQPlayer::Instance()->CompleteFTUX(type);
}

bool LDQFTUXManager::IsCompleteFTUX(LDQFTUXType type) {
  return LDQPlayer::Instance()->IsCompleteFTUX(type);
}

// ---- showing ----

void LDQFTUXManager::ShowFTUX(LDQFTUXType type, Action onComplete) {
  // Set before the check, so a second request for the same step replaces the callback without
  // restarting the popup.
  OnComplete = std::move(onComplete);
  if (type == CurrentSlotPlayFTUXType) return;
  Clear();
  CurrentSlotPlayFTUXType = type;
  opening_ = StartRoutine(ShowPopup());
}

Routine LDQFTUXManager::ShowPopup() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  slotPlayDemoPopup = MetaGame().ShowPanelryMonolith<LDQFTUXPlayDemoPopup>();
  // Windows are also closed from outside, even while they wait for their turn.
  while (slotPlayDemoPopup) co_await NextFrame();
  // Lets go of the handle first, or Clear would stop the very routine that is running here.
  opening_ = {};
  DropStep();
}

void LDQFTUXManager::ShowMessageByName(LDQFTUXType type) {
  StartRoutine(ShowUnlessDone(type));
}

Routine LDQFTUXManager::ShowUnlessDone(LDQFTUXType type) {
  // The wait lets a caller end the current step right after asking for this one; whether it is
  // done is checked only then.
  co_await EndOfFrame();
  co_await EndOfFrame();
  if (!IsCompleteFTUX(type)) ShowFTUX(type);
}

// ---- ending ----

void LDQFTUXManager::EndStep(bool inSequence) {
  const LDQFTUXType step = CurrentSlotPlayFTUXType;
  if (step == LDQFTUXType::None) return;
  // DropStep empties both fields, so they are copied first. It runs before the callback, which may
  // thus start another step without losing it.
  const Action then = OnComplete;
  DropStep();
  if (inSequence) CompleteFTUX(step);
  then();
  LDQPlayer::Instance()->SaveState();  // with the flag that the caller has just set
}

void LDQFTUXManager::DropStep() {
  if (auto* const slot = LDQSlotUIManager::Instance()) slot->FinishFTUX();
  OnComplete = {};
  Clear();
}

void LDQFTUXManager::Clear() {
  std::exchange(opening_, {}).Stop();
  CurrentSlotPlayFTUXType = LDQFTUXType::None;
  // The field is emptied before the popup closes, so nothing that runs during the closing finds it
  // here.
  if (const auto popup = std::exchange(slotPlayDemoPopup, nullptr)) popup->OnClick_UseHint();
}

}  // namespace Larderlux
