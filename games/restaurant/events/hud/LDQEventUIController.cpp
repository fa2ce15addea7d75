#include "games/restaurant/events/hud/LDQEventUIController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "games/restaurant/events/hud/LDQEventIconListPanel.h"
#include "games/restaurant/events/hud/LDQEventPointsGainAnimator.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {

using This = LDQEventUIController;
static const auto described = Describe<This, ALDQUIController>("LDQEventUIController")
                                  .Required("eventListPanel", &This::eventListPanel)
                                  .Required("eventProgressBar", &This::eventProgressBar)
                                  .Required("pointsGainedAnimator", &This::pointsGainedAnimator)
                                  .Field("iconAttackMadness", &This::iconAttackMadness)
                                  .Field("iconRaidMadness", &This::iconRaidMadness)
                                  .Field("iconHotNSpicy", &This::iconHotNSpicy)
                                  .Field("iconRestaurantMaster", &This::iconRestaurantMaster)
                                  .Function("OnGameEventControllerUpdate", &This::UpdateDisplay)
                                  .Function("OnGameEventHandlerProgress", &This::UpdateDisplay);

This* This::Instance() {
  const auto* const slot = LDQSlotUIManager::Instance();
  return slot ? slot->eventUIController.get() : nullptr;
}

void This::OnCreated() {
  ALDQUIController::OnCreated();
  for (const char* const notice : {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
}

void This::OnEnabled() {
  UpdateDisplay();
  Every(1, "display", {this, &This::UpdateDisplay});  // nobody tells when the last event is over
}

void This::UpdateDisplay() {
  eventListPanel->UpdateDisplay();
  // Points that are counted already must not show on the bar before they have landed.
  if (!pointsGainedAnimator->playing() && !eventProgressBar->filling())
    eventProgressBar->UpdateDisplay();
}

SpriteRef This::IconOf(std::string_view eventType) const {
  if (eventType == "AttackMadness") return iconAttackMadness;
  if (eventType == "RaidMadness") return iconRaidMadness;
  if (eventType == "HotNSpicy") return iconHotNSpicy;
  return eventType == "RestaurantMaster" ? iconRestaurantMaster : nullptr;
}

void This::QueuePointGainAnimation(int qty, Action onAnimationComplete,
                                   bool onlyAnimateProgressBar) {
  pointsGainedAnimator->ShowPointGainAnimation(qty, std::move(onAnimationComplete),
                                               onlyAnimateProgressBar);
}

}  // namespace Larderlux
