#pragma once
// The words of the collections and the letters in them, in the language of the one that is begun:
// how rare each letter is, what it is worth, and which ones chance brings. See README.md for where
// they stand.

#include "engine/data/Decimal.h"
#include "engine/data/Names.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class PlayerProperties;

enum class LetterRarity { COMMON, UNCOMMON, RARE, SUPER };
ENUM_NAMES(LetterRarity, COMMON, UNCOMMON, RARE, SUPER)

// A place in the collection.
struct Word_Index {
  std::string word;
  int index = 0;
  bool operator==(const Word_Index&) const = default;
};

class AlphabetLetters {
 public:
  using Rarity = LetterRarity;
  using Texts = std::vector<std::string>;
  static constexpr std::string_view supportLangs[] = {"en", "es"};

  static bool LanguageSupported();
  bool hasDataLoaded() const { return !AlphabetCollections.empty() && !AlphabetLetterData.empty(); }
  void ParseAlphabetData();
  // A collection that is begun keeps its language and its words, whatever becomes of the lists; the
  // next one is in that of the game.
  void FollowLanguage();
  const Texts& GetCurrentCollection() const;

  static Rarity GetRarity(float frequency);
  Rarity GetRarity(std::string_view letter) const;
  static Decimal GetRewardByRarity(Rarity rarity);
  Decimal GetRewardForLetter(std::string_view letter) const;

  // ---- drawing; it gives none of them ----
  std::string PickNextCollectionLetter() const;  // as often as in the language; empty without data
  // Of any class, where the collection has none of that one.
  Texts RollLettersForRarity(Rarity rarity, int count) const;
  // The common ones first, unless that would spell what nobody should read.
  Texts SortedByRarity(Texts letters) const;
  // Where they land, in that order. The same for ever, for the same box and collection.
  std::vector<Word_Index> GetRandomSeededPositionsForCollection(const Texts& box) const;

 protected:
  static PlayerProperties& record();  // its "ab_" members are all that the server hears
  virtual ~AlphabetLetters() = default;
  virtual void ClearPendingTile() = 0;  // its letter is of another language, or collection
  void GoToNextCollection();
  bool InCollection(const std::string& letter) const;

 private:
  std::string WantedLanguage() const;
  const Texts& ListedCollection() const;

  std::map<int, Texts> AlphabetCollections;
  std::vector<std::pair<std::string, float>> AlphabetLetterData;  // in percent, in file order
  std::string loadedLanguage_;
};
