/*
 * Hands out one shared DebugHooks, made on first use and never destroyed.
 */
#include "app/support/DebugHooks.h"

DebugHooks& DebugHooks::Get() {
  static auto& hooks = *new DebugHooks;
  return hooks;
}
