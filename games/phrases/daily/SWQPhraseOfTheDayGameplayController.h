#pragma once
// The rules of a daily phrase: no tutorial, no stars, no new level, and only one guess.

#include "games/phrases/play/SWQGameplayController.h"

class SWQPhraseOfTheDayGameplayController : public SWQGameplayController {
 public:
  void RevealAnswer() override;
  void ProcessLevelComplete(bool success) override;
  void GiveUp() override { phase_ = Phase::kOver; }  // it waits for the rest of the day
  bool IsKeyboardTutorial() const override { return false; }
  bool IsTokenFeatureTutorial() const override { return false; }
  void UpdateGameSave(const SWQGameplayState* updatedData) override;

  void OnLocalize();

 protected:
  void Init() override;
  void OnSolved() override;
};
