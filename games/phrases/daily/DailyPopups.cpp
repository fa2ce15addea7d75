/*
 * Fits the shared screens for daily questions to the daily phrases. The lobby's card asks
 * SWQPhraseOfTheDayController whether it may be used and opens the invitation, whose Play starts
 * the run. After a right answer the reward window shows what has been paid and leads to the bonus
 * phrase or to the end; after a wrong one the phrase is shown and the run ends. Progress and
 * reward are not kept here but asked of the controller when needed.
 */
#include "games/phrases/daily/DailyPopups.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "ui/stage/StagePart.h"

DESCRIBE(SWQQotdButton, DailyQuestionEntry) {}
DESCRIBE(SWQQotdPopup, DailyQuestionPopup) {}
DESCRIBE(SWQPhraseOfTheDayRewardPopup, DailyQuestionRewardPopup) {}
DESCRIBE(SWQQotdIncorrectPopup, DailyQuestionIncorrectPopup) {
  REQUIRED(phrase);
}
static const StagePart dailyPopupsCard(kPhrases, StagePart::Cards, 10, "games/phrases/daily/Entry");

// ---- the way in ----

bool SWQQotdButton::FeatureHidden() const {
  return !SWQPhraseOfTheDayController::IsFeatureEnabled();
}

int SWQQotdButton::UnlockLevel() const {
  return SWQEcon::Get().qotdUnlockLevel;
}

bool SWQQotdButton::IsEligible() const {
  return SWQPhraseOfTheDayController::Instance()->IsEligible();
}

void SWQQotdButton::OnClickUnlocked() {
  if (IsEligible()) MetaGame().ShowPanelryMonolith<SWQQotdPopup>();
}

void SWQQotdPopup::Play() {
  // Asked again at the press, since the answer can have changed while the window stood open.
  if (SWQPhraseOfTheDayController::Instance()->IsEligible())
    SWQPhraseOfTheDayController::Instance()->Play();
}

// ---- a right answer ----

static bool BonusToCome() {
  // Relies on CountAnswer having raised the progress before the window opens, so that the phrase
  // just solved is already in it.
  return SWQPhraseOfTheDayController::Instance()->Status.qotdProgress <
         SWQPhraseOfTheDayController::maxPOTDLevels;
}

void SWQPhraseOfTheDayRewardPopup::OnStart() {
  // The reward is taken off the shown amount only: with 500 credits that already hold a reward of
  // 50, the coin counter starts at 450.
  const SWQQOTDPhrase reward = SWQPhraseOfTheDayController::Instance()->GetReward();
  const bool gems = reward.rewardType == SWQQOTDPhrase::GEM;
  ShowReward(BonusToCome() ? BONUS_QUESTION_DESCRIPTION : REWARD_DESCRIPTION, reward.rewardAmount,
             gems, {this, &SWQPhraseOfTheDayRewardPopup::Collect});
  // It is paid already; the counter grows when it is collected.
  if (!gems)
    coinAnim->Set(App::Player()->credits() - reward.rewardAmount);
  else if (CurrencyStatView* const counter = gemAnim->Counter())
    counter->SetBalanceNow(counter->balance() - reward.rewardAmount);
}

void SWQPhraseOfTheDayRewardPopup::Collect() {
  const SWQQOTDPhrase reward = SWQPhraseOfTheDayController::Instance()->GetReward();
  // Where the window goes next is settled here and handed over as the action that follows the
  // gain.
  PlayGain(reward.rewardAmount, reward.rewardType == SWQQOTDPhrase::GEM,
           {this, BonusToCome() ? &SWQPhraseOfTheDayRewardPopup::OnClick_BonusQuestion
                                : &SWQPhraseOfTheDayRewardPopup::OnQOTDFinished});
}

void SWQPhraseOfTheDayRewardPopup::SwitchToBonusQuestionState() {
  OfferBonus(BONUS_QUESTION_DESCRIPTION,
             {this, &SWQPhraseOfTheDayRewardPopup::OnClick_BonusQuestion});
}

void SWQPhraseOfTheDayRewardPopup::OnClick_BonusQuestion() {
  // The progress is not touched: it has been raised already, and SetupLevel reads from it that the
  // bonus terms are due.
  SWQPhraseOfTheDayController::Instance()->StartNextQOTDQuestion();
  Close();
}

void SWQPhraseOfTheDayRewardPopup::OnQOTDFinished() {
  SWQPhraseOfTheDayController::Instance()->Complete();
  Close();
}

// ---- a wrong one ----

void SWQQotdIncorrectPopup::OnStart() {
  // Without a level the label keeps the text it has.
  if (const auto* const level = SWQGameplayController::Instance())
    phrase->SetText(level->currentGame.levelData.phrase);
}

void SWQQotdIncorrectPopup::Complete() {
  SWQPhraseOfTheDayController::Instance()->Complete();
}
