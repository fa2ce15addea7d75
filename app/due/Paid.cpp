#include "app/due/Paid.h"

#include "app/player/CKeystash.h"

#include <algorithm>

static constexpr std::string_view kPaidKey = "paid_and_not_had";

static Json Held() {
  const Json held = CKeystash::GetJson(kPaidKey);
  return held.IsArray() ? held : Json::EmptyArray();
}

bool Paid::held() const {
  const Json held = Held();
  return std::ranges::find(held, Json(what_)) != held.end();
}

bool Paid::Buy(const Price& price) const {
  if (held()) return true;
  if (!price.Charge()) return false;
  CKeystash::SetJson(kPaidKey, Held().Add(what_));
  return true;
}

void Paid::Had() const {
  Json left = Json::EmptyArray();
  for (const Json& what : Held())
    if (what != Json(what_)) left.Add(what);
  CKeystash::SetJson(kPaidKey, left);
}
