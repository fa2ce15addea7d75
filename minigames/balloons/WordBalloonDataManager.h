#pragma once
// The words of Word Balloon: how many a level has, and which. A category rests for 50 levels, and
// a word comes only once while the app runs, as long as there are others.

#include "engine/data/Decimal.h"
#include "engine/scene/World.h"

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Minigames::WordBalloon {

struct WordBalloonEcon {
  static constexpr size_t USED_CATEGORIES_HISTORY_SIZE = 50;

  static Decimal HintCost();
  static int GetAmountOfWords(int gameLevel);
};

struct WordBalloonWordData {
  std::string category;
  std::vector<std::string> requiredWords;
};

class WordBalloonDataManager {
 public:
  static constexpr std::string_view PREFKEY_USED_CATEGORY = "wordballoon_used_cat";

  struct Category {
    std::string name;
    std::vector<std::vector<std::string>> groups;
  };
  static inline std::vector<Category>& wordDictionary = PerWorld();  // what has not been drawn yet
  static inline std::vector<std::string>& previouslyUsedCategories = PerWorld();  // oldest first

  static void Load();
  // Fewer words only when no category of the file has so many.
  static WordBalloonWordData GetWords(int amountToGet, bool storeHistory);

 private:
  static void ReadFile();
  static std::vector<std::string> CategoriesWith(int words);
  static void UseUp(const std::string& word);
};

}  // namespace KVQ::Minigames::WordBalloon
