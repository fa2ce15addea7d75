/*
 * Creates the hooks at first use and never deletes them.
 */
#include "ui/stage/StageHooks.h"

StageHooks& StageHooks::Get() {
  static auto& hooks = *new StageHooks;
  return hooks;
}
