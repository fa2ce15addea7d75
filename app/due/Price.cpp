#include "app/due/Price.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"

static Decimal Balance(CurrencyType currency) {
  const Player& player = *App::Player();
  if (currency == CurrencyType::gems) return player.gems();
  if (currency == CurrencyType::goldenCurrency) return player.stars();
  return player.credits();
}

static void TellCounters(const Price& price) {
  if (price.currency == CurrencyType::credits)
    return CurrencyController::HandleBalanceChanged(price.currency, price.animated);
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, price.currency == CurrencyType::gems ? "GemStatViewUpdate" : "OnStarsUpdated");
}

bool Price::CanPay() const {
  return amount >= 0 && amount <= Balance(currency);
}

bool Price::Charge() const {
  if (amount < 0) Log::Error("A price of ", amount, " is refused: ", source);
  if (!CanPay()) return false;
  if (amount == 0) return true;
  Player& player = *App::Player();
  if (currency == CurrencyType::gems) {
    player.AddGems(-amount.ToInt(), source);
  } else if (currency == CurrencyType::goldenCurrency) {
    player.SetStars(player.stars() - amount.ToInt());
    player.TrackGoldenCurrencySpent(amount.ToInt(), source, facts);
  } else {
    player.AddCredits(-amount, source, {}, facts);
  }
  TellCounters(*this);
  return true;
}

// The player has gained nothing, so nobody who counts gains hears of it.
void Price::Refund() const {
  Player& player = *App::Player();
  if (currency == CurrencyType::gems)
    player.AddGems(amount.ToInt(), source);
  else
    player.SetCredits(player.credits() + amount);
  TellCounters(*this);
}

Json Price::Encode() const {
  return Json()
      .Set("amount", ToText(amount))
      .Set("gems", currency == CurrencyType::gems)
      .Set("source", source);
}

Price Price::Decode(const Json& price) {
  return {price["amount"].Decimal(),
          price["gems"].Bool() ? CurrencyType::gems : CurrencyType::credits,
          price["source"].Text()};
}
