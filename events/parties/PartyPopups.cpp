/*
 * Fills the two party windows and leads their buttons to a purchase. Each window draws itself anew
 * whenever its KVQWindow signals a refresh, reading the amounts and the membership from its
 * event's handler, so that handler must exist while the window can refresh. The buttons open the
 * subscription offer or the store and then make their own window step aside.
 */
#include "events/parties/PartyPopups.h"

#include "app/Features.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/parties/GoldenGalaHandler.h"
#include "events/parties/VIPPartyEventHandler.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGGoldenGalaInfoPopup, EventPopup) {
  REQUIRED(timerText, subscriberGroup, nonSubscriberGroup, goldenTicketButton, chapterAmount,
           videoAmount, challengePerk, challengeAmount, challengeApples);
}
DESCRIBE(WGVipPartyEventInfoPopup, EventPopup) {
  REQUIRED(timer, rewardAmount, nonVipGroup, vipGroup, getVipButton);
}

// ---- the gala ----

void WGGoldenGalaInfoPopup::OnCreated() {
  window().refreshed.Add(this, &WGGoldenGalaInfoPopup::Refresh);
  goldenTicketButton->clicked.Add(this, &WGGoldenGalaInfoPopup::OnGoldenTicketButtonClicked);
}

void WGGoldenGalaInfoPopup::Refresh() {
  GoldenGalaHandler& gala = *GoldenGalaHandler::Instance;
  subscriberGroup->SetActive(gala.IsSubscriptionActive());
  nonSubscriberGroup->SetActive(!gala.IsSubscriptionActive());
  chapterAmount->SetText(Concat("+", gala.chapterCoinReward));
  videoAmount->SetText(Concat("+", gala.adCoinReward));
  // The challenge perk is hidden where the daily challenge has no opening level for the player.
  challengePerk->SetActive(Features::OpensAt("dailyChallenge").has_value());
  // The last entry is the one for three stars, so the window names the highest step of the list:
  // +50 coins and +20 apples with the default amounts.
  challengeAmount->SetText(Concat("+", gala.dailyChallengeCoinReward.back()));
  challengeApples->SetText(Concat("+", gala.dailyChallengeAppleReward.back()));
  timerText->SetText(gala.GetTimeRemaining().Format("hh:mm:ss"));  // a gala lasts one day
}

void WGGoldenGalaInfoPopup::OnGoldenTicketButtonClicked() {
  WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_Golden_Gala_event_popup, {.showNext = true});
  window().StepAside();
}

void WGGoldenGalaInfoPopup::OnDisabled() {
  // Taken out of the member before it is run, so a second disabling, even one caused by the action
  // itself, cannot run it again. If the window was disabled without being closed, the action is
  // dropped.
  const Action then = std::exchange(onDisableCallback, nullptr);
  if (KVQWindow::WasClosed(this)) then();
}

// ---- the party ----

void WGVipPartyEventInfoPopup::OnCreated() {
  window().refreshed.Add(this, &WGVipPartyEventInfoPopup::Refresh);
  getVipButton->clicked.Add(this, &WGVipPartyEventInfoPopup::OpenStore);
}

// Without this call, as from the lobby, the store opens as a full window and has no action to run
// on closing.
void WGVipPartyEventInfoPopup::Init(bool levelComplete, Action onCloseAction) {
  fromLevelComplete = levelComplete;
  onStoreCloseAction = std::move(onCloseAction);
}

void WGVipPartyEventInfoPopup::Refresh() {
  const VIPPartyEventInfo& party = VIPPartyEventHandler::Instance->GetEventInfo();
  vipGroup->SetActive(party.isVIP);
  nonVipGroup->SetActive(!party.isVIP);
  rewardAmount->SetText(Concat("+", party.reward));
  UpdateTimer();
}

void WGVipPartyEventInfoPopup::UpdateTimer() {
  timer->SetText(VIPPartyEventHandler::Instance->GetEventRemainingTime());
}

void WGVipPartyEventInfoPopup::OpenStore() {
  // The action is copied and not moved, so it is still there if the player comes back and opens
  // the store again.
  WGStoreProxy::Open(PurchasePoint::current,
                     {.asFlyout = fromLevelComplete, .onClose = onStoreCloseAction});
  window().StepAside();
}
