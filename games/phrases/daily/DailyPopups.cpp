#include "games/phrases/daily/DailyPopups.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/level/SWQEcon.h"
#include "ui/stage/StagePart.h"

using Reward = SWQPhraseOfTheDayRewardPopup;

static const auto describedCard = Describe<SWQQotdButton, DailyQuestionEntry>("SWQQotdButton");
static const auto describedIntro = Describe<SWQQotdPopup, DailyQuestionPopup>("SWQQotdPopup");
static const auto describedReward =
    Describe<Reward, DailyQuestionRewardPopup>("SWQPhraseOfTheDayRewardPopup");
static const auto describedWrong =
    Describe<SWQQotdIncorrectPopup, DailyQuestionIncorrectPopup>("SWQQotdIncorrectPopup");
static const StagePart card(kPhrases, StagePart::Cards, 10, "games/phrases/daily/Entry");

static SWQPhraseOfTheDayController& Daily() {
  return *SWQPhraseOfTheDayController::Instance();
}

// ---- the way in ----

bool SWQQotdButton::FeatureHidden() const {
  return !SWQPhraseOfTheDayController::IsFeatureEnabled();
}

int SWQQotdButton::UnlockLevel() const {
  return SWQEcon::Get().qotdUnlockLevel;
}

bool SWQQotdButton::IsEligible() const {
  return Daily().IsEligible();
}

void SWQQotdButton::OnClickUnlocked() {
  if (IsEligible()) MetaGame().ShowPanelryMonolith<SWQQotdPopup>(false);
}

void SWQQotdPopup::Play() {
  if (Daily().IsEligible()) Daily().Play();
}

// ---- a right answer ----

static bool BonusToCome() {
  return Daily().Status.qotdProgress < SWQPhraseOfTheDayController::maxPOTDLevels;
}

void Reward::OnStart() {
  const SWQQOTDPhrase reward = Daily().GetReward();
  const bool gems = reward.rewardType == SWQQOTDPhrase::GEM;
  ShowReward(BonusToCome() ? BONUS_QUESTION_DESCRIPTION : REWARD_DESCRIPTION, reward.rewardAmount,
             gems, {this, &Reward::Collect});
  // It is paid already; the counter grows when it is collected.
  if (!gems)
    coinAnim->Set(App::Player()->credits() - reward.rewardAmount);
  else if (CurrencyStatView* const counter = gemAnim->Counter())
    counter->SetBalanceNow(counter->balance() - reward.rewardAmount);
}

void Reward::Collect() {
  const SWQQOTDPhrase reward = Daily().GetReward();
  PlayGain(reward.rewardAmount, reward.rewardType == SWQQOTDPhrase::GEM,
           {this, BonusToCome() ? &Reward::OnClick_BonusQuestion : &Reward::OnQOTDFinished});
}

void Reward::SwitchToBonusQuestionState() {
  OfferBonus(BONUS_QUESTION_DESCRIPTION, {this, &Reward::OnClick_BonusQuestion});
}

void Reward::OnClick_BonusQuestion() {
  Daily().StartNextQOTDQuestion();
  Close();
}

void Reward::OnQOTDFinished() {
  Daily().Complete();
  Close();
}

// ---- a wrong one ----

void SWQQotdIncorrectPopup::Complete() {
  Daily().Complete();
}
