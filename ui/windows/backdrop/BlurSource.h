#pragma once
// Shows what stood on the screen when it was switched on, as through frosted glass. It stands on an
// object with a TextureImage that covers the screen: behind windows, and behind pause screens.

#include "engine/scene/Component.h"

class BlurSource : public Component {
 public:
  float strength = 24;  // how many design units run into one another

  void OnEnabled() override;
  void OnDisabled() override;
};
