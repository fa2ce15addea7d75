#pragma once
// For a feature that sells more than amounts of the catalogue: a piggy bank, a pass, keys. A paid
// purchase may arrive at any time, such as at the start after a kill, with no popup open. It then
// waits at the store until its claim is ready, and all that the claim writes is saved in one with
// the goods.
//
//   static const PurchaseClaim piggy(kWordGames, "piggy_bank", {
//       .ready = [](std::string_view) { return PiggyBank::Instance() != nullptr; },
//       .deliver = [](const PurchaseModel&) { PiggyBank::Instance()->Empty(); },
//   });

#include "app/Plugs.h"

#include <string_view>

struct PurchaseModel;

class PurchaseClaim {
 public:
  // Each may be left out.
  struct Goods {
    // Asked again every second while a purchase waits. By its receipt, as in Ledger::AtWork, if it
    // comes along from another save.
    bool (*ready)(std::string_view receipt) = nullptr;
    // Only when the record of the purchase is lost, as after a new installation: adds the rewards
    // that the catalogue does not know. False while it cannot tell. Changes nothing else.
    bool (*rebuild)(PurchaseModel& purchase) = nullptr;
    // Once, right after the rewards. Gives those for which there is no Rewards::Kind, too.
    void (*deliver)(const PurchaseModel& purchase) = nullptr;
    // Then: the offer is over. Not for what came along from another save (see Receipts), for this
    // one's offer is another.
    void (*close)(const PurchaseModel& purchase) = nullptr;
  };

  // For all packages whose id contains `idPart`.
  PurchaseClaim(Games games, std::string_view idPart, Goods goods,
                std::source_location from = std::source_location::current());

  static Goods Of(std::string_view packageId);  // all empty where nobody claims it
};
