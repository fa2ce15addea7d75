#pragma once
// New players try hints out: below a certain level every regular one is free.

#include "words/hints/HintFeatureHandler.h"

class FreeHintTrialHandler : public HintFeatureHandler {
 public:
  bool freeHintEligable() const override;
  bool hasFreeHintsRemaining() const override { return true; }
  void DoButtonStartBehavior(WGHintButton* hButton) override;
  void OnMyFreeHintUsed() override;

 private:
  Routine ShowTooltip(Ref<WGHintButton> button);
};
