#pragma once
// What costs nothing, for who can't pay for the next level and has bought nothing in the store. At
// its end the store has offered a video, where one can come. The daily bonus pays for a level, too;
// where there is nothing else, it also tells when it comes next.

#include "net/tracking/TrackerPurchasePoints.h"

class Component;

struct FreeWay {
  static void Offer();
  // Opens the store first. The offer comes once nothing covers the screen any more, unless the
  // level can be paid for by then.
  static void OfferAfterStore(Component* asker, TrackerPurchasePoints point, bool (*affordable)());
};
