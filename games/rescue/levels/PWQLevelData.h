#pragma once
// One pet-rescue level, as it is read from the chapter file, generated, played and saved. The game
// mode keeps it in a shared pointer and hands that to the board; a copy shares nothing.

#include "games/rescue/levels/ColData.h"
#include "games/rescue/words/WordBook.h"

#include <map>
#include <memory>
#include <vector>

namespace Pawlexa {

// What the economy says about levels; chances are in percent.
struct LevelBounds {
  int levelColumnCountMin = 0, levelColumnCountMax = 0, columnHeightMin = 0, columnHeightMax = 0;
  int petsInPlayMin = 0, petsInPlayMax = 0, additionalPetsMin = 0, additionalPetsMax = 0;
  float forcedSymmetryPercentage = 0;
  int minimumUsableTiles = 0;
  float tileChanceNormal = 0, tileChanceCrate = 0, tileChanceBalloon = 0, tileChanceSpiderweb = 0;
};
LevelBounds EconomyBounds();

struct TilePlace {
  int column = 0, row = 0;
  bool operator==(const TilePlace&) const = default;
};

class PWQLevelData {
 public:
  PWQLevelData() = default;
  explicit PWQLevelData(const Json& map, const LevelBounds& bounds = EconomyBounds());
  PWQLevelData(const PWQLevelData& other);
  PWQLevelData(PWQLevelData&&) = default;
  PWQLevelData& operator=(PWQLevelData&&) = default;

  Json ToSerializableDictionary() const;
  std::string ToJSON() const;

  std::vector<std::shared_ptr<ColData>> colData;  // left to right
  int totalInitialPets = 0;                       // also how many are in play at once
  int petsExtra = 0;
  int chapter = 0, level = 0;
  float crateChance = 0, spiderWebChance = 0, balloonChance = 0;
  int butterflyAmount = 0;

  int petsRequired() const { return totalInitialPets + petsExtra; }
  void AddColumn(std::shared_ptr<ColData> column);  // at the place of its id
  void RenumberColumns();
  int TallestColumn() const;
  std::map<char, int> GetAllLettersCounter() const;
  LetterCounts CharCount(bool includeSpiderWebTiles) const;                      // never of crates
  std::vector<TilePlace> Neighbours(const std::vector<TilePlace>& tiles) const;  // each once

  void InitializeLetterData(bool useEasyLetters, const WordBook& words = ShippedWords());
  // Adds `needed` letters for a refill; `pets` stand on the board and count as tiles.
  void AddExtraLetters(std::string& list, int needed, const LetterCounts& counts, int pets,
                       bool useEasyLetters) const;
  float GivePercentageOfCurrentVowels(std::string_view pending, int pets) const;
  // Only its columns, the empty ones covered as in `design` and with new letters, which bring a
  // common word.
  PWQLevelData Refilled(const PWQLevelData& design, int pets, bool useEasyLetters,
                        const WordBook& words = ShippedWords()) const;

  // Without letters.
  static PWQLevelData CreateRandom(int levelId, const LevelBounds& bounds = EconomyBounds());
  static std::vector<int> GetColumnHeights(int colQty, bool forcedSymmetry,
                                           const LevelBounds& bounds = EconomyBounds());
};

}  // namespace Pawlexa
