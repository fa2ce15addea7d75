#pragma once
// Word Pairs: every word of a level lies on two cards, which are shown for a moment and then turned
// down. Two that do not match cost a life.

#include "minigames/frame/Round.h"
#include "minigames/memory/WordMemoryParser.h"

namespace KVQ::Minigames::WordMemory {

class WordMemoryUIController;

class WordMemoryManager : public MinigameRules<WordMemoryManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "WordMemory";
  static constexpr std::string_view usedCategoriesKey = "word_memory_category_key";

  Ref<WordMemoryUIController> uiController;
  std::vector<std::string> usedCategories;  // the last 50, oldest first
  std::vector<std::string> levelWords;      // card by card
  int maxLives = 0, lives = 0, pairs = 0;
  int card1 = -1, card2 = -1;
  int cardsRemaining = 0;
  bool Locked = false;  // cards are being shown

  void StartGame();
  void GenerateLevelData(int level);
  void FaceUpCard(int index);
  bool CanPlay() const { return !Locked && TakesMoves(); }

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  std::string DrawCategory() const;
  Routine Resolve(int first, int second);

  void Begin(int) override { StartGame(); }
  void GiveWay(Window window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  std::optional<WordMemoryParser> wordMemoryParser;
};

}  // namespace KVQ::Minigames::WordMemory
