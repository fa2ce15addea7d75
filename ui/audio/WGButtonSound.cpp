#include "ui/audio/WGButtonSound.h"

#include "engine/scene/Type.h"

DESCRIBE(WGButtonSound, Component) {}
