#pragma once
// What a feature shows in the level-complete popup. It derives from this, puts it on a template,
// and brings that as a StagePart to one of the popup's places.

#include "engine/scene/Component.h"

class LevelCompletePopup;

class CompletionPart : public Component {
 public:
  // Each time the popup appears, and 0.1 s later.
  virtual void Setup(LevelCompletePopup&) {}
  virtual void Play() {}
};
