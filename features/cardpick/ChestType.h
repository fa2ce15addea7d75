#pragma once
// The three chests that a level can bring.

#include "engine/data/Names.h"

enum class ChestType { Wooden, Silver, Golden };
ENUM_NAMES(ChestType, Wooden, Silver, Golden)
