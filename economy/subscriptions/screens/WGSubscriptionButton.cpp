#include "economy/subscriptions/screens/WGSubscriptionButton.h"

#include "common/Localization.h"
#include "economy/store/GameStoreUI.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = WGSubscriptionButton;
using enum SubButtonLocation;
using Point = TrackerPurchasePoints;

static const auto described = Describe<This, Component>("WGSubscriptionButton")
                                  .Field("location", &This::location)
                                  .Field("subPackage", &This::subPackage)
                                  .Required("targetButton", &This::targetButton)
                                  .Field("targetParentObject", &This::targetParentObject)
                                  .Field("noSubGroup", &This::noSubGroup)
                                  .Field("hasSubGroup", &This::hasSubGroup)
                                  .Field("costText", &This::costText)
                                  .Function("ClickButton", &This::ClickButton);

Steps<>& This::OfflineInClubs() {
  static auto& steps = *new Steps<>;
  return steps;
}

bool This::TicketsCountAsOne() {
  return Games{GameId::Quizline, GameId::Saywheel}.HasRunning();
}

// ---- what it shows ----

void This::OnStart() {
  if (auto* const label = hasSubGroup ? hasSubGroup->Get<Label>() : nullptr)
    label->SetText(Localization::Localize("active_upper", "Active"));
}

void This::OnEnabled() {
  if (!MetaGame().supportsSubscriptions()) return object()->SetActive(false);
  if (location == coinStore) NoteStore();
  UpdateUI();
  targetButton->OnConnectionClick.Set(this, &This::onClickButton);
}

void This::UpdateUI() {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return;
  const bool held =
      TicketsCountAsOne() ? tickets->hasAnySubscription() : tickets->hasSubscription(subPackage);
  if (hasSubGroup) hasSubGroup->SetActive(held);
  if (noSubGroup) noSubGroup->SetActive(!held);
  if (!costText) return;
  costText->SetText(TicketsCountAsOne() || WGSubscriptionManager::WillGetFreeTrial()
                        ? Localization::Localize("subscribe_now_upper", "SUBSCRIBE NOW")
                        : Format("{0} / {1}", tickets->GetPromoCostForPackage(subPackage),
                                 Localization::Localize("week_upper", "WEEK")));
}

// ---- where it leads ----

void This::ClickButton() {
  targetButton->CheckConnectivity();
}

void This::onClickButton(bool connected) {
  if (location == coinStore) {
    WGSubscriptionPopup::Offer(silver() ? Point::ST_Promo_Popup_Store : Point::GT_Promo_Popup_Store,
                               {.ticket = subPackage, .onClose = {this, &This::OnStoreClosed}});
  } else if (location == leagues) {
    if (!connected) return OfflineInClubs().Run();
    WGSubscriptionPopup::Offer(Point::GT_Promo_Popup_Club,
                               {.ticket = subPackage, .onClose = {this, &This::UpdateUI}});
  } else if (connected) {
    WGSubscriptionPopup::Show({.ticket = subPackage, .showNext = true});
    if (!targetParentObject) return;
    if (targetParentObject->Get<KVQWindow>()) return KVQWindow::CloseWindow(targetParentObject);
    targetParentObject->SetActive(false);
  } else if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>()) {
    message->SetupInternetRequired();
  }
}

void This::NoteStore() const {
  WGSubscriptionManager::subEntryPoint = silver() ? Point::ST_Store : Point::GT_Store;
}

void This::OnStoreClosed() {
  UpdateUI();
  if (auto* const store = GameStoreUI::Instance()) store->RefreshPackItemDisplays();
  NoteStore();
}
