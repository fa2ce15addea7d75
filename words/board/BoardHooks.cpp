/*
 * Makes the shared hooks on the first call and keeps them until the process ends.
 */
#include "words/board/BoardHooks.h"

BoardHooks& BoardHooks::Get() {
  static auto& hooks = *new BoardHooks;
  return hooks;
}
