#pragma once
// Cuts what is below its object to the object's rectangle. Pointers are cut too.

#include "engine/ui/Seen.h"

class Mask : public Seen {
 public:
  void Apply(DrawState& state) const override { state.maskBelow = true; }
};
