#pragma once
// Tells on the video button of a level how many coins a video brings.

#include "ui/stage/StageEntry.h"

class FreeCoinsEntry : public EntrySource {
 public:
  EntryState State() const override;
};
