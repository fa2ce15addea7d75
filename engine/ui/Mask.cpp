#include "engine/ui/Mask.h"

#include "engine/scene/Type.h"

static const auto described = Describe<Mask>("Mask");
