#pragma once
// The counter of golden apples. It follows "OnStarsUpdated"; a tap explains what they are.

#include "words/rewards/CurrencyStatView.h"

class GoldenApplesStatView : public CurrencyStatView {
 public:
  void OnStarsUpdated(Notification& notice) { FollowNotice(notice); }

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override;
  Decimal GetCountUpBalance() const override;
  CurrencyType getMyCurrency() const override { return CurrencyType::goldenCurrency; }
};

// That of the apples won with word streaks in this level, before they are multiplied.
class GoldenWordStreakStatView : public GoldenApplesStatView {
 public:
  void OnWordStreakUpdated() { UpdateBalance(false); }

 protected:
  void OnTouchAreaClicked() override {}
  std::string_view GetBalanceUpdateNotificationName() const override;
  Decimal GetCountUpBalance() const override;
};
