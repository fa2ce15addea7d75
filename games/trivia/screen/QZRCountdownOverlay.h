#pragma once
// "3, 2, 1, GO" over the question screen, for a mode that wants it; an ordinary quiz has none.

#include "engine/scene/Component.h"

class QZRCountdownOverlay : public Component {
 public:
  Ref<Label> timeRemainingText;
  Ref<Image> timeRemainingBar;

  Routine countDown(float time);  // Nothing calls this yet. Seconds.
};
