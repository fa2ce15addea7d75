#include "games/blocks/popups/TKQTooltip.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

// Lists the two labels and the button a card must have.
DESCRIBE(TKQTooltip, Component) {
  REQUIRED(titleText, messageText, button);
}
