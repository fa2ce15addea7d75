#pragma once
// Lets the player choose between normal and challenging levels, from the next level on.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "ui/windows/Popup.h"
#include "words/difficulty/DifficultySetting.h"

// One of the two modes: a picture that can be touched until it is the chosen one, and a button.
class DifficultyTapToSelectButton : public Component {
 public:
  DifficultyMode mode = DifficultyMode::Normal;
  Ref<Button> selectButton;
  Ref<Label> selectButtonText;
  Ref<Image> overlayImg;
  SpriteRef selectedSp, unselectedSp;

  void Setup();  // by the mode that is chosen now
};

class WGDifficultySettingPopup : public Popup {
 public:
  Ref<DifficultyTapToSelectButton> normalModeButton, difficultModeButton;
  Ref<Button> normalModeSelectButton, difficultModeSelectButton;

  void CloseWindow() { Close(); }  // whichever manager shows it

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void Choose(DifficultyMode mode);
};
