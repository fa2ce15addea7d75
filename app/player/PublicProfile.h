#pragma once
// Other players see this one's level and golden currency. Whoever changes them says so here, and
// the feature that shows them passes it on.

#include "app/Steps.h"

struct PublicProfile {
  // True: surely. False: perhaps, so compare first.
  static inline Lasting<Steps<bool>> Changed;
};
