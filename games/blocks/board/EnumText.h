#pragma once
// Logs, templates and saves look for a value's text in the value's own namespace. This lets them
// find the names of the block puzzle's enumerations.

#include "engine/data/Names.h"

namespace Tessarock {
using ::FromText;
using ::ToText;
}  // namespace Tessarock
