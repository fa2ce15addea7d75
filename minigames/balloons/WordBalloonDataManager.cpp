/*
 * Draws a category and then its words from a stock in memory that shrinks with each draw. GetWords
 * fills the stock from the file when it is empty or no category has enough left, and notes the
 * category in a history that is handed to DrawRested for the next choice. UseUp takes a drawn word
 * out of every category.
 */
#include "minigames/balloons/WordBalloonDataManager.h"

#include "app/player/KeystashX.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/themes/Resting.h"

#include <algorithm>

namespace KVQ::Minigames::WordBalloon {

Decimal WordBalloonEcon::HintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->hintCost : Decimal();
}

int WordBalloonEcon::GetAmountOfWords(int gameLevel) {
  constexpr int kFewest = 3, kOneMoreAfter[] = {5, 10, 25, 50, 100, 175, 250, 350, 425};
  // lower_bound counts the limits below the level: level 5 gives 3 words, level 6 gives 4, and
  // beyond 425 it stays at 12.
  return kFewest + int(std::ranges::lower_bound(kOneMoreAfter, gameLevel) - kOneMoreAfter);
}

void WordBalloonDataManager::Load() {
  ReadFile();
  previouslyUsedCategories = KeystashX::GetStringArray(PREFKEY_USED_CATEGORY);
}

void WordBalloonDataManager::ReadFile() {
  constexpr std::string_view kFile = "minigames/WordBalloons/word_categories";
  const Json file = Json::Parse(Resources::Text(kFile).value_or("")).value_or(Json());
  wordDictionary.clear();
  for (const auto& [name, groups] : file.Members()) {
    Category& category = wordDictionary.emplace_back(name);
    for (const Json& group : groups) {
      // Empty groups stay out, as GetWords picks a group and then a word in it.
      if (group.empty()) continue;
      std::vector<std::string>& words = category.groups.emplace_back();
      for (const Json& word : group) words.push_back(word.Text());
    }
  }
  if (wordDictionary.empty()) Log::Error("The word file ", kFile, " cannot be read");
}

std::vector<std::string> WordBalloonDataManager::CategoriesWith(int words) {
  std::vector<std::string> names;
  for (const Category& category : wordDictionary) {
    int count = 0;
    for (const auto& group : category.groups) count += int(group.size());
    if (count >= words) names.push_back(category.name);
  }
  return names;
}

// Wherever it stands: some words belong to several categories.
void WordBalloonDataManager::UseUp(const std::string& word) {
  for (Category& category : wordDictionary) {
    for (auto& group : category.groups) std::erase(group, word);
    std::erase_if(category.groups, [](const auto& group) { return group.empty(); });
  }
}

WordBalloonWordData WordBalloonDataManager::GetWords(int amountToGet, bool storeHistory) {
  if (wordDictionary.empty()) Load();
  // Reading the file again brings back all drawn words. Load is not used here, as it would replace
  // the history in memory, which may hold entries that were not stored.
  if (CategoriesWith(amountToGet).empty()) ReadFile();
  std::vector<std::string> names = CategoriesWith(amountToGet);
  if (names.empty()) names = CategoriesWith(1);
  if (names.empty()) return {};

  std::vector<std::string>& history = previouslyUsedCategories;
  WordBalloonWordData drawn{DrawRested(names, history), {}};
  auto& groups = std::ranges::find(wordDictionary, drawn.category, &Category::name)->groups;
  // The word is copied before UseUp runs, because a reference into the group would shift while the
  // word is erased. The loop also ends when the category runs dry.
  while (std::ssize(drawn.requiredWords) < amountToGet && !groups.empty())
    UseUp(drawn.requiredWords.emplace_back(Random().Pick(Random().Pick(groups))));

  history.push_back(drawn.category);
  if (history.size() > WordBalloonEcon::USED_CATEGORIES_HISTORY_SIZE)
    history.erase(history.begin(), history.end() - WordBalloonEcon::USED_CATEGORIES_HISTORY_SIZE);
  if (storeHistory) KeystashX::SetStringArray(PREFKEY_USED_CATEGORY, history);
  return drawn;
}

}  // namespace KVQ::Minigames::WordBalloon
