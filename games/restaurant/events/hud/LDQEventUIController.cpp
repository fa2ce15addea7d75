/*
 * Keeps the event buttons and the points bar current and passes gains on to the animator. A
 * refresh comes from two notifications, from being enabled and from a timer that repeats each
 * second. The bar sits out a refresh while points fly or it is still filling, and catches up on a
 * later one.
 */
#include "games/restaurant/events/hud/LDQEventUIController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "games/restaurant/events/hud/LDQEventIconListPanel.h"
#include "games/restaurant/events/hud/LDQEventPointsGainAnimator.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

DESCRIBE(LDQEventUIController, ALDQUIController) {
  REQUIRED(eventListPanel, eventProgressBar, pointsGainedAnimator);
  FIELDS(iconAttackMadness, iconRaidMadness, iconHotNSpicy, iconRestaurantMaster);
  // The same two names that OnCreated observes; both lead to the one refresh.
  Function("OnGameEventControllerUpdate", &LDQEventUIController::UpdateDisplay);
  Function("OnGameEventHandlerProgress", &LDQEventUIController::UpdateDisplay);
}

// Null without a slot manager, so callers that may run elsewhere have to check.
LDQEventUIController* LDQEventUIController::Instance() {
  const auto* const slot = LDQSlotUIManager::Instance();
  return slot ? slot->eventUIController.get() : nullptr;
}

void LDQEventUIController::OnCreated() {
  ALDQUIController::OnCreated();
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress"});
}

void LDQEventUIController::OnEnabled() {
  UpdateDisplay();
  Every(1, "display",
        {this, &LDQEventUIController::UpdateDisplay});  // nobody tells when the last event is over
}

void LDQEventUIController::UpdateDisplay() {
  // The buttons have no part in the flight and refresh in any case.
  eventListPanel->UpdateDisplay();
  // Points that are counted already must not show on the bar before they have landed.
  if (!pointsGainedAnimator->playing() && !eventProgressBar->filling())
    eventProgressBar->UpdateDisplay();
}

// The strings have to equal the type ids of the handlers, such as "HotNSpicy". An unknown type
// gives null, on which the bar keeps its sprite.
SpriteRef LDQEventUIController::IconOf(std::string_view eventType) const {
  if (eventType == "AttackMadness") return iconAttackMadness;
  if (eventType == "RaidMadness") return iconRaidMadness;
  if (eventType == "HotNSpicy") return iconHotNSpicy;
  return eventType == "RestaurantMaster" ? iconRestaurantMaster : nullptr;
}

// Order and waiting are left to the animator; the callback is moved on and not kept here.
void LDQEventUIController::QueuePointGainAnimation(int qty, Action onAnimationComplete,
                                                   bool onlyAnimateProgressBar) {
  pointsGainedAnimator->ShowPointGainAnimation(qty, std::move(onAnimationComplete),
                                               onlyAnimateProgressBar);
}

}  // namespace Larderlux
