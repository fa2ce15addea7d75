/*
 * Turns the pets' JSON resource into configuration, and names the fields under which the small
 * records are stored. The upgrade steps fix the number of levels, and each pet's values are fitted
 * to it. A record is changed in memory first and then saved.
 */
#include "features/pets/LXQPetsRecords.h"

#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/scene/Resources.h"

static const FeatureKnobs petsKnobs([]() -> KnobTable {
  return {{"pets.f_dur_v2", LXQPetsEcon::Get().FedDurationHours, 1}};
});

LXQPetsUtils LXQPetsUtils::Load() {
  // A missing or unreadable file becomes an empty Json, which yields no steps and no pets.
  const Json file =
      Json::Parse(Resources::Text("features/pets/pets").value_or("")).value_or(Json());
  LXQPetsUtils utils;
  for (const Json& step : file["steps"])
    utils.UpgradeRequirements.push_back({step["cards"].Int(), step["coins"].Int()});
  for (const Json& pet : file["pets"]) {
    LXQPetInfo& info = utils.PetsInfo.emplace_back();
    FromText(pet["name"].Text(), info.Name);
    FromText(pet["ability"].Text(), info.Ability);
    for (const Json& value : pet["values"]) info.LevelCurveModifiers.push_back(value.Double());
    for (const Json& range : pet["ranges"])
      info.LevelCurveModifierRanges.push_back({range["min"].Int(), range["max"].Int()});
    // One value per step, so an index valid for the steps is valid here too: with 3 steps, the
    // values 5 and 8 become 5, 8, 0, and a fourth value would be cut.
    info.LevelCurveModifiers.resize(utils.UpgradeRequirements.size());
    // A pet without ranges keeps an empty list instead of a row of zero ranges.
    if (pet.Has("ranges")) info.LevelCurveModifierRanges.resize(utils.UpgradeRequirements.size());
    info.CardIcon = "features/pets/pet-" + pet["picture"].Text();
    info.SadFaceIcon = "features/pets/hungry-" + pet["picture"].Text();
    info.Silhouette = "features/pets/shade-" + pet["picture"].Text();
    info.Ground = "features/pets/ground-" + pet["ground"].Text();
  }
  return utils;
}

// ---- stored ----

static const JoinedSetting lastFed(LXQPetsStatus::kKey);

DESCRIBE(LXQPetsStatus) {
  Field("lastFed", &LXQPetsStatus::LastFedUtcTime).Mark("date", "MM/dd/yyyy HH:mm:ss");
}

void LXQPetsStatus::LoadFromJSON() {
  // Set before the base load, which replaces it when the stored time can be read; afterwards it
  // would overwrite a good time.
  if (Prefs::GetJson(Key()).Has("lastFed")) LastFedUtcTime = DateTimeCheat::UtcNow().AddDays(-1);
  EventProgression::LoadFromJSON();
}

DESCRIBE(LifetimeTracking) {
  Field("food", &LifetimeTracking::Food);
}

DESCRIBE(LevelTracking) {
  Field("has_bonus_alphabet_tile", &LevelTracking::HasBonusAlphabetTile);
  Field("gained_alphabet_tile", &LevelTracking::GainedBonusAlphabetTile);
  Field("has_alphabet_tile_in_level", &LevelTracking::HasAlphabetTileInLevel);
}

void LevelTracking::ResetLevelCompleteEvent() {
  *this = {};
  // Saved at once, or the old flags would return with the next load.
  SaveToJSON();
}
