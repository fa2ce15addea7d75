#pragma once
// The counter of the apples won with word streaks in this level, before they are multiplied.

#include "economy/golden/GoldenApplesStatView.h"

class GoldenWordStreakStatView : public GoldenApplesStatView {
 public:
  void OnWordStreakUpdated() { UpdateBalance(false); }

 protected:
  void OnTouchAreaClicked() override {}
  std::string_view GetBalanceUpdateNotificationName() const override;
  Decimal GetCountUpBalance() const override;
};
