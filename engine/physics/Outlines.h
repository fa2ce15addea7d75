#pragma once
// Cuts outlines into the convex pieces that the solver wants. Only Collider uses it.

#include "engine/data/Geometry.h"

#include <vector>

using Outline = std::vector<Vec2>;

// The outline itself when it is convex and has few corners, else triangles. One without area gives
// none; what crosses itself comes out as well as can be.
std::vector<Outline> ConvexPieces(Outline outline);
