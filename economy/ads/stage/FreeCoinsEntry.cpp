/*
 * Writes the button's note as a coin sprite, a plus and the amount, with the pet bonus added in.
 */
#include "economy/ads/stage/FreeCoinsEntry.h"

#include "common/AmountText.h"
#include "economy/ads/popups/VideoReward.h"
#include "engine/scene/Type.h"

DESCRIBE(FreeCoinsEntry, EntrySource) {}

EntryState FreeCoinsEntry::State() const {
  const Decimal coins = VideoReward::Coins() + VideoReward::PetBonus();
  return {.note = "<sprite ui/currencies/coin>+" + AmountText(coins)};
}
