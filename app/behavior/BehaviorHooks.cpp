/*
 * Makes the shared hooks on first use and never destroys them.
 */
#include "app/behavior/BehaviorHooks.h"

BehaviorHooks& BehaviorHooks::Get() {
  static auto& hooks = *new BehaviorHooks;
  return hooks;
}
