/*
 * Runs the ticket window, one view at a time: the offer, the daily reward, the countdown to the
 * next, or the info page. Init chooses among the first three from forcePromo and what
 * WGSubscriptionManager says; a cancelled or finished purchase, a dismissed purchase message and
 * the end of a wait lead back to it. ShowView makes the switch and stops the routine in lookout_,
 * so a view that waits for something starts its routine after ShowView. Buying and collecting go
 * out through the manager, and the results come back as its events.
 */
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "device/apps/SharePlugin.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/purchases/PurchaseResult.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

using enum SubScriptionType;

DESCRIBE(WGSubscriptionPopup, Popup) {
  REQUIRED(localMessagePopup, goldenTicketPromoObject, goldenTicketValueTagObject,
           goldenTicketTrialDescsObject, goldenTicketPromoPurchaseCostText,
           goldenTicketPromoTrialText1, goldenTicketPromoTrialText2, goldenTicketSecondaryDescText,
           goldenTicketPromoDailyCoins, goldenTicketPromoAppleMulti, goldenTicketPromoValueText,
           goldenTicketPromoPurchaseButton, goldenTicketPromoCloseButton, goldenTicketPrivacyPolicy,
           goldenTicketTermsOfUse, silverTicketPromoObject, silverTicketValueTagObject,
           silverTicketTrialDescsObject, appleRewardGroup, bonusGrid,
           silverTicketPromoPurchaseCostText, silverTicketPromoTrialText1,
           silverTicketPromoTrialText2, silverTicketSecondaryDescText, silverTicketPromoDailyCoins,
           silverTicketPromoAppleMulti, silverTicketPromoValueText, promoDescText,
           silverTicketPromoPurchaseButton, collectObject, coinCollectAmountText, collectButton,
           collectImage, statusObject, statusText, statusCoinTimer, statusInfoButton, statusImage,
           infoObject, infoCloseButton, infoLines, infoImage);
  FIELDS(goldenTicket, silverTicket, silverTicketPromoCloseButton, silverTicketPrivacyPolicy,
         silverTicketTermsOfUse, collectCoinCollector);
  FUNCTIONS(ClosePopup);
}

static WGSubscriptionManager& Tickets() {
  return *WGSubscriptionManager::Instance();
}

// ---- coming and going ----

WGSubscriptionPopup* WGSubscriptionPopup::Offer(TrackerPurchasePoints point,
                                                const TicketVisit& visit) {
  // Set before the window is shown, since TryPurchase reads it when the player buys.
  WGSubscriptionManager::subEntryPoint = point;
  return Show(visit);
}

WGSubscriptionPopup* WGSubscriptionPopup::Show(const TicketVisit& visit) {
  auto* const popup = MetaGame().ShowPanelryMonolith<WGSubscriptionPopup>(visit.showNext);
  // No window means that visit.onClose is never stored, and so never run.
  if (!popup) return nullptr;
  popup->subPackage = visit.ticket;
  popup->onCloseAction = visit.onClose;
  return popup;
}

void WGSubscriptionPopup::OnCreated() {
  const auto onClick = [this](Button* button, void (WGSubscriptionPopup::*action)()) {
    // Some of these buttons are optional, such as the silver close button, and a missing one is
    // passed over.
    if (button) button->clicked.Add(this, action);
  };
  onClick(goldenTicketPromoCloseButton, &WGSubscriptionPopup::ClosePopup);
  onClick(silverTicketPromoCloseButton, &WGSubscriptionPopup::ClosePopup);
  onClick(goldenTicketPrivacyPolicy, &WGSubscriptionPopup::ClickPrivacyPolicy);
  onClick(silverTicketPrivacyPolicy, &WGSubscriptionPopup::ClickPrivacyPolicy);
  onClick(goldenTicketTermsOfUse, &WGSubscriptionPopup::ClickTermsOfUse);
  onClick(silverTicketTermsOfUse, &WGSubscriptionPopup::ClickTermsOfUse);
  onClick(statusInfoButton, &WGSubscriptionPopup::InitInfoPopup);
  onClick(infoCloseButton, &WGSubscriptionPopup::CloseInfo);
  collectButton->OnConnectionClick.Add(this, &WGSubscriptionPopup::DoCollect);
}

// May run many times while the window is open. A ticket not held, or forcePromo, leads to the
// offer, a ticket that is due to the collect view, and one already collected today to the
// countdown.
void WGSubscriptionPopup::Init() {
  if (!MetaGame().supportsSilverTicketDisplay()) subPackage = GOLDEN_TICKET;
  promoObject = golden() ? goldenTicketPromoObject : silverTicketPromoObject;
  for (Image* const image : {infoImage.get(), statusImage.get(), collectImage.get()})
    image->SetSprite(golden() ? goldenTicket : silverTicket);
  if (forcePromo || !Tickets().hasSubscription(subPackage)) return InitPromoPopup();
  if (Tickets().canCollectSubscription(subPackage)) return InitCollectPopup();
  InitStatusPopup();
}

void WGSubscriptionPopup::ShowView(SceneObject* view) {
  // Without this an old countdown or wait would call Init later and replace the new view, or a
  // message, under the player's eyes.
  StopRoutine(lookout_);
  localMessagePopup->object()->SetActive(false);
  // A null view hides all five, which makes room for a message or the store's purchase.
  ShowOnly(view, {goldenTicketPromoObject, silverTicketPromoObject, collectObject, statusObject,
                  infoObject});
  // The first comes in with the window.
  if (view && shown_) Tween::Scale(view, 1, 0.25f).From(0.85f).SetEase(Ease::kOutBack);
  shown_ = true;
}

// Here and not in ClosePopup, which the back key goes round.
void WGSubscriptionPopup::OnDisabled() {
  // Taken out before it runs, so it cannot run twice, even if the action opens this window again.
  // It runs only when the window was really closed, not when it was merely switched off.
  const Action then = std::exchange(onCloseAction, {});
  if (KVQWindow::WasClosed(this)) then();
}

std::string WGSubscriptionPopup::WhatItDoubles() {
  if (GoldenHooks::Get().ticketCounts.answered()) return GoldenHooks::Get().ticketCounts();
  return Localization::Localize("ticket_doubles", MetaGame().GetGoldenAppleNameForGame());
}

std::string WGSubscriptionPopup::DailyAmount() const {
  return AmountText(Tickets().promoDailyCoinsAmount(subPackage));
}

// ---- the offer ----

void WGSubscriptionPopup::InitPromoPopup() {
  for (PanelryNetworkedButton* const buy :
       {goldenTicketPromoPurchaseButton.get(), silverTicketPromoPurchaseButton.get()})
    buy->OnConnectionClick.Set(this, [this](bool connected) { tryClickPurchase(connected); });
  ShowView(promoObject);
  // tryClickPurchase switched both buttons off, and a cancelled or failed purchase comes back here
  // through Init.
  AllowBuying(true);
  ShowBenefits();
  ShowTerms();
  Layout::Now(bonusGrid);
  // Holds for one showing only: the next Init goes by the tickets again.
  forcePromo = false;
  lookout_ = StartRoutine(AwaitChange());
}

// A ticket may be renewed, or its purchase confirmed, long after this has opened.
Routine WGSubscriptionPopup::AwaitChange() {
  const auto held = [] {
    return std::pair(Tickets().hasSubscription(GOLDEN_TICKET),
                     Tickets().hasSubscription(SILVER_TICKET));
  };
  // Both tickets are compared with how they stood when the wait began, so gaining or losing either
  // ends it: (false, false) to (false, true) is enough.
  co_await While([held, before = held()] { return held() == before; });
  Init();
}

void WGSubscriptionPopup::ShowBenefits() {
  if (golden()) {
    goldenTicketPromoValueText->SetText("$50");
    goldenTicketPromoDailyCoins->SetText(
        Format(Localization::Localize("x_coins_every_day", "{0} Coins Every Day"), DailyAmount()));
    const std::string format =
        GoldenHooks::Get().ticketCounts.answered()
            ? Localization::Localize("x_percent_more", "{0}% more {1}")
            : Localization::Localize("x_percent_more_golden_apples", "{0}% More #currency");
    // pointXMoreMultiplier is already in percent: a multiplier of 2 gives "100% more".
    goldenTicketPromoAppleMulti->SetText(
        Format(format, Tickets().pointXMoreMultiplier(), WhatItDoubles()));
    return;
  }
  appleRewardGroup->SetActive(false);
  silverTicketPromoValueText->SetText("$13");
  promoDescText->SetText(
      Format(Localization::Localize("silver_ticket_promo_popup_text",
                                    "With the Silver Ticket, get {0} free coins every day and "
                                    "remove Ads from the game. Automatically renews each week "
                                    "for {1}"),
             DailyAmount(), Tickets().GetPromoCostForPackage(SILVER_TICKET)));
  silverTicketPromoDailyCoins->SetText(
      Format(Localization::Localize("golden_ticket_benefits_1", "{0} Daily Coins"), DailyAmount()));
  silverTicketPromoAppleMulti->SetText(
      Format(Localization::Localize("x_all_upper", "{0}X ALL"), Tickets().pointMultiplier()));
}

void WGSubscriptionPopup::ShowTerms() {
  // The trial is judged for both kinds together, so a golden ticket bought earlier takes it from
  // silver too. It decides the button's text, and the value tag gives way to the trial's
  // description.
  const bool trial = WGSubscriptionManager::WillGetFreeTrial();
  const std::string cost = Tickets().GetPromoCostForPackage(subPackage);
  const std::string start =
      Format(Localization::Localize("ticket_promo_popup1", "Start your {0} day free trial"),
             Tickets().freeTrialDaysCount(subPackage));
  goldenTicketTrialDescsObject->SetActive(trial);
  silverTicketTrialDescsObject->SetActive(trial);
  (golden() ? goldenTicketValueTagObject : silverTicketValueTagObject)->SetActive(!trial);
  (golden() ? goldenTicketPromoPurchaseCostText : silverTicketPromoPurchaseCostText)
      ->SetText(trial ? Localization::Localize("free_trial_upper", "SUBSCRIBE NOW")
                      : Format("{0} / {1}", cost, Localization::Localize("week_upper", "WEEK")));
  (golden() ? goldenTicketPromoTrialText1 : silverTicketPromoTrialText1)
      ->SetText(golden() ? ToUpper(start) : start);
  (golden() ? goldenTicketPromoTrialText2 : silverTicketPromoTrialText2)
      ->SetText(Format(Localization::Localize("ticket_promo_popup2", "Then {0} per week"), cost));

  const std::string smallPrint = Format(
      Localization::Localize("golden_ticket_subscribe_info",
                             "You may cancel anytime through your cell phone account settings, at "
                             "least 24 hours before the end of your current period, and your "
                             "benefits continue through the end of your subscription period. "
                             "Payments will be charged to your {0} account"),
      Localization::Localize("googlePlayStore", "Google Play"));
  goldenTicketSecondaryDescText->SetText(smallPrint);
  silverTicketSecondaryDescText->SetText(smallPrint);
}

void WGSubscriptionPopup::ClickPrivacyPolicy() {
  SharePlugin::OpenURL(App::Configuration()->gameConfig->privacyPolicyUrl);
}

void WGSubscriptionPopup::ClickTermsOfUse() {
  SharePlugin::OpenURL(App::Configuration()->gameConfig->termsOfServiceURL);
}

// ---- buying ----

void WGSubscriptionPopup::AllowBuying(bool allowed) {
  goldenTicketPromoPurchaseButton->SetInteractable(allowed);
  silverTicketPromoPurchaseButton->SetInteractable(allowed);
}

void WGSubscriptionPopup::tryClickPurchase(bool connected, SubScriptionType ticket) {
  if (!connected) return ShowInternetRequired(true);
  AllowBuying(false);
  // Hides the offer and also stops AwaitChange, so that a ticket that becomes active during the
  // purchase does not call Init before the result is in.
  ShowView(nullptr);
  // Attached before TryPurchase, so that a result given at once is not missed.
  Tickets().purchaseResult.AddOnce(this, &WGSubscriptionPopup::OnPurchaseAttemptResult);
  Tickets().TryPurchase(ticket, this);
}

void WGSubscriptionPopup::OnPurchaseAttemptResult(const PurchaseResult& result) {
  Tickets().purchaseResult.Remove(this);
  if (result.outcome == PurchaseResult::kCancelled) return Init();
  if (!result.bought()) return ShowPurchaseFailed(result.title(), result.message());
  ServerHandler::Instance()->RequestDataFlush();
  PlaySound("Purchased");
  // With the ticket active this leads on to the reward. If it is not counted as active yet, the
  // offer comes back and AwaitChange moves on once it is.
  Init();
}

// ---- messages, in place of the views ----

WGMessagePopup& WGSubscriptionPopup::ShowMessage() {
  // ShowView switches the message popup off, so it must come before the line that switches it on.
  ShowView(nullptr);
  localMessagePopup->object()->SetActive(true);
  return *localMessagePopup;
}

void WGSubscriptionPopup::ShowPurchaseFailed(std::string_view title, std::string_view message) {
  WGMessagePopup::TellIn(&ShowMessage(), title, message, {this, &WGSubscriptionPopup::Init});
}

// After a try to buy, the player returns to the views; after a try to collect, the window closes.
void WGSubscriptionPopup::ShowInternetRequired(bool shouldReturn) {
  WGMessagePopup::TellOfflineIn(
      &ShowMessage(),
      {this, shouldReturn ? &WGSubscriptionPopup::Init : &WGSubscriptionPopup::ClosePopup});
}

// ---- the day's reward ----

void WGSubscriptionPopup::InitCollectPopup() {
  coinCollectAmountText->SetText(DailyAmount());
  // DoCollect switches it off so that a second tap asks nothing; each entry to this view switches
  // it on again.
  collectButton->SetInteractable(true);
  ShowView(collectObject);
}

void WGSubscriptionPopup::DoCollect(bool connected) {
  // Offline the manager is not asked at all, and the player sees the same message as when the
  // server gives no answer.
  if (!connected) return CollectAttemptResult(false, collectResultStatus::no_response);
  collectButton->SetInteractable(false);
  // UITryCollect can raise the result before it returns, for local_not_ready, so the listener has
  // to be there first.
  Tickets().onCollectAttemptResult.AddOnce(this, &WGSubscriptionPopup::CollectAttemptResult);
  Tickets().UITryCollect(subPackage);
}

void WGSubscriptionPopup::CollectAttemptResult(bool result, collectResultStatus status) {
  Tickets().onCollectAttemptResult.Remove(this);
  if (status == collectResultStatus::no_response) return ShowInternetRequired(false);
  // Other failures close the window without a message; so does a success in a window that has no
  // coin animation.
  if (!result || !collectCoinCollector) return ClosePopup();
  // The manager dealt with the reward before it raised the event, so this only shows the gain, by
  // the same promoDailyCoinsAmount that GiveDailyReward uses. The window closes after the
  // animation.
  collectCoinCollector->PlayGain(Tickets().promoDailyCoinsAmount(subPackage),
                                 {this, &WGSubscriptionPopup::ClosePopup});
}

// ---- the wait for the next ----

void WGSubscriptionPopup::InitStatusPopup() {
  const std::string text =
      golden() ? Localization::Localize("golden_ticket_status_popup_text",
                                        "Your next {0} free daily coins are coming soon! Don't "
                                        "forget you are earning double {1}")
               : Localization::Localize("silver_ticket_status_popup_text",
                                        "Your next {0} free daily coins are coming soon!");
  statusText->SetText(Format(text, DailyAmount(), WhatItDoubles()));
  ShowView(statusObject);
  lookout_ = StartRoutine(CountDown());
}

// Until the day changes, or the ticket runs out.
Routine WGSubscriptionPopup::CountDown() {
  do {
    // Both times are by the device's clock, so its error cancels out: with the server at 22:30,
    // 1:30 is shown whatever the device says. hasSubscription is checked before each further
    // round, as getNextCollectTime logs an error without an active ticket.
    const TimeSpan left = Tickets().getNextCollectTime(subPackage) - DateTimeCheat::UtcNow();
    statusCoinTimer->SetText(GenericStringExtentions::ToString(left));
    co_await Seconds(1);
  } while (Tickets().hasSubscription(subPackage) && !Tickets().canCollectSubscription(subPackage));
  // Midnight by the server leads to the collect view, and a ticket that has run out leads to the
  // offer.
  Init();
}

// ---- how it works ----

void WGSubscriptionPopup::InitInfoPopup() {
  const std::string lines[] = {
      golden()
          ? Localization::Localize("golden_ticket_info_1",
                                   "Golden Ticket is a weekly, automatically renewing subscription")
          : Localization::Localize(
                "silver_ticket_info_1",
                "Silver Ticket is a weekly, automatically renewing subscription"),
      golden() ? Format(Localization::Localize("golden_ticket_info_2",
                                               "While you have a Golden Ticket, you earn double "
                                               "{0} and collect free coins every day"),
                        WhatItDoubles())
               : Localization::Localize("silver_ticket_info_2",
                                        "While you have a Silver Ticket, you're awarded a number "
                                        "of free coins every day"),
      Localization::Localize("golden_ticket_info_3",
                             "If you miss a day of free coins, unfortunately they go away"),
      Localization::Localize("golden_ticket_info_4",
                             "You may cancel anytime through your cell phone account settings, and "
                             "your benefits continue through the end of your subscription period")};
  // The shorter of the two lists decides: three labels take the first three lines, and a fifth
  // label would keep its text.
  for (size_t i = 0; i < std::min(infoLines.size(), std::size(lines)); ++i)
    infoLines[i]->SetText(lines[i]);
  // Also stops the countdown, so the page stays open at midnight; CloseInfo then lets Init find
  // the right view.
  ShowView(infoObject);
}

// The day may have changed meanwhile.
void WGSubscriptionPopup::CloseInfo() {
  Init();
}
