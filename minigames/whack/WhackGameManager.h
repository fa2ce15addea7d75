#pragma once
// The rules of Whack: hit the melon whose word does not belong before the time is up. A miss costs
// one of three lives, which stay as they are from one visit to the next.

#include "app/KestrelSingleton.h"
#include "minigames/whack/WhackLevel.h"

namespace KVQ::Minigames::Whack {

class WhackItem;

class WhackGameManager : public KestrelSingleton<WhackGameManager> {
 public:
  static constexpr int PLAYERLIFE_TOTALNUM = 3;
  static constexpr std::string_view PLAYERLIFEKEY = "whack_player_life";

  WhackLevel currentLevel;

  static int PlayerLife();
  static void SetPlayerLife(int lives);
  static int GetCurrentLevelIndex();

  void ItemClicked(WhackItem* item);
  void LevelFailed(WhackItem* itemClicked);  // none: the time is up
  void CheckCheckpoint();                    // the level is won
  void ResetLevel(bool firstLevel);
  void RestartGame() { ResetLevel(true); }
  void ContinueGame() { ResetLevel(false); }

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override;

 private:
  Routine AfterTheOutcome(bool won);
  void OnCheckPointReached();
  void TogglePopupWindow(bool showing);
  void Instance_OnInjectTracking(Json& dictionary);

  int _livesUsed = 0;
};

}  // namespace KVQ::Minigames::Whack
