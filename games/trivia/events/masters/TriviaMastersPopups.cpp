/*
 * Fills the two windows of the event. The first reads the reward from the current economy, while
 * the second shows the tokens and reward handed to it, because the count has already begun again
 * by then. Both treat a reward that isn't gems as coins.
 */
#include "games/trivia/events/masters/TriviaMastersPopups.h"

#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/masters/TriviaMastersEventHandler.h"

DESCRIBE(QZRTriviaMastersEventPopup, PrizePopup) {
  REQUIRED(continueButton, progressText, progressBar, rewardText, rewardIcon, coinSp, gemSp);
}
DESCRIBE(QZRTriviaMastersEventRewardPopup, PrizePopup) {
  REQUIRED(collectButton, description, rewardText, progressText, rewardIcon, coinSp, gemSp,
           coinAnim, gemAnim);
}

void QZRTriviaMastersEventPopup::SetupUI(std::string_view text, float progressValue) {
  const QZRReward reward = TriviaMastersEventHandler::EventEcon().reward;
  continueButton->clicked.Set(this, [this] { Close(); });
  progressText->SetText(text);
  progressBar->SetFill(progressValue);
  rewardText->SetText(ToText(reward.rewardAmount));
  rewardIcon->SetSprite(reward.rewardType == QZRReward::GEM ? gemSp : coinSp);
}

void QZRTriviaMastersEventRewardPopup::SetupUI(int tokens, const QZRReward& reward) {
  // The reward is captured by value: the reference may no longer be valid when the button is
  // pressed.
  collectButton->clicked.Set(this, [this, reward] { CollectReward(reward); });
  rewardIcon->SetSprite(reward.rewardType == QZRReward::GEM ? gemSp : coinSp);
  description->SetText(
      Concat(Format(Localization::Localize("trivia_masters_reward",
                                           "Congratulations, you've earned {0} tokens!"),
                    tokens),
             "\n", Localization::Localize("collect_your_reward_exc", "Collect your reward!")));
  rewardText->SetText(ToText(reward.rewardAmount));
  // Shows a full count, such as 5/5, from the requirement that was met.
  progressText->SetText(Format("{0}/{1}", tokens, tokens));
}

// CheckEventGoal has already given the prize, so this only chooses the counter that goes with its
// currency and the amount that flies.
void QZRTriviaMastersEventRewardPopup::CollectReward(const QZRReward& reward) {
  FlyPrize(*collectButton, reward.rewardType == QZRReward::GEM ? *gemAnim : *coinAnim,
           reward.rewardAmount);
}
