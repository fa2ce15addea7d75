#pragma once
// Five reasons to come back, and the rule that picks one that holds for this player and that he has
// not heard yet. It knows which were sent, but no game sends them at present.

#include "app/Steps.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class WGRecaptureNotifications : public Component {
 public:
  static constexpr std::string_view SENT_NOTIF = "wg_recapture_installed_sent_notif";
  enum class RecaptureType { DAILY_BONUS, DAILY_CHALLENGE, IQ, NEW_PUZZLES, GET_HARDER };

  struct Reminder {
    std::string_view title, text;
    std::string_view amp;  // for tracking
    std::string_view scene;
  };
  // In the order of the types.
  static constexpr Reminder recaptureNotifications[] = {
      {"DAILY BONUS HERE!", "Get your free bonus now!", "recapture_daily_bonus", "default"},
      {"DAILY CHALLENGE", "The Daily Challenge is waiting for you!", "recapture_daily_challenge",
       "challenge"},
      {"TRAIN YOUR BRAIN", "Return and raise your IQ!", "recapture_iq", "game"},
      {"NEW PUZZLES", "New puzzles are available!", "recapture_new_puzzles", "game"},
      {"IT GETS HARDER", "More challenging levels await!", "recapture_it_gets_harder", "game"}};

  struct Hooks {
    Question<bool> dailyBonusAvailable{"WGRecaptureNotifications.dailyBonusAvailable"};
    Question<bool> levelCompletedFast{"WGRecaptureNotifications.levelCompletedFast"};
  };
  static inline Lasting<Hooks> hooks;

  static bool IsFirstDay();
  static bool CanShowNotif(RecaptureType type);
  // Nothing calls this yet. When all that hold have been sent, the one that was sent first counts
  // as new again.
  RecaptureType GetRandonNotif();

  void OnCreated() override;

 private:
  std::vector<RecaptureType> sentNotif;
};
