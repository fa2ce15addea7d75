#pragma once
// Word Pairs: every word of a level lies on two cards, which are shown for a moment and then turned
// down. Two that do not match cost a life.

#include "app/KestrelSingleton.h"
#include "minigames/memory/WordMemoryParser.h"

namespace KVQ::Minigames::WordMemory {

class WordMemoryUIController;

class WordMemoryManager : public KestrelSingleton<WordMemoryManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "WordMemory";
  static constexpr std::string_view usedCategoriesKey = "word_memory_category_key";

  Ref<WordMemoryUIController> uiController;
  std::vector<std::string> usedCategories;  // the last 50, oldest first
  std::vector<std::string> levelWords;      // card by card
  int maxLives = 0, lives = 0, pairs = 0;
  int card1 = -1, card2 = -1;
  int cardsRemaining = 0;
  bool canPlay = false;  // the level is undecided
  bool Locked = false;   // cards are being shown

  void StartGame();
  void GenerateLevelData(int level);
  void FaceUpCard(int index);
  void HandleFailed();
  bool CanPlay() const;
  void OnRestartFromCheckpoint() { StartGame(); }
  void HandleContinue() { StartGame(); }

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override;

 private:
  std::string DrawCategory() const;
  Routine Resolve(int first, int second);

  std::optional<WordMemoryParser> wordMemoryParser;
};

}  // namespace KVQ::Minigames::WordMemory
