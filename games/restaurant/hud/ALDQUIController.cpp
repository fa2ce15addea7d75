#include "games/restaurant/hud/ALDQUIController.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"

namespace Larderlux {

using This = ALDQUIController;
static const auto described = Describe<This, Component>("ALDQUIController")
                                  .Function("OnSpinStarted", &This::OnSpinStarted)
                                  .Function("OnSpinEnded", &This::OnSpinEnded)
                                  .Function("OnReelStopped", &This::OnReelStopped)
                                  .Function("OnAllReelsStopped", &This::OnAllReelsStopped)
                                  .Function("OnSpinAmountUpdate", &This::OnSpinAmountUpdate)
                                  .Function("OnSpinBetUpdate", &This::OnSpinBetUpdate)
                                  .Function("OnLevelUp", &This::OnLevelUp);

static constexpr std::string_view kNotices[] = {
    "OnSpinStarted",      "OnSpinEnded",     "OnReelStopped", "OnAllReelsStopped",
    "OnSpinAmountUpdate", "OnSpinBetUpdate", "OnLevelUp"};

void This::OnCreated() {
  for (const std::string_view notice : kNotices)
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
}

void This::OnDestroyed() {
  for (const std::string_view notice : kNotices)
    NotificationCenter::DefaultCenter()->RemoveObserver(this, notice);
}

}  // namespace Larderlux
