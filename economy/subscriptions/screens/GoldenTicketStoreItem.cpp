#include "economy/subscriptions/screens/GoldenTicketStoreItem.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/store/GameStoreUI.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "economy/subscriptions/screens/WGSubscriptionButton.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

using This = GoldenTicketStoreItem;

static const auto described = Describe<This, WGStoreItem>("GoldenTicketStoreItem")
                                  .Field("subPackage", &This::subPackage)
                                  .Required("coinsPerDayText", &This::coinsPerDayText)
                                  .Field("applesText", &This::applesText)
                                  .Required("itemButton", &This::itemButton)
                                  .Required("subButtonComponent", &This::subButtonComponent);

// Without the base's, which would take a tap for the purchase of a pack.
void This::OnCreated() {
  GameStoreUI::OnRefreshDisplay.Add(this, &This::OnStoreRefreshDisplay);
}

void This::OnEnabled() {
  itemButton->OnConnectionClick.Set(this, &This::ClickSubButton);
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return;
  coinsPerDayText->SetText(Format(Localization::Localize("x_coins_per_day", "{0}/Day"),
                                  AmountText(tickets->promoDailyCoinsAmount(subPackage))));
  if (applesText)
    applesText->SetText(
        Format(Localization::Localize("x_all_upper", "{0}X ALL"), tickets->pointMultiplier()));
}

void This::ClickSubButton(bool connected) {
  subButtonComponent->onClickButton(connected);
}

bool This::IsOnSale() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets || !MetaGame().supportsSubscriptions()) return false;
  if (WGSubscriptionButton::TicketsCountAsOne()) return !tickets->hasAnySubscription();
  if (tickets->hasSubscription(subPackage)) return false;
  return subPackage == SubScriptionType::GOLDEN_TICKET || tickets->silverTicketUnlocked();
}

void This::OnStoreRefreshDisplay() {
  if (!IsOnSale()) return object()->SetActive(false);
  subButtonComponent->UpdateUI();  // the other ticket may have used up the free trial
}
