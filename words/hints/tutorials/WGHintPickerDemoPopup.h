#pragma once
// Teaches the hint whose letter the player picks. Steps aside while the player picks. For games
// without the shorter lesson of HintTutorialWindows.cpp, of which there is none so far.

#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

class WGHintPickerButton;

class WGHintPickerDemoPopup : public WGHintButtonDemoPopup {
 public:
  static bool IsShowing();

  void SetupButton() override;
  void OnKeyBoardPress() override;
  void OnPickOverlayStateChanged(bool isOverlayVisible);

  void OnStart() override;
  void OnDestroyed() override;

 private:
  Ref<WGHintPickerButton> pickerButton;
};
