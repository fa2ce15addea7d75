#pragma once
// The player of the pet-rescue game: lives that come back by the clock, the tutorials seen, and how
// often power-ups were used.

#include "features/lives/PlayerWithLives.h"

namespace Pawlexa {

class PWQPlayer : public PlayerWithLives {
 public:
  static PWQPlayer* Instance();  // none while another game runs

  int tutorialCompleted = 0;  // a bit for each FtuxId
  int powerupUsageLifetime = 0;
  int powerupUsageNewColumn = 0, powerupUsageShuffle = 0, powerupUsageHint = 0;
  int powerupUsageNewColumnCurrentLevel = 0, powerupUsageShuffleCurrentLevel = 0,
      powerupUsageHintCurrentLevel = 0;

  // The power-ups of this level, as the event "Level Complete" tells them.
  Json LevelUsage() const;

  void QAHACK_EmptyLives();
  void QAHACK_MaxLives();

 protected:
  int MostLives() const override;
  TimeSpan Recharge() const override;
  void TrackLives(std::string_view source, int amount) override;
  void CreateNewPlayer(const std::string& newId) override;
  void LoadFromLocal() override;
  void TrustServerData(const Json& server) override;
};

}  // namespace Pawlexa
