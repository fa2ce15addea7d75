#pragma once
// Word Snake: a snake climbs through a garden by itself and is steered with a finger. Of the four
// words in a row only the odd one lets it pass, and each row passed is a level.

#include "app/KestrelSingleton.h"
#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "minigames/blocksnake/SnakeTrack.h"

namespace KVQ::Minigames::SnackBlock {

class BlockSnakeController;
class BlockSnakeLevelStreamer;
class BlockSnakeUIController;

class BlockSnakeManager : public KestrelSingleton<BlockSnakeManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "BlockSnake";

  Ref<BlockSnakeLevelStreamer> streamer;
  Ref<BlockSnakeUIController> uiCont;
  Ref<BlockSnakeController> mySnake;
  Ref<SceneObject> avoidText;  // the words above the first row of a first game
  bool hasFTUXCollided = false;

  const Track& LevelData() const { return myLevelData; }
  BlockSnakeUIController* GetUIController() const;
  bool IsPaused() const;  // by the player, the lesson or a window, or until the frame goes on
  float getSpeedForLevel() const;  // seconds a row
  const std::string& GetWordForRowColumnIndex(int row, int column) const;

  void StartGame(bool reset);  // without a reset the snake keeps its length
  void HandleComplete();
  void HandleFailed();
  void OnContinue();
  void OnRankUpContinue() { StartGame(false); }
  void OnRestartFromCheckpoint() { StartGame(true); }
  void TogglePopupWindow(bool showing);
  void OnPauseInput(bool paused);
  void DisableAvoidText();
  void Instance_OnInjectTracking(Json& facts);
  void HACK_InstantWin() { HandleComplete(); }

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void ReadWords();
  void JoinFramework();
  void GenerateLevelData();
  void AddToRandomWordRowIndexes(int row);
  bool IsFirstPlay() const;
  void UpdateSlider() const;

  std::vector<std::vector<std::string>> parsedWordData;  // the odd word, then one for each column
  Track myLevelData;
  std::map<int, int> currentWordRowIndexDict;  // row of the track to its words
  RandomSet randomSet;
  bool inMinigameFramework = false;
  bool isPaused = true;  // until the frame says how to go on
  bool pausedByPlayer_ = false;
};

inline BlockSnakeManager& Game() {
  return *BlockSnakeManager::Instance();
}

}  // namespace KVQ::Minigames::SnackBlock
