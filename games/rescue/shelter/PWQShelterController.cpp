/*
 * Loads the pet templates once, groups them by rarity for weighted draws, and keeps a saved list
 * of how many of each type are held. That list has at most one record per type, with an amount of
 * at least 1, and loading, adding and removing all keep to this. AddPet and RemovePet save at once
 * but notify nobody; only the debug methods post the notice that makes views reread the list.
 */
#include "games/rescue/shelter/PWQShelterController.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/player/PWQGameEcon.h"

#include <algorithm>

namespace Pawlexa {

static const GameManager<PWQShelterController> shelterManager(kPawlexa, "PWQShelterController",
                                                              200);
static const JoinedSetting joinedShelter(PWQShelterController::shelterDataKey);

// The order counts: the dictionary is built from the list of templates filled just before.
void PWQShelterController::InitKestrelSingleton() {
  for (Snugpaw* const pet :
       Resources::Template("games/rescue/pets/Catalogue")->GetAllBelow<Snugpaw>(true))
    pawlexa.push_back(pet);
  BuildPetDictionary();
  LoadShelterData();
}

// ---- the catalogue ----

void PWQShelterController::BuildPetDictionary() {
  for (const auto& pet : pawlexa) petDictionary[pet->rarity].push_back(pet);
}

// An unknown type yields the first pet of the catalogue, so the catalogue must not be empty.
Snugpaw* PWQShelterController::GetPet(SnugpawType type) const {
  for (const auto& pet : pawlexa)
    if (pet->type == type) return pet;
  KVQDebug::Log(Format("Pet type {0} not found, returning default pet", ::ToText(type)));
  return pawlexa.front();
}

// Draws a rarity by weight, then a pet evenly within it. With weights 60, 25, 10 and 5, a draw of
// 70 becomes 10 after the first rarity and -15 after the second, so the second is chosen. The
// weights must stand in the order of the enum's values, which index them. A rarity without pets
// has no group, so a draw can also run through to the last line.
Snugpaw* PWQShelterController::GetRandomPet() const {
  const int weights[] = {Econ().commonPetChance, Econ().uncommonPetChance, Econ().rarePetChance,
                         Econ().ultraRarePetChance};
  int drawn = Random().Below(weights[0] + weights[1] + weights[2] + weights[3]);
  for (const auto& [rarity, pets] : petDictionary) {
    drawn -= weights[static_cast<int>(rarity)];
    if (drawn < 0) return Random().Pick(pets);
  }
  return Random().Pick(pawlexa);  // all weights are 0
}

int PWQShelterController::GetMovesBeforeEscape(SnugpawRarity rarity) const {
  const int moves = rarity == SnugpawRarity::Uncommon    ? Econ().uncommonMoveTime
                    : rarity == SnugpawRarity::Rare      ? Econ().rareMoveTime
                    : rarity == SnugpawRarity::UltraRare ? Econ().ultraRareMoveTime
                                                         : Econ().commonMoveTime;
  // A pet stays for at least one move, however far the modifier lowers the number: 5 with a
  // modifier of -7 gives 1.
  return std::max(moves + HACK_PetTimerModifier, 1);
}

// ---- who lives here ----

void PWQShelterController::LoadShelterData() {
  constexpr int kMost = 10'000'000;  // of a type, so that all can be added up
  const auto stored = Json::Parse(Prefs::GetString(shelterDataKey, "[]"));
  if (stored && stored->IsArray()) {
    for (const Json& entry : *stored) {
      const PetData pet{static_cast<SnugpawType>(entry["type"].Int(-1)),
                        std::min(entry["amount"].Int(), kMost)};
      // Drops unknown types and empty amounts. Of two records for one type the first wins, as
      // AmountOf already finds it when the second is read.
      if (IsPet(pet.type) && pet.amount > 0 && AmountOf(pet.type) == 0) petDataList.push_back(pet);
    }
  } else if (!Prefs::GetString(shelterDataKey).empty()) {
    Log::Error("Error: Cannot deserialize json shelter data. Initializing from scratch.");
  }
  // With no time stored, the present is taken, so the pickup counts as ready from the start.
  pickUpTime = Prefs::GetTime(pickupTimeKey, DateTimeCheat::UtcNow());
}

void PWQShelterController::SaveShelterData() const {
  Json list = Json::EmptyArray();
  for (const PetData& pet : petDataList)
    list.Add(Json().Set("type", static_cast<int>(pet.type)).Set("amount", pet.amount));
  Prefs::SetJson(shelterDataKey, list);
  Prefs::SetTime(pickupTimeKey, pickUpTime);
}

int PWQShelterController::AmountOf(SnugpawType type) const {
  const auto held = std::ranges::find(petDataList, type, &PetData::type);
  return held == petDataList.end() ? 0 : held->amount;
}

int PWQShelterController::GetPetCount() const {
  int count = 0;
  for (const PetData& pet : petDataList) count += pet.amount;
  return count;
}

int PWQShelterController::ShelterCapacity() const {
  return Econ().shelterCapacity;
}

void PWQShelterController::AddPet(SnugpawType type) {
  const int amount = AmountOf(type) + 1;
  // Erasing and appending moves the type to the end, which marks it as the latest. Adding type 1
  // to 1x2, 2x5 gives 2x5, 1x3.
  std::erase_if(petDataList, [type](const PetData& pet) { return pet.type == type; });
  petDataList.push_back({type, amount});
  lastAddedPet = type;
  SaveShelterData();
}

void PWQShelterController::RemovePet(SnugpawType type) {
  const auto held = std::ranges::find(petDataList, type, &PetData::type);
  if (held == petDataList.end())
    return Log::Error("Error: Pet Type ", ::ToText(type), " to be removed not found");
  // A record that falls to 0 is removed, or the journal would go on counting its type as met.
  if (--held->amount < 1) petDataList.erase(held);
  SaveShelterData();
}

// ---- the pickup ----

void PWQShelterController::SetPickupTime() {
  pickUpTime = DateTimeCheat::UtcNow() + Econ().PickupInterval();
}

TimeSpan PWQShelterController::GetTimeTillPickup() const {
  // Turns negative once the time has passed, which IsPickupReady relies on.
  return pickUpTime - DateTimeCheat::UtcNow();
}

// The largest full unit picks the format: 90 seconds read 1:30, and 45 seconds just 45.
std::string PWQShelterController::FormatTime(TimeSpan span) {
  if (span.totalDays() >= 1) return span.Format("d:h:mm:ss");
  if (span.totalHours() >= 1) return span.Format("h:mm:ss");
  if (span.totalMinutes() >= 1) return span.Format("m:ss");
  return ToText(span.seconds());
}

// ---- debug ----

static void TellViews(Object* sender) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, "OnPetPickup");
}

void PWQShelterController::QAHACK_GiveRandomPet() {
  AddPet(Random().Pick(pawlexa)->type);
  TellViews(this);
}

// Each added pet raises the count by one, so the loop ends; a shelter already at or over its
// capacity gets none. The pick ignores the rarity weights.
void PWQShelterController::QAHACK_MaxOutShelter() {
  while (!IsShelterFull()) AddPet(Random().Pick(pawlexa)->type);
  TellViews(this);
}

void PWQShelterController::QAHACK_EmptyShelter() {
  petDataList.clear();
  TellViews(this);
}

void PWQShelterController::QAHACK_ResetPickupTIme() {
  pickUpTime = DateTimeCheat::UtcNow();
}

}  // namespace Pawlexa
