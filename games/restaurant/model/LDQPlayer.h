#pragma once
// The player of the slot restaurant game. The shared level is the number of the restaurant being
// built; whoever changes it calls MoveTo, so that the map follows. Spins change through LDQManager.

#include "app/player/Player.h"
#include "games/restaurant/model/LDQFTUXType.h"
#include "games/restaurant/model/Map.h"

namespace Larderlux {

// What starts anew with the opening.
struct LDQProgress {
  int spins = 8;          // with the ten won on the way, exactly the opening's eighteen
  int totalSpinned = -1;  // -1 until the first spin
  int shields = 0;
  int tutorialCompleted = 0;  // a bit for each LDQFTUXType
  int auto_spin_tutorial_completed = 0, revenge_tutorial_completed = 0;
  int watch_ads_spin_tutorial_completed = 0, bet_multiplier_tutorial_completed = 0;
  int extra_shield_4th_tutorial_completed = 0, extra_shield_5th_tutorial_completed = 0;
  int increase_rechargeable_spin_tutorial_completed = 0;
  int avatarId = -1;  // -1: not chosen
  std::string playerName;
  int currentChestID = 1;  // the last restaurant whose chest is collected; the first has none
  Map restaurantMapData;
  int repairs = 0;  // that he has paid for
  DateTime lastRechargeCollected = DateTime::Latest();  // UTC; the latest: no recharge runs
  int raidsReceived = 0, attacksReceived = 0;           // since the last spin that won
  int lastFiveAttackResults = 0;                        // hits; the newest in bit 4
};

class LDQPlayer : public Player, public LDQProgress {
 public:
  static constexpr int CURRENT_MAP_VERSION = 0;
  static LDQPlayer* Instance();  // throws std::bad_cast in another game

  int MapVersion = CURRENT_MAP_VERSION;
  int mapServerId = 0;               // on the raid server; 0: none yet
  bool isGotDataFromServer = false;  // in this run

  bool IsCompleteFTUX(LDQFTUXType step) const {
    return tutorialCompleted >> static_cast<int>(step) & 1;
  }
  int CompleteFTUX(LDQFTUXType step);  // saves; the new mask

  bool IsMostRecentAttackSuccessful() const { return lastFiveAttackResults & 16; }
  bool ShouldUseHighAttackSuccessRate() const { return lastFiveAttackResults == 0; }
  void SetAttackResult(bool success) {
    lastFiveAttackResults = (lastFiveAttackResults >> 1 & 31) | (success ? 16 : 0);
  }

  void MoveTo(int restaurant);  // with nothing built
  void FillInGuestProfile();    // a name and an avatar, where there is none
  bool UpgradePlayer() const { return MapVersion < CURRENT_MAP_VERSION; }
  void LocalDataIntegrityCheck();  // the map has the objects of the level, whatever it held

 protected:
  void CreateNewPlayer(const std::string& newId) override;
  void LoadFromLocal() override;
  bool ShouldTakeServerData(const Json& server) const override;
  void TrustServerData(const Json& server) override;
};

inline LDQPlayer& Me() {
  return *LDQPlayer::Instance();
}

}  // namespace Larderlux
