/*
 * Turns the golden apple counter into one for the streak by replacing the notification that it
 * listens to and the balance that it counts up to.
 */
#include "words/streak/GoldenWordStreakStatView.h"

#include "engine/scene/Type.h"
#include "words/streak/WordStreak.h"

DESCRIBE(GoldenWordStreakStatView, GoldenApplesStatView) {
  FUNCTIONS(OnWordStreakUpdated);
}

std::string_view GoldenWordStreakStatView::GetBalanceUpdateNotificationName() const {
  return WordStreak::STREAK_UPDATED;
}

Decimal GoldenWordStreakStatView::GetCountUpBalance() const {
  return WordStreak::ApplesFromStreak();
}
