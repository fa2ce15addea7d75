#pragma once
// How far the player is in one subcategory: the questions seen, quizzes ended, crowns and rank.

#include <map>
#include <string>
#include <string_view>

struct QZRSubCategoryProgress {
  std::map<int, int> seenQuestions;  // by difficulty; so also the index of the next one
  int incorrectQuestions = 0;
  int quizzesComplete = 0;  // won or lost
  int crownsCollected = 0;  // quizzes won without a wrong answer
  int rank = 0;
  int rankProgress = 0;     // right answers towards the next
  bool isFinished = false;  // all is seen, so it is offered no more

  int totalQuestionsSeen() const;
  int SeenQuestionsPerDifficulty(int difficulty) { return seenQuestions[difficulty]; }
  void ResetCat() { *this = {}; }
  void Reopen();  // when it is finished: from its first question again

  std::string encode() const;
  void decode(std::string_view data);
};
