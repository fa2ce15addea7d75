#pragma once
// Word Snake: a snake climbs through a garden by itself and is steered with a finger. Of the four
// words in a row only the odd one lets it pass, and each row passed is a level.

#include "common/RandomSet.h"
#include "minigames/blocksnake/SnakeTrack.h"
#include "minigames/frame/Round.h"

namespace KVQ::Minigames::SnackBlock {

class BlockSnakeController;
class BlockSnakeLevelStreamer;
class BlockSnakeUIController;

class BlockSnakeManager : public MinigameRules<BlockSnakeManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "BlockSnake";

  Ref<BlockSnakeLevelStreamer> streamer;
  Ref<BlockSnakeUIController> uiCont;
  Ref<BlockSnakeController> mySnake;
  Ref<SceneObject> avoidText;  // the words above the first row of a first game
  bool hasFTUXCollided = false;

  const Track& LevelData() const { return myLevelData; }
  BlockSnakeUIController* GetUIController() const;
  bool IsPaused() const { return !TakesMoves(); }
  float getSpeedForLevel() const;  // seconds a row
  const std::string& GetWordForRowColumnIndex(int row, int column) const;

  void StartGame(bool reset);  // without a reset the snake keeps its length
  void HandleComplete() { Won(); }
  void HandleFailed() { Lost(); }
  void DisableAvoidText();
  void HACK_InstantWin() { HandleComplete(); }

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void Begin(int) override;
  void OnRankUpContinue() override { StartGame(false); }
  void OnContinue() override;
  void OnRestartFromCheckpoint() override { StartGame(true); }
  bool IsFrozen() const override;
  void Instance_OnInjectTracking(Json& facts) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  void ReadWords();
  void GenerateLevelData();
  void AddToRandomWordRowIndexes(int row);
  bool IsFirstPlay() const;

  std::vector<std::vector<std::string>> parsedWordData;  // the odd word, then one for each column
  Track myLevelData;
  std::map<int, int> currentWordRowIndexDict;  // row of the track to its words
  RandomSet randomSet;
};

inline BlockSnakeManager& Game() {
  return *BlockSnakeManager::Instance();
}

}  // namespace KVQ::Minigames::SnackBlock
