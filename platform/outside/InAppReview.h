#pragma once
// The store's own sheet for a review, shown without leaving the game. It has to be asked for some
// time before it is shown. Used by WGReviewManager; both answers come in a later frame.

#include "engine/data/Names.h"
#include "engine/scene/Callback.h"

class InAppReview {
 public:
  enum class Error { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound };
  using Done = Callback<void(Error)>;

  static void RequestReviewFlow(Done done);
  static void LaunchReviewFlow(Done done);  // once for each request that went well

  static Error& nextError;  // what a desktop answers the next time; for tests
};
ENUM_NAMES(InAppReview::Error, NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound)
