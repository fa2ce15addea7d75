#include "app/due/Price.h"

#include "app/App.h"
#include "app/due/Paid.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"

#include <optional>

static Decimal Balance(CurrencyType currency) {
  const Player& player = *App::Player();
  if (currency == CurrencyType::gems) return player.gems();
  if (currency == CurrencyType::goldenCurrency) return player.stars();
  return player.credits();
}

bool Price::CanPay() const {
  if (amount < 0) Log::Error("A price of ", amount, " is refused: ", source);
  return amount >= 0 && amount <= Balance(currency);
}

bool Price::Charge() const {
  if (!CanPay()) return false;
  std::optional<Ledger::Once> counts;
  if (!once.empty())
    counts.emplace(Ledger::kPrice + once);
  else if (staysWithSave)
    counts.emplace();
  Player& player = *App::Player();
  if (currency == CurrencyType::gems) {
    player.AddGems(-amount.ToInt(), source);
  } else if (currency == CurrencyType::goldenCurrency) {
    player.SetStars(player.stars() - amount.ToInt());
    player.TrackGoldenCurrencySpent(amount.ToInt(), source, facts);
  } else {
    player.AddCredits(-amount, source, {}, facts);
  }
  if (!helpsIn.empty()) Paid(helpsIn).HasCost(*this);
  CurrencyController::HandleBalanceChanged(currency, animated);
  return true;
}

// The player has gained nothing, so nobody who counts gains hears of it.
void Price::Refund() const {
  Player& player = *App::Player();
  if (currency == CurrencyType::gems)
    player.AddGems(amount.ToInt(), source);
  else if (currency == CurrencyType::goldenCurrency)
    player.SetStars(player.stars() + amount.ToInt());
  else
    player.SetCredits(player.credits() + amount);
  CurrencyController::HandleBalanceChanged(currency, animated);
}

Json Price::Encode() const {
  return Json()
      .Set("amount", ToText(amount))
      .Set("gems", currency == CurrencyType::gems)
      .Set("golden", currency == CurrencyType::goldenCurrency)
      .Set("source", source);
}

Price Price::Decode(const Json& price) {
  return {price["amount"].Decimal(),
          price["gems"].Bool()     ? CurrencyType::gems
          : price["golden"].Bool() ? CurrencyType::goldenCurrency
                                   : CurrencyType::credits,
          price["source"].Text()};
}
