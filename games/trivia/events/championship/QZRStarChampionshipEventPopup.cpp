#include "games/trivia/events/championship/QZRStarChampionshipEventPopup.h"

#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"

using This = QZRStarChampionshipEventPopup;
using Bar = QZRStarChampionshipProgressBar;
using Content = EventListItemContentStarChampionship;

static const auto describedBar = Describe<Bar, Component>("QZRStarChampionshipProgressBar")
                                     .Required("giftIcons", &Bar::giftIcons)
                                     .Required("completedIcons", &Bar::completedIcons)
                                     .Required("progressFill", &Bar::progressFill)
                                     .Field("amounts", &Bar::amounts);
static const auto describedRow =
    Describe<Content, EventListItemContent>("EventListItemContentStarChampionship")
        .Required("progressBar", &Content::progressBar);
static const auto described = Describe<This, PrizePopup>("QZRStarChampionshipEventPopup")
                                  .Required("popupHolder", &This::popupHolder)
                                  .Required("rewardGroup", &This::rewardGroup)
                                  .Required("description_top", &This::description_top)
                                  .Required("description_bottom", &This::description_bottom)
                                  .Required("buttonText", &This::buttonText)
                                  .Required("rewardText", &This::rewardText)
                                  .Required("button", &This::button)
                                  .Required("progressBar", &This::progressBar)
                                  .Required("gemAnim", &This::gemAnim);

void Bar::UpdateProgressBar(float progress, int tier) {
  const auto& tiers = QZRStarChampionshipEventHandler::EventEcon();
  progressFill->SetFill(progress);
  for (int i = 0; i < std::ssize(giftIcons->children()); ++i) {
    const bool exists = i + 1 < std::ssize(tiers);
    giftIcons->children()[i]->SetActive(exists && tier < i);
    completedIcons->children()[i]->SetActive(tier >= i);
    if (i < std::ssize(amounts))
      amounts[i]->SetText(exists ? Concat("<sprite ui/currencies/gem>", tiers[i + 1].reward) : "");
  }
}

void This::Show(const QZRStarChampionshipPopupUIParam& param, bool prize) {
  description_top->SetText(param.descriptionTop);
  description_bottom->object()->SetActive(!prize);
  progressBar->UpdateProgressBar(param.progress, param.tier);
  rewardGroup->SetActive(prize);
  buttonText->SetText(prize ? Localization::Localize("collect_upper", "COLLECT")
                            : Localization::Localize("continue_upper", "CONTINUE"));
}

void This::ShowProgressPopup(const QZRStarChampionshipProgressUIParam& param) {
  Show(param, false);
  description_bottom->SetText(param.descriptionBottom);
  button->clicked.Set(this, [this] { Close(); });
}

void This::ShowRewardPopup(const QZRStarChampionshipRewardUIParam& param) {
  onEnableAction = Action(this, [this, param] { StartRoutine(ShowReward(param)); });
  if (running()) OnEnabled();
}

Routine This::ShowReward(QZRStarChampionshipRewardUIParam param) {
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

void This::CollectReward(int reward) {
  FlyPrize(*button, *gemAnim, reward);
}
