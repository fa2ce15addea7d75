#pragma once
// The clock of a question. It shows the points that a right answer would win now, one for each
// second that is left or begun, and answers for the player when they are gone. It goes by real
// seconds: what day it is may turn out only now, when the server answers.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

class QZRTimerDisplay : public Component {
 public:
  static int PointsLeft(float duration, double elapsed);

  Ref<Label> pointsText;
  Ref<Image> ring;
  Ref<SceneObject> waitingLook, runningLook;
  Color calmColor, hurryColor;
  Event<int> OnTick;  // each frame: the whole seconds left

  void UpdateTime(DateTime incStartTime, float secondsToCompleteQuiz);
  void Setup();  // shows no points
  void StopTimer();
  std::string TimeRemainingText() const;
  float TimeLeft() const;  // none while it is stopped
  double Elapsed() const;
  // From the start of a question until its time is up or the next one comes.
  bool playingGame() const { return enabled(); }

  void OnUpdate() override;

 private:
  void ShowPoints();

  DateTime startTime;
  double startedAt_ = 0;  // the same, by Clock::realSeconds
  float quizDuration = 0;
  bool ticking_ = false;
};
