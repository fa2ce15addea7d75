/*
 * Starts the game at level 3 with 10 spins, changes spins or bets, and reads the effect back from
 * the recorded notifications, the screen and the tracked events.
 */
#include "tests/games/restaurant/LarderluxTest.h"

namespace Larderlux {

// The rules within the running game: what they tell the device and tracking.
class VisitTest : public LarderluxTest {
 protected:
  VisitTest() {
    Start();
    Wait(1);
    Do(R"(restaurant {"taught": true, "level": 3, "spins": 10})");
  }

  std::vector<std::string> Reminders() {
    std::vector<std::string> messages;
    for (const Json& line : Lines("notifications"))
      if (Contains(line.Write(), "LDQ_SPIN_READY")) messages.push_back(line.Write());
    return messages;
  }
};

TEST_F(VisitTest, RemindersFollowTheSpinBalance) {
  using testing::ElementsAre, testing::HasSubstr;
  // From 10 spins both marks lie ahead. The first 20 lead to 30, past 25, so that reminder goes,
  // and another 20 leave nothing to fill.
  EXPECT_THAT(Reminders(), ElementsAre(HasSubstr("25 spins are filled"), HasSubstr("are full")));
  Slot().AwardSpins(20);
  EXPECT_THAT(Reminders(), ElementsAre(HasSubstr("are full")));
  Slot().AwardSpins(20);
  EXPECT_THAT(Reminders(), ElementsAre());
}

TEST_F(VisitTest, SpinsFromTheServerShowAtOnce) {
  Enter(SceneType::Game);
  Wait(1);
  Me().UpdateData(Json().Set("level", 4).Set("spins", 37));
  EXPECT_TRUE(Sees(R"("37/50")"));
}

TEST_F(VisitTest, LeavingTheSlotSumsUpTheVisit) {
  Enter(SceneType::Game);
  const int64_t before = Coins();
  // Rungs 0, 1 and 1 are bets of 1, 2 and 2, so the average is 5 / 3 = 1.667 and the last is 2.
  for (const int rung : {0, 1, 1}) {
    Slot().SetSpinBet(rung);
    PlaySpin();
  }
  const int64_t won = Coins() - before;
  Enter(SceneType::Special);
  Wait(1);
  const std::vector<Json> visits = Lines("tracked Slot Game Session Complete");
  ASSERT_FALSE(visits.empty());
  const Json& visit = visits.back()["properties"];
  EXPECT_EQ(visit["Paid Spins"].Int(), 3);
  EXPECT_EQ(visit["Starting Spin Bet"].Int(), 1);
  EXPECT_EQ(visit["Ending Spin Bet"].Int(), 2);
  EXPECT_NEAR(visit["Avg Spin Bet"].Double(), 1.667, 0.001);
  EXPECT_EQ(visit["Coins Earned"].Long(), won);
}

}  // namespace Larderlux
