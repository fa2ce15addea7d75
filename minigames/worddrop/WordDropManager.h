#pragma once
// Word Drop: scoops with words fall, and a cone catches those that belong to their theme. Each one
// caught is a level; one missed, or a wrong one caught, costs a life and the whole stack.

#include "common/RandomSet.h"
#include "minigames/frame/Round.h"

namespace KVQ::Minigames::WordDrop {

class IceCreamController;
class WordDropController;

using WordSet = std::vector<std::string>;  // the wrong word first

class WordDropManager : public MinigameRules<WordDropManager> {
 public:
  static constexpr int kLives = 3;

  Ref<Button> failButton, addLifeButton;  // on test devices
  Ref<WordDropController> wordDropController;
  Ref<IceCreamController> iceCreamController;

  WordDropController* GetWordDropController() const { return wordDropController; }
  IceCreamController* GetIceCreamController() const;
  bool IsPaused() const { return !TakesMoves(); }
  int PlayerScoops() const { return playerScoops; }
  int PlayerLives() const { return playerLives; }
  static float LevelSpeed();  // seconds of a fall

  WordSet GetNextLevelData();  // each once, then all again
  void AddScoop();
  void AddLife();
  void HandleFail();
  void HandleLevelComplete() { Won(); }

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void Begin(int) override;
  void OnContinue() override;
  void GiveWay(Window window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  std::vector<WordSet> parsedWordData;
  RandomSet randomSet;
  int playerLives = kLives, playerScoops = 0;
};

inline WordDropManager& Game() {
  return *WordDropManager::Instance();
}

}  // namespace KVQ::Minigames::WordDrop
