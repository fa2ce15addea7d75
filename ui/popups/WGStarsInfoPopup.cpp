/*
 * Registers the component type, which has no behaviour of its own.
 */
#include "ui/popups/WGStarsInfoPopup.h"

#include "engine/scene/Type.h"

DESCRIBE(WGStarsInfoPopup, Component) {}
