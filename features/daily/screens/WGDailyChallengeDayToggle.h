#pragma once
// Nothing uses this yet. A day as a number on one of two grounds: done or not. A piece for screens
// that count days.

#include "engine/scene/Component.h"

class WGDailyChallengeDayToggle : public Component {
 public:
  Ref<Label> number;
  Ref<SceneObject> complete_group, incomplete_group;
  Color complete_text_color{1, 1, 1, 1}, incomplete_text_color{0.5f, 0.5f, 0.5f, 1};

  void SetComplete(bool complete);
};
