#pragma once
// Shows the multiplier of golden apples in force; a tap leads to buying more of it.

#include "engine/scene/Component.h"

#include <string>

class GoldenApplesMultiplierStatView : public Component {
 public:
  Ref<Button> multiplierButton;
  Ref<Label> multiplierText;

  SceneObject* GetButtonTransform() const;
  void OnGoldenMultiplierUpdate();
  static std::string Text(float multiplier);  // "1.5X"

  void OnCreated() override;
  void OnStart() override { OnGoldenMultiplierUpdate(); }
};
