/*
 * Makes the one shared WidgetSounds at first use and never destroys it.
 */
#include "common/ui/WidgetSounds.h"

WidgetSounds& WidgetSounds::Get() {
  static auto& sounds = *new WidgetSounds;
  return sounds;
}
