#pragma once
// What the puzzle of the games with a letter wheel does and has: their two hints, and where they
// keep what is played.

#include "app/behavior/GameplayBehavior.h"

class LetterWheelGameplayBehavior : public GameplayBehavior {
 public:
  void OnClick_UseHint() override;
  void OnClick_UsePickerHint() override;
  void OnClick_UseMegaHint() override;
  bool SupportsHintTutorials() const override { return true; }
  bool SupportsPickerHint() const override { return true; }
  bool IsPickerHintActivated() const override;

  std::string StoreBonusAmountText(const Decimal& bonus) const override;
  std::string GetExtraReqWordsInfo() const override;
};
