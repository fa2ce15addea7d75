#pragma once
// Every fourth regular hint is a super hint: it reveals further letters for nothing.

#include "words/hints/HintFeatureHandler.h"

class HintMeterHandler : public HintFeatureHandler {
 public:
  static HintMeterHandler* Instance();  // may be none

  static int progressTowardsFreeHint();  // 0 to 3
  Event<int> hintMeterUpdate;            // after each hint, with the progress

  // Those that are still due. What the board has no room for waits for the next level.
  void DoFreeHints();

  void OnLevelStarted() override { DoFreeHints(); }
  void OnHintUsed(bool freeHint) override;
};
