#pragma once
// The lobby's card of the daily phrases and their three windows: the invitation, a reward, and the
// end after a wrong answer.

#include "features/dailyquestion/DailyQuestionScreens.h"

class SWQQotdButton : public DailyQuestionEntry {
 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override;
  bool IsEligible() const override;
  void OnClickUnlocked() override;
};

class SWQQotdPopup : public DailyQuestionPopup {
 protected:
  void Play() override;
};

class SWQPhraseOfTheDayRewardPopup : public DailyQuestionRewardPopup {
 public:
  static constexpr std::string_view REWARD_DESCRIPTION =
      "Nice work\nYou answered all daily phrases!";
  static constexpr std::string_view BONUS_QUESTION_DESCRIPTION =
      "Great job!\nOnto the more difficult bonus phrase for an additional reward!";

  void SwitchToBonusQuestionState();
  void OnStart() override;

 private:
  void Collect();
  void OnClick_BonusQuestion();
  void OnQOTDFinished();
};

class SWQQotdIncorrectPopup : public DailyQuestionIncorrectPopup {
 public:
  Ref<Label> phrase;

  void OnStart() override;

 protected:
  void Complete() override;
};
