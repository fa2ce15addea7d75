#pragma once
// Teaches the hint that reveals several letters, which no game has so far.

#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

class WGHintMegaDemoPopup : public WGHintButtonDemoPopup {
 public:
  void SetupButton() override;
  void OnKeyBoardPress() override;
};
