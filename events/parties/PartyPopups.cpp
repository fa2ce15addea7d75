#include "events/parties/PartyPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/parties/GoldenGalaHandler.h"
#include "events/parties/VIPPartyEventHandler.h"
#include "ui/windows/KVQWindow.h"

using Gala = WGGoldenGalaInfoPopup;
using Vip = WGVipPartyEventInfoPopup;

static const auto describedGala = Describe<Gala, Component>("WGGoldenGalaInfoPopup")
                                      .Required("timerText", &Gala::timerText)
                                      .Required("subscriberGroup", &Gala::subscriberGroup)
                                      .Required("nonSubscriberGroup", &Gala::nonSubscriberGroup)
                                      .Required("goldenTicketButton", &Gala::goldenTicketButton)
                                      .Required("chapterAmount", &Gala::chapterAmount)
                                      .Required("videoAmount", &Gala::videoAmount)
                                      .Required("challengeAmount", &Gala::challengeAmount)
                                      .Required("challengeApples", &Gala::challengeApples);
static const auto describedVip = Describe<Vip, Component>("WGVipPartyEventInfoPopup")
                                     .Required("timer", &Vip::timer)
                                     .Required("rewardAmount", &Vip::rewardAmount)
                                     .Required("nonVipGroup", &Vip::nonVipGroup)
                                     .Required("vipGroup", &Vip::vipGroup)
                                     .Required("getVipButton", &Vip::getVipButton);

// ---- the gala ----

void Gala::OnCreated() {
  Get<EventWindow>()->refreshed.Add(this, &Gala::Refresh);
  goldenTicketButton->clicked.Add(this, &Gala::OnGoldenTicketButtonClicked);
}

void Gala::Refresh() {
  GoldenGalaHandler& gala = *GoldenGalaHandler::Instance;
  subscriberGroup->SetActive(gala.IsSubscriptionActive());
  nonSubscriberGroup->SetActive(!gala.IsSubscriptionActive());
  chapterAmount->SetText(Concat("+", gala.chapterCoinReward));
  videoAmount->SetText(Concat("+", gala.adCoinReward));
  challengeAmount->SetText(Concat("+", gala.dailyChallengeCoinReward.back()));
  challengeApples->SetText(Concat("+", gala.dailyChallengeAppleReward.back()));
  timerText->SetText(gala.GetTimeRemaining().Format("hh:mm:ss"));  // a gala lasts one day
}

void Gala::OnGoldenTicketButtonClicked() {
  WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_Golden_Gala_event_popup, {.showNext = true});
  Get<EventWindow>()->StepAside();
}

void Gala::OnDisabled() {
  const Action then = std::exchange(onDisableCallback, nullptr);
  if (Get<KVQWindow>()->closeWindowCalledBeforeDisable) then();
}

// ---- the party ----

void Vip::OnCreated() {
  Get<EventWindow>()->refreshed.Add(this, &Vip::Refresh);
  getVipButton->clicked.Add(this, &Vip::OpenStore);
}

void Vip::Init(bool levelComplete, Action onCloseAction) {
  fromLevelComplete = levelComplete;
  onStoreCloseAction = std::move(onCloseAction);
}

void Vip::Refresh() {
  const VIPPartyEventInfo& party = VIPPartyEventHandler::Instance->GetEventInfo();
  vipGroup->SetActive(party.isVIP);
  nonVipGroup->SetActive(!party.isVIP);
  rewardAmount->SetText(Concat("+", party.reward));
  UpdateTimer();
}

void Vip::UpdateTimer() {
  timer->SetText(VIPPartyEventHandler::Instance->GetEventRemainingTime());
}

void Vip::OpenStore() {
  if (!fromLevelComplete)
    WGStoreController::OpenStore(true);
  else if (auto* const store = MetaGame().ShowPanelryFlyOut<WGStoreProxy>())
    store->Init(false, onStoreCloseAction);
  Get<EventWindow>()->StepAside();
}
