/*
 * Draws the bar of tiers, in a row of the event list and in a popup with two faces. The handler
 * opens the popup and asks for the progress or the reward; both pass through Show, which switches
 * the parts that differ, and then give the button its task, to close or to let the gems fly. The
 * reward is shown by a routine, which starts when the popup is enabled.
 */
#include "games/trivia/events/championship/QZRStarChampionshipEventPopup.h"

#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"

DESCRIBE(QZRStarChampionshipProgressBar, Component) {
  REQUIRED(giftIcons, completedIcons, progressFill);
  FIELDS(amounts);
}
DESCRIBE(EventListItemContentStarChampionship, EventListItemContent) {
  REQUIRED(progressBar);
}
DESCRIBE(QZRStarChampionshipEventPopup, PrizePopup) {
  REQUIRED(popupHolder, rewardGroup, description_top, description_bottom, buttonText, rewardText,
           button, progressBar, gemAnim);
}

void QZRStarChampionshipProgressBar::UpdateProgressBar(float progress, int tier) {
  const auto& tiers = QZRStarChampionshipEventHandler::EventEcon();
  progressFill->SetFill(progress);
  for (int i = 0; i < std::ssize(giftIcons->children()); ++i) {
    // Icon i stands for tiers[i + 1], as the list begins with the tier of 0 stars. With two real
    // tiers and four icons, icons 0 and 1 are used and the others stay without a gift.
    const bool exists = i + 1 < std::ssize(tiers);
    giftIcons->children()[i]->SetActive(exists && tier < i);
    completedIcons->children()[i]->SetActive(tier >= i);
    if (i < std::ssize(amounts))
      amounts[i]->SetText(exists ? Concat("<sprite ui/currencies/gem>", tiers[i + 1].reward) : "");
  }
}

void QZRStarChampionshipEventPopup::Show(const QZRStarChampionshipPopupUIParam& param, bool prize) {
  description_top->SetText(param.descriptionTop);
  description_bottom->object()->SetActive(!prize);
  progressBar->UpdateProgressBar(param.progress, param.tier);
  rewardGroup->SetActive(prize);
  buttonText->SetText(prize ? Localization::Localize("collect_upper", "COLLECT")
                            : Localization::Localize("continue_upper", "CONTINUE"));
}

void QZRStarChampionshipEventPopup::ShowProgressPopup(
    const QZRStarChampionshipProgressUIParam& param) {
  Show(param, false);
  description_bottom->SetText(param.descriptionBottom);
  button->clicked.Set(this, [this] { Close(); });
}

void QZRStarChampionshipEventPopup::ShowRewardPopup(const QZRStarChampionshipRewardUIParam& param) {
  // The param is copied because the action may run after the caller has returned. A popup that is
  // already running has had its enabling, so that is called by hand.
  onEnableAction = Action(this, [this, param] { StartRoutine(ShowReward(param)); });
  if (running()) OnEnabled();
}

// Taken by value, since the routine may still wait out the delay when the caller's object is gone.
Routine QZRStarChampionshipEventPopup::ShowReward(QZRStarChampionshipRewardUIParam param) {
  if (param.delay > 0) {
    popupHolder->SetActive(false);
    co_await Seconds(param.delay);
    popupHolder->SetActive(true);
  }
  Show(param, true);
  ShowPrizeFace(true);
  rewardText->SetText(ToText(param.reward));
  const int gems = param.reward;
  button->clicked.Set(this, [this, gems] { CollectReward(gems); });
}

void QZRStarChampionshipEventPopup::CollectReward(int reward) {
  // PayTier has paid these gems before the popup opens, so the amount serves the animation.
  FlyPrize(*button, *gemAnim, reward);
}
