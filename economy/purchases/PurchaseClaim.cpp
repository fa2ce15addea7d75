/*
 * Collects the features' claims and picks one for a package by its id.
 */
#include "economy/purchases/PurchaseClaim.h"

#include "engine/data/Text.h"

static Lasting<Plugs<PurchaseClaim::Goods>> Claims("claim to the purchases of");

PurchaseClaim::PurchaseClaim(Games games, std::string_view idPart, Goods goods,
                             std::source_location from) {
  Claims().Add({games, 0, std::string(idPart), from}, goods);
}

// The longest part is the most exact.
PurchaseClaim::Goods PurchaseClaim::Of(std::string_view packageId) {
  Goods found;
  size_t longest = 0;
  Claims().ForEach([&](const Goods& goods, const Plug& plug) {
    // For "piggy_bank_2" the part "piggy_bank" beats "piggy", 10 characters to 5. Between equally
    // long parts the first visited stays.
    if (!Contains(packageId, plug.key) || plug.key.size() <= longest) return;
    found = goods;
    longest = plug.key.size();
  });
  return found;
}
