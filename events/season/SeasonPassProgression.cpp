/*
 * Keeps the record of one season and converts its claims to and from a bit mask; claims read from
 * the server or from the save pass through Collect, which refuses duplicates and numbers outside
 * the ladder.
 */
#include "events/season/SeasonPassProgression.h"

#include "events/season/SeasonPassEcon.h"

#include <algorithm>

DESCRIBE(SeasonPassProgression) {
  Field("eventId", &SeasonPassProgression::currentEventId).Mark("run");
  Field("initLevel", &SeasonPassProgression::initLevel);
  Field("currTier", &SeasonPassProgression::currentTier);
  Field("hasPass", &SeasonPassProgression::hasPass);
  Field("freeCollected", &SeasonPassProgression::freeAwardsCollected);
  Field("passCollected", &SeasonPassProgression::passAwardsCollected);
}

// Clears the pass, the tier and both claim lists before the two new values are set.
void SeasonPassProgression::InitEvent(int eventId, int playerLevel) {
  *this = {};
  currentEventId = eventId;
  initLevel = playerLevel;
}

int SeasonPassProgression::CurrentChestTier() const {
  // At the top this asks for one tier past TOTAL_AWARDS, so BandOf has to accept that number.
  return SeasonPassEcon::BandOf(currentTier + 1);
}

bool SeasonPassProgression::IsCollected(int tier, bool pass) const {
  return std::ranges::count(pass ? passAwardsCollected : freeAwardsCollected, tier) > 0;
}

void SeasonPassProgression::Collect(int tier, bool pass) {
  if (tier < 0 || tier > SeasonPassEcon::TOTAL_AWARDS || IsCollected(tier, pass)) return;
  (pass ? passAwardsCollected : freeAwardsCollected).push_back(tier);
}

// Claims of tiers 0, 2 and 5 give 1 + 4 + 32 = 37, and DecodeProgression turns "37" back into
// these tiers.
int64_t SeasonPassProgression::EncodeProgression(bool pass) const {
  int64_t bits = 0;
  for (int tier = 0; tier <= SeasonPassEcon::TOTAL_AWARDS; ++tier)
    if (IsCollected(tier, pass)) bits |= int64_t{1} << tier;
  return bits;
}

void SeasonPassProgression::DecodeProgression(bool pass, std::string_view progression) {
  int64_t bits = 0;
  // Text that is not a number, or a negative number, leaves the claims as they are.
  if (!FromText(progression, bits) || bits < 0) return;
  for (int tier = 0; tier <= SeasonPassEcon::TOTAL_AWARDS; ++tier)
    if (bits >> tier & 1) Collect(tier, pass);
}

void SeasonPassProgression::LoadFromJSON() {
  // Read into a separate object, so that a save without a usable start level leaves this one
  // untouched.
  SeasonPassProgression kept;
  kept.EventProgression::LoadFromJSON();
  if (kept.initLevel < 1) return;  // it would open every tier
  InitEvent(kept.currentEventId, kept.initLevel);
  currentTier = std::clamp(kept.currentTier, 0, SeasonPassEcon::TOTAL_AWARDS);
  hasPass = kept.hasPass;
  for (const int tier : kept.freeAwardsCollected) Collect(tier, false);
  for (const int tier : kept.passAwardsCollected) Collect(tier, true);
}
