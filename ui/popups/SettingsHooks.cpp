/*
 * Gives everyone the same hooks, made at the first call and never deleted.
 */
#include "ui/popups/SettingsHooks.h"

SettingsHooks& SettingsHooks::Get() {
  static auto& hooks = *new SettingsHooks;
  return hooks;
}
