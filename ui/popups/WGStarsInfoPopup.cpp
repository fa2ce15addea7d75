#include "ui/popups/WGStarsInfoPopup.h"

#include "engine/scene/Type.h"

static const auto described = Describe<WGStarsInfoPopup, Component>("WGStarsInfoPopup");
