#include "app/due/Paid.h"

#include "app/due/Orders.h"
#include "app/player/Ledger.h"

static const SettledIds had(Paid::kHad, Paid::kMostHad);

bool Paid::Buy(const Price& price) const {
  if (held() || !price.Charge()) return held();
  HasCost(price);
  return paidAndNotHad_.Add(what_);
}

// In the order of CurrencyType.
void Paid::HasCost(const Price& price) const {
  const std::string_view balance = Ledger::kBalances[static_cast<size_t>(price.currency)].name;
  Json open = Prefs::GetJson(kOpen);
  Json all = Ledger::Sum(open[what_], Json().Set(balance, price.amount));
  all.Set("id", open[what_]["id"].Text(Orders::NewId())).Set("day", Ledger::Today());
  Prefs::SetJson(kOpen, open.Set(what_, all));
}

// Each of his devices may do so before it hears of the others.
void Paid::GiveBack(const Price& price) const {
  const Ledger::Once back(IdOfBack(Prefs::GetJson(kOpen)[what_]["id"].Text()));
  price.Refund();
  End();
}

void Paid::End() const {
  Json open = Prefs::GetJson(kOpen);
  const std::string id = open[what_]["id"].Text();
  if (!open.Remove(what_)) return;
  Prefs::SetJson(kOpen, open);
  had.Add(id);
}
