/*
 * Fills the tables for pet values and pets per level, works out what a power-up costs now, and
 * ties some of the numbers to knobs. The pet knobs have a table of their own, which ReadFromKnobs
 * follows before the base reads its knobs; Knobs adds one entry to the base's table.
 */
#include "games/rescue/player/PWQGameEcon.h"

#include "app/App.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"

namespace Pawlexa {

PWQGameEcon* PWQGameEcon::Instance() {
  return dynamic_cast<PWQGameEcon*>(App::getGameEcon());
}

PWQGameEcon::PWQGameEcon() {
  using enum SnugpawType;
  // The value goes by position in the enum: up to Turtle 1, Husky to Iguana 5, Gecko to Boa 10,
  // the rest 25. A type inserted in between takes the value of its range.
  for (const SnugpawType type : ValuesOf<SnugpawType>())
    petValueDictionary[type] = type <= Turtle ? 1 : type <= Iguana ? 5 : type <= Boa ? 10 : 25;

  constexpr std::string_view kPetsByLevel =
      "122223334345434456344563445634456455674556745567566785667856"
      "678566785667856678566785667856678566785667856678566785667855";
  // One digit for each level, counted from 1: the leading '1' gives level 1 one pet, the '2' after
  // it gives level 2 two.
  for (int level = 0; const char pets : kPetsByLevel) petRequiredDictionary[++level] = pets - '0';
}

Decimal PWQGameEcon::GetPetTypePickupValue(SnugpawType type) const {
  // A type without an entry, such as kNoPet, is valued as Golden, so at() finds a key.
  return petValueDictionary.at(petValueDictionary.contains(type) ? type : SnugpawType::Golden);
}

Decimal PWQGameEcon::PriceNow(const Decimal& price) const {
  // The limit itself is still free: at 20, level 20 pays nothing and level 21 the full price.
  return App::Player()->level() > freePowerupsLevelLimit ? price : Decimal();
}

static const FeatureKnobs petKnobs("pawlexa_gameplay", []() -> KnobTable {
  constexpr int kMost = 1'000'000;
  PWQGameEcon* const econ = PWQGameEcon::Instance();
  if (!econ) return {};
  return {{"mx_shltr", econ->shelterCapacity, 0},
          {"ptc_cmn", econ->commonPetChance, 0, kMost},
          {"ptc_ucmn", econ->uncommonPetChance, 0, kMost},
          {"mt_ucmn", econ->uncommonMoveTime, 0, kMost},
          {"ptc_rare", econ->rarePetChance, 0, kMost},
          {"mt_rare", econ->rareMoveTime, 0, kMost},
          {"ptc_urar", econ->ultraRarePetChance, 0, kMost},
          {"mt_urar", econ->ultraRareMoveTime, 0, kMost},
          {"ptr_intv", econ->pickupInterval, 0, kMost}};
});

// Those of the pets count also while the others have not come.
void PWQGameEcon::ReadFromKnobs() {
  petKnobs.Follow();
  GameEcon::ReadFromKnobs();
}

KnobTable PWQGameEcon::Knobs() {
  return Joined(GameEcon::Knobs(), {{"el_ll", maxLevelEasyLetters}});
}

}  // namespace Pawlexa
