/*
 * Signs a panel up for seven notices of a spin when it is created. A name stands in both lists:
 * one to be heard, one to be called.
 */
#include "games/restaurant/hud/ALDQUIController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"

namespace Larderlux {

DESCRIBE(ALDQUIController, Component) {
  FUNCTIONS(OnSpinStarted, OnSpinEnded, OnReelStopped, OnAllReelsStopped, OnSpinAmountUpdate,
            OnSpinBetUpdate, OnLevelUp);
}

void ALDQUIController::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnSpinStarted", "OnSpinEnded", "OnReelStopped", "OnAllReelsStopped",
             "OnSpinAmountUpdate", "OnSpinBetUpdate", "OnLevelUp"});
}

}  // namespace Larderlux
