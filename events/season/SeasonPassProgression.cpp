#include "events/season/SeasonPassProgression.h"

#include "engine/data/Json.h"
#include "events/season/SeasonPassEcon.h"

#include <algorithm>

void SeasonPassProgression::InitEvent(int eventId, int playerLevel) {
  *this = {};
  currentEventId = eventId;
  initLevel = playerLevel;
}

int SeasonPassProgression::CurrentChestTier() const {
  return SeasonPassEcon::BandOf(currentTier + 1);
}

bool SeasonPassProgression::IsCollected(int tier, bool pass) const {
  return std::ranges::count(pass ? passAwardsCollected : freeAwardsCollected, tier) > 0;
}

void SeasonPassProgression::Collect(int tier, bool pass) {
  if (tier < 0 || tier > SeasonPassEcon::TOTAL_AWARDS || IsCollected(tier, pass)) return;
  (pass ? passAwardsCollected : freeAwardsCollected).push_back(tier);
}

int64_t SeasonPassProgression::EncodeProgression(bool pass) const {
  int64_t bits = 0;
  for (int tier = 0; tier <= SeasonPassEcon::TOTAL_AWARDS; ++tier)
    if (IsCollected(tier, pass)) bits |= int64_t{1} << tier;
  return bits;
}

void SeasonPassProgression::DecodeProgression(bool pass, std::string_view progression) {
  int64_t bits = 0;
  if (!FromText(progression, bits) || bits < 0) return;
  for (int tier = 0; tier <= SeasonPassEcon::TOTAL_AWARDS; ++tier)
    if (bits >> tier & 1) Collect(tier, pass);
}

void SeasonPassProgression::LoadFromJSON() {
  const Json kept = ReadKey(SeasonPassPrefKey);
  if (kept["initLevel"].Int() < 1) return;  // it would open every tier
  InitEvent(kept["eventId"].Int(), kept["initLevel"].Int());
  currentTier = std::clamp(kept["currTier"].Int(), 0, SeasonPassEcon::TOTAL_AWARDS);
  hasPass = kept["hasPass"].Bool();
  for (const Json& tier : kept["freeCollected"]) Collect(tier.Int(-1), false);
  for (const Json& tier : kept["passCollected"]) Collect(tier.Int(-1), true);
}

void SeasonPassProgression::SaveToJSON() {
  WriteKey(SeasonPassPrefKey, Json()
                                  .Set("eventId", currentEventId)
                                  .Set("initLevel", initLevel)
                                  .Set("currTier", currentTier)
                                  .Set("hasPass", hasPass)
                                  .Set("freeCollected", JsonList(freeAwardsCollected))
                                  .Set("passCollected", JsonList(passAwardsCollected)));
}
