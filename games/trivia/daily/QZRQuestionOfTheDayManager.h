#pragma once
// Once a day, in English: one question for a reward, and after a right answer a second one for
// another. The round asks them; this begins and ends the run, pays, and keeps the reminder set.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "features/dailyquestion/DailyQuestionStatus.h"
#include "games/trivia/econ/QuizTerms.h"

class QZRCategorySelectionInfo;

using QZRQotdStatus = DailyQuestionStatus;

class QZRQuestionOfTheDayManager : public KestrelSingleton<QZRQuestionOfTheDayManager> {
 public:
  static constexpr std::string_view QOTD_QUESTION_SET_CATEGORY = "QOTD";

  QZRQotdStatus Status;

  bool IsPlaying() const { return Status.IsPlaying(); }
  static bool IsFeatureEnabled();
  bool IsEligible();
  static QZRCategorySelectionInfo GetRandomSubCategory();
  static QZRReward GetReward(bool isBonus);

  void Play();                                // the day is used from here on
  static void Owe(bool bonus);                // from the right answer on
  void OnAnswered(bool right, bool isBonus);  // a moment later
  void CollectReward(const QZRReward& reward);
  void Complete();
  void Abandon();  // the player is taken elsewhere

  void CheckQOTD() { CheckLPN(); }
  void CheckLPN();
  void CheckQOTDGameplayStatus() {
    if (IsEligible()) ShowQOTDPopup();
  }
  static void ShowQOTDPopup();

 protected:
  void InitKestrelSingleton() override;
};
