#pragma once
// For a window that lists rivals or news: its card is as high as its rows ask for. Stands on the
// rows, which take their own height.

#include "engine/scene/Component.h"

class GrowingCard : public Component {
 public:
  Ref<SceneObject> card;
  float lowest = 0, highest = 0;

  void OnResized() override;
};
