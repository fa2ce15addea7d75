#include "features/pets/LXQPetsManager.h"
#include "tests/debug/panel/DebugTest.h"

using PetsPageTest = DebugTest;

TEST_F(PetsPageTest, FoodAndCardsTakeOnlyNumbersThatFit) {
  StartOnTestDevice();
  Open("DebugOptions_LXQPets");
  const struct {
    const char *row, *written, *result;
  } cases[] = {{"SetFood", "6", "6"},    {"SetFood", "much", "6"},  {"SetFood", "-4", "0"},
               {"HuskyCards", "9", "9"}, {"HuskyCards", "-1", "9"}, {"HuskyCards", "0", "0"}};
  for (const auto& [row, written, result] : cases) {
    Set(row, written);
    EXPECT_EQ(Get(row), result) << row << " " << written;
  }
}

TEST_F(PetsPageTest, UnlockingKeepsLevelsAndResettingForgetsAll) {
  StartOnTestDevice();
  Open("DebugOptions_LXQPets");
  LXQPet& persia = *LXQPetsManager::GetPetByName("Persia");
  persia.Upgrade(3);
  Set("PersiaCards", "4");
  EXPECT_EQ(persia.Cards, 4);
  Use("UnlockAllPets");
  EXPECT_EQ(LXQPetsManager::GetUnlockedPets().size(), 6u);
  EXPECT_EQ(persia.LevelIndex, 3);
  Use("ResetAllPets");
  EXPECT_FALSE(LXQPetsManager::IsFeatureUnlocked());
}
