/*
 * Owns the pets, their common feeding time and the figures kept for tracking, and works out what
 * each ability is worth at the moment. InitKestrelSingleton builds the pets from the configuration
 * and loads the stored state before it listens for server data. Changes through cards, upgrades,
 * food or the server are saved and then pass through StatusChanged, which refreshes the ads button
 * and tells the listeners; a timer does the same when hunger sets in. The static queries go
 * through GetAllPetsCollection, which is empty without an instance.
 */
#include "features/pets/LXQPetsManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/NumberAbbreviation.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/ads/AdsUIController.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/pets/LXQPetsUIController.h"
#include "features/pets/LocTexts.h"
#include "features/pets/screens/LXQPetUnlockedPopup.h"
#include "features/pets/screens/LXQPetsFeedFoodPopup.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <climits>

using enum LXQPetAbility;

DESCRIBE(LXQPetsManager, Component) {
  FUNCTIONS(TrustingServerData);
  Function(ServerHandler::ONSERVERIMPORTRESPONDED, &LXQPetsManager::OnServerImportResponded);
}
static const SceneManagers::Entry petsManager(kPetGames, "LXQPetsManager", {SceneType::Bootstrap},
                                              15, [](SceneObject& object) {
                                                object.Add<LXQPetsManager>();
                                              });

void LXQPetsManager::InitKestrelSingleton() {
  object()->Survive();
  petsUtils = LXQPetsUtils::Load();
  for (const LXQPetInfo& info : petsUtils.PetsInfo) AllPetsInfo.emplace_back(info).LoadFromJSON();
  petsStatus.LoadFromJSON();
  levelTrackingInfo.LoadFromJSON();
  LifetimeTrackingInfo.LoadFromJSON();
  IsDataInitialized = true;
  // Observers come after loading, as their handlers compare the server's levels with the stored
  // ones.
  NotificationCenter::DefaultCenter()->AddObserver(this, "TrustingServerData");
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERIMPORTRESPONDED);
  Every(0.5f, "hunger", {this, &LXQPetsManager::WatchHunger});
}

void LXQPetsManager::QHACK_ResetLXQPetsCollection() {
  for (size_t i = 0; i < AllPetsInfo.size(); ++i) {
    // Assigned in place, because pets are handed out by pointer and the collection must not move
    // them. Each returns to what is stored for it.
    AllPetsInfo[i] = LXQPet(petsUtils.PetsInfo[i]);
    AllPetsInfo[i].LoadFromJSON();
  }
  StatusChanged();
}

// ---- the collection ----

std::span<LXQPet> LXQPetsManager::GetAllPetsCollection() {
  return Instance() ? Instance()->AllPetsInfo : std::span<LXQPet>();
}

static LXQPetsManager::Pets PetsThat(auto test) {
  LXQPetsManager::Pets found;
  for (LXQPet& pet : LXQPetsManager::GetAllPetsCollection())
    if (test(pet)) found.push_back(&pet);
  return found;
}

static LXQPet* FirstOf(const LXQPetsManager::Pets& pets) {
  return pets.empty() ? nullptr : pets.front();
}

LXQPet* LXQPetsManager::GetPetByAbility(LXQPetAbility ability) {
  return FirstOf(PetsThat([&](LXQPet& pet) { return pet.Info.Ability == ability; }));
}

LXQPet* LXQPetsManager::GetPetByName(std::string_view name) {
  // The stored names are upper case, so "husky" finds HUSKY as well.
  return FirstOf(PetsThat([&](LXQPet& pet) { return ToText(pet.Info.Name) == ToUpper(name); }));
}

int LXQPetsManager::GetPetIndexInCollection(const LXQPet& pet) {
  const std::span<LXQPet> all = GetAllPetsCollection();
  // Compares addresses: a copy of a pet is not found and gives -1.
  for (int i = 0; i < std::ssize(all); ++i)
    if (&all[i] == &pet) return i;
  return -1;
}

bool LXQPetsManager::GetUnlockedPetByAbility(LXQPetAbility ability) {
  const LXQPet* const pet = GetPetByAbility(ability);
  return pet && pet->IsUnlocked;
}

LXQPetsManager::Pets LXQPetsManager::GetUnlockedPets() {
  return PetsThat([](LXQPet& pet) { return pet.IsUnlocked; });
}

LXQPetsManager::Pets LXQPetsManager::GetHungryPets() {
  return PetsThat([](LXQPet& pet) { return pet.GetStatus() == PetStatus::INACTIVE; });
}

LXQPetsManager::Pets LXQPetsManager::GetObtainablePets() {
  // The alphabet's pet would be of no use without the alphabet, so it is left out while that is
  // unavailable.
  return PetsThat([](LXQPet& pet) {
    return pet.Info.Ability != INCREASE_CHANCE_ALPHABET_TILES_APPEARING ||
           Alphabet2Manager::IsAvailable();
  });
}

// ---- abilities ----

float LXQPetsManager::GetLevelCurveModifier(LXQPetAbility ability) {
  LXQPet* const pet = GetPetByAbility(ability);
  // A hungry pet is worth nothing. An active one is unlocked and so at level 1 or higher, which
  // keeps the index below from being negative.
  if (!pet || !pet->IsActive()) return 0;
  float& value = pet->Info.LevelCurveModifiers.at(pet->LevelIndex - 1);
  // value refers into the pet's own data, so a drawn number is kept for this level until the pet
  // is built again. 0 stands for not drawn yet.
  if (value == 0 && !pet->Info.LevelCurveModifierRanges.empty()) {
    const auto [least, most] = pet->Info.LevelCurveModifierRanges.at(pet->LevelIndex - 1);
    value = static_cast<float>(Random().FromTo(least, most));
  }
  return value;
}

// By its text, 0.15 stays 0.15.
static Decimal Exactly(float value) {
  return Decimal(ToText(value));
}

Decimal LXQPetsManager::ExactModifier(LXQPetAbility ability) {
  return Exactly(GetLevelCurveModifier(ability));
}

std::string LXQPetsManager::GetAbilityDescription(const LXQPet& pet) {
  const LXQPetInfo& info = pet.Info;
  const std::string text = LocTexts::AbilityDescription(info.Ability);
  // A locked pet, at level 0, is described with the values of level 1.
  const int entry = std::max(pet.LevelIndex - 1, 0);
  if (const auto& ranges = info.LevelCurveModifierRanges; !ranges.empty())
    return Format(text, ranges.at(entry).Min, ranges.at(entry).Max);
  // These two are stored as fractions and shown as percentages: 0.15 becomes 15.
  const bool percent = info.Ability == BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE ||
                       info.Ability == INCREASE_CHANCE_ALPHABET_TILES_APPEARING;
  const Decimal value = Exactly(info.LevelCurveModifiers.at(entry)) * (percent ? 100 : 1);
  return Format(text, value.ToDouble());
}

int LXQPetsManager::BonusGoldenApples(int streakApples) {
  // Worked out in decimals, so that 0.15 of 20 apples is exactly 3 before rounding.
  const int bonus =
      (ExactModifier(BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE) * streakApples).Round().ToInt();
  if (LXQPet* const pet = GetPetByAbility(BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE))
    pet->CachedValueModifier = static_cast<float>(bonus);
  return bonus;
}

Json LXQPetsManager::GetBonusGoldenApplesRewardTrackingParameters(int streakApples) {
  // Goes through BonusGoldenApples, so it also renews the value cached on the pet.
  const int bonus = BonusGoldenApples(streakApples);
  return bonus > 0 ? Json().Set("Pet Ability: Pepper Bonus", static_cast<float>(bonus)) : Json();
}

// The apples' pet is introduced after a level, the alphabet's with its first tile.
static bool HasButtonInLevel(LXQPetAbility ability) {
  if (ability != INCREASE_VIDEO_REWARD_COINS)
    return ability == DECREASE_REGULAR_HINT_COST || ability == DECREASE_PICKER_HINT_COST;
  // The free hint button can be missing or switched off, and a bubble needs something visible to
  // point at.
  const AdsUIController* const ads = AdsUIController::Instance();
  return ads && ads->VideoAdsAllowed() && ads->FreeHintButtonGroup() &&
         ads->FreeHintButtonGroup()->active();
}

bool LXQPetsManager::CheckFTUX() {
  // Hints keep their price in a daily challenge, so the introduction waits for an ordinary level.
  if (!SceneDictator::IsInGameScene() || PlayerHooks::Get().playingDailyChallenge()) return false;
  // Introduce must come last: it marks the pet as shown and saves that, so it may run only for one
  // that is active and has its button on the screen.
  const Pets newcomers = PetsThat([](LXQPet& pet) {
    return pet.IsActive() && HasButtonInLevel(pet.Info.Ability) && pet.Introduce();
  });
  if (!newcomers.empty()) LXQPetsUIController::ShowFTUX(newcomers);
  return !newcomers.empty();
}

// ---- cards and levels ----

int LXQPetsManager::GetCardsBalance() {
  int cards = 0;
  for (const LXQPet& pet : GetAllPetsCollection()) cards += pet.Cards;
  return cards;
}

int LXQPetsManager::GetMaxLevel() {
  return Instance() ? std::ssize(Instance()->petsUtils.UpgradeRequirements) : 0;
}

LXQPetUpgradeRequirement LXQPetsManager::GetUpgradeRequirement(int levelIndex) {
  // The index is the present level, so entry 0 is the price of unlocking. Out of range the price
  // is one that nobody reaches. Without an instance the maximum is 0, so this line also guards the
  // next.
  if (levelIndex < 0 || levelIndex >= GetMaxLevel()) return {INT_MAX, INT_MAX};
  return Instance()->petsUtils.UpgradeRequirements[levelIndex];
}

bool LXQPetsManager::IsAnyUpgradeAvailable() {
  return std::ranges::any_of(GetAllPetsCollection(), &LXQPet::HasCardsForUpgrade);
}

LXQPet* LXQPetsManager::GetAnyUpgradeablePet(bool onlyUnlockable) {
  // With onlyUnlockable, pets that are already unlocked drop out, however many cards they have.
  const Pets ready = PetsThat(
      [&](LXQPet& pet) { return pet.HasCardsForUpgrade() && !(onlyUnlockable && pet.IsUnlocked); });
  return ready.empty() ? nullptr : Random().Pick(ready);
}

LXQPet& LXQPetsManager::GetRandomPet() const {
  Pets growing = GetObtainablePets();
  std::erase_if(growing, [](const LXQPet* pet) { return IsPetMaxLevel(*pet); });
  // When all have reached the top, any obtainable pet is drawn, so that the cards still go to
  // someone.
  return *Random().Pick(growing.empty() ? GetObtainablePets() : growing);
}

void LXQPetsManager::RewardPetCards(int amount, LXQPet* pet, std::string_view source,
                                    std::string_view subSource, const Json& additionalParam) {
  if (!pet) pet = &GetRandomPet();
  // Added in 64 bits, so a large amount cannot overflow before the cap applies; a negative one
  // stops at 0.
  pet->Cards = std::clamp<int64_t>(int64_t{pet->Cards} + amount, 0, kMostCards);
  pet->SaveToJSON();
  StatusChanged();
  // Without a source the cards are given and saved, but not tracked.
  if (source.empty()) return;
  Json facts;
  facts.Set("Current Cards", GetCardsBalance());
  for (const auto& [name, value] : additionalParam.Members()) facts.Set(name, value);
  App::Player()->TrackNonCoinReward(source, subSource, "Cards", ToText(amount), facts);
}

bool LXQPetsManager::UpgradePet(LXQPet& pet) {
  // Upgrade itself checks neither cards nor coins, so both are tested here before anything is
  // taken.
  if (!pet.HasCardsForUpgrade() ||
      !WGStoreProxy::Affords(pet.UpgradePrice(), PurchasePoint::current))
    return false;
  pet.Upgrade();
  pet.SaveToJSON();
  StatusChanged();
  return true;
}

// ---- food ----

TimeSpan LXQPetsManager::GetTimeCountdownToNextFeed() {
  if (TrueTime::MendKept(petsStatus.LastFedUtcTime)) petsStatus.SaveToJSON();
  const int lasts = LXQPetsEcon::Get().FedDurationHours;
  // Fed at 9:00 for 24 hours, they have 12 hours left at 21:00; after that the result is negative.
  // With QHACK_UseMinutes the same number counts as minutes.
  return petsStatus.LastFedUtcTime +
         (QHACK_UseMinutes ? TimeSpan::FromMinutes(lasts) : TimeSpan::FromHours(lasts)) -
         DateTimeCheat::UtcNow();
}

bool LXQPetsManager::FeedAllPets() {
  constexpr int kCost = LXQPetsEcon::FeedCost;
  Player& player = *App::Player();
  if (player.food() < kCost) return false;
  // Holds the balance before and after, so it is filled before the food is taken.
  const Tracking_FoodSpent spent{kCost, player.food(), player.food() - kCost};
  player.AddPetsFood(-kCost, "Feed Pet", {}, &spent);
  NotificationCenter::DefaultCenter()->PostNotification(
      this, LXQPetsNotifications::ON_FOOD_BALANCE_UPDATE);
  // The time starts afresh from now, so feeding early does not add to what was left. It must be
  // set before the notification is scheduled, which reads it.
  petsStatus.LastFedUtcTime = DateTimeCheat::UtcNow();
  petsStatus.SaveToJSON();
  SchedulePetHungryLPN();
  StatusChanged();
  return true;
}

void LXQPetsManager::SchedulePetHungryLPN() {
  // The earlier one goes first, or the player would be told of hunger at the old time too.
  LocalNotificationsPlugin::KillNotification(NotificationType::LXQ_PET_HUNGRY);
  LocalNotificationsPlugin::PostNotification(
      NotificationType::LXQ_PET_HUNGRY, DateTimeCheat::UtcNow() + GetTimeCountdownToNextFeed(),
      Localization::Localize("notif_pets_hungry", "Feed your Pets to activate benefits!"),
      Json().Set("notification_type", "feed_pet"));
}

// They may get hungry in the middle of a level, whose buttons show their prices.
void LXQPetsManager::WatchHunger() {
  // Compares with what was last told, so the timer speaks up when fed turns to hungry or back, not
  // every half second.
  if (toldFed_ != (GetTimeCountdownToNextFeed() > TimeSpan())) StatusChanged();
}

void LXQPetsManager::StatusChanged() {
  toldFed_ = GetTimeCountdownToNextFeed() > TimeSpan();
  if (const AdsUIController* const ads = AdsUIController::Instance())
    ads->ToggleIncentivizedButton();
  NotificationCenter::DefaultCenter()->PostNotification(
      this, LXQPetsNotifications::ON_PETS_STATUS_UPDATED);
}

std::string LXQPetsManager::GetFoodBalanceText() {
  return NumberAbbreviation::GetNumber(App::Player()->food());
}

std::string LXQPetsManager::GetFormattedTimeText(TimeSpan time) {
  // Time that has run out shows as 0:00:00; 3 hours, 5 minutes and 9 seconds give 3:05:09.
  time = std::max(time, TimeSpan());
  return Format("{0}:{1}:{2}", time.hours(), TwoDigits(time.minutes()), TwoDigits(time.seconds()));
}

// ---- popups ----

void LXQPetsManager::ShowPetUnlockedPopup(LXQPet& pet) {
  if (auto* const popup = MetaGame().ShowNext<LXQPetUnlockedPopup>()) popup->Setup(pet);
}

void LXQPetsManager::ShowFeedYourPetsPopup() {
  if (IsAnyPetHungry()) MetaGame().ShowNext<LXQPetsFeedFoodPopup>();
}

// ---- the server ----

Json LXQPetsManager::SerializeUnlockedPets() {
  // The server counts levels from 0, so level 3 is sent as 2; TakeLevels adds the one again. With
  // no pet unlocked this stays an empty object.
  Json levels = Json::EmptyObject();
  for (const LXQPet* const pet : GetUnlockedPets())
    levels.Set(ToText(pet->Info.Name), pet->LevelIndex - 1);
  return levels;
}

void LXQPetsManager::TrustingServerData(Notification& notification) {
  TakeLevels(notification.data["response"], false);
}

void LXQPetsManager::OnServerImportResponded(Notification& notification) {
  TakeLevels(notification.data["response"]["user"], true);
}

// Ordinary server data may only raise a pet, so progress made here is kept; an import may lower it
// as well. Pets that the data does not name stay as they are.
void LXQPetsManager::TakeLevels(const Json& user, bool mayLower) {
  // The levels come as JSON within a text field. What cannot be parsed counts as empty and changes
  // nothing.
  const Json levels = Json::Parse(user["pets"].Text()).value_or(Json());
  for (const auto& [name, value] : levels.Members()) {
    LXQPet* const pet = GetPetByName(name);
    // Capped before one is added: with 10 levels, 4 gives 5 and 40 gives 10. A value that is no
    // number becomes -1, then 0, and is skipped below.
    const int level = std::min(value.Int(-1), GetMaxLevel() - 1) + 1;
    if (!pet || level < 1 || (level < pet->LevelIndex && !mayLower)) continue;
    // With a level given, Upgrade unlocks the pet and charges nothing.
    pet->Upgrade(level);
    pet->SaveToJSON();
  }
  if (!levels.empty()) StatusChanged();
}

// ---- tracking ----

void LXQPetsManager::Tracking_LifetimeFoodIncreased(int amount) {
  // Summed in 64 bits and capped, so the lifetime total stops at the largest int instead of
  // wrapping round.
  LifetimeTrackingInfo.Food =
      std::min<int64_t>(int64_t{LifetimeTrackingInfo.Food} + amount, INT_MAX);
  LifetimeTrackingInfo.SaveToJSON();
}

void LXQPetsManager::Tracking_HasAlphabetTile() {
  levelTrackingInfo.HasAlphabetTileInLevel = true;
  levelTrackingInfo.SaveToJSON();
}

void LXQPetsManager::Tracking_HasBonusAlphabetTile() {
  levelTrackingInfo.HasBonusAlphabetTile = true;
  levelTrackingInfo.SaveToJSON();
}

void LXQPetsManager::Tracking_GainedBonusAlphabetTile() {
  // Ignored unless a bonus tile was noted before, so a gain is not recorded without its tile.
  if (!levelTrackingInfo.HasBonusAlphabetTile) return;
  levelTrackingInfo.GainedBonusAlphabetTile = true;
  levelTrackingInfo.SaveToJSON();
}

void LXQPetsManager::AppendLevelCompleteData(Json& data) {
  // A daily challenge neither reports nor resets the flags, so those of an ordinary level wait
  // until that one is completed.
  if (PlayerHooks::Get().playingDailyChallenge()) return;
  // Set only if there was a bonus tile; the value tells whether it was gained, so false differs
  // from no entry at all.
  if (levelTrackingInfo.HasBonusAlphabetTile)
    data.Set("Bonus Alphabet Tile", levelTrackingInfo.GainedBonusAlphabetTile);
  ResetLevelCompleteEventTracking();
}
