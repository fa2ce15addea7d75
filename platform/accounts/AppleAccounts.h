#pragma once
// The system's sign-in with an Apple account. A desktop passes for an Android, which has none,
// until the driver's `signin apple on` makes it a device that has.

#include "engine/scene/Callback.h"

#include <string>

class AppleAccounts {
 public:
  static bool Offered();
  static void SetOffered(bool offered);  // for this device, from run to run
  // `then` hears the user's id once; empty when he cancelled or it failed.
  static void SignIn(Callback<void(const std::string& userId)> then);
};
