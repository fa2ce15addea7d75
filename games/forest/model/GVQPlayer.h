#pragma once
// The player of the forest game: besides the shared record, the forest in hand with its map, the
// acorns of the level being played, shields, lessons learned and the tally of raids. The balance of
// acorns is the shared record's stars.

#include "app/player/Player.h"
#include "features/forestmap/Map.h"
#include "games/forest/Groveline.h"
#include "games/forest/model/FtuxId.h"

namespace Groveline {

class GVQPlayer : public Player {
 public:
  static constexpr int CURRENT_FOREST_VERSION = 1;
  static GVQPlayer* Instance();  // throws std::bad_cast in another game

  int acorns() const { return stars(); }
  void SetAcorns(int acorns) { SetStars(acorns); }
  // Earned in the level being played, and paid at its end; a daily challenge has its own.
  int& starsLevelBalance();
  bool UpgradePlayer() const { return ForestVersion < CURRENT_FOREST_VERSION || upgraded_; }

  bool HasLearned(FtuxId lesson) const { return tutorialCompleted >> static_cast<int>(lesson) & 1; }
  void SetLearned(FtuxId lesson);  // and saves

  int ForestVersion = 0;
  int starsLevelBalanceNormal = 0, starsLevelBalanceDailyChallenge = 0;
  // Where they came from, for tracking: letters, mystery chests, forest chests, raids.
  int playingStarsFromGameplay = 0, playingStarsFromMC = 0, playingStarsFromFC = 0,
      playingStarsFromRaid = 0;
  int shields = 0;
  int tutorialCompleted = 0;
  int currentWordChestType = 0, currentWordChestWordRequired = 0, currentWordChestWordCompleted = 0;
  int currentForestID = 1;
  int currentChestID = 1;       // the last forest whose chest is collected; the first has none
  int currentForestGrowth = 0;  // only in records older than the map
  Map forestMapData;
  int treesRegrown = 0;  // that rivals had cut down

  // ---- kept by the raids ----
  int forestServerId = 0;
  int lastKnownServerAcorns = -1, lastKnownServerShields = -1;
  int raidsSent = 0, raidsReceived = 0, attacksSent = 0, attacksReceived = 0;

 protected:
  void CreateNewPlayer(const std::string& newId) override;
  void LoadFromLocal() override;
  void ProcessRemainingAttributes(const Json& server) override;

 private:
  void LocalDataIntegrityCheck();

  bool upgraded_ = false;  // in this run
};

inline GVQPlayer& Me() {
  return *GVQPlayer::Instance();
}

}  // namespace Groveline
