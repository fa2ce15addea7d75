#pragma once
// The Word IQ on the card at the end of a level: it slides in with the score as it was before,
// names the gains, and counts up to the score as it is stored.

#include "features/wordiq/IQGains.h"
#include "words/completion/CompletionPart.h"

#include <optional>

class WordIQMilestoneDisplay;

class WordIQLevelCompleteDisplayAnim : public CompletionPart {
 public:
  Ref<Label> iqStat;
  Ref<Label> iqStatIncreaseFactor, iqStatIncreaseFactor2;  // for the level; for its new words
  Ref<FadeGroup> newWordsGroup;                            // stays hidden
  Ref<WordIQMilestoneDisplay> milestoneDisplay;
  Ref<FadeGroup> wholeDisplayGroup;
  float whole_y_local_pos_start = -35, whole_y_local_pos_end = 35;
  float statTweenDuration = 1;  // seconds

  void Setup(LevelCompletePopup&) override { Setup(); }
  void Setup();
  void Play() override;
  void BeginAnimations();
  void BeginTweeningStat();
  void ShowWithoutAnim();                  // Nothing calls this yet.
  void OnNewWordClicked(int /*index*/) {}  // Nothing calls this yet.

 private:
  Routine TweenStat();
  Routine ShowMilestoneReached(int milestoneIndex, float milestoneAmount);
  void ShowAmount(float amount);

  std::optional<IQGains> levelGains;
  float startIQ_ = 0;
  RoutineHandle counting_;
};
