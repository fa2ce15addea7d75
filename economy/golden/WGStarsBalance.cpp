/*
 * Shows the number at once on Init, and counts up to the player's stars when enabled or, with
 * listenForUpdate, on each OnStarsChanged.
 */
#include "economy/golden/WGStarsBalance.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/Type.h"

namespace Trellisk {

DESCRIBE(WGStarsBalance, Component) {
  REQUIRED(balanceText);
  FIELDS(listenForUpdate);
  FUNCTIONS(OnStarsChanged);
}

void WGStarsBalance::Init(int initialStars) {
  balanceText->Set(initialStars);
}

void WGStarsBalance::OnCreated() {
  // Read only here, so setting it after creation registers nothing.
  if (listenForUpdate) NotificationCenter::DefaultCenter()->AddObserver(this, "OnStarsChanged");
}

void WGStarsBalance::OnStarsChanged() {
  balanceText->CountUp(App::Player()->stars(), 1);
}

}  // namespace Trellisk
