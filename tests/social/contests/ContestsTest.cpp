/*
 * Checks the reckoning behind contests without any window: which row of a prize table a score
 * reaches, and how earned points are stored, reported and joined. ReportedPoints keeps its state
 * in Prefs under the given key, so a second object with that key goes on where the first stopped,
 * and two such records can be joined as from two devices.
 */
#include "app/player/Prefs.h"
#include "app/player/RunId.h"
#include "social/contests/PrizeTable.h"
#include "social/contests/ReportedPoints.h"
#include "tests/support/GameTest.h"

using ContestsTest = GameTest;

TEST_F(ContestsTest, TheOrderOfATableDecidesItsPrize) {
  PrizeTable table;
  table.Append(JsonOf(R"({"0": 10, "300": 100, "100": 25, "x": 7, "400": "many"})"));
  // Five entries go in and four rows come out; a malformed entry does not spoil the others.
  EXPECT_EQ(table.rows.size(), 4u);
  EXPECT_EQ(table.Reached(99), "0");
  // 350 is past both 300 and 100. The row that stands later in the table wins, not the one with
  // the higher threshold.
  EXPECT_EQ(table.Reached(350), "100");
  EXPECT_EQ(table.Reached(9000, 45), "100");
  EXPECT_EQ(table.Reached(9000, 45, true), "0");
}

TEST_F(ContestsTest, PointsWaitUntilTheServerCountsThem) {
  ReportedPoints points("points");
  points.Begin({.id = 7});
  points.Add(30);
  points.ServerCounts(20);
  points.Add(5);

  ReportedPoints afterKill("points");
  afterKill.Begin({.id = 7});
  // 30 and 5 make the total of 35, of which the server has counted 20, so 15 are still to be
  // reported.
  EXPECT_EQ(afterKill.Report("apples"), JsonOf(R"({"apples": 15, "total": 35})"));
  afterKill.ServerCounts(50);  // another device has earned too
  afterKill.ServerCounts(35);  // an older answer
  EXPECT_EQ(afterKill.total(), 50);
  // The older answer replaces the counted points, yet the total stays at 50.
  EXPECT_EQ(Prefs::GetJson("points")["counted"], Json(35));
  afterKill.Begin({.id = 8});
  EXPECT_EQ(afterKill.total(), 0);
}

TEST_F(ContestsTest, PointsEarnedApartAddUpOnce) {
  ReportedPoints points("points");
  points.Begin({.id = 7});
  points.Add(43);
  const Json phone = Prefs::GetJson("points");
  const Json tablet =
      JsonOf(R"({"run": 7, "total": 15, "counted": 15, "by_device": {"tablet": 15}})");
  // The phone's 43 are not counted yet and the tablet's 15 are, so the total is 43 + 15 = 58 with
  // 15 counted. Joining with either record once more must change nothing.
  const Json joined = ReportedPoints::Join(phone, tablet);
  EXPECT_EQ(joined["total"], Json(58));
  EXPECT_EQ(joined["counted"], Json(15));
  EXPECT_EQ(ReportedPoints::Join(joined, phone), joined);
  EXPECT_EQ(ReportedPoints::Join(tablet, joined)["total"], Json(58));
  // Points of different runs are not added. The later run is taken whole from either side, though
  // its total of 5 is smaller.
  const Json later = JsonOf(R"({"run": 8, "total": 5})");
  EXPECT_EQ(ReportedPoints::Join(later, phone), later);
  EXPECT_EQ(ReportedPoints::Join(phone, later), later);
}
