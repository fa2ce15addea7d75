#include "games/trivia/events/masters/TriviaMastersPopups.h"

#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/masters/TriviaMastersEventHandler.h"

using Info = QZRTriviaMastersEventPopup;
using Prize = QZRTriviaMastersEventRewardPopup;
using L = Localization;

static const auto describedInfo = Describe<Info, PrizePopup>("QZRTriviaMastersEventPopup")
                                      .Required("continueButton", &Info::continueButton)
                                      .Required("progressText", &Info::progressText)
                                      .Required("progressBar", &Info::progressBar)
                                      .Required("rewardText", &Info::rewardText)
                                      .Required("rewardIcon", &Info::rewardIcon)
                                      .Required("coinSp", &Info::coinSp)
                                      .Required("gemSp", &Info::gemSp);
static const auto describedPrize = Describe<Prize, PrizePopup>("QZRTriviaMastersEventRewardPopup")
                                       .Required("collectButton", &Prize::collectButton)
                                       .Required("description", &Prize::description)
                                       .Required("rewardText", &Prize::rewardText)
                                       .Required("progressText", &Prize::progressText)
                                       .Required("rewardIcon", &Prize::rewardIcon)
                                       .Required("coinSp", &Prize::coinSp)
                                       .Required("gemSp", &Prize::gemSp)
                                       .Required("coinAnim", &Prize::coinAnim)
                                       .Required("gemAnim", &Prize::gemAnim);

void Info::SetupUI(std::string_view text, float progressValue) {
  const QZRReward reward = TriviaMastersEventHandler::EventEcon().reward;
  continueButton->clicked.Set(this, [this] { Close(); });
  progressText->SetText(text);
  progressBar->SetFill(progressValue);
  rewardText->SetText(ToText(reward.rewardAmount));
  rewardIcon->SetSprite(reward.rewardType == QZRReward::GEM ? gemSp : coinSp);
}

void Prize::SetupUI(int tokens, const QZRReward& reward) {
  collectButton->clicked.Set(this, [this, reward] { CollectReward(reward); });
  rewardIcon->SetSprite(reward.rewardType == QZRReward::GEM ? gemSp : coinSp);
  description->SetText(Concat(
      Format(L::Localize("trivia_masters_reward", "Congratulations, you've earned {0} tokens!"),
             tokens),
      "\n", L::Localize("collect_your_reward_exc", "Collect your reward!")));
  rewardText->SetText(ToText(reward.rewardAmount));
  progressText->SetText(Format("{0}/{1}", tokens, tokens));
}

void Prize::CollectReward(const QZRReward& reward) {
  FlyPrize(*collectButton, reward.rewardType == QZRReward::GEM ? *gemAnim : *coinAnim,
           reward.rewardAmount);
}
