/*
 * Makes the one LevelHooks at the first call and leaves it undestroyed.
 */
#include "words/levels/LevelHooks.h"

LevelHooks& LevelHooks::Get() {
  static auto& hooks = *new LevelHooks;
  return hooks;
}
