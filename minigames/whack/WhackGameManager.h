#pragma once
// The rules of Whack: hit the melon whose word does not belong before the time is up. A miss costs
// one of three lives, which stay as they are from one visit to the next.

#include "minigames/frame/Round.h"
#include "minigames/whack/WhackLevel.h"

namespace KVQ::Minigames::Whack {

class WhackItem;

class WhackGameManager : public MinigameRules<WhackGameManager> {
 public:
  static constexpr int PLAYERLIFE_TOTALNUM = 3;
  static constexpr std::string_view PLAYERLIFEKEY = "whack_player_life";

  WhackLevel currentLevel;

  static int PlayerLife();
  static void SetPlayerLife(int lives);
  static int GetCurrentLevelIndex();

  void ItemClicked(WhackItem* item);
  void LevelFailed(WhackItem* itemClicked);  // none: the time is up
  void ResetLevel(bool firstLevel);

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void Begin(int) override { ResetLevel(false); }
  void OnRestartFromCheckpoint() override { ResetLevel(true); }
  bool TakeLife() override;
  void Instance_OnInjectTracking(Json& dictionary) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  int _livesUsed = 0;
};

}  // namespace KVQ::Minigames::Whack
