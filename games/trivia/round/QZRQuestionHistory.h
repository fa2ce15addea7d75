/*
 * Holds the facts of a question as plain fields and derives the yes-or-no answers from them, so
 * the two cannot disagree. QZRQuizProgress sums these fields over its list of records.
 */
#pragma once
// One answered question, as the tally, the rewards and tracking remember it.

#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

struct QuestionData;
struct QZRGameplayState;

struct QZRQuestionHistory : EncodableModel {
  QZRQuestionHistory() = default;
  QZRQuestionHistory(const QZRGameplayState& state, const QuestionData& question);  // ends now

  std::string _questionID;
  int questionDifficulty = 0;
  int extraLivesUsed = 0;  // after it was answered wrong
  int hintsUsed = 0;
  int freehintsused = 0;
  bool rerollQuestionPowerUpUsed = false;
  bool freererollQuestionPowerUpUsed = false;
  // Also decides whether the answer was right: a right answer has to earn at least one point to be
  // counted as such.
  int pointsGained = 0;
  bool ranOutOfTime = false;
  bool extraLifePurchased = false;
  bool expertAnswerUsed = false;
  bool freeexpertAnswerUsed = false;
  // Stands in for the time taken when start and end give no positive difference.
  float questionMaxDuration = 20;
  DateTime questionStartTime, questionEndTime;

  const std::string& questionID() const { return _questionID; }
  bool answeredCorrectly() const { return pointsGained > 0; }
  bool extraLifeUsed() const { return extraLivesUsed > 0; }
  bool hintUsed() const { return hintsUsed > 0; }
  bool freehintUsed() const { return freehintsused > 0; }
  float questionTimeTaken() const;  // seconds

  Json GetTrackingData() const;
  std::string ToString() const;
};
