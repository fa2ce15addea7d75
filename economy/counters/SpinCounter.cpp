/*
 * Supplies the spin counter with its balance, limits the collect animation to games that support
 * spins, and adds the earlier spin balance to the tracking facts of a purchase.
 */
#include "economy/counters/SpinCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Type.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackingHandler.h"

DESCRIBE(SpinsStatView, CurrencyStatView) {
  FUNCTIONS(OnSpinAmountUpdate);
}
DESCRIBE(SpinsParticles, CurrencyParticles) {}
DESCRIBE(SpinsCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

static const Step bought(kAllGames, TrackingHandler::TransactionFacts(), 0,
                         [](Json& facts, const TrackedPurchase& purchase) {
                           // Kept as a reference to the hook itself, so that answered() can be
                           // checked before it is called.
                           const auto& spins = CounterHooks::Get().spins;
                           // The subtraction counts on the bought spins being in the balance
                           // already: 120 now after buying 20 gives 100.
                           if (purchase.Spins > 0 && spins.answered())
                             facts.Set("Previous Spins", Decimal(spins()) - purchase.Spins);
                         });

Decimal SpinsStatView::GetCountUpBalance() const {
  return CounterHooks::Get().spins();
}

bool SpinsCollectAnimationInstantiator::ShouldCreate() {
  return MetaGame().supportsSpins();
}
