#pragma once
// The kinds of pets. The shelter stores them by number and a saved level by name, so neither may
// change.

#include "engine/data/Names.h"

namespace Pawlexa {

// clang-format off
enum class SnugpawType {
  Golden, Frenchie, Yorkie, Persian, MaineCoon, Siamese, Goldfish, Parakeet, Bunny, Hamster, Mouse,
  Turtle,
  Husky, Corgie, Ragdoll, Bengal, Cockatiel, Koi, GuineaPig, Chinchilla, Iguana,
  Gecko, ShibaInu, Komondor, Sphynx, Ferret, MiniPig, AfricanGrey, Squirrel, Hedgehog, Frog, Boa,
  RedFox, Macaw, Pony, GlassTreeFrog,
  COUNT
};
// clang-format on

enum class SnugpawRarity { Common, Uncommon, Rare, UltraRare };

// Of a column whose pet is still to be chosen.
inline constexpr auto kNoPet = static_cast<SnugpawType>(-1);

constexpr bool IsPet(SnugpawType type) {
  return type >= SnugpawType::Golden && type < SnugpawType::COUNT;
}

}  // namespace Pawlexa

// clang-format off
ENUM_NAMES(Pawlexa::SnugpawType,
  Golden, Frenchie, Yorkie, Persian, MaineCoon, Siamese, Goldfish, Parakeet, Bunny, Hamster, Mouse,
  Turtle, Husky, Corgie, Ragdoll, Bengal, Cockatiel, Koi, GuineaPig, Chinchilla, Iguana, Gecko,
  ShibaInu, Komondor, Sphynx, Ferret, MiniPig, AfricanGrey, Squirrel, Hedgehog, Frog, Boa, RedFox,
  Macaw, Pony, GlassTreeFrog)
// clang-format on
ENUM_NAMES(Pawlexa::SnugpawRarity, Common, Uncommon, Rare, UltraRare)
