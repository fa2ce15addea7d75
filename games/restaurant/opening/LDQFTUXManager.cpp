#include "games/restaurant/opening/LDQFTUXManager.h"

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/opening/LDQFTUXPlayDemoPopup.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

using This = LDQFTUXManager;
static const GameManager<This> manager(kRestaurantGame, "LDQFTUXManager", 40);

static const Answer shows(kRestaurantGame, RestaurantHooks::Get().showFTUX,
                          [](LDQFTUXType step, Action then) {
                            This* const tutorial = This::Instance();
                            if (tutorial) tutorial->ShowFTUX(step, std::move(then));
                            return tutorial != nullptr;
                          });
static const Answer current(kRestaurantGame, RestaurantHooks::Get().currentFTUX, [] {
  return This::Instance() ? This::Instance()->CurrentSlotPlayFTUXType : LDQFTUXType::None;
});
static const Step<bool> used(kRestaurantGame, RestaurantHooks::Get().ftuxUsed, 0, [](bool done) {
  if (This* const tutorial = This::Instance()) tutorial->EndStep(done);
});

int This::CompleteFTUX(LDQFTUXType type) {
  return LDQPlayer::Instance()->CompleteFTUX(type);
}

bool This::IsCompleteFTUX(LDQFTUXType type) {
  return LDQPlayer::Instance()->IsCompleteFTUX(type);
}

// ---- showing ----

void This::ShowFTUX(LDQFTUXType type, Action onComplete) {
  OnComplete = std::move(onComplete);
  if (type == CurrentSlotPlayFTUXType) return;
  Clear();
  CurrentSlotPlayFTUXType = type;
  opening_ = StartRoutine(ShowPopup());
}

Routine This::ShowPopup() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  slotPlayDemoPopup = MetaGame().ShowPanelryMonolith<LDQFTUXPlayDemoPopup>(false);
  // Windows are also closed from outside, even while they wait for their turn.
  while (slotPlayDemoPopup) co_await NextFrame();
  opening_ = {};
  DropStep();
}

void This::ShowMessageByName(LDQFTUXType type) {
  StartRoutine(ShowUnlessDone(type));
}

Routine This::ShowUnlessDone(LDQFTUXType type) {
  co_await EndOfFrame();
  co_await EndOfFrame();
  if (!IsCompleteFTUX(type)) ShowFTUX(type);
}

// ---- ending ----

void This::EndStep(bool inSequence) {
  const LDQFTUXType step = CurrentSlotPlayFTUXType;
  if (step == LDQFTUXType::None) return;
  const Action then = OnComplete;
  DropStep();
  if (inSequence) CompleteFTUX(step);
  then();
  LDQPlayer::Instance()->SaveState();  // with the flag that the caller has just set
}

void This::DropStep() {
  if (auto* const slot = LDQSlotUIManager::Instance()) slot->FinishFTUX();
  OnComplete = {};
  Clear();
}

void This::Clear() {
  std::exchange(opening_, {}).Stop();
  CurrentSlotPlayFTUXType = LDQFTUXType::None;
  if (const auto popup = std::exchange(slotPlayDemoPopup, nullptr)) popup->OnClick_UseHint();
}

}  // namespace Larderlux
