#pragma once
// All of a level that outlives its board: the level as it stands and as it began, the pets to come,
// rescued and escaped, the saved game, and paying for power-ups. The board asks
// PawlexaController::currentGame for it.

#include "engine/scene/Object.h"
#include "games/rescue/pets/SnugpawType.h"

#include <array>
#include <memory>
#include <vector>

class Json;

namespace Pawlexa {

class PWQGameUIController;
class PWQLevelData;
class Snugpaw;

class PWQGameMode {
 public:
  using Pets = std::vector<SnugpawType>;
  using CharCount = std::array<int, 26>;
  struct Arrival {
    SnugpawType type;
    bool isNew;
  };
  static constexpr std::string_view EVENT_FREE_POWERUP_FTUX = "Free Powerup FTUX";

  virtual ~PWQGameMode() = default;

  std::shared_ptr<PWQLevelData> currentLeveldata;  // the board changes it as it is played
  std::shared_ptr<PWQLevelData> backupLevelData;
  Pets petsCapturedList, petsEscapedList;
  Pets petsSpawnList;  // the next one first
  Pets backUpPetSpawnList;

  virtual void StartLevel();  // resumes the saved game, if that is of the player's level
  virtual void EndLevel();    // won
  virtual void NextLevel() {}
  virtual void RestartLevel();
  virtual void SaveGame();

  // ---- pets ----
  int PetsCaptured() const { return static_cast<int>(petsCapturedList.size()); }
  void AddPetCaptured(SnugpawType type) { petsCapturedList.push_back(type); }
  void AddPetEscaped(SnugpawType type) { petsEscapedList.push_back(type); }
  Snugpaw* GetNextPet();  // from the catalogue; none when all have come
  void FillSpawnList();
  void BringBackPets();  // for coins, which the caller has counted
  // Moves the rescued pets into the shelter, once a level, and tells who came.
  const std::vector<Arrival>& ShelterRescuedPets();

  // ---- power-ups; without the coins they open the store ----
  bool OnHintClicked(const CharCount& playerSelectedCharCount, std::string& hintedWord);
  void OnAddColumnClicked();
  void OnRefreshHintClicked();

  CharCount GetCharCount(bool includeSpiderWebTiles) const;
  static int GetLowerCharIndex(char letter) { return letter - 'a'; }  // Nothing calls this yet.

  // ---- the saved game ----
  std::string PrefKeyLevelData() const { return Key("pwqlvd_"); }
  std::string PrefKeyLevelDataB() const { return Key("pwqlvdb_"); }
  std::string PrefKeyPetsCaptured() const { return Key("pwqptc_"); }
  std::string PrefKeyPetsEscaped() const { return Key("pwqpte_"); }
  std::string PrefKeyPetsSpawn() const { return Key("pwqpts_"); }
  std::string PrefKeyPetsSpawnB() const { return Key("pwqptsb_"); }
  static Pets GetSnugpawTypeListFromPref(std::string_view key);

 protected:
  virtual std::string_view fullName() const = 0;  // each mode has a saved game of its own

 private:
  std::string Key(std::string_view prefix) const { return Concat(prefix, ToLower(fullName())); }
  bool Read(const Json& stored);
  void DealPets();

  std::vector<Arrival> arrivals_;  // of this level, once they are in the shelter
};

// The player's own levels, one after another.
class PWQChapterMode : public PWQGameMode {
 public:
  void StartLevel() override;
  void EndLevel() override;
  void NextLevel() override;
  void RestartLevel() override;

 protected:
  std::string_view fullName() const override { return "Pawlexa.PWQChapterMode"; }
};

// Nothing leads here yet.
class PWQDailyChallenge : public PWQGameMode {
 protected:
  std::string_view fullName() const override { return "Pawlexa.PWQDailyChallenge"; }
};

}  // namespace Pawlexa
