#include "games/trivia/daily/QotdScreens.h"

#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QuizAudio.h"
#include "ui/stage/StagePart.h"

using Daily = QZRQuestionOfTheDayManager;
using Reward = QZRQotdRewardPopup;

static const auto describedEntry =
    Describe<UnlockableUIQOTD, DailyQuestionEntry>("UnlockableUIQOTD");
static const auto describedIntro = Describe<QZRQotdPopup, DailyQuestionPopup>("QZRQotdPopup");
static const auto describedIncorrect =
    Describe<QZRQotdIncorrectPopup, DailyQuestionIncorrectPopup>("QZRQotdIncorrectPopup");
static const auto describedReward =
    Describe<Reward, DailyQuestionRewardPopup>("QZRQotdRewardPopup");
static const StagePart card(kTrivia, StagePart::Cards, 10, "games/trivia/daily/Entry");

// ---- in the lobby ----

bool UnlockableUIQOTD::FeatureHidden() const {
  return !Daily::IsFeatureEnabled();
}

int UnlockableUIQOTD::UnlockLevel() const {
  return QZREcon::Get().qotdEcon.unlockLevel;
}

bool UnlockableUIQOTD::IsEligible() const {
  return Daily::Instance() && Daily::Instance()->IsEligible();
}

void UnlockableUIQOTD::OnClickUnlocked() {
  Daily::Instance()->CheckQOTDGameplayStatus();
}

void QZRQotdPopup::Play() {
  Daily::Instance()->Play();
}

// ---- after an answer ----

void QZRQotdIncorrectPopup::Complete() {
  Daily::Instance()->Complete();
}

void Reward::Init(const QZRReward& reward, bool bonus) {
  isBonus = bonus;
  ShowReward(REWARD_DESCRIPTION, reward.rewardAmount, reward.rewardType == QZRReward::GEM,
             [this, reward] { OnClick_Collect(reward); });
  QuizAudio::PlayLevelComplete();
}

void Reward::OnClick_Collect(const QZRReward& reward) {
  Daily::Instance()->CollectReward(reward);
  PlayGain(reward.rewardAmount, reward.rewardType == QZRReward::GEM,
           {this, isBonus ? &Reward::OnQOTDFinished : &Reward::SwitchToBonusQuestionState});
}

void Reward::SwitchToBonusQuestionState() {
  OfferBonus(BONUS_QUESTION_DESCRIPTION, {this, &Reward::OnClick_BonusQuestion});
}

void Reward::OnClick_BonusQuestion() {
  QZRMainController::Instance()->StartNextQOTDQuestion();
  Close();
}

void Reward::OnQOTDFinished() {
  Daily::Instance()->Complete();
  Close();
}
