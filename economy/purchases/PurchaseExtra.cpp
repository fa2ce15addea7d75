/*
 * Runs each declared share twice for a purchase: NoteAll writes what its `now` tells into `extras`
 * under its key, and PayAll hands that value to `pay`.
 */
#include "economy/purchases/PurchaseExtra.h"

#include "economy/purchases/PurchaseModel.h"
#include "engine/scene/Callback.h"

static Lasting<Plugs<PurchaseExtra::Share>> Shares("extra for purchases");

PurchaseExtra::PurchaseExtra(Games games, std::string_view name, Share share,
                             std::source_location from) {
  Shares().Add({games, 0, std::string(name), from}, share);
}

void PurchaseExtra::NoteAll(PurchaseModel& begins) {
  Shares().ForEach([&](const Share& share, const Plug& plug) {
    // A null answer leaves no key, so PayAll passes that share by.
    if (const Json now = share.now(begins); !now.IsNull()) begins.extras.Set(plug.key, now);
  });
}

void PurchaseExtra::PayAll(const PurchaseModel& arrives) {
  Shares().ForEach([&](const Share& share, const Plug& plug) {
    if (const Json& noted = arrives.extras[plug.key]; !noted.IsNull())
      Guard::Run(nullptr, [&] { share.pay(noted); });
  });
}
