#pragma once
// The player's coins, in the corner of lobby and game.

#include "economy/counters/CurrencyStatView.h"

class CoinCurrencyStatView : public CurrencyStatView {
 public:
  static constexpr std::string_view COINS_STAT_UPDATE = "CoinsStatViewUpdate";

  void CoinsStatViewUpdate(Notification& notice);

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override { return COINS_STAT_UPDATE; }
  Decimal GetCountUpBalance() const override { return CurrencyController::GetBalance(); }
};
