#include "app/due/Price.h"

#include "app/App.h"
#include "app/player/Player.h"

static bool InGems(const Price& price) {
  return price.currency == CurrencyType::gems;
}

bool Price::CanPay() const {
  const Player& player = *App::Player();
  return amount >= 0 && amount <= (InGems(*this) ? player.gems() : player.credits());
}

bool Price::Charge() const {
  if (!CanPay()) return false;
  if (amount == 0) return true;
  if (!InGems(*this)) return CurrencyController::DebitBalance(amount, source, {}, true);
  App::Player()->AddGems(-amount.ToInt(), source);
  CurrencyController::HandleBalanceChanged(currency);
  return true;
}

// The player has gained nothing, so nobody who counts gains hears of it.
void Price::Refund() const {
  Player& player = *App::Player();
  if (InGems(*this))
    player.AddGems(amount.ToInt(), source);
  else
    player.SetCredits(player.credits() + amount);
  CurrencyController::HandleBalanceChanged(currency);
}

Json Price::Encode() const {
  return Json().Set("amount", ToText(amount)).Set("gems", InGems(*this)).Set("source", source);
}

Price Price::Decode(const Json& price) {
  return {price["amount"].Decimal(),
          price["gems"].Bool() ? CurrencyType::gems : CurrencyType::credits,
          price["source"].Text()};
}
