#include "economy/golden/WGGoldenApplesInfoPopup.h"

#include "engine/scene/Type.h"

DESCRIBE(WGGoldenApplesInfoPopup, Component) {}
