/*
 * Pays a prize, then shows the gain and counts down flights_ until everything has landed. The last
 * landing refreshes the other counters and runs then_; a window that goes early does the refresh
 * alone. A count above 0 also makes Collect refuse a second prize.
 */
#include "events/frame/kit/RewardCollector.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "events/frame/WGEventHandler.h"

DESCRIBE(RewardCollector, Component) {
  REQUIRED(coins, golden);
  FIELDS(prize);
}

bool RewardCollector::Collect(const WonPrize& won, Action taken, Action then) {
  if (busy()) return false;
  const Player& player = *App::Player();
  // Both balances must be read before Pay, as the difference afterwards is the gain that flies.
  const Decimal coinsBefore = player.credits();
  const int goldenBefore = player.stars();
  Winnings::Pay(won, taken);
  if (won.things.empty() || Rewards::IsPlayedFor(won.things.front().first)) {
    // Set before `then`, which may close the window at once: OnDisabled can then clear it again.
    flights_ = 1;  // until the window has gone
    then();
  } else {
    Show(player.credits() - coinsBefore, player.stars() - goldenBefore, then);
  }
  return true;
}

bool RewardCollector::Collect(WGEventHandler& event, Action then) {
  return Collect(event.KeptPrize(), {&event, &WGEventHandler::MarkEventRewarded}, then);
}

void RewardCollector::Show(const Decimal& coinsGained, int goldenGained, Action then) {
  constexpr float kShortestShow = 0.4f;
  const bool showsCoins = coinsGained > Decimal(), showsGolden = goldenGained > 0;
  then_ = then;
  // One for the shortest show and one for each flight: coins and golden together make 3. With no
  // gain it is 1, so `then` still runs, after 0.4 seconds.
  flights_ = 1 + showsCoins + showsGolden;
  After(kShortestShow, "show", {this, &RewardCollector::Landed});
  if (showsCoins) coins->PlayGain(coinsGained, {this, &RewardCollector::Landed}, prize);
  if (showsGolden) golden->PlayGain(goldenGained, {this, &RewardCollector::Landed}, prize);
}

void RewardCollector::Landed() {
  // A landing that comes after OnDisabled finds 0 and does nothing.
  if (flights_ == 0 || --flights_ > 0) return;
  UpdateCounters();
  // Emptied before it runs, so that `then` may start another show with an action of its own.
  std::exchange(then_, nullptr)();
}

// A window that is closed early takes its flights along, but not what the other counters wait for.
void RewardCollector::OnDisabled() {
  if (std::exchange(flights_, 0) > 0) UpdateCounters();
}

void RewardCollector::UpdateCounters() {
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}
