#pragma once
// The numbers of the pet-rescue game: chapters, how rare pets are, lives, prices, and the bounds of
// generated levels. Some follow the knobs, so read them when you need them.

#include "app/econ/GameEcon.h"
#include "games/rescue/pets/SnugpawType.h"

#include <array>
#include <map>

namespace Pawlexa {

class PWQGameEcon : public GameEcon {
 public:
  static PWQGameEcon* Instance();  // none while another game runs
  PWQGameEcon();

  // ---- chapters ----
  int levelsPerChapter = 10;
  std::map<int, int> petRequiredDictionary;  // by level: a guide for who makes levels
  // A row for each tier of wealth, the poorest first; a column for each gift.
  std::vector<std::array<Decimal, 3>> chapterRewardCoins = {
      {60, 70, 80}, {50, 60, 70}, {40, 45, 50}, {30, 35, 40}, {20, 25, 30}};

  int GetCurrentChapter(int level) const { return (std::max(level, 1) - 1) / levelsPerChapter + 1; }
  bool IsLastLevelInChapter(int level) const { return level >= 0 && level % levelsPerChapter == 0; }
  int GetLastLevelInChapter(int chapter) const { return std::max(chapter, 0) * levelsPerChapter; }

  // ---- pets and shelter ----
  int commonPetChance = 55, uncommonPetChance = 34, rarePetChance = 9, ultraRarePetChance = 2;
  int commonMoveTime = 5, uncommonMoveTime = 4, rareMoveTime = 3, ultraRareMoveTime = 2;
  int shelterCapacity = 12;
  int pickupInterval = 2;  // hours
  Decimal shelterFullPurchaseBonus = 280;
  std::map<SnugpawType, Decimal> petValueDictionary;

  TimeSpan PickupInterval() const { return TimeSpan::FromHours(pickupInterval); }
  Decimal GetPetTypePickupValue(SnugpawType type) const;  // Nothing calls this yet.

  // ---- lives and prices ----
  int maxPlayerLives = 5;
  float lifeRechargeTimeMins = 15;
  Decimal maxLivesCost = 195, bringBackPetCost = 250;
  Decimal powerupCostRefresh = 60, powerupCostAddColumn = 60, powerupCostWordHint = 60;
  int freePowerupsLevelLimit = 20;
  int howToPlayButtonLevelLimit = 50;
  int maxLevelEasyLetters = 15;

  // What the player pays at this level.
  Decimal PowerupCostRefresh() const { return PriceNow(powerupCostRefresh); }
  Decimal PowerupCostAddColumn() const { return PriceNow(powerupCostAddColumn); }
  Decimal PowerupCostWordHint() const { return PriceNow(powerupCostWordHint); }

  // ---- generated levels ----
  int levelColumnCountMin = 3, levelColumnCountMax = 6;
  int columnHeightMin = 2, columnHeightMax = 7;
  int petsInPlayMin = 2, petsInPlayMax = 3;
  int additionalPetsMin = 0, additionalPetsMax = 5;
  float forcedSymmetryPercentage = 50;
  int minimumUsableTiles = 11;
  float tileChanceNormal = 70, tileChanceCrate = 15, tileChanceBalloon = 15,
        tileChanceSpiderweb = 8;

  void ReadFromKnobs() override;
  KnobTable Knobs() override;

 private:
  Decimal PriceNow(const Decimal& price) const;
};

inline PWQGameEcon& Econ() {
  return *PWQGameEcon::Instance();
}

}  // namespace Pawlexa
