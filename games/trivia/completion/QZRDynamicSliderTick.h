#pragma once
// A mark on the bar of an event, where a reward waits. Its parent is as wide as the bar.

#include "engine/scene/Component.h"

class QZRDynamicSliderTick : public Component {
 public:
  Ref<Label> myText;  // optional

  void Init(int myValue, int maxValue, int myReward, int lastTickOffset);
};
