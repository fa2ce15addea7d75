#pragma once
// One quiz while it is played: its questions so far, its chest, and what it has paid. The round
// fills it; screens, power-ups, events and tracking read it. KeptQuiz saves it.

#include "games/trivia/bank/QuestionData.h"
#include "games/trivia/econ/QuizTerms.h"
#include "games/trivia/round/QZRGameplayState.h"
#include "games/trivia/round/QZRQuestionHistory.h"

#include <memory>

// How the last right answer moved the rank of its subcategory.
struct QZRCategoryRankProgress {
  std::string categoryName;
  int rank = 0;  // before
  float lastRankProgress = 0, currentRankProgress = 0;
};

class QZRQuizProgress : public EncodableModel {
 public:
  explicit QZRQuizProgress(std::shared_ptr<QZRSubCategoryData> data);

  std::string quizCategory;
  int quizLength = 7;  // right answers that win it
  QZRGameplayState currentGameplayState;
  QuestionData currentQuestionData;
  std::vector<QZRQuestionHistory> previousQuestions;
  int correctAnswerRequirement = 7;
  int quizProgressIndex = -1;  // in myArrayIndex
  std::shared_ptr<QZRSubCategoryData> myData;
  bool quizCompleted = false;  // won or lost
  int quizLevel = 0;
  bool removeTwoHintUsed = false;
  bool rerollQuestionUsed = false;
  ChestType myChest = ChestType::Wooden;
  bool hasCollectedChest = false;  // it has paid
  bool hasRerolledChest = false;
  std::optional<bool> paysCrazyBonus;  // settled at the end of the quiz
  int starMultiplierIndex = 0;
  int finalStarReward = 0, finalCoinReward = 0;
  int countedStars = 0;  // by clubs and events
  int selectedMulitplier = 0;
  QZRCategoryRankProgress categoryRankProgress;
  std::string associatedEventID;         // type of the event that marked its category
  std::string friendChallenge;           // the id of the one that it answers, if any
  bool justCompletedDifficulty = false;  // it took the last question of some difficulty
  std::vector<int> myArrayIndex;         // the difficulty of each question

  virtual bool quizLevelsPlayer() const { return true; }
  // The one that follows a rescued question takes its place in the order.
  virtual void GetNextQuestion(bool extraLifeQuestion);
  void AdvanceQuiz(bool extraLifeQuestion);
  // Those of the Special Categories event have levels of their own.
  bool isEventQuiz() const { return !quizLevelsPlayer(); }

  // ---- the tally: a question that an extra life rescued does not count ----
  int countedAnswers() const;
  int correctAnswers() const { return countedAnswers(); }
  std::vector<QZRQuestionHistory> countedAnswerData() const;
  bool successfullyCompletedQuiz() const { return countedAnswers() >= quizLength; }
  bool won() const { return quizCompleted && countedAnswers() >= correctAnswerRequirement; }
  bool hasNextQuestion() const;  // of one that is not won; else it is lost
  bool lastWasRescued() const;

  // ---- of all questions ----
  int incorrecctAnswers() const;
  int totalPointsGained() const;
  int hintsUsedThisQuiz() const;
  bool freeHintWasUsedThisQuiz() const;
  int rerollsUsedThisQuiz() const;
  bool freeRerollWasUsedThisQuiz() const;
  int extraLivesUsedThisQuiz() const;
  int expertHintWasUsed() const;
  bool freeexpertHintWasUsed() const;

  // ---- before the chest multiplies them ----
  int GetQuizBaseReward() const;  // coins
  int GetQuizBaseStarReward() const { return totalPointsGained(); }

  void InjectTrackingInfo(std::string_view key, Json value);  // for the event at its end
  Json GetAdditionalTrackingInfo() const { return injectedTrackingInfo; }

 protected:
  void DrawQuestion(int difficulty);  // into currentQuestionData; it counts as seen

 private:
  Json injectedTrackingInfo;
};
