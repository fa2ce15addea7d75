#pragma once
// The button of the hint whose letter the player picks. The same class serves the buttons that
// confirm, cancel or close the picking; only the one that starts it shows price and lock.

#include "engine/data/Names.h"
#include "words/hints/HintPriceButton.h"

enum class HintPickerButtonType { pick, confirm, cancel, close };
ENUM_NAMES(HintPickerButtonType, pick, confirm, cancel, close)

class WGHintPickerButton : public HintPriceButton {
 public:
  HintPickerButtonType buttonType = HintPickerButtonType::pick;
  Ref<SceneObject> mainGroup;  // all of it; hidden in games without this hint
  Ref<SceneObject> unlockedGroup, lockedGroup;
  Ref<Label> unlockLevelText;  // on the locked one

  static bool Unlocked();  // at the player's level, or by a pet

  void UpdateDisplay() override;
  void OnButtonClick() override;
};
