#pragma once
// Word Drop: scoops with words fall, and a cone catches those that belong to their theme. Each one
// caught is a level; one missed, or a wrong one caught, costs a life and the whole stack.

#include "app/KestrelSingleton.h"
#include "common/RandomSet.h"

class Button;

namespace KVQ::Minigames::WordDrop {

class IceCreamController;
class WordDropController;

using WordSet = std::vector<std::string>;  // the wrong word first

class WordDropManager : public KestrelSingleton<WordDropManager> {
 public:
  static constexpr int kLives = 3;

  Ref<Button> failButton, addLifeButton;  // on test devices
  Ref<WordDropController> wordDropController;
  Ref<IceCreamController> iceCreamController;

  WordDropController* GetWordDropController() const;
  IceCreamController* GetIceCreamController() const;
  bool IsPaused() const;  // by the player, by a window, or until the frame says how to go on
  int PlayerScoops() const { return playerScoops; }
  int PlayerLives() const { return playerLives; }
  static float LevelSpeed();  // seconds of a fall

  WordSet GetNextLevelData();  // each once, then all again
  void AddScoop();
  void AddLife();
  void HandleFail();
  void HandleLevelComplete();
  void HandlePause(bool paused) { isPaused = paused; }

  void OnContinue();
  void ResetLevel() { OnContinue(); }
  void OnCheckpointRankContinue();

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override;

 private:
  void Initialize();

  std::vector<WordSet> parsedWordData;
  RandomSet randomSet;
  int playerLives = kLives, playerScoops = 0;
  bool isPaused = false, awaitsFrame_ = false;
};

inline WordDropManager& Game() {
  return *WordDropManager::Instance();
}

}  // namespace KVQ::Minigames::WordDrop
