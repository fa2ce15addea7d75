/*
 * Keeps the progress of one pet: how it is stored, joined from two records, raised and tracked.
 * The described fields are saved under a key made from the pet's name, and loading brings them
 * into range. Upgrade either takes cards and coins for one level or sets a level outright, and
 * leaves saving to its caller.
 */
#include "features/pets/LXQPet.h"

#include "app/App.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "features/pets/LXQPetsManager.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

DESCRIBE(LXQPet) {
  Field("level", &Described::LevelIndex);
  Field("unlocked", &Described::IsUnlocked);
  Field("cards", &Described::Cards);
  Field("ftux_shown", &Described::IsFtuxShown);
}

static std::string KeyOf(LXQPetName name) {
  return Concat("lxqpet_", name);
}

// Records without cards count levels from 0.
static int FirstLevel(const Json& record) {
  return record.Has("cards") ? 0 : 1;
}

// The cards are those since it was last raised.
static auto Raised(const Json& pet) {
  // Tuples compare from the left: unlocked beats locked, then the level counts, and cards decide
  // between equal levels. Level 3 with 2 cards thus beats level 2 with 50.
  return std::tuple(pet["unlocked"].Bool(), pet["level"].Int() + FirstLevel(pet),
                    pet["cards"].Int());
}
static const struct JoinedPets {
  JoinedPets() {
    for (const LXQPetName name : ValuesOf<LXQPetName>())
      JoinedSetting(KeyOf(name), [](const Json& own, const Json& other) {
        // One record is taken whole, so level and cards stay together; a tie keeps the own one.
        return Raised(own) < Raised(other) ? other : own;
      });
  }
} joinedPets;

LXQPet::LXQPet(LXQPetInfo info) : Info(std::move(info)), key_(KeyOf(Info.Name)) {}

bool LXQPet::IsActive() const {
  // One feeding time serves all pets, so the unlocked ones are active or hungry together.
  return IsUnlocked && LXQPetsManager::Instance()->GetTimeCountdownToNextFeed() > TimeSpan();
}

PetStatus LXQPet::GetStatus() const {
  using enum PetStatus;
  return !IsUnlocked ? LOCKED : IsActive() ? ACTIVE : INACTIVE;
}

std::string LXQPet::GetPrettyName() const {
  const std::string name = ToText(Info.Name);
  return name[0] + ToLower(name.substr(1));
}

bool LXQPet::HasCardsForUpgrade() const {
  return !LXQPetsManager::IsPetMaxLevel(*this) &&
         Cards >= LXQPetsManager::GetUpgradeRequirement(LevelIndex).Cards;
}

// The key in "once" names the level to be reached, so it differs for each step: HUSKY at level 2
// gives "lxqpet_HUSKY 3".
Price LXQPet::UpgradePrice() const {
  return {.amount = LXQPetsManager::GetUpgradeRequirement(LevelIndex).Coins,
          .source = "Pet Upgraded",
          .facts = Json().Set("Pet Upgraded", GetPrettyName()),
          .once = Concat(key_, " ", LevelIndex + 1)};
}

bool LXQPet::Introduce() {
  if (std::exchange(IsFtuxShown, true)) return false;
  SaveToJSON();
  return true;
}

// ---- growing ----

void LXQPet::Upgrade(int hackLevel) {
  if (hackLevel == -1) {
    // Cards and coins depend on the present level, so both are taken before it rises. The balance
    // is read as an argument, before the cards go, and level 0 marks an unlocking instead of an
    // upgrade.
    SpendCards(LXQPetsManager::GetUpgradeRequirement(LevelIndex).Cards,
               LXQPetsManager::GetCardsBalance(), LevelIndex > 0);
    UpgradePrice().Charge();
  }
  LevelIndex =
      std::clamp(hackLevel == -1 ? LevelIndex + 1 : hackLevel, 1, LXQPetsManager::GetMaxLevel());
  IsUnlocked = true;
}

void LXQPet::SpendCards(int amount, int previousCardsBalance, bool isUpgrade) {
  Cards -= amount;
  Tracking_CardsSpent(amount, previousCardsBalance, isUpgrade);
}

void LXQPet::Tracking_CardsSpent(int amount, int previousCardsBalance, bool isUpgrade) const {
  App::Tracker()->track(Events::CARDS_SPENT,
                        Json()
                            .Set("Cards Spent", amount)
                            .Set("Current Card Balance", LXQPetsManager::GetCardsBalance())
                            .Set("Previous Card Balance", previousCardsBalance)
                            .Set("Pet", GetPrettyName())
                            .Set("Pet Level", LevelIndex)
                            .Set("Pet Unlocked", !isUpgrade)
                            .Set("Pet Upgraded", isUpgrade));
}

// ---- stored ----

void LXQPet::LoadFromJSON() {
  EventProgression::LoadFromJSON();
  Cards = std::clamp(Cards, 0, LXQPetsManager::kMostCards);
  const int most = LXQPetsManager::GetMaxLevel(), first = FirstLevel(Prefs::GetJson(Key()));
  // The first cap keeps a huge stored level from overflowing when one is added. With 10 levels, an
  // old record's 4 loads as 5 and its 10 stays 10; a locked pet is at 0 whatever was stored.
  LevelIndex = IsUnlocked ? std::clamp(std::min(LevelIndex, most) + first, 1, most) : 0;
}
