/*
 * Runs a clock in a coroutine that writes the time, waits a second and then moves timeValue. Run
 * starts it, unless it is ticking already, and Stop ends it. SetTime and AddTime change the value
 * and the label at once, whether or not it runs.
 */
#include "common/meters/TimerText.h"

#include "common/AmountText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(TimerText, Component) {
  FIELDS(countUp, runOnStart, timeValue, showHour, showHourZeroes, showMinute, showSecond);
}

void TimerText::OnStart() {
  UpdateText();
  if (runOnStart) Run();
}

void TimerText::Run() {
  if (object()->activeInTree() && !isRunning()) ticking_ = StartRoutine(Tick());
}

void TimerText::Stop() {
  StopRoutine(ticking_);
}

Routine TimerText::Tick() {
  while (true) {
    UpdateText();
    co_await Seconds(1);
    // Tested before the step, so a countdown never takes the value below 0.
    if (!countUp && timeValue <= 0) break;
    timeValue += countUp ? 1 : -1;
  }
  // Over before the callback, which may set the clock and run it again.
  ticking_ = {};
  onCountDownComplete();
}

void TimerText::SetTime(int seconds) {
  timeValue = std::max(seconds, 0);
  UpdateText();
}

void TimerText::AddTime(int seconds) {
  timeValue += seconds;
  UpdateText();
}

void TimerText::UpdateText() {
  // AddTime may leave a negative value, which shows as 00:00.
  const int time = std::max(timeValue, 0);
  // 3725 gives 1, 2 and 5: "01:02:05" with hours, "02:05" without.
  const int hours = time / 3600, minutes = time / 60 % 60, seconds = time % 60;
  std::string text = Concat(TwoDigits(minutes), ":", TwoDigits(seconds));
  if (showHour && showMinute && (showHourZeroes || hours > 0))
    text = Concat(TwoDigits(hours), ":", showSecond ? text : TwoDigits(minutes));
  if (Label* label = Get<Label>()) label->SetText(text);
}
