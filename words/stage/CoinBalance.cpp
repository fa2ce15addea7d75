/*
 * Shows the coin balance: at once when the object is enabled, and counted up or down when a
 * "CoinsStatViewUpdate" notice asks for animation. The amount is read from CurrencyController, not
 * from the notice.
 */
#include "words/stage/CoinBalance.h"

#include "app/NotificationCenter.h"
#include "app/econ/CurrencyController.h"
#include "common/ui/TweenCoinsText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tween.h"
#include "engine/scene/Type.h"

static const auto described =
    Describe<CoinBalance, Component>("CoinBalance")
        .Required("text", &CoinBalance::text)
        .Required("icon", &CoinBalance::icon)
        .Function("CoinsStatViewUpdate", &CoinBalance::CoinsStatViewUpdate);

void CoinBalance::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "CoinsStatViewUpdate");
}

void CoinBalance::OnEnabled() {
  text->Set(CurrencyController::GetBalance());
}

void CoinBalance::CoinsStatViewUpdate(Notification& change) {
  const Decimal balance = CurrencyController::GetBalance();
  if (!change.data["animate"].Bool()) return text->Set(balance);
  text->CountUp(balance, 0.5f);
  // Ends a hop still under way, so that quick changes do not start the next one from a half-grown
  // icon.
  Tween::CompleteAll(icon);
  Tween::PunchScale(icon, {0.15f, 0.15f}, 0.35f, 1);
}
