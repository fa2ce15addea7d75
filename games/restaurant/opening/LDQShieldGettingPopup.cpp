/*
 * Plays the shield that a spin has won: it pops up, waits, flies to its icon in the top bar and
 * closes its window. The spin result is copied at the start, since the routine runs over many
 * frames. Closing leads to OnDisabled, which lets the slot finish the spin, so the slot goes on
 * even if the window is closed early.
 */
#include "games/restaurant/opening/LDQShieldGettingPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/tweens/Tween.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQShieldGettingPopup, Component) {
  REQUIRED(shieldObject, shine);
}
static const Answer shieldGettingShows(kRestaurantGame, SlotHooks::Get().showShieldPopup, [] {
  return MetaGame().ShowPanelryMonolith<LDQShieldGettingPopup>() != nullptr;
});

// One for which there is no room breaks in the middle of the row.
static int PlaceFor(int gain) {
  const LDQManager& game = *LDQManager::Instance();
  // With room for 3, 1 held and 1 won, the shield lands on min(3, 2) - 1 = 1, the second icon.
  // With no room it goes to 3 / 2 = 1.
  return game.CanAddShield() ? std::min(game.MaxShieldCount(), game.player()->shields + gain) - 1
                             : game.MaxShieldCount() / 2;
}

void LDQShieldGettingPopup::OnEnabled() {
  originalPosition = shieldObject->position();
  StartRoutine(ShowShield());
}

Routine LDQShieldGettingPopup::ShowShield() {
  const std::optional<LDQSpin> spin = LDQManager::Instance()->SpinResult;
  const Ref<LDQSlotUIManager> slot = LDQSlotUIManager::Instance();
  shieldObject->SetPosition(originalPosition);
  shieldObject->SetScale(0);
  Tween::Scale(shieldObject, 1, 0.45f).SetEase(Ease::kOutBack);
  co_await Seconds(1.5);

  if (slot && spin) {
    // The lower bound covers no shields held and none won, which would give -1.
    const SceneObject* const icon =
        slot->topUIController->ShieldsTopUI->GetShieldIcon(std::max(PlaceFor(spin->shieldGain), 0));
    // The icon has another parent, so its place is converted to the coordinates in which the
    // shield moves.
    const Vec2 place = shieldObject->parent()->FromWorld(icon->worldPosition());
    Tween::Alpha(shine, 0, 0.3f);
    Tween::Scale(shieldObject, icon->width() / shieldObject->width(), 0.5f);
    co_await Tween::Move(shieldObject, place, 0.5f).SetEase(Ease::kInQuart);
  }
  // Asked again, because the slot may have gone during the flight.
  if (slot && spin) {
    PlaySound("ShieldLands");
    // The gain is added here for display; the player's own count is not changed.
    slot->topUIController->ShieldsTopUI->UpdateShieldsIcon(
        LDQManager::player()->shields + spin->shieldGain, spin->spinGain > 0);
    if (spin->spinGain > 0) slot->spinInfoController->ShowAddSpinTipAndNotify(spin->spinGain);
  }
  KVQWindow::CloseWindow(object());
}

void LDQShieldGettingPopup::OnDisabled() {
  if (auto* const slot = LDQSlotUIManager::Instance()) slot->FinishSpinConclusion();
}

}  // namespace Larderlux
