#pragma once
// What costs nothing, for who can't pay for the next level and has bought nothing in the store. At
// its end the store has offered a video, where one can come. The daily bonus pays for a level, too;
// where there is nothing else, it also tells when it comes next.

#include "app/due/Price.h"
#include "net/tracking/TrackerPurchasePoints.h"

class Component;

struct FreeWay {
  static void Offer();
  static void OfferUnless(const Price& price);  // unless he can pay that by now
  // False when a button asks for more than the player has: then the store opens. The offer comes
  // once nothing covers the screen any more, unless he can pay by then.
  static bool Affords(const Price& price, TrackerPurchasePoints point, Component* asker);
};
