#include "features/pets/LXQPet.h"

#include "app/App.h"
#include "features/pets/LXQPetsManager.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

bool LXQPet::IsActive() const {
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

Price LXQPet::UpgradePrice() const {
  return {LXQPetsManager::GetUpgradeRequirement(LevelIndex).Coins, CurrencyType::credits,
          "Pet Upgraded", Json().Set("Pet Upgraded", GetPrettyName())};
}

bool LXQPet::Introduce() {
  if (std::exchange(IsFtuxShown, true)) return false;
  SaveToJSON();
  return true;
}

// ---- growing ----

void LXQPet::Upgrade(int hackLevel) {
  if (hackLevel == -1) {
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

std::string LXQPet::GetPetPlayerprefKey() const {
  return Format("{0}_{1}", "lxqpet", Info.Name);
}

void LXQPet::LoadFromJSON() {
  const Json stored = ReadKey(GetPetPlayerprefKey());
  IsUnlocked = stored["unlocked"].Bool();
  Cards = std::clamp(stored["cards"].Int(), 0, LXQPetsManager::kMostCards);
  IsFtuxShown = stored["ftux_shown"].Bool();
  // Records from before there were cards count levels from 0.
  const int64_t level = int64_t{stored["level"].Int(-1)} + (stored.Has("cards") ? 0 : 1);
  LevelIndex = IsUnlocked ? std::clamp<int64_t>(level, 1, LXQPetsManager::GetMaxLevel()) : 0;
}

void LXQPet::SaveToJSON() {
  WriteKey(GetPetPlayerprefKey(), Json()
                                      .Set("level", LevelIndex)
                                      .Set("unlocked", IsUnlocked)
                                      .Set("cards", Cards)
                                      .Set("ftux_shown", IsFtuxShown));
}
