#pragma once
// What the windows that sell dice ask of the board event and of the limited-time bundles. The
// balance itself is among the CounterHooks.

#include "app/Steps.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/data/DateTime.h"

// The event's one-time offer of dice and coins.
class StarterDiceOffer {
 public:
  virtual PurchaseModel GetStarterDicePack() const = 0;
  virtual TimeSpan GetStarterPackTimeLeft() const = 0;
  // Its window says so only while it is open; the event hears of all purchases by itself.
  virtual void MarkStarterPackPurchased() = 0;

 protected:
  ~StarterDiceOffer() = default;
};

struct DiceHooks {
  static inline Lasting<DiceHooks> Get;

  Question<StarterDiceOffer*> starterOffer{"DiceHooks.starterOffer"};  // none unless the event runs
  // Puts the card of "id_bundles6" into that place, in place of an earlier one; false when the
  // bundle is not on sale.
  Question<bool, SceneObject&> showDiceBundle{"DiceHooks.showDiceBundle"};
};
