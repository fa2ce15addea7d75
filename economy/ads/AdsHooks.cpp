#include "economy/ads/AdsHooks.h"

AdsHooks& AdsHooks::Get() {
  static auto& hooks = *new AdsHooks;
  return hooks;
}

// Made at once, so that `unanswered` lists its questions before they are first asked.
static const AdsHooks& adsHooks = AdsHooks::Get();
