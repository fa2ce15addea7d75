#pragma once
// What the slot screen and its frame ask of raids and attacks. Tutorial steps go through
// RestaurantHooks. What a raid or an attack brings is settled with its spin, whoever shows it.

#include "app/Steps.h"
#include "engine/data/Decimal.h"
#include "engine/ui/Sprites.h"

#include <optional>
#include <string>

namespace Larderlux {

struct SlotHooks {
  static inline Lasting<SlotHooks> Get;

  // ---- payouts. True: it shows, and calls LDQSlotUIManager::FinishSpinConclusion at its end ----
  Question<bool> showAttackScreen{"SlotHooks.showAttackScreen"};
  Question<bool> showRaidScreen{"SlotHooks.showRaidScreen"};
  Question<bool> showShieldPopup{"SlotHooks.showShieldPopup"};

  // ---- the rival above the machine ----
  struct Rival {
    SpriteRef headshot;
    std::string name;
    Decimal coins;
    Decimal loot;  // what a raid on him brings, for each spin bet
    bool perfect;  // and none of its dishes is empty
  };
  Steps<> pickRaidOpponent;  // and prepare the prizes of that raid
  Question<std::optional<Rival>> raidOpponent{"SlotHooks.raidOpponent"};
};

}  // namespace Larderlux
