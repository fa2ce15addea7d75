/*
 * Creates the shared hooks on first use and never destroys them, so other static objects can still
 * reach them at exit.
 */
#include "words/streak/RewardHooks.h"

RewardHooks& RewardHooks::Get() {
  static auto& hooks = *new RewardHooks;
  return hooks;
}
