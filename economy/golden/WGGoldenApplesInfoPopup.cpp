#include "economy/golden/WGGoldenApplesInfoPopup.h"

#include "engine/scene/Type.h"

static const auto described =
    Describe<WGGoldenApplesInfoPopup, Component>("WGGoldenApplesInfoPopup");
