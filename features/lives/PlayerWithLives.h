#pragma once
// The player of a game with lives, which come back one by one. The block puzzle and the pet rescue
// derive their records from it.

#include "app/player/Player.h"
#include "features/lives/QuotedTime.h"

#include <algorithm>
#include <optional>

class PlayerWithLives : public Player {
 public:
  int livesBalance = 0;
  QuotedTime lastLifeTopupTime;  // UTC; since then the next life is on its way

  bool IsLivesMaxed() const { return livesBalance >= MostLives(); }
  int RoomFor(int lives) const { return std::clamp(MostLives() - livesBalance, 0, lives); }
  bool RefreshPlayerLives();  // credits what the clock has earned; true when it did
  // Both save, and give the new balance. Without a source nothing is tracked.
  int CreditLife(int amount, std::string_view source = {});
  int DebitLife(int amount);

  TimeSpan NextLifeTimeLeft() const;
  TimeSpan LivesMaxTimeLeft() const;
  void SendLivesFullNotification(std::optional<TimeSpan> timeFromNow = {}) const;
  // Of a window that offers some. They may come back while he looks at it.
  static std::string_view OfferTitle(int lives) { return lives > 0 ? "LIVES" : "OUT OF LIVES"; }

 protected:
  virtual int MostLives() const = 0;
  virtual TimeSpan Recharge() const = 0;  // of one life
  virtual void TrackLives(std::string_view source, int amount) = 0;

  void CreateNewPlayer(const std::string& newId) override;
  void SetLives(int64_t lives);  // from none to all
  bool AddReturnedLives();       // saves nothing
};
