/*
 * Builds the single set of hooks on first use and never destroys it.
 */
#include "words/flow/FlowHooks.h"

FlowHooks& FlowHooks::Get() {
  static auto& hooks = *new FlowHooks;
  return hooks;
}
