#pragma once
// The question on the screen: what can still be chosen, its clock, the answer and the help it got.

#include "app/player/SavedFields.h"
#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"

#include <map>
#include <string>
#include <vector>

struct QZRGameplayState : EncodableModel {
  static constexpr std::string_view kNoAnswer = "!";  // is selected when the time runs out

  std::vector<std::string> activeButtons;
  float quizDuration = 0;  // seconds from quizStartTime
  std::string selectedAnswer;
  DateTime quizStartTime;  // the earliest there is, until the question starts
  DateTime startedBefore;  // the same, of a question that was left open and comes again
  int hintsUsed = 0;
  int freehintsUsed = 0;
  int extraLivesUsed = 0;
  int pointsEarned = 0;
  bool extraLifePurchased = false;
  bool rerollQuestionPowerupUsed = false;  // it came in the place of another one
  bool freererollQuestionPowerupUsed = false;
  std::map<std::string, std::string> expertHintedAnswers;  // with the name of the expert
  bool freeExpertAnswer = false;

  bool hasSelectedAnswer() const { return !selectedAnswer.empty(); }
  bool awaitsAnswer() const { return quizStartTime != DateTime() && !hasSelectedAnswer(); }
  // Those that no help has ruled out. With one left there is nothing more to help with.
  std::vector<std::string> possibleAnswers() const;
};
