#include "economy/ads/AdsHooks.h"

AdsHooks& AdsHooks::Get() {
  static auto& hooks = *new AdsHooks;
  return hooks;
}
