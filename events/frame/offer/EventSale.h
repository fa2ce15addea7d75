#pragma once
// How a live event sells something for money: as Checkout does, but not before the server has said
// that its run still goes on. Somebody may have ended it while the player was looking at it.

#include "economy/purchases/Checkout.h"

class WGEventHandler;

struct EventSale {
  // For `Checkout::ChecksOfGoods`: what other windows sell, too, such as dice. Without an event
  // nothing is on offer.
  static Checkout::Check WhileItRuns(const WGEventHandler* event);
  static void Buy(const WGEventHandler& event, Object* asker, PurchaseModel purchase,
                  Checkout::Then then = {}, Checkout::Messages messages = Checkout::kShowsMessages);
  // The store may report it when its run is over. What the next one offers is another thing, and
  // stays on offer.
  static bool WasInAnotherRun(const PurchaseModel& purchase, int run);
};
