#pragma once
// The button that reveals a letter. It shows the price, or "FREE" when the next hint costs nothing,
// and owns a speech bubble through which the free-hint features talk to the player.

#include "words/hints/HintPriceButton.h"

#include <memory>
#include <string_view>

class GameLevel;

class WGHintButton : public HintPriceButton {
 public:
  Ref<SceneObject> hintImage;  // jumps when the bubble comes
  Ref<SceneObject> popUp;      // the bubble
  Ref<Label> popupText;

  // A newer message takes the place of an older one. `interactablePopup`: it keeps touches from
  // what lies below.
  void SetPopup(std::string_view message, bool interactablePopup = false);

  void UpdateDisplay() override;
  void OnButtonClick() override;
  void OnStart() override;

 private:
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  Routine WaitThenShow();
};
