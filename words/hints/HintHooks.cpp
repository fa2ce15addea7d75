/*
 * Makes the one HintHooks at first use and never destroys it.
 */
#include "words/hints/HintHooks.h"

HintHooks& HintHooks::Get() {
  static auto& hooks = *new HintHooks;
  return hooks;
}
