/*
 * Lists each pet with its name, lock state, level and activity, or says that there is no pets
 * manager.
 */
#include "debug/panel/DebugText.h"
#include "features/pets/LXQPetsManager.h"

static const DebugText text("GetLXQPetsInfo", []() -> std::string {
  if (!LXQPetsManager::Instance()) return "LXQ Pets Manager Not Present";
  std::string text;
  for (const auto& pet : LXQPetsManager::GetAllPetsCollection())
    text += Format("\n{0} - Is unlocked: {1} - Level: {2} - Active: {3}\n", pet.Info.Name,
                   pet.IsUnlocked, pet.LevelIndex, pet.IsActive());
  return text;
});
