/*
 * Plays the whole game on a moved clock to see how many days the restaurants take. Visit spends
 * the spins and builds, Suffer then applies a raid and an attack, and finishedOn_ keeps the first
 * day on which a restaurant was complete.
 */
#include "engine/data/Clock.h"
#include "tests/games/restaurant/LarderluxTest.h"

#include <iostream>

namespace Larderlux {

// Comes three times a day, spins all there is and builds what the coins allow. Takes no gift, video
// or event, and between two visits is attacked once and raided once.
class SimulatedPlayerTest : public LarderluxTest {
 protected:
  static void Suffer() {
    Me().SetCredits(Me().credits() -
                    LDQGameEconHelper::GetPotentialRaidValue(Me().level(), Me().credits()).Floor());
    // A shield takes the attack; without one an item is damaged, unless there is none to hit.
    if (Me().shields > 0)
      --Me().shields;
    else if (MapItem* const hit = Me().restaurantMapData.GetRandomObjectForAttack())
      hit->status = MapItem::kDamaged;
  }

  void Visit(int day) {
    Slot().RechargeSpins();
    // The chest can bring new spins, so the visit goes round again until none are left.
    do {
      Slot().SetSpinBet(BetLadder::HighestRung(Me().level(), Me().spins, 3));
      for (; Me().spins > 0; PlaySpin())
        if (!Slot().AvailableSpin()) Slot().DecreaseSpinBet();
      if (LDQManager::IsWelcomeBonusDue()) Slot().AwardWelcomeBonus();
      while (Restaurant().AddGrowth()) continue;
      // Noted before moving on, which changes the level. A day already noted stays, as the last
      // restaurant is still complete on later visits.
      if (Restaurant().IsAtMaxGrowth()) finishedOn_.try_emplace(Me().level(), day);
      Restaurant().ContinueNextRestaurant();
      Restaurant().CollectForestChest();
    } while (Me().spins > 0);
  }

  std::map<int, int> finishedOn_;
};

TEST_F(SimulatedPlayerTest, FinishesTheFirstRestaurantOnTheFirstDayAndMeetsNoWall) {
  Log::SetLevel(LogLevel::Error);
  StartRules();
  for (int day = 1; !finishedOn_.contains(60) && day < 500; ++day) {
    // Together 24 hours. The hundredths over 5 and 7 make sure that these whole hours count.
    for (const double hoursAway : {5.01, 7.01, 11.98}) {
      Visit(day);
      Clock::Advance(TimeSpan::FromHours(hoursAway));
      Suffer();
    }
  }
  // Checked first, since the subscripts below would insert a missing restaurant with day 0.
  ASSERT_EQ(finishedOn_.size(), 60u);
  EXPECT_EQ(finishedOn_[1], 1);
  for (int level = 2; level <= 60; ++level)
    EXPECT_LE(finishedOn_[level] - finishedOn_[level - 1], level <= 10 ? 5 : 12) << level;
  for (const int level : {1, 5, 20, 60})
    std::cout << "restaurant " << level << ": day " << finishedOn_[level] << "\n";
}

}  // namespace Larderlux
