#pragma once
// The records of the prize balloon: whom it is for, what it holds, and what is kept of it.

#include "app/player/EventProgression.h"
#include "engine/data/DateTime.h"
#include "engine/data/Names.h"
#include "events/balloon/PrizeBalloonEcon.h"

#include <map>
#include <vector>

namespace PrizeBalloon {

using Econ = PrizeBalloonEcon;

// Undefined: has bought something lately, and gets no balloon.
enum class PayerType { Undefined, NonPayer, LapsedPayer };

struct CoinRewardChance {
  int Amount, Weight;
};
extern const std::map<PayerType, std::vector<CoinRewardChance>> CoinRewardsData;

class Progress : public EventProgression {
 public:
  static constexpr std::string_view pref_prize_balloon = "prize_balloon";

  int levelsCompletedThisSession = 0;  // since the game was last quit in good order
  DateTime lastBalloonShownTime;       // UTC
  int dailyShownTimes = 0;
  int balloonAppearedWithinLevel = 0;

  std::string_view Key() const override { return pref_prize_balloon; }
};

}  // namespace PrizeBalloon

ENUM_NAMES(PrizeBalloon::PayerType, Undefined, NonPayer, LapsedPayer)
