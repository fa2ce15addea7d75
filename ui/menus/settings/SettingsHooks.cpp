/*
 * Hands out one shared SettingsHooks, made at first use.
 */
#include "ui/menus/settings/SettingsHooks.h"

SettingsHooks& SettingsHooks::Get() {
  // Never deleted, so static objects can still use it while the program ends.
  static auto& hooks = *new SettingsHooks;
  return hooks;
}
