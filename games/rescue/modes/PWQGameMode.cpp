/*
 * Carries a rescue level from its start to a win, a restart or the next level, and keeps it in
 * Prefs between sessions. StartLevel resumes a saved game that passes Read, or else fetches a new
 * level and deals pets. Pets wait in petsSpawnList and leave it through GetNextPet; a win moves
 * the captured ones into the shelter. Two records go side by side: currentLeveldata, which is
 * handed to the board, and backupLevelData, from which a restart is copied. PWQChapterMode adds
 * the board, the chapter reward and the step to the next level.
 */
#include "games/rescue/modes/PWQGameMode.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/GameInPlay.h"
#include "app/player/Prefs.h"
#include "economy/ads/AdConfig.h"
#include "economy/ads/AdsUIController.h"
#include "economy/store/WGStoreProxy.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/endings/PWQChapterRewardPopup.h"
#include "games/rescue/levels/PWQDataParser.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/popups/PWQMessageBanner.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/words/PWQWordList.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGMusicController.h"

#include <algorithm>

namespace Pawlexa {

static PWQShelterController& Shelter() {
  return *PWQShelterController::Instance();
}

// ---- the saved game ----

static std::shared_ptr<PWQLevelData> LevelOf(const Json& stored) {
  if (!stored.IsObject()) return nullptr;
  auto level = std::make_shared<PWQLevelData>(stored);
  // A record of another level, or one without columns, counts as none: the player may have moved
  // on since it was saved.
  return level->level == MetaGame().PlayerLevel() && !level->colData.empty() ? level : nullptr;
}

PWQGameMode::Pets PWQGameMode::GetSnugpawTypeListFromPref(std::string_view key) {
  Pets pets;
  const Json stored = Prefs::GetJson(key);
  for (const Json& name : stored)
    if (SnugpawType type; ::FromText(name.Text(), type)) pets.push_back(type);
  return pets;
}

static void SavePets(std::string_view key, const PWQGameMode::Pets& pets) {
  Json names = Json::EmptyArray();
  for (const SnugpawType type : pets) names.Add(::ToText(type));
  Prefs::SetJson(key, names);
}

void PWQGameMode::SaveGame() {
  GameInPlay(PrefKeyLevelData()).Keep(currentLeveldata->ToJSON());
  Prefs::SetString(PrefKeyLevelDataB(), backupLevelData->ToJSON());
  SavePets(PrefKeyPetsCaptured(), petsCapturedList);
  SavePets(PrefKeyPetsEscaped(), petsEscapedList);
  SavePets(PrefKeyPetsSpawn(), petsSpawnList);
  SavePets(PrefKeyPetsSpawnB(), backUpPetSpawnList);
  PWQPlayer::Instance()->SaveState();
}

// A damaged game, also one with too few pets left to be won, is not resumed.
bool PWQGameMode::Read(const Json& stored) {
  currentLeveldata = LevelOf(stored);
  backupLevelData = LevelOf(Prefs::GetJson(PrefKeyLevelDataB()));
  if (!currentLeveldata || !backupLevelData) return false;
  petsCapturedList = GetSnugpawTypeListFromPref(PrefKeyPetsCaptured());
  petsEscapedList = GetSnugpawTypeListFromPref(PrefKeyPetsEscaped());
  petsSpawnList = GetSnugpawTypeListFromPref(PrefKeyPetsSpawn());
  backUpPetSpawnList = GetSnugpawTypeListFromPref(PrefKeyPetsSpawnB());
  const auto onBoard = std::ranges::count_if(
      currentLeveldata->colData, [](const auto& column) { return IsPet(column->petType); });
  // With 10 pets required, 3 on the board, 4 captured, 1 escaped and 2 waiting just suffice.
  // Escaped ones count because BringBackPets can still return them.
  return onBoard + PetsCaptured() + std::ssize(petsEscapedList) + std::ssize(petsSpawnList) >=
         currentLeveldata->petsRequired();
}

// ---- a level's life ----

static void ForgetPowerupsOfLevel() {
  PWQGameUIController::HintsUsed() = 0;
  PWQGameUIController::NewColumnsUsed() = 0;
  PWQGameUIController::ShufflesUsed() = 0;
}

void PWQGameMode::StartLevel() {
  arrivals_.clear();
  const auto read = [this](const Json& stored) { return Read(stored); };
  if (GameInPlay(PrefKeyLevelData()).Resume(read)) return;
  // A rejected game may have left its records and lists half read. They are replaced from here on,
  // DealPets seeing to the lists.
  currentLeveldata = PWQDataParser::Instance()->GetLevelData(MetaGame().PlayerLevel());
  backupLevelData = std::make_shared<PWQLevelData>(*currentLeveldata);
  DealPets();
}

// The pets move in with the win itself: the screen that shows them may never be seen.
void PWQGameMode::EndLevel() {
  ForgetPowerupsOfLevel();
  Prefs::DeleteKey(PWQGameUIController::kHintedWordKey);
  ShelterRescuedPets();
  GameInPlay(PrefKeyLevelData()).End();
  for (const std::string& key : {PrefKeyPetsCaptured(), PrefKeyPetsEscaped(), PrefKeyPetsSpawn()})
    Prefs::DeleteKey(key);
  PWQPlayer::Instance()->SaveState();
}

void PWQGameMode::RestartLevel() {
  if (!backupLevelData) return;
  GameInPlay(PrefKeyLevelData()).End();  // with what has helped in it
  ForgetPowerupsOfLevel();
  PWQGameUIController::ForgetHintedWord();
  // Copied again, so the backup serves further restarts. The layout stays, while open letters and
  // the pets are drawn anew.
  currentLeveldata = std::make_shared<PWQLevelData>(*backupLevelData);
  currentLeveldata->InitializeLetterData(PWQGameUIController::UseEasyLetters());
  DealPets();
  SaveGame();
}

void PWQChapterMode::StartLevel() {
  PWQGameMode::StartLevel();
  PWQChapterRewardPopup::ShowIfOwed();
  WGMusicController::PlayForLevel();
  Board().Init(currentLeveldata);
}

void PWQChapterMode::EndLevel() {
  PWQGameMode::EndLevel();
  PWQPlayer& player = *PWQPlayer::Instance();
  // Asked while the level just won is still the player's; after SetLevel the question would
  // concern the next one. The popup itself is left to the next StartLevel.
  if (PWQGameEcon::Instance()->IsLastLevelInChapter(player.level())) PWQChapterRewardPopup::Owe();
  player.SetLevel(player.level() + 1);
}

void PWQChapterMode::NextLevel() {
  AdsUIController::ShowBetweenLevels();
  PawlexaController::Instance()->LoadGame(PawlexaGameMode::ChapterMode);
}

void PWQChapterMode::RestartLevel() {
  PWQGameMode::RestartLevel();
  PawlexaController::Instance()->LoadGame(PawlexaGameMode::ChapterMode);
}

// ---- pets ----

void PWQGameMode::DealPets() {
  petsCapturedList.clear();
  petsEscapedList.clear();
  FillSpawnList();
}

void PWQGameMode::FillSpawnList() {
  // petsRequired may be negative in a damaged record, and resize would take that as a huge size.
  petsSpawnList.resize(std::max(currentLeveldata->petsRequired(), 0));
  for (SnugpawType& type : petsSpawnList) type = Shelter().GetRandomPet()->type;
  backUpPetSpawnList = petsSpawnList;
}

Snugpaw* PWQGameMode::GetNextPet() {
  if (petsSpawnList.empty()) return nullptr;
  const SnugpawType next = petsSpawnList.front();
  petsSpawnList.erase(petsSpawnList.begin());
  return Shelter().GetPet(next);
}

static Price PriceOfHelp(const Decimal& amount, const char* source) {
  return {.amount = amount, .source = source, .helpsIn = Mode().PrefKeyLevelData()};
}

void PWQGameMode::BringBackPets() {
  // The reverse order puts the last one to escape in front: A, B, C escaped and D waiting give C,
  // B, A, D. This precedes the call to the board, so GetNextPet yields them from then on.
  petsSpawnList.insert(petsSpawnList.begin(), petsEscapedList.rbegin(), petsEscapedList.rend());
  petsEscapedList.clear();
  Board().BringBackPets();
  PriceOfHelp(PWQGameEcon::Instance()->bringBackPetCost, "Balloon Pet Return").Charge();
  SaveGame();  // the pets together with their price
}

const std::vector<PWQGameMode::Arrival>& PWQGameMode::ShelterRescuedPets() {
  // A repeated call gets the same list and adds no pet twice. StartLevel clears it for the next
  // win.
  if (!arrivals_.empty()) return arrivals_;
  for (const SnugpawType type : petsCapturedList) {
    // Asked before AddPet raises the amount, so of two new pets of one type only the first is
    // marked as new.
    arrivals_.push_back({type, Shelter().AmountOf(type) == 0});
    Shelter().AddPet(type);
  }
  return arrivals_;
}

// ---- power-ups ----

static void Pay(const Price& price) {
  // A free use is tracked instead of charged. The notification goes out in both cases, and for
  // shuffles and new columns too.
  if (price.amount > 0)
    price.Charge();
  else
    PWQPlayer::Instance()->TrackNonCoinReward(PWQGameMode::EVENT_FREE_POWERUP_FTUX, {},
                                              price.source);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnHintUsed");
}

void PWQGameMode::OnRefreshHintClicked() {
  const Price price = PriceOfHelp(PWQGameEcon::Instance()->PowerupCostRefresh(), "Shuffle Powerup");
  // Affordability is settled before anything is counted or changed. The price was taken before the
  // counters rise, so the amount checked is the amount charged.
  if (!WGStoreProxy::Affords(price, TrackerPurchasePoints::Shuffle_OOC)) return;
  PWQPlayer& player = *PWQPlayer::Instance();
  ++player.powerupUsageShuffleCurrentLevel;
  ++player.powerupUsageShuffle;
  ++player.powerupUsageLifetime;
  Board().DoRefreshHint();
  Pay(price);
  PlaySound(GeneralClip::UseHint);
}

// The board counts the use, once the column stands.
void PWQGameMode::OnAddColumnClicked() {
  const Price price =
      PriceOfHelp(PWQGameEcon::Instance()->PowerupCostAddColumn(), "New Column Powerup");
  // The order matters: the board is asked for a column only if the price can be met, and a refusal
  // by the board costs nothing.
  if (!WGStoreProxy::Affords(price, TrackerPurchasePoints::New_Columns_OOC) ||
      !Board().DoAddColumnHint())
    return;
  Pay(price);
  PlaySound(GeneralClip::UseHint);
}

bool PWQGameMode::OnHintClicked(const CharCount& playerSelectedCharCount, std::string& hintedWord) {
  hintedWord.clear();
  const Price price = PriceOfHelp(Board().HintCost(), "Hint Powerup");
  if (!WGStoreProxy::Affords(price, PurchasePoint::current)) return false;
  // Candidates are judged by the relief their spelling brings, where -1 stands for a word that
  // would lose the level. Letters under webs are left out of the count.
  const auto word = PWQWordList::Instance()->TryWordHint(
      playerSelectedCharCount, GetCharCount(false),
      [](std::string_view candidate) { return Board().SpellHint(candidate).relief; });
  if (!word) {
    Board().messageBanner->ShowMessage("No word is safe here. Get new letters or a column!");
    return false;
  }
  hintedWord = *word;
  // A hint the board still holds is given again without being counted or paid for.
  if (Board().HoldsHint()) return true;
  PWQPlayer& player = *PWQPlayer::Instance();
  ++player.powerupUsageHintCurrentLevel;
  ++player.powerupUsageHint;
  ++player.powerupUsageLifetime;
  Pay(price);
  return true;
}

PWQGameMode::CharCount PWQGameMode::GetCharCount(bool includeSpiderWebTiles) const {
  return Board().currentData->CharCount(includeSpiderWebTiles);
}

}  // namespace Pawlexa
