#include "games/blocks/popups/TKQTooltip.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

static const auto described = Describe<TKQTooltip, Component>("TKQTooltip")
                                  .Required("titleText", &TKQTooltip::titleText)
                                  .Required("messageText", &TKQTooltip::messageText)
                                  .Required("button", &TKQTooltip::button);
