/*
 * Describes the type, which has no fields to set.
 */
#include "engine/ui/Mask.h"

#include "engine/scene/Type.h"

DESCRIBE(Mask) {}
