#pragma once
// The glowing line between the two tiles of a match. Its template says of which strokes it is
// made: every Line on and below its object takes the same way.

#include "app/KestrelSingleton.h"

namespace KVQ::Pairsnap {

class PSQLineDrawer : public KestrelSingleton<PSQLineDrawer> {
 public:
  void DrawPath(const std::vector<Vec2>& path);  // places on the screen
  void ClearPath() { DrawPath({}); }
};

}  // namespace KVQ::Pairsnap
