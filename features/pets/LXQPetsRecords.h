#pragma once
// What the pets have in common: their configuration, their economy, and three small stored records.

#include "app/econ/FeatureEcon.h"
#include "engine/data/DateTime.h"
#include "features/pets/LXQPet.h"

inline namespace LXQPets {

enum class StoreType { FOOD };

struct LXQPetsNotifications {
  static constexpr std::string_view ON_ABILITY_TRIGGERED = "OnAbilityTriggered";  // by none so far
  static constexpr std::string_view ON_FOOD_BALANCE_UPDATE = "OnPetsFoodUpdated";
  // A pet was raised, or all were fed or got hungry.
  static constexpr std::string_view ON_PETS_STATUS_UPDATED = "OnPetsStatusUpdated";
};

struct LXQPetsEcon : FeatureEcon<LXQPetsEcon> {
  static constexpr int FeedCost = 1;  // food, for all of them
  int FedDurationHours = 48;
};

// Read from "features/pets/pets.json".
struct LXQPetsUtils {
  std::vector<LXQPetInfo> PetsInfo;
  std::vector<LXQPetUpgradeRequirement> UpgradeRequirements;  // the first unlocks a pet

  static LXQPetsUtils Load();
};

struct LXQPetsStatus : EventProgression {
  static constexpr std::string_view kKey = "lxqpets_status";
  DateTime LastFedUtcTime;

  std::string_view Key() const override { return kKey; }
  void LoadFromJSON() override;  // an unreadable time counts as yesterday
};

struct LifetimeTracking : EventProgression {
  int Food = 10;

  std::string_view Key() const override { return "lxqpet_lifetime_tracking"; }
};

// Of the pet's tile in the level being played.
struct LevelTracking : EventProgression {
  bool HasBonusAlphabetTile = false, GainedBonusAlphabetTile = false;
  bool HasAlphabetTileInLevel = false;

  void ResetLevelCompleteEvent();
  std::string_view Key() const override { return "lxqpet_level"; }
};

}  // namespace LXQPets
