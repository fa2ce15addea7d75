#pragma once
// The player of the pet-rescue game: lives that come back by the clock, the tutorials seen, and how
// often power-ups were used.

#include "app/player/Player.h"

#include <optional>

namespace Pawlexa {

class PWQPlayer : public Player {
 public:
  static PWQPlayer* Instance();  // none while another game runs

  int tutorialCompleted = 0;  // a bit for each FtuxId
  int livesBalance = 0;
  DateTime lastLifeTopupTime;  // UTC; since then the next life is on its way
  int powerupUsageLifetime = 0;
  int powerupUsageNewColumn = 0, powerupUsageShuffle = 0, powerupUsageHint = 0;
  int powerupUsageNewColumnCurrentLevel = 0, powerupUsageShuffleCurrentLevel = 0,
      powerupUsageHintCurrentLevel = 0;

  bool IsLivesMaxed() const;
  bool RefreshPlayerLives();  // whether any came back
  // Both give the new balance. Without a source nothing is tracked.
  int CreditLife(int amount, std::string_view source = {});
  int DebitLife(int amount);
  TimeSpan NextLifeTimeLeft() const;
  TimeSpan LivesMaxTimeLeft() const;
  void SendLivesFullNotification(std::optional<TimeSpan> timeFromNow = {}) const;

  // The power-ups of this level, as the event "Level Complete" tells them.
  Json LevelUsage() const;

  void QAHACK_EmptyLives();
  void QAHACK_MaxLives();

 protected:
  void CreateNewPlayer(const std::string& newId) override;
  void LoadFromLocal() override;
  void TrustServerData(const Json& server) override;

 private:
  void SetLives(int64_t lives);
  bool AddReturnedLives();
};

}  // namespace Pawlexa
