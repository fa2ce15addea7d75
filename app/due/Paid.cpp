#include "app/due/Paid.h"

#include "app/player/Ledger.h"

#include <algorithm>
#include <ranges>

bool Paid::Buy(const Price& price) const {
  if (held() || !price.Charge()) return held();
  HasCost(price);
  return paidAndNotHad_.Add(what_);
}

static std::string_view BalanceOf(const Price& price) {
  if (price.currency == CurrencyType::gems) return "player_gems";
  return price.currency == CurrencyType::goldenCurrency ? "player_stars" : "player_credits";
}

std::string Paid::HasCost(const Price& price) const {
  if (price.amount <= 0) return {};
  const std::string id = Ledger::kPrice + Ledger::NewName();
  const Json paid =
      Json().Set("what", what_).Set(BalanceOf(price), price.amount).Set(Ledger::kBy, Ledger::By());
  Prefs::SetJson(kOpen, Prefs::GetJson(kOpen).Set(id, paid));
  return id;
}

// Each of his devices may do so before it hears of the others.
void Paid::GiveBack(Price price, const Json& butFor) const {
  const auto giveBack = [&](std::string_view id) {
    if (Ledger::Has(id)) return;
    const Ledger::Once back(id);
    price.Refund();
  };
  const Json open = Prefs::GetJson(kOpen);
  Json others = open;
  for (const auto& [id, paid] : open.Members()) {
    if (paid["what"].Text() != what_ || std::ranges::count(butFor, Json(id)) > 0) continue;
    price.amount = paid[BalanceOf(price)].Decimal();
    giveBack(id);
    others.Remove(id);
  }
  if (others != open) Prefs::SetJson(kOpen, others);
}

void Paid::GoesInto(const Paid& other, Price used) const {
  const Json open = Prefs::GetJson(kOpen);
  Json left = open;
  for (auto [id, paid] : open.Members() | std::views::reverse) {  // the latest has won him that
    if (paid["what"].Text() != what_) continue;
    const Decimal rest = paid[BalanceOf(used)].Decimal() - used.amount;
    paid.Set("what", other.what_).Set(BalanceOf(used), std::max(rest, Decimal()));
    used.amount = std::max(-rest, Decimal());
    other.what_.empty() ? void(left.Remove(id)) : void(left.Set(id, paid));
  }
  if (left != open) Prefs::SetJson(kOpen, left);
}
