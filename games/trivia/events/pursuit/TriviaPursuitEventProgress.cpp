/*
 * Maps the progress of Trivia Pursuit to its stored keys and works out how far a category has
 * come. The requirement is taken from the event's economy at each call and isn't stored, so new
 * data change the bars of categories already begun.
 */
#include "games/trivia/events/pursuit/TriviaPursuitEventProgress.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"

DESCRIBE(TriviaPursuitCategory) {
  Field(TriviaPursuitCategory::KEY_CATEGORY, &TriviaPursuitCategory::CategoryName);
  Field(TriviaPursuitCategory::KEY_PROGRESS, &TriviaPursuitCategory::Progress);
}

DESCRIBE(TriviaPursuitEventProgress, QZREventProgression) {
  Field(TriviaPursuitEventProgress::KEY_EVENT_SHOWN, &TriviaPursuitEventProgress::IsEventShown);
  Field(TriviaPursuitEventProgress::KEY_NEXT_TP_LEVEL, &TriviaPursuitEventProgress::NextTPLevel);
  Field(TriviaPursuitEventProgress::KEY_SELECTED_CATEGORIES,
        &TriviaPursuitEventProgress::SelectedCategories)
      .Mark("folded");
}

float TriviaPursuitCategory::GetProgress() const {
  // The cast comes before the division: 2 wins of 3 give 0.67, where integers would give 0.
  return static_cast<float>(Progress) / QZRTriviaPursuitEventHandler::EventEcon().requirement;
}

std::string TriviaPursuitCategory::GetProgressText() const {
  return Format("{0}/{1}", Progress, QZRTriviaPursuitEventHandler::EventEcon().requirement);
}

// A fresh or cleared progress is due at the player's present level.
TriviaPursuitEventProgress::TriviaPursuitEventProgress() : NextTPLevel(App::Player()->level()) {}
