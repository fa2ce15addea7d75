// The pets: their food, their cards, and all of them unlocked or forgotten.

#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "features/pets/LXQPetsManager.h"

#include <algorithm>

namespace {

// Used by the display row and as the starting text of the edit row, so both show the same number.
std::string Food() {
  return ToText(App::Player()->food());
}

void SetFood(const std::string& text) {
  int food = 0;
  // Text that is no number, or the number already held, ends here, so it causes neither a save nor
  // a message.
  if (!FromText(text, food) || food == App::Player()->food()) return;
  App::Player()->SetPetsFood(food);
  App::Player()->SaveState();
  DebugMessageDisplay::DisplayMessage(Concat("Set Pets Food to ", food), 3);
}

auto AddFood(int amount) {
  return [amount] {
    const int food = App::Player()->food();
    // Adds no more than still fits: with food at INT_MAX - 3, +10 adds 3. A negative amount is
    // smaller than the room left and passes unchanged.
    App::Player()->SetPetsFood(food + std::min(amount, INT_MAX - food));
  };
}

// Pets already unlocked are skipped, because the upgrade would otherwise be applied to them as
// well. Each changed pet is saved by itself.
void UnlockAll(LXQPetsManager&) {
  for (LXQPet& pet : LXQPetsManager::GetAllPetsCollection()) {
    if (pet.IsUnlocked) continue;
    pet.Upgrade(1);
    pet.SaveToJSON();
  }
}

// The pets are deleted one by one while the collection still lists them; the collection and the
// level tracking are reset afterwards.
void ResetAll(LXQPetsManager& pets) {
  for (LXQPet& pet : LXQPetsManager::GetAllPetsCollection()) pet.Delete();
  pets.QHACK_ResetLXQPetsCollection();
  pets.ResetLevelCompleteEventTracking();
}

// Builds an edit row for the cards of one pet. The pet is found by its ability alone, and the name
// serves only for the row and the message. The lambdas keep the name as a bare pointer, so it must
// outlive the row, as a string literal does. Each ability passed in must belong to a pet, since
// the result is dereferenced.
void ListCards(DebugRows& rows, const char* name, LXQPetAbility ability) {
  rows.Edits(
      Concat(name, "Cards"), Concat(name, " Cards"), 1,
      [ability](LXQPetsManager&) {
        return ToText(LXQPetsManager::GetPetByAbility(ability)->Cards);
      },
      [name, ability](const std::string& text) {
        int cards = 0;
        // Unreadable or negative input leaves the pet untouched.
        if (!FromText(text, cards) || cards < 0) return;
        LXQPet& pet = *LXQPetsManager::GetPetByAbility(ability);
        // Larger numbers are cut to the limit, and the message names what was stored: with a limit
        // of 100, typing 500 reports 100.
        pet.Cards = std::min(cards, LXQPetsManager::kMostCards);
        pet.SaveToJSON();
        DebugMessageDisplay::DisplayMessage(Concat("Set ", name, " Cards to ", pet.Cards), 3);
      });
}

class DebugOptions_LXQPets : public BrannochDebugOptionsParent<DebugOptions_LXQPets> {
  void List(DebugRows& rows) override {
    using enum LXQPetAbility;
    rows.Back("LXQ Pets Hacks");

    rows.In("Food");
    rows.Shows("Food", "current:", 0, Food);
    rows.Edits("SetFood", "Set Food", 1, Food, SetFood);
    rows.Button("PetsFoodDown10", "-10", 2, AddFood(-10));
    rows.Button("PetsFoodDown1", "-1", 3, AddFood(-1));
    rows.Button("PetsFoodUp1", "+1", 4, AddFood(1));
    rows.Button("PetsFoodUp10", "+10", 5, AddFood(10));

    rows.In("Actions");
    rows.Button("UnlockAllPets", "Unlock All Pets", 15, UnlockAll);
    rows.Button("ResetAllPets", "Reset All Pets", 17, ResetAll);

    rows.In("Cards");
    // The first row is named "MarigoldCards". Changing the string renames the row but still edits
    // the same pet.
    ListCards(rows, "Marigold", DECREASE_REGULAR_HINT_COST);
    ListCards(rows, "Brindle", INCREASE_VIDEO_REWARD_COINS);
    ListCards(rows, "Husky", BONUS_COIN_REWARD_DAILY_BONUS_CHAPTER_REWARD);
    ListCards(rows, "Hammer", INCREASE_CHANCE_ALPHABET_TILES_APPEARING);
    ListCards(rows, "Pepper", BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE);
    ListCards(rows, "Persia", DECREASE_PICKER_HINT_COST);

    rows.In("Pets Info");
    // The text comes from the report registered as "GetLXQPetsInfo", which needs no access to this
    // page.
    rows.Hud("ShowPetsInfoHUD", "Pets Info HUD", 18, "Pets Info", "GetLXQPetsInfo").HidesPanel();

    rows.In("Misc");
    rows.Edits("UseMinutes", "Use Minutes", 19, &LXQPetsManager::QHACK_UseMinutes);
  }
};

const DebugPage::Entry<DebugOptions_LXQPets> page(kAllGames);

}  // namespace
