#pragma once
// The button of the hint that reveals several letters at once. Only games with that hint have it.

#include "words/hints/HintPriceButton.h"

class WGMegaHintButton : public HintPriceButton {
 public:
  void UpdateDisplay() override;
  void OnButtonClick() override;
};
