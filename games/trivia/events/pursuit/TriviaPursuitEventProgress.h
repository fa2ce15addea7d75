#pragma once
// The three categories of a Trivia Pursuit and the quizzes won in each.

#include "games/trivia/events/QZREventProgression.h"

#include <vector>

struct TriviaPursuitCategory : EncodableModel {
  static constexpr std::string_view KEY_CATEGORY = "category", KEY_PROGRESS = "progress";

  std::string CategoryName;
  int Progress = 0;

  float GetProgress() const;
  bool IsCompleted() const { return GetProgress() >= 1; }
  std::string GetProgressText() const;
};

class TriviaPursuitEventProgress : public QZREventProgression {
 public:
  static constexpr std::string_view KEY_SELECTED_CATEGORIES = "categories";
  static constexpr std::string_view KEY_NEXT_TP_LEVEL = "nextTPLevel";
  TriviaPursuitEventProgress();

  std::vector<TriviaPursuitCategory> SelectedCategories;  // as drawn
  int NextTPLevel;                                        // one of them is put on offer there

  std::string_view PREF_EVENT_PROG() const override { return "qzr_pursuit_evt_prg"; }
};
