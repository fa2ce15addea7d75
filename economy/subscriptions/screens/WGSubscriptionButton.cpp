/*
 * Shows whether a ticket is held and what it costs, and opens the ticket's window when tapped.
 * Where the button stands decides the rest: the tracking point it sets, what happens offline and
 * what runs when the window closes. UpdateUI can be called again whenever tickets may have
 * changed; OnEnabled, the closing window and GoldenTicketStoreItem do so.
 */
#include "economy/subscriptions/screens/WGSubscriptionButton.h"

#include "common/Localization.h"
#include "economy/store/GameStoreUI.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using enum SubButtonLocation;

DESCRIBE(WGSubscriptionButton, Component) {
  REQUIRED(targetButton);
  FIELDS(location, subPackage, targetParentObject, noSubGroup, hasSubGroup, costText);
  FUNCTIONS(ClickButton);
}

bool WGSubscriptionButton::TicketsCountAsOne() {
  return !MetaGame().supportsSilverTicketDisplay();
}

// ---- what it shows ----

void WGSubscriptionButton::OnStart() {
  if (auto* const label = hasSubGroup ? hasSubGroup->Get<Label>() : nullptr)
    label->SetText(Localization::Localize("active_upper", "Active"));
}

void WGSubscriptionButton::OnEnabled() {
  if (!MetaGame().supportsSubscriptions()) return object()->SetActive(false);
  if (location == coinStore) NoteStore();
  UpdateUI();
  targetButton->OnConnectionClick.Set(this, &WGSubscriptionButton::onClickButton);
}

void WGSubscriptionButton::UpdateUI() {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return;
  const bool held =
      TicketsCountAsOne() ? tickets->hasAnySubscription() : tickets->hasSubscription(subPackage);
  if (hasSubGroup) hasSubGroup->SetActive(held);
  if (noSubGroup) noSubGroup->SetActive(!held);
  // Where tickets bring gems, the silver one is on sale.
  if (auto* const label = noSubGroup ? noSubGroup->Get<Label>() : nullptr)
    label->SetText(MetaGame().subscriptionGrantsGems()
                       ? Localization::Localize("silver_ticket_upper", "SILVER TICKET")
                       : Localization::Localize("golden_ticket_upper", "GOLDEN TICKET"));
  if (!costText) return;
  // No price is shown while a trial is to be had; otherwise it reads like "$4.99 / WEEK".
  costText->SetText(TicketsCountAsOne() || WGSubscriptionManager::WillGetFreeTrial()
                        ? Localization::Localize("subscribe_now_upper", "SUBSCRIBE NOW")
                        : Format("{0} / {1}", tickets->GetPromoCostForPackage(subPackage),
                                 Localization::Localize("week_upper", "WEEK")));
}

// ---- where it leads ----

void WGSubscriptionButton::ClickButton() {
  targetButton->CheckConnectivity();
}

void WGSubscriptionButton::onClickButton(bool connected) {
  // In the store the window opens even without a connection, and its own buttons check for one
  // later. In the clubs an offline tap runs OfflineInClubs, and elsewhere it ends in a message.
  if (location == coinStore) {
    WGSubscriptionPopup::Offer(
        silver() ? TrackerPurchasePoints::ST_Promo_Popup_Store
                 : TrackerPurchasePoints::GT_Promo_Popup_Store,
        {.ticket = subPackage, .onClose = {this, &WGSubscriptionButton::OnStoreClosed}});
  } else if (location == leagues) {
    if (!connected) return OfflineInClubs().Run();
    WGSubscriptionPopup::Offer(
        TrackerPurchasePoints::GT_Promo_Popup_Club,
        {.ticket = subPackage, .onClose = {this, &WGSubscriptionButton::UpdateUI}});
  } else if (connected) {
    // Show, unlike Offer, leaves subEntryPoint as an earlier screen set it.
    WGSubscriptionPopup::Show({.ticket = subPackage, .showNext = true});
    if (!targetParentObject) return;
    // A real window is closed by its own means; a plain object is only switched off.
    if (targetParentObject->Get<KVQWindow>()) return KVQWindow::CloseWindow(targetParentObject);
    targetParentObject->SetActive(false);
  } else {
    WGMessagePopup::TellOffline();
  }
}

void WGSubscriptionButton::NoteStore() const {
  WGSubscriptionManager::subEntryPoint =
      silver() ? TrackerPurchasePoints::ST_Store : TrackerPurchasePoints::GT_Store;
}

void WGSubscriptionButton::OnStoreClosed() {
  UpdateUI();
  // The store may be gone by the time the window closes.
  if (auto* const store = GameStoreUI::Instance()) store->RefreshPackItemDisplays();
  // Offer replaced the entry point with the popup's own, so the store's is put back for the next
  // purchase made from here.
  NoteStore();
}
