#pragma once
// What costs nothing, for who can't pay for the next level and has bought nothing in the store. At
// its end the store has offered a video, where one can come. The daily bonus pays for a level, too;
// where there is nothing else, it also tells when it comes next.

#include "engine/scene/Routine.h"

struct FreeWay {
  static void Offer();
  // Once nothing covers the screen, unless the level can be paid for by then.
  static Routine OfferUnless(bool (*affordable)());
};
