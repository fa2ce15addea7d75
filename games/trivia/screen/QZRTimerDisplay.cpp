/*
 * Counts a question down and turns the time left into points, a ring and a colour. UpdateTime
 * fixes the start on the real-seconds clock, OnUpdate redraws from it in each frame, and StopTimer
 * freezes the last value. If time runs out first, OnUpdate hands in the empty-handed answer itself
 * and disables the component.
 */
#include "games/trivia/screen/QZRTimerDisplay.h"

#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"

#include <algorithm>
#include <cmath>

DESCRIBE(QZRTimerDisplay, Component) {
  REQUIRED(pointsText, ring, waitingLook, runningLook);
  FIELDS(calmColor, hurryColor);
}

// Clamping comes before rounding up: of 10 seconds with 3.2 gone, 6.8 are left and give 7 points.
// At 12 seconds gone the result is 0, and a negative elapsed time gives the full 10.
int QZRTimerDisplay::PointsLeft(float duration, double elapsed) {
  return static_cast<int>(std::ceil(std::clamp<double>(duration - elapsed, 0, duration)));
}

double QZRTimerDisplay::Elapsed() const {
  return Clock::realSeconds() - startedAt_;
}

// Once stopped, the label itself holds the result, so its text is returned instead of a fresh
// calculation.
std::string QZRTimerDisplay::TimeRemainingText() const {
  return ticking_ ? ToText(PointsLeft(quizDuration, Elapsed())) : pointsText->text();
}

float QZRTimerDisplay::TimeLeft() const {
  return ticking_ ? std::max(0.f, quizDuration - static_cast<float>(Elapsed())) : 0;
}

void QZRTimerDisplay::Setup() {
  pointsText->SetText("");
  ring->SetFill(1);
  ring->SetColor(calmColor);
  waitingLook->SetActive(true);
  runningLook->SetActive(false);
}

void QZRTimerDisplay::UpdateTime(DateTime incStartTime, float secondsToCompleteQuiz) {
  SetEnabled(true);
  // A repeated call with the same start keeps startedAt_, so the countdown does not jump; only the
  // duration is taken anew.
  if (std::exchange(startTime, incStartTime) != incStartTime) {
    const TimeSpan passed = DateTimeCheat::UtcNow() - Clock::PutRight(incStartTime);
    // The time already gone is taken off the real clock. A start that still lies ahead counts as
    // now.
    startedAt_ = Clock::realSeconds() - std::max(passed.totalSeconds(), 0.0);
  }
  quizDuration = secondsToCompleteQuiz;
  ticking_ = true;
  waitingLook->SetActive(false);
  runningLook->SetActive(true);
  ShowPoints();
}

void QZRTimerDisplay::StopTimer() {
  // Draws once more so that the label shows the points at the moment of stopping; a second call
  // changes nothing.
  if (std::exchange(ticking_, false)) ShowPoints();
}

void QZRTimerDisplay::ShowPoints() {
  constexpr int kHurry = 5, kCountedDown = 3;
  const double elapsed = Elapsed();
  const int points = PointsLeft(quizDuration, elapsed);
  // The fill is measured against the configured duration, so a question with less time starts with
  // a partly empty ring.
  ring->SetFill(static_cast<float>((quizDuration - elapsed) / QZREcon::Get().quizDuration));
  ring->SetColor(points <= kHurry ? hurryColor : calmColor);

  const std::string before = pointsText->text();
  pointsText->SetText(ToText(points));
  // Sound and punch come only when the number changes to 3, 2 or 1. An empty label means the first
  // drawing after Setup, which stays silent.
  if (before.empty() || before == pointsText->text() || points < 1 || points > kCountedDown) return;
  PlaySound("Counting Down");
  Tween::PunchScale(runningLook, {0.25f, 0.25f}, 0.3f, 1);
}

void QZRTimerDisplay::OnUpdate() {
  if (!ticking_) return;
  ShowPoints();
  // Listeners get the seconds rounded down while the label rounds up: with 4.7 left they hear 4
  // and the player sees 5.
  if (const double left = quizDuration - Elapsed(); left > 0) return OnTick(static_cast<int>(left));
  // Cleared before the answer goes out, so a StopTimer call made in response finds nothing to
  // stop.
  ticking_ = false;
  QZRMainController::Instance()->OnAnswerClicked(std::string(QZRGameplayState::kNoAnswer));
  PlaySound("Time Up");
  SetEnabled(false);
}
