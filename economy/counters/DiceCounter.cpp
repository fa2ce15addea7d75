/*
 * Supplies the dice counter with its balance, which comes from CounterHooks.
 */
#include "economy/counters/DiceCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Type.h"

DESCRIBE(DiceRollStatView, CurrencyStatView) {
  FUNCTIONS(OnDiceRollsBalanceUpdated);
}
DESCRIBE(DiceRollParticles, CurrencyParticles) {}
DESCRIBE(DiceRollAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

Decimal DiceRollStatView::GetCountUpBalance() const {
  // The game is asked first, so the hook is not called where dice rolls are unsupported, and the
  // balance is then 0.
  return MetaGame().supportsDiceRolls() ? CounterHooks::Get().diceRolls() : 0;
}
