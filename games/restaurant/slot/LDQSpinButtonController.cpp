/*
 * Turns presses on the spin button into single spins or auto-spin and draws the state it is in.
 * OnPointerDown arms a press if the reels are idle, OnUpdate times it and switches auto-spin on
 * after a second, and OnPointerUp chooses between one spin, leaving auto-spin running and ending
 * it. These three share validClick and pressTime. ShowAutoSpin sets the auto-spin look and
 * OnAutoSpinStopped undoes it, also after a spin that ends with auto-spin off.
 */
#include "games/restaurant/slot/LDQSpinButtonController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

DESCRIBE(LDQSpinButtonController, ALDQUIController) {
  REQUIRED(SpinButtonGroup, spinButton, buttonText, faceLabel, auto_spin_txt, auto_spin_highlight,
           ftuxHand);
  FIELDS(spinSprite, stopSprite);
  FUNCTIONS(OnAutoSpinStopped);
}

static constexpr float kHoldSeconds = 1;

static bool AutoSpinUnlocked() {
  return LDQManager::player()->totalSpinned >= LDQGameEcon::Instance()->autoSpinUnlock;
}

static void PostGameAction() {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, LDQManager::ON_GAME_ACTION);
}

void LDQSpinButtonController::OnStart() {
  // The method is named as text, so renaming it means changing this string too.
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnAutoSpinStopped");
  auto_spin_highlight->SetAlpha(0);
  ShowFTUXHand(false, true);
  CheckAutoSpinUnlock();
}

void LDQSpinButtonController::CheckAutoSpinUnlock() {
  auto_spin_txt->SetActive(AutoSpinUnlocked() && !LDQManager::Instance()->IsAutoSpin());
  const LDQPlayer& player = *LDQManager::player();
  // The text above stays from the threshold on, but the tutorial needs an exact match: with an
  // unlock at 50 it can show at 50 spins, not at 49 or 51.
  if (player.totalSpinned != LDQGameEcon::Instance()->autoSpinUnlock ||
      player.auto_spin_tutorial_completed)
    return;
  RestaurantHooks::Get().showFTUX(LDQFTUXType::AutoSpin,
                                  [] { LDQManager::player()->auto_spin_tutorial_completed = 1; });
}

// ---- the finger ----

void LDQSpinButtonController::OnPointerDown(const Pointer&) {
  PostGameAction();
  // A press on moving reels leaves validClick false, so its release can end auto-spin but not
  // start a spin.
  if (ReelsIdle()) {
    pressTime = 0;
    validClick = true;
  }
  if (!LDQManager::Instance()->IsAutoSpin()) MoveButton(-20);
}

void LDQSpinButtonController::OnUpdate() {
  ShowWhetherItAnswers();
  // Until the unlock pressTime stays 0, so even a long press counts as a tap when it is released.
  if (!validClick || !AutoSpinUnlocked()) return;
  pressTime += Time::delta();
  if (pressTime < kHoldSeconds) return;
  LDQManager& game = *LDQManager::Instance();
  if (game.Spins() > 0 && !game.IsAutoSpin()) {
    game.SetIsAutoSpin(true);
    ShowAutoSpin();
  }
  // While the finger stays down validClick remains set, so the next spin starts here as soon as
  // the reels are idle again.
  if (!ReelsIdle()) return;
  LDQSlotUIManager::Instance()->Spin();
  // With nothing left to spin the hold is over, or it would bring an offer in every frame.
  if (ReelsIdle()) validClick = false;
}

void LDQSpinButtonController::OnPointerUp(const Pointer&) {
  ShowFTUXHand(false, true);
  PostGameAction();
  LDQManager& game = *LDQManager::Instance();
  const bool valid = std::exchange(validClick, false), held = pressTime >= kHoldSeconds;
  if (game.IsAutoSpin()) {
    // Letting go of the hold that began auto-spin, say after 1.3 s, is valid and held, so it goes
    // on. A later tap of 0.2 s, or a press during a spin, fails one of the two and ends it.
    if (!valid || !held) game.SetIsAutoSpin(false);
    // The button stays down during auto-spin; OnAutoSpinStopped raises it.
    return;
  }
  if (valid && !held) LDQSlotUIManager::Instance()->Spin();
  MoveButton(0);
}

// ---- its looks ----

// Until all is paid that a spin has won, a tap does nothing, unless it ends auto-spin.
void LDQSpinButtonController::ShowWhetherItAnswers() const {
  constexpr Color kBright{1, 1, 1, 1}, kDim{0.72f, 0.68f, 0.72f, 1};
  buttonText->SetColor(ReelsIdle() || LDQManager::Instance()->IsAutoSpin() ? kBright : kDim);
}

void LDQSpinButtonController::MoveButton(float y) const {
  Tween::KillAll(spinButton);
  Tween::MoveY(spinButton, y, 0.1f);
}

void LDQSpinButtonController::ShowAutoSpin() {
  buttonText->SetSprite(stopSprite);
  faceLabel->SetText("STOP");
  auto_spin_txt->SetActive(false);
  SceneObject* const glow = auto_spin_highlight->object();
  // A fade-out still under way would switch the glow off at its end.
  Tween::KillAll(glow);
  glow->SetActive(true);
  Tween::Alpha(glow, 1, 0.3f);
}

void LDQSpinButtonController::OnAutoSpinStopped() {
  buttonText->SetSprite(spinSprite);
  faceLabel->SetText("SPIN");
  auto_spin_txt->SetActive(AutoSpinUnlocked());
  MoveButton(0);
  SceneObject* const glow = auto_spin_highlight->object();
  Tween::KillAll(glow);
  Tween::Alpha(glow, 0, 0.3f).OnComplete(glow, [glow] { glow->SetActive(false); });
}

void LDQSpinButtonController::OnSpinEnded() {
  CheckAutoSpinUnlock();
  if (!LDQManager::Instance()->IsAutoSpin()) OnAutoSpinStopped();
}

void LDQSpinButtonController::OnSpinAmountUpdate() {
  if (LDQManager::IsGameStartFtuxFinished()) ShowFTUXHand(false, true);
}

void LDQSpinButtonController::ShowFTUXHand(bool show, bool inButton) {
  // The pulse loops without end, so it has to be killed even when the hand is only hidden. Killed
  // midway it leaves a scale between 1 and 1.2, hence the reset below.
  std::exchange(ftuxHandTweener, {}).Kill();
  ftuxHand->SetActive(show);
  if (!show) return;
  ftuxHand->SetParent(inButton ? SpinButtonGroup.get() : object()->parent());
  ftuxHand->SetScale(1);
  ftuxHandTweener = Tween::Scale(ftuxHand, 1.2f, 1).SetLoops(-1, Loop::kBackAndForth);
}

}  // namespace Larderlux
