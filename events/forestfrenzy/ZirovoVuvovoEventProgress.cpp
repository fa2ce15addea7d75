#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"

#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/scene/World.h"
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"
#include "events/frame/GameEventV2.h"

#include <algorithm>

static const ResetWith resetZirovoVuvovoEventProgress([] {
  ZirovoVuvovoEventProgress::forestMapData = {};
});

void ZirovoVuvovoEventProgress::LoadFromLocal(const GameEventV2& event) {
  forestMapData = ZirovoVuvovoEcon::CreateStartingMap();
  if (Prefs::GetInt(PREFKEY_EVENT_ID) != event.id) {
    Prefs::SetInt(PREFKEY_EVENT_ID, event.id);
    Prefs::SetInt(PREFKEY_CURRENCY, 0);
    SetHasRewarded(false);
    return UpdateForestMapData();
  }
  const auto stored = ForestMap::Map::Decode(Prefs::GetJson(PREFKEY_FOREST_MAPDATA));
  if (stored && stored->GetForestData()->size() == forestMapData.GetForestData()->size())
    forestMapData = *stored;
}

int ZirovoVuvovoEventProgress::AccumulatedCurrency() {
  return Prefs::GetInt(PREFKEY_CURRENCY);
}

void ZirovoVuvovoEventProgress::AddCurrency(int amount) {
  Prefs::SetInt(PREFKEY_CURRENCY, std::max(AccumulatedCurrency() + amount, 0));
}

bool ZirovoVuvovoEventProgress::HasRewarded() {
  return Prefs::GetInt(PREFKEY_REWARDED) == 1;
}

void ZirovoVuvovoEventProgress::SetHasRewarded(bool rewarded) {
  Prefs::SetInt(PREFKEY_REWARDED, rewarded);
}

std::string ZirovoVuvovoEventProgress::forestMapDataJson() {
  return forestMapData.Encode().Write();
}

void ZirovoVuvovoEventProgress::UpdateForestMapData() {
  Prefs::SetString(PREFKEY_FOREST_MAPDATA, forestMapDataJson());
}
