/*
 * Plays a gift on the collect animation beside it, or goes straight on when none was created.
 */
#include "economy/counters/MessageCurrencyCounter.h"

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"

DESCRIBE(MessageCurrencyCounter, Component) {
  FIELDS(currency);
}

void MessageCurrencyCounter::Collect(const Decimal& amount, Action then) {
  auto* const animation = Get<CurrencyCollectAnimationInstantiator>();
  if (!animation || !animation->created()) return then();
  const Decimal balance = animation->Counter()->balance();
  // Set before Play, so that the callback is in place however soon the animation ends. A balance
  // of 20 and a gift of 5 play from 20 to 25.
  animation->OnCompleteCallback = std::move(then);
  animation->Play(balance.ToInt(), balance + amount);
}
