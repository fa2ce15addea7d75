#pragma once
// The way through the pack being played, in fifths: a tick for each that is done, and a coin at the
// end of each chapter whose reward is still to come.

#include "engine/scene/Component.h"

#include <vector>

class CategoryPackProgressMeter : public Component {
 public:
  static constexpr int TOTAL_METER_SUBDIVISIONS = 5;

  Ref<Slider> slider;
  Ref<Label> meterName;
  Ref<SceneObject> goalImage;
  std::vector<Ref<SceneObject>> meterTicksList;  // one for each fifth
  std::vector<Ref<SceneObject>> meterCoinsList;  // one less: the goal stands at the end

  void Initialize();
  void ShowLevelCompleteAnimation(float startDelay, bool isChapterComplete, Action onComplete);
  void Hide(float fadeOutDuration);

 private:
  void PlayWave(bool isChapterComplete);
  void ShowGoalReached();

  float packCompletionRateNormalized = 0;
  int meterSegmentsCompleted = 0;
};
