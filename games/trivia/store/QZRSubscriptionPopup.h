#pragma once
// The tickets' window of the trivia game. Its one offer sells the silver ticket, which brings gems,
// and also serves a holder as the status.

#include "economy/subscriptions/screens/WGSubscriptionPopup.h"

class GemsCollectAnimationInstantiator;

class QZRSubscriptionPopup : public WGSubscriptionPopup {
 public:
  Ref<Label> silverTicketButtonHeader, silverTicketCostText;  // one of them is on the button
  Ref<Image> silverTicketButtonGround;
  Ref<GemsCollectAnimationInstantiator> collectGemCollector;

  void Init() override;

 protected:
  void InitPromoPopup() override;
  void CollectAttemptResult(bool result, collectResultStatus status) override;
  void InitStatusPopup() override;
  void InitInfoPopup() override;

 private:
  void ShowActive();
  void ShowSilverTerms();
};
