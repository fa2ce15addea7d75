/*
 * Keeps the run's record in two parts: FrenzyRun with the id, shovels and paid flag, and the map
 * of trees as JSON under a key of its own. LoadFromLocal comes first and finds out whether the
 * stored record belongs to the given event. The setters for FrenzyRun save it themselves, while
 * the map is edited in place by its users and needs UpdateForestMapData afterwards.
 */
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"

#include "app/player/EventProgression.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/scene/World.h"
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"
#include "events/frame/GameEventV2.h"

#include <algorithm>

namespace {
struct FrenzyRun : Progression {
  int id = 0, currency = 0;
  bool rewarded = false;
  std::string_view OtherKeys() const override { return "ffe_"; }
};
}  // namespace

DESCRIBE(FrenzyRun) {
  Field(ZirovoVuvovoEventProgress::PREFKEY_EVENT_ID, &FrenzyRun::id).Mark("run");
  Field(ZirovoVuvovoEventProgress::PREFKEY_CURRENCY, &FrenzyRun::currency);
  Field(ZirovoVuvovoEventProgress::PREFKEY_REWARDED, &FrenzyRun::rewarded);
}

static FrenzyRun& frenzyRun = PerWorld();

void ZirovoVuvovoEventProgress::LoadFromLocal(const GameEventV2& event) {
  // Set first, because it stays in use when the stored map cannot be decoded or has another number
  // of spots.
  forestMapData = ZirovoVuvovoEcon::CreateStartingMap();
  frenzyRun = {};
  // For another run, the empty record and the starting map replace what was stored.
  if (!frenzyRun.LoadFor(event)) return frenzyRun.Save(), UpdateForestMapData();
  // The ledger may know of the payment when the local record does not; the run then counts as
  // rewarded.
  if (Ledger::Has(Prize())) frenzyRun.rewarded = true;
  const auto stored = ForestMap::Map::Decode(Prefs::GetJson(PREFKEY_FOREST_MAPDATA));
  if (stored && stored->GetForestData()->size() == forestMapData.GetForestData()->size())
    forestMapData = *stored;
}

int ZirovoVuvovoEventProgress::AccumulatedCurrency() {
  return frenzyRun.currency;
}

void ZirovoVuvovoEventProgress::AddCurrency(int amount) {
  // Spending 14 from 10 leaves 0, not -4.
  frenzyRun.currency = std::max(frenzyRun.currency + amount, 0);
  frenzyRun.Save();
}

std::string ZirovoVuvovoEventProgress::Prize() {
  // Run 12 gives "forest frenzy 12", so the id must be loaded before this is asked.
  return Concat("forest frenzy ", frenzyRun.id);
}

bool ZirovoVuvovoEventProgress::HasRewarded() {
  return frenzyRun.rewarded;
}

void ZirovoVuvovoEventProgress::SetHasRewarded() {
  frenzyRun.rewarded = true;
  frenzyRun.Save();
}

std::string ZirovoVuvovoEventProgress::forestMapDataJson() {
  return forestMapData.Encode().Write();
}

void ZirovoVuvovoEventProgress::UpdateForestMapData() {
  Prefs::SetString(PREFKEY_FOREST_MAPDATA, forestMapDataJson());
}
