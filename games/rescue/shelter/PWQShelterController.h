#pragma once
// The catalogue of all pets, and the shelter, which counts those that the player has rescued.
// Levels draw their pets here. It lives through lobby and game.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "engine/scene/World.h"
#include "games/rescue/levels/PetData.h"
#include "games/rescue/pets/Snugpaw.h"

#include <map>

namespace Pawlexa {

class PWQShelterController : public KestrelSingleton<PWQShelterController> {
 public:
  static constexpr std::string_view shelterDataKey = "pwq_shelter_data",
                                    pickupTimeKey = "pwq_pickup_time";
  static inline int& HACK_PetTimerModifier = PerWorld(0);

  // ---- the catalogue, by type ----
  const std::vector<Ref<Snugpaw>>& getPetMoldkits() const { return pawlexa; }
  Snugpaw* GetPet(SnugpawType type) const;  // never none
  Snugpaw* GetRandomPet() const;
  int GetMovesBeforeEscape(SnugpawRarity rarity) const;

  // ---- who lives here; the type that came last stands last ----
  const std::vector<PetData>& PetDataList() const { return petDataList; }
  int AmountOf(SnugpawType type) const;
  int GetPetCount() const;
  int ShelterCapacity() const;  // shown, but nobody is turned away
  bool IsShelterFull() const { return GetPetCount() >= ShelterCapacity(); }
  void AddPet(SnugpawType type);
  void RemovePet(SnugpawType type);
  void RemoveLastAddedPet() { RemovePet(lastAddedPet); }              // Nothing calls this yet.
  bool CanRetryAddPet() const { return AmountOf(lastAddedPet) > 0; }  // Nothing calls this yet.

  // ---- the pickup has a time, but nobody comes yet ----
  // Nothing calls these yet.
  DateTime PickUpTime() const { return pickUpTime; }
  void SetPickupTime();
  bool IsPickupReady() const { return GetTimeTillPickup() <= TimeSpan(); }

  TimeSpan GetTimeTillPickup() const;
  // Nothing calls this yet.
  std::string GetTimeTillPickupString() const { return FormatTime(GetTimeTillPickup()); }
  static std::string FormatTime(TimeSpan span);
  void DoPetPickup(bool /*fullPickup*/) {}  // Nothing calls this yet.

  void QAHACK_GiveRandomPet();
  // Nothing calls these yet.
  void QAHACK_MaxOutShelter();
  void QAHACK_EmptyShelter();
  void QAHACK_ResetPickupTIme();

 private:
  void InitKestrelSingleton() override;
  void BuildPetDictionary();
  void LoadShelterData();
  void SaveShelterData() const;

  std::vector<Ref<Snugpaw>> pawlexa;
  std::map<SnugpawRarity, std::vector<Ref<Snugpaw>>> petDictionary;
  std::vector<PetData> petDataList;
  DateTime pickUpTime;
  SnugpawType lastAddedPet{};
};

}  // namespace Pawlexa
