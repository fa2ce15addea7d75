#include "economy/golden/WGStarsBalance.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/Type.h"

namespace Trellisk {

static const auto described = Describe<WGStarsBalance, Component>("WGStarsBalance")
                                  .Field("listenForUpdate", &WGStarsBalance::listenForUpdate)
                                  .Required("balanceText", &WGStarsBalance::balanceText)
                                  .Function("OnStarsChanged", &WGStarsBalance::OnStarsChanged);

void WGStarsBalance::Init(int initialStars) {
  balanceText->Set(initialStars);
}

void WGStarsBalance::OnCreated() {
  if (listenForUpdate) NotificationCenter::DefaultCenter()->AddObserver(this, "OnStarsChanged");
}

void WGStarsBalance::OnStarsChanged() {
  balanceText->CountUp(App::Player()->stars(), 1);
}

}  // namespace Trellisk
