#pragma once
// The six pets: their cards, levels and hunger, and what each ability is worth now. It exists from
// the start in games that have pets; the static functions also answer in others, as if none was
// unlocked. See README.md.

#include "app/Games.h"
#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"
#include "features/pets/LXQPetsRecords.h"

#include <span>

struct Notification;

inline constexpr Games kPetGames = kWordGames.Except(GameId::Groveline);

class LXQPetsManager : public KestrelSingleton<LXQPetsManager> {
 public:
  using Pets = std::vector<LXQPet*>;
  static constexpr int kMostCards = 1'000'000;  // of one pet

  LifetimeTracking LifetimeTrackingInfo;
  bool IsDataInitialized = false;

  // ---- the collection ----
  static std::span<LXQPet> GetAllPetsCollection();
  static LXQPet* GetPetByAbility(LXQPetAbility ability);
  static LXQPet* GetPetByName(std::string_view name);     // in any case
  static int GetPetIndexInCollection(const LXQPet& pet);  // Nothing calls this yet.
  static bool GetUnlockedPetByAbility(LXQPetAbility ability);
  static Pets GetUnlockedPets();
  static Pets GetHungryPets();
  static Pets GetObtainablePets();  // all but the alphabet's, until that has begun
  static bool IsAnyPetUnlocked() { return !GetUnlockedPets().empty(); }
  static bool IsAnyPetHungry() { return !GetHungryPets().empty(); }
  static bool IsFeatureUnlocked() { return GetCardsBalance() > 0 || IsAnyPetUnlocked(); }

  // ---- abilities ----
  static float GetLevelCurveModifier(LXQPetAbility ability);  // 0 while its pet is locked or hungry
  static Decimal ExactModifier(LXQPetAbility ability);        // the same, to reckon with
  static std::string GetAbilityDescription(const LXQPet& pet);
  static int BonusGoldenApples(int streakApples);
  static Json GetBonusGoldenApplesRewardTrackingParameters(int streakApples);  // null without any
  bool CheckFTUX();  // introduces the pets that are new in a level; true when there are any

  // ---- cards and levels ----
  static int GetCardsBalance();
  static int GetMaxLevel();
  static bool IsPetMaxLevel(const LXQPet& pet) { return pet.LevelIndex >= GetMaxLevel(); }
  static LXQPetUpgradeRequirement GetUpgradeRequirement(int levelIndex);  // at the top: too much
  static bool IsAnyUpgradeAvailable();                                    // by cards alone
  static LXQPet* GetAnyUpgradeablePet(bool onlyUnlockable);
  LXQPet& GetRandomPet() const;  // one that can still grow, if any can
  // Without a pet they are of one at random, without a source they are not tracked.
  void RewardPetCards(int amount, LXQPet* pet = nullptr, std::string_view source = {},
                      std::string_view subSource = {}, const Json& additionalParam = {});
  bool UpgradePet(LXQPet& pet);  // false without its cards; without its coins the store opens

  // ---- food ----
  bool FeedAllPets();  // false without food
  TimeSpan GetTimeCountdownToNextFeed();
  void SchedulePetHungryLPN();
  static std::string GetFoodBalanceText();                 // Nothing calls this yet.
  static std::string GetFormattedTimeText(TimeSpan time);  // Nothing calls this yet.

  // ---- popups ----
  static void ShowPetUnlockedPopup(LXQPet& pet);
  static void ShowFeedYourPetsPopup();  // when any is hungry

  // ---- the server knows their levels, counted from 0 ----
  static Json SerializeUnlockedPets();
  void TrustingServerData(Notification& notification);       // never lowers one
  void OnServerImportResponded(Notification& notification);  // an account was restored: it may

  // ---- tracking ----
  void Tracking_LifetimeFoodIncreased(int amount);
  void Tracking_HasAlphabetTile();
  void Tracking_HasBonusAlphabetTile();
  void Tracking_GainedBonusAlphabetTile();
  void SaveLevelTrackingInfo() { levelTrackingInfo.SaveToJSON(); }
  void AppendLevelCompleteData(Json& data);
  void ResetLevelCompleteEventTracking() { levelTrackingInfo.ResetLevelCompleteEvent(); }

  // ---- for the debug page ----
  bool QHACK_UseMinutes = false;        // a feeding lasts minutes instead of hours
  void QHACK_ResetLXQPetsCollection();  // the pets are as they are stored

 private:
  void InitKestrelSingleton() override;
  void TakeLevels(const Json& user, bool mayLower);
  void WatchHunger();
  void StatusChanged();

  LXQPetsUtils petsUtils;
  std::vector<LXQPet> AllPetsInfo;  // never moved: screens point at them
  LXQPetsStatus petsStatus;
  LevelTracking levelTrackingInfo;
  bool toldFed_ = false;
};
