#include "app/due/Paid.h"

#include "app/due/Orders.h"
#include "app/player/Ledger.h"

bool Paid::Buy(const Price& price) const {
  if (held() || !price.Charge()) return held();
  HasCost(price);
  return paidAndNotHad_.Add(what_);
}

// In the order of CurrencyType.
void Paid::HasCost(const Price& price) const {
  const std::string_view balance = Ledger::kBalances[static_cast<size_t>(price.currency)].name;
  Json open = Prefs::GetJson(kOpen);
  Json& paid = open.Edit(what_);
  if (paid[kIsHad].Bool()) paid = {};
  if (!paid.Has("id"))
    paid.Set("id", Orders::NewId()).Set("device", Ledger::Device()).Set("line", Ledger::NextLine());
  paid.Set(balance, paid[balance].Decimal() + price.amount).Set("day", Ledger::Today());
  Prefs::SetJson(kOpen, open);
}

// Each of his devices may do so before it hears of the others.
void Paid::GiveBack(const Price& price) const {
  const Json paid = Prefs::GetJson(kOpen)[what_];
  const std::string id = paid["id"].Text(), back = id.empty() ? "" : IdOfBack(id);
  if (!paid[kIsHad].Bool() && !Ledger::Has(back)) {
    const Ledger::Once once(back);
    price.Refund();
  }
  End();
}

void Paid::End() const {
  if (Json open = Prefs::GetJson(kOpen); open.Remove(what_)) Prefs::SetJson(kOpen, open);
}
