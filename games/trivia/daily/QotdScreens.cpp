/*
 * Connects the shared daily question screens to the trivia game: the overrides pass checks and
 * presses on to QZRQuestionOfTheDayManager, or read the tuning values. The prize window has a path
 * of its own: it collects, plays the gain, then either offers the bonus question or ends the run.
 */
#include "games/trivia/daily/QotdScreens.h"

#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"

DESCRIBE(UnlockableUIQOTD, DailyQuestionEntry) {}
DESCRIBE(QZRQotdPopup, DailyQuestionPopup) {}
DESCRIBE(QZRQotdIncorrectPopup, DailyQuestionIncorrectPopup) {}
DESCRIBE(QZRQotdRewardPopup, DailyQuestionRewardPopup) {}
static const StagePart qotdScreensCard(kTrivia, StagePart::Cards, 10, "games/trivia/daily/Entry");

// ---- in the lobby ----

bool UnlockableUIQOTD::FeatureHidden() const {
  return !QZRQuestionOfTheDayManager::IsFeatureEnabled();
}

int UnlockableUIQOTD::UnlockLevel() const {
  return QZREcon::Get().qotdEcon.unlockLevel;
}

bool UnlockableUIQOTD::IsEligible() const {
  // Without a manager the card simply counts as not eligible.
  return QZRQuestionOfTheDayManager::Instance() &&
         QZRQuestionOfTheDayManager::Instance()->IsEligible();
}

void UnlockableUIQOTD::OnClickUnlocked() {
  // The manager asks IsEligible() again, so a press on a card whose day has been used meanwhile
  // opens nothing.
  QZRQuestionOfTheDayManager::Instance()->CheckQOTDGameplayStatus();
}

void QZRQotdPopup::Play() {
  QZRQuestionOfTheDayManager::Instance()->Play();
}

// ---- after an answer ----

void QZRQotdIncorrectPopup::Complete() {
  QZRQuestionOfTheDayManager::Instance()->Complete();
}

void QZRQotdRewardPopup::Init(const QZRReward& reward, bool bonus) {
  isBonus = bonus;
  // The reward is captured by value, because the reference passed in need not live until the
  // player presses the button.
  ShowReward(REWARD_DESCRIPTION, reward.rewardAmount, reward.rewardType == QZRReward::GEM,
             [this, reward] { OnClick_Collect(reward); });
  PlaySound(GeneralClip::LevelComplete);
}

void QZRQotdRewardPopup::OnClick_Collect(const QZRReward& reward) {
  // Collected before the animation starts, so the payment does not hang on its callback.
  QZRQuestionOfTheDayManager::Instance()->CollectReward(reward);
  // The first prize leads to the bonus offer in this same window; the bonus prize leads to the
  // end.
  PlayGain(reward.rewardAmount, reward.rewardType == QZRReward::GEM,
           {this, isBonus ? &QZRQotdRewardPopup::OnQOTDFinished
                          : &QZRQotdRewardPopup::SwitchToBonusQuestionState});
}

void QZRQotdRewardPopup::SwitchToBonusQuestionState() {
  OfferBonus(BONUS_QUESTION_DESCRIPTION, {this, &QZRQotdRewardPopup::OnClick_BonusQuestion});
}

void QZRQotdRewardPopup::OnClick_BonusQuestion() {
  // Complete() is not called here, since the run goes on with a second question.
  QZRMainController::Instance()->StartNextQOTDQuestion();
  Close();
}

void QZRQotdRewardPopup::OnQOTDFinished() {
  QZRQuestionOfTheDayManager::Instance()->Complete();
  Close();
}
