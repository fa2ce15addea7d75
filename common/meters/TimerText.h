#pragma once
// Makes a clock of the label on its object: counts seconds up, or down until onCountDownComplete.
// It runs only while its object is active; a screen that comes back starts it again with Run.

#include "engine/scene/Component.h"

class TimerText : public Component {
 public:
  bool countUp = true;
  bool runOnStart = false;
  int timeValue = 0;  // seconds
  bool showHour = false;
  bool showHourZeroes = true;  // also when there is no full hour
  bool showMinute = true, showSecond = true;
  Action onCountDownComplete;  // a second after 00:00 was shown

  void Run();
  void Stop();
  bool isRunning() const { return ticking_.running(); }
  void SetTime(int seconds);
  void AddTime(int seconds);  // Nothing calls this yet.
  virtual void UpdateText();

  void OnStart() override;

 private:
  Routine Tick();

  RoutineHandle ticking_;
};
