/*
 * Describes Popup as a Component and lists Close among its functions.
 */
#include "ui/windows/Popup.h"

#include "engine/scene/Type.h"

DESCRIBE(Popup, Component) {
  FUNCTIONS(Close);
}
