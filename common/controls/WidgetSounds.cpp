/*
 * One object, made on first use and never deleted, so static steps can register early.
 */
#include "common/controls/WidgetSounds.h"

WidgetSounds& WidgetSounds::Get() {
  static auto& sounds = *new WidgetSounds;
  return sounds;
}
