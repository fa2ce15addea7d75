/*
 * Creates the hooks on first use and never destroys them, so static objects elsewhere can plug in
 * whatever their order of initialization.
 */
#include "words/behaviours/HintButtons.h"

HintButtons& HintButtons::Get() {
  static auto& buttons = *new HintButtons;
  return buttons;
}
