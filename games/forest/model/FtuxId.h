#pragma once
// The lessons of the forest game. Each is also the number of its bit in the player's record.

namespace Groveline {

enum class FtuxId {
  None = 0,
  WordChest = 1,
  ForestUI_1 = 2,
  ForestUI_2 = 3,
  ForestUI_3 = 4,
  InitialAcorn = 5,
  InitialWordChestOpen = 6,
  WordStreak = 7,
  Shield = 8,
  Raid = 9,
  Attack = 10,
  AttackBlocked = 11,
  Revenge = 12,
};

}  // namespace Groveline
