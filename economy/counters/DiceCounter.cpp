#include "economy/counters/DiceCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Type.h"

static const auto describedView =
    Describe<DiceRollStatView, CurrencyStatView>("DiceRollStatView")
        .Function("OnDiceRollsBalanceUpdated", &DiceRollStatView::OnDiceRollsBalanceUpdated);
static const auto describedTrail =
    Describe<DiceRollParticles, CurrencyParticles>("DiceRollParticles");
static const auto describedCollect =
    Describe<DiceRollAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "DiceRollAnimationInstantiator");

Decimal DiceRollStatView::GetCountUpBalance() const {
  return MetaGame().supportsDiceRolls() ? CounterHooks::Get().diceRolls() : 0;
}
