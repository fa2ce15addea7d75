#pragma once
// Explains buttons of the game screen in one sentence: the screen is dimmed, they and the window's
// panel are lifted above it. A tap on any of them, or on the panel's own button, closes it. Who
// opens it says what it is about:
//
//   game.ShowPanelryMonolith<FTUXFeatureWindow>()->Setup(sentence, "GOT IT", {hintButton});

#include "ui/windows/Popup.h"

#include <string_view>
#include <vector>

class FTUXFeatureWindow : public Popup {
 public:
  // Before the window is seen, or after. The targets are buttons, or hold one.
  void Setup(std::string_view description, std::string_view buttonText,
             const std::vector<SceneObject*>& featureTargets);
  // How a panel that is lifted comes: a window's own transition would not move it.
  static void Arrive(SceneObject* panel);

  Ref<SceneObject> window;  // the panel
  Ref<Label> description, buttonText;
  Ref<SceneObject> shuffleFtux;     // art about hints and shuffling, in their tutorial
  Ref<SceneObject> pickerArt;       // about the picker hint, in its own; may be missing
  Ref<SceneObject> pickerHintFtux;  // there, too: a hand that points at the button

  void OnEnabled() override;
  void OnUpdate() override { PlaceHand(); }
  void OnDisabled() override;

 private:
  void Highlight();
  void PlaceHand();

  std::vector<Ref<SceneObject>> highlightFeatures;
};
