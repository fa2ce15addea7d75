/*
 * Shows a ticket's daily coins and point bonus as an item of the store, and passes the tap on to
 * its WGSubscriptionButton, which opens the window. Its texts are set at each enabling, while the
 * store's refresh event decides whether it stays. It keeps no state of its own about the ticket
 * and asks WGSubscriptionManager each time.
 */
#include "economy/subscriptions/screens/GoldenTicketStoreItem.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/store/GameStoreUI.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "economy/subscriptions/screens/WGSubscriptionButton.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(GoldenTicketStoreItem, WGStoreItem) {
  REQUIRED(coinsPerDayText, itemButton, subButtonComponent);
  FIELDS(subPackage, applesText);
}

// Without the base's, which would take a tap for the purchase of a pack.
void GoldenTicketStoreItem::OnCreated() {
  GameStoreUI::OnRefreshDisplay.Add(this, &GoldenTicketStoreItem::OnStoreRefreshDisplay);
}

void GoldenTicketStoreItem::OnEnabled() {
  itemButton->OnConnectionClick.Set(this, &GoldenTicketStoreItem::ClickSubButton);
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return;
  coinsPerDayText->SetText(Format(Localization::Localize("x_coins_per_day", "{0}/Day"),
                                  AmountText(tickets->promoDailyCoinsAmount(subPackage))));
  if (!applesText) return;
  const auto& counts = GoldenHooks::Get().ticketCounts;
  const std::string times = tickets->pointMultiplier();
  // A multiplier of 2 reads "2X " and the game's own word for what counts, or "2X ALL" where the
  // game gives none.
  applesText->SetText(counts.answered()
                          ? Concat(times, "X ", counts())
                          : Format(Localization::Localize("x_all_upper", "{0}X ALL"), times));
}

void GoldenTicketStoreItem::ClickSubButton(bool connected) {
  subButtonComponent->onClickButton(connected);
}

bool GoldenTicketStoreItem::IsOnSale() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets || !MetaGame().supportsSubscriptions()) return false;
  // Where either ticket stands for both, holding one removes both items; elsewhere a silver holder
  // can still be offered the golden one.
  if (WGSubscriptionButton::TicketsCountAsOne()) return !tickets->hasAnySubscription();
  return tickets->isOffered(subPackage);
}

void GoldenTicketStoreItem::OnStoreRefreshDisplay() {
  if (!IsOnSale()) return object()->SetActive(false);
  subButtonComponent->UpdateUI();  // the other ticket may have used up the free trial
}
