/*
 * Runs the ticket window, which either hands out the day's gems, offers the silver ticket or shows
 * a holder that a ticket is active. Init picks one of these from the state of the subscriptions.
 * The base class fills the common parts first and the overrides here then change texts and
 * visibility. subPackage is shared throughout: it names the ticket that is being shown or
 * collected, so it must be set before the base methods run.
 */
#include "games/trivia/store/QZRSubscriptionPopup.h"

#include "common/Localization.h"
#include "economy/counters/GemCounter.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

using enum SubScriptionType;
DESCRIBE(QZRSubscriptionPopup, WGSubscriptionPopup) {
  REQUIRED(silverTicketButtonHeader, silverTicketCostText, silverTicketButtonGround,
           collectGemCollector);
}

// Dereferences the instance without a check, so the manager must exist before this window opens.
static WGSubscriptionManager& Tickets() {
  return *WGSubscriptionManager::Instance();
}

// Golden is set as the default first, and it remains when nothing can be collected.
void QZRSubscriptionPopup::Init() {
  subPackage = GOLDEN_TICKET;
  promoObject = goldenTicketPromoObject;
  // Golden is tried before silver, so a player with both due collects the golden one on this
  // opening. A ticket counts only if it is held and its gems are due.
  for (const SubScriptionType kind : {GOLDEN_TICKET, SILVER_TICKET}) {
    if (!Tickets().hasSubscription(kind) || !Tickets().canCollectSubscription(kind)) continue;
    subPackage = kind;
    return InitCollectPopup();
  }
  Tickets().hasAnySubscription() ? InitStatusPopup() : InitPromoPopup();
}

void QZRSubscriptionPopup::InitStatusPopup() {
  // InitInfoPopup may have left subPackage at silver, so it is set again before the offer is
  // drawn.
  subPackage = GOLDEN_TICKET;
  InitPromoPopup();
}

// ---- the offer ----

void QZRSubscriptionPopup::InitPromoPopup() {
  // Must come first, since the lines below overwrite or hide parts of the common offer.
  WGSubscriptionPopup::InitPromoPopup();
  goldenTicketPromoDailyCoins->SetText(Format(
      Localization::Localize("qzr_vip_gems_every_day", "{0} Gems Every Day"), DailyAmount()));
  // Only who still holds a golden ticket earns more stars.
  goldenTicketPromoAppleMulti->object()->parent()->SetActive(
      Tickets().hasSubscription(GOLDEN_TICKET));
  goldenTicketValueTagObject->SetActive(false);
  // The golden purchase button is hidden, which leaves the silver one as the way to buy.
  goldenTicketPromoPurchaseButton->object()->SetActive(false);
  silverTicketPromoPurchaseCostText->object()->SetActive(false);
  // The purchase names SILVER_TICKET outright because subPackage may hold golden here.
  silverTicketPromoPurchaseButton->OnConnectionClick.Set(
      this, [this](bool connected) { tryClickPurchase(connected, SILVER_TICKET); });
  // Either kind of ticket counts as active, so a golden holder is not offered silver on top.
  Tickets().hasAnySubscription() ? ShowActive() : ShowSilverTerms();
}

// The offer's layout doubles as the status: the price label says "Active", and the button is
// greyed and takes no clicks.
void QZRSubscriptionPopup::ShowActive() {
  goldenTicketTrialDescsObject->SetActive(false);
  silverTicketButtonHeader->object()->SetActive(false);
  silverTicketPromoPurchaseButton->SetInteractable(false);
  silverTicketCostText->object()->SetActive(true);
  silverTicketCostText->SetText(Localization::Localize("qzr_vip_active", "Active"));
  silverTicketButtonGround->SetSprite("ui/buttons/wide-disabled");
  silverTicketCostText->SetTint({0.25f, 0.3f, 0.35f, 1});
}

// With a free trial the button carries the header and the trial lines appear; without one it
// carries the weekly price. The two labels are switched as opposites so that they never show
// together.
void QZRSubscriptionPopup::ShowSilverTerms() {
  const bool trial = WGSubscriptionManager::WillGetFreeTrial_Silver();
  const std::string cost = Tickets().GetPromoCostForPackage(SILVER_TICKET);
  goldenTicketTrialDescsObject->SetActive(trial);
  silverTicketButtonHeader->object()->SetActive(trial);
  silverTicketCostText->object()->SetActive(!trial);
  silverTicketCostText->SetText(
      Format(Localization::Localize("qzr_vip_x_per_week", "{0} / week"), cost));
  // The number of days comes from the silver ticket, the one on sale. The whole line is put in
  // capitals after formatting, so translations need not be.
  goldenTicketPromoTrialText1->SetText(
      ToUpper(Format(Localization::Localize("ticket_promo_popup1", "Start your {0} day free trial"),
                     Tickets().freeTrialDaysCount(SILVER_TICKET))));
  goldenTicketPromoTrialText2->SetText(
      Format(Localization::Localize("ticket_promo_popup2", "Then {0} per week"), cost));
}

// ---- the day's gems ----

void QZRSubscriptionPopup::CollectAttemptResult(bool result, collectResultStatus status) {
  // A failure is left to the base class, and the handler stays registered.
  if (!result) return WGSubscriptionPopup::CollectAttemptResult(false, status);
  // The handler is removed before the animation, so a further result does not start a second gain.
  Tickets().onCollectAttemptResult.Remove(this);
  // The window closes from the animation's callback, not at once. The amount depends on subPackage
  // still being the ticket that Init chose.
  collectGemCollector->PlayGain(Tickets().promoDailyCoinsAmount(subPackage),
                                {this, [this] { ClosePopup(); }}, coinCollectAmountText->object());
}

void QZRSubscriptionPopup::InitInfoPopup() {
  // It is reached from the offer, which is that of the silver ticket for all but golden holders.
  const bool golden = Tickets().hasSubscription(GOLDEN_TICKET);
  // Set before the base call, which then works with the right ticket; the lines written after it
  // would otherwise be overwritten.
  subPackage = golden ? GOLDEN_TICKET : SILVER_TICKET;
  WGSubscriptionPopup::InitInfoPopup();
  // Indexes 1 and 2 are the second and third lines, so infoLines needs at least three entries.
  infoLines[1]->SetText(
      golden ? Format(Localization::Localize("qzr_golden_ticket_info_2",
                                             "While you have a Golden Ticket, you earn double {0} "
                                             "and collect free gems every day"),
                      WhatItDoubles())
             : Localization::Localize("qzr_silver_ticket_info_2",
                                      "While you have a Silver Ticket, you're awarded a number of "
                                      "free gems every day"));
  infoLines[2]->SetText(Localization::Localize(
      "qzr_ticket_info_3", "If you miss a day of free gems, unfortunately they go away"));
}
