#pragma once
// Explains buttons of the game screen in one sentence: the screen is dimmed, they and the window's
// panel are lifted above it. A tap on any of them, or on the window's own button, closes it. Hint
// tutorials open it and say what it is about:
//
//   game.ShowPanelryMonolith<FTUXFeatureWindow>(true)->Setup(sentence, "GOT IT", {hintButton});

#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class Button;
class Label;

class FTUXFeatureWindow : public Component {
 public:
  // Before the window is seen, or after.
  void Setup(std::string_view description, std::string_view buttonText,
             const std::vector<SceneObject*>& featureTargets);
  void Close();

  Ref<SceneObject> window;  // its panel
  Ref<Label> description;
  Ref<Button> button;
  Ref<Label> buttonText;
  Ref<SceneObject> shuffleFtux;     // art about shuffling
  Ref<SceneObject> pickerHintFtux;  // a hand that points at the target

  void OnEnabled() override;

 private:
  void Lift();
  void PointAtTarget();

  std::vector<Ref<Button>> ftuxButtons;
  std::vector<Ref<SceneObject>> highlightFeatures;
  Ref<SceneObject> handPickTarget;
  bool isSetup = false, isEnabledCalled = false;
};
