#pragma once
// The counter of golden apples. It follows "OnStarsUpdated"; a tap explains what they are. It
// arrives with the player's first apple.

#include "economy/counters/CurrencyStatView.h"

class GoldenApplesStatView : public CurrencyStatView {
 public:
  Ref<FadeGroup> arrivesWithFirst;  // optional: hidden until there is something to count

  void OnStarsUpdated(Notification& notice) { FollowNotice(notice); }
  void UpdateBalance(bool instantly) override;

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override;
  Decimal GetCountUpBalance() const override;
  CurrencyType getMyCurrency() const override { return CurrencyType::goldenCurrency; }
};
