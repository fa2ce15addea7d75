#pragma once
// A ticket, golden or silver, in the list of the store. It sells nothing itself: a tap leads to the
// ticket's window. It leaves the list once the player has the ticket.

#include "economy/catalogue/SubScriptionType.h"
#include "economy/store/WGStoreItem.h"

class WGSubscriptionButton;

class GoldenTicketStoreItem : public WGStoreItem {
 public:
  SubScriptionType subPackage = SubScriptionType::GOLDEN_TICKET;
  Ref<Label> coinsPerDayText;
  Ref<Label> applesText;  // optional
  Ref<PanelryNetworkedButton> itemButton;
  Ref<WGSubscriptionButton> subButtonComponent;

  void ClickSubButton(bool connected);

  void OnCreated() override;
  void OnEnabled() override;

 private:
  bool IsOnSale() const;
  void OnStoreRefreshDisplay();
};
