#pragma once
// What a place adds to the purchases that are made there, such as a chapter's card to the ticket
// for a gala. The place may be gone when the store reports the purchase, even with a kill. So its
// share is noted in the order that begins, and paid when that arrives, in one save with the goods.
//
//   static const PurchaseExtra share(kWordGames, "chapter_bonus", {ShareNow, PayShare});

#include "app/Plugs.h"
#include "engine/data/Json.h"

struct PurchaseModel;

class PurchaseExtra {
 public:
  struct Share {
    Json (*now)(const PurchaseModel& begins);  // null: none
    void (*pay)(const Json& share);            // as `now` told it, perhaps in an earlier run
  };
  PurchaseExtra(Games games, std::string_view name, Share share,
                std::source_location from = std::source_location::current());

  static void NoteAll(PurchaseModel& begins);
  static void PayAll(const PurchaseModel& arrives);
};
