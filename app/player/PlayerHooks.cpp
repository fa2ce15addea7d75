/*
 * Makes the one PlayerHooks at the first call and never deletes it, so that it outlasts the other
 * statics.
 */
#include "app/player/PlayerHooks.h"

PlayerHooks& PlayerHooks::Get() {
  static auto& hooks = *new PlayerHooks;
  return hooks;
}
