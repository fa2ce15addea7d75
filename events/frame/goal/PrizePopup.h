#pragma once
// The base of the event windows of the quiz games, which tell a rule or show a prize that is in the
// balance already. Their templates use "events/frame/prizeWindow".

#include "engine/scene/Component.h"

class Button;
class CurrencyCollectAnimationInstantiator;
class EventWindow;

class PrizePopup : public Component {
 public:
  void Close();

 protected:
  using Counter = CurrencyCollectAnimationInstantiator;
  EventWindow& window() const;

  // With a prize there is confetti, and no way out but to collect it.
  void ShowPrizeFace(bool prize);
  // Once for each press of `button`. Without `then` the window closes.
  void FlyPrize(Button& button, Counter& counter, int amount, Action then = {});
};
