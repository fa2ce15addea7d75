#include "games/restaurant/hud/ALDQUIController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"

namespace Larderlux {

DESCRIBE(ALDQUIController, Component) {
  FUNCTIONS(OnSpinStarted, OnSpinEnded, OnReelStopped, OnAllReelsStopped, OnSpinAmountUpdate,
            OnSpinBetUpdate, OnLevelUp);
}

static constexpr std::string_view kNotices[] = {
    "OnSpinStarted",      "OnSpinEnded",     "OnReelStopped", "OnAllReelsStopped",
    "OnSpinAmountUpdate", "OnSpinBetUpdate", "OnLevelUp"};

void ALDQUIController::OnCreated() {
  for (const std::string_view notice : kNotices)
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
}

void ALDQUIController::OnDestroyed() {
  for (const std::string_view notice : kNotices)
    NotificationCenter::DefaultCenter()->RemoveObserver(this, notice);
}

}  // namespace Larderlux
