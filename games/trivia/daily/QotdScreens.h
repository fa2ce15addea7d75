/*
 * Declares thin overrides over the shared daily question classes, which decide when each is
 * called. Only the reward window keeps state: whether its prize is the first or the bonus one.
 */
#pragma once
// The lobby card and the windows of the trivia game's question of the day.

#include "features/dailyquestion/DailyQuestionScreens.h"
#include "games/trivia/econ/QuizTerms.h"

class UnlockableUIQOTD : public DailyQuestionEntry {
 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override;
  bool IsEligible() const override;
  void OnClickUnlocked() override;
};

class QZRQotdPopup : public DailyQuestionPopup {
  void Play() override;
};

class QZRQotdIncorrectPopup : public DailyQuestionIncorrectPopup {
  void Complete() override;
};

class QZRQotdRewardPopup : public DailyQuestionRewardPopup {
 public:
  static constexpr std::string_view REWARD_DESCRIPTION = "Great job!\nHere’s your prize!";
  static constexpr std::string_view BONUS_QUESTION_DESCRIPTION =
      "Answer a Bonus Question\nfor another reward!";

  // Must run before a collect press, which reads the flag set here to choose between offering
  // another question and finishing.
  void Init(const QZRReward& reward, bool bonus);
  void OnClick_Collect(const QZRReward& reward);
  void SwitchToBonusQuestionState();
  void OnClick_BonusQuestion();
  void OnQOTDFinished();

 private:
  bool isBonus = false;
};
