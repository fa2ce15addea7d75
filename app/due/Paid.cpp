#include "app/due/Paid.h"

#include "app/due/SettledIds.h"
#include "app/player/CKeystash.h"

static const SettledIds<CKeystash> paidAndNotHad("paid_and_not_had");

bool Paid::held() const {
  return paidAndNotHad.Has(what_);
}

bool Paid::Buy(const Price& price) const {
  return held() || (price.Charge() && paidAndNotHad.Add(what_));
}

void Paid::Had() const {
  paidAndNotHad.Forget(what_);
}
