#pragma once
// Who stays long on a level is offered a free hint, a few times at most.

#include "words/hints/HintFeatureHandler.h"

class StrugglingPlayerFreeHintHandler : public HintFeatureHandler {
 public:
  static constexpr float DEFAULT_AVG_COMPLETION_TIME = 60;  // seconds

  float TimeToWaitBetweenHints() const;  // seconds

  bool freeHintEligable() const override;
  bool hasFreeHintsRemaining() const override;
  void OnLevelStarted() override;
  void OnLevelComplete() override { waitingRoutine.Stop(); }
  void OnSceneChanged() override { waitingRoutine.Stop(); }
  void OnMyFreeHintUsed() override;
  void OnHintUsed(bool freeHint) override {
    if (!freeHint) timeWaited = 0;
  }

 private:
  void WaitAgain();  // if there are free hints left
  void Offer();
  Routine WaitThenDisplayPopup();

  int freeHintsRemaining = 0;  // on this level
  bool freeHintAvailableNow = false;
  float currentCompletionTime = 0;  // seconds that players need for it
  int wordsInThisLevel = 0;
  float timeWaited = 0;
  RoutineHandle waitingRoutine;
};
