#pragma once
// A pet: what it is, from the configuration, and how far the player has brought it. The manager
// owns the six of them.

#include "app/due/Price.h"
#include "app/player/EventProgression.h"
#include "engine/data/Names.h"

#include <string>
#include <vector>

inline namespace LXQPets {

// Also the names under which they are stored, uploaded and tracked.
enum class LXQPetName { MARIGOLD, PERSIA, PEPPER, HUSKY, HAMMER, BRINDLE };

enum class LXQPetAbility {
  DECREASE_REGULAR_HINT_COST,                    // coins
  DECREASE_PICKER_HINT_COST,                     // coins
  BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE,         // a fraction of those won with streaks
  INCREASE_CHANCE_ALPHABET_TILES_APPEARING,      // a fraction of the levels
  INCREASE_VIDEO_REWARD_COINS,                   // coins
  BONUS_COIN_REWARD_DAILY_BONUS_CHAPTER_REWARD,  // coins, from a range
};

enum class PetStatus { LOCKED, ACTIVE, INACTIVE };

struct LXQPetLevelAbilityRange {
  int Min = 0, Max = 0;  // both included
};

struct LXQPetUpgradeRequirement {
  int Cards = 0, Coins = 0;
};

struct LXQPetInfo {
  LXQPetName Name{};
  LXQPetAbility Ability{};
  // For each level, from 1 on. With ranges, a value is drawn when it is first needed in a run.
  std::vector<float> LevelCurveModifiers;
  std::vector<LXQPetLevelAbilityRange> LevelCurveModifierRanges;
  std::string CardIcon, SadFaceIcon, Silhouette, Ground;  // sprites
};

class LXQPet : public EventProgression {
 public:
  explicit LXQPet(LXQPetInfo info);

  LXQPetInfo Info;
  int LevelIndex = 0;  // its level; 0 until it is unlocked
  bool IsUnlocked = false;
  int Cards = 0;  // towards the next level
  bool IsFtuxShown = false;
  float CachedValueModifier = 0;  // the golden apples that it added last; not stored

  bool IsActive() const;  // unlocked and fed
  PetStatus GetStatus() const;
  std::string GetPrettyName() const;
  bool HasCardsForUpgrade() const;
  Price UpgradePrice() const;  // beside its cards
  bool Introduce();            // true the first time; saves

  // Without a level: one up, for its cards and coins. With one: there, for nothing. Saves nothing.
  void Upgrade(int hackLevel = -1);

  const std::string& GetPetPlayerprefKey() const { return key_; }
  std::string_view Key() const override { return GetPetPlayerprefKey(); }
  void LoadFromJSON() override;

 private:
  void SpendCards(int amount, int previousCardsBalance, bool isUpgrade);
  void Tracking_CardsSpent(int amount, int previousCardsBalance, bool isUpgrade) const;

  std::string key_;
};

}  // namespace LXQPets

ENUM_NAMES(LXQPetName, MARIGOLD, PERSIA, PEPPER, HUSKY, HAMMER, BRINDLE)
ENUM_NAMES(LXQPetAbility, DECREASE_REGULAR_HINT_COST, DECREASE_PICKER_HINT_COST,
           BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE, INCREASE_CHANCE_ALPHABET_TILES_APPEARING,
           INCREASE_VIDEO_REWARD_COINS, BONUS_COIN_REWARD_DAILY_BONUS_CHAPTER_REWARD)
ENUM_NAMES(PetStatus, LOCKED, ACTIVE, INACTIVE)
