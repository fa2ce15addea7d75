#pragma once
// The base of the event windows of the quiz games, which tell a rule or show a prize that is in the
// balance already. Their templates use "events/frame/prizeWindow".

#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;

class PrizePopup : public EventPopup {
 protected:
  using Counter = CurrencyCollectAnimationInstantiator;

  // With a prize there is confetti, and no way out but to collect it.
  void ShowPrizeFace(bool prize);
  // Once for each press of `button`. Without `then` the window closes.
  void FlyPrize(Button& button, Counter& counter, int amount, Action then = {});
};
