/*
 * Sends daily challenge results for one registered player and checks the calendar that the server
 * makes of them. Put sends an update and Get only reads; both return the player's whole state,
 * which is mostly compared as written JSON. Since the rules depend on the current month and week,
 * each test sets the clock before its first update.
 */
#include "tests/server/ServerTest.h"

class DailyChallengesTest : public ServerTest {
 protected:
  static constexpr char kPath[] = "/api/word/daily_challenges/1";

  void SetClock(const char* now) { AskJson("POST", "/local/clock", Json().Set("now", now)); }
  Json Put(std::string_view update) {
    return AskJson("PUT", kPath, Parse(update).Set("user_id", id_));
  }
  Json Get(const std::string& query = "") {
    return AskJson("GET", Concat(kPath, "?user_id=", id_, query));
  }

  // Initialized after the ServerTest base, whose server has to answer the registration.
  const std::string id_ = Register("phone");
};

TEST_F(DailyChallengesTest, KeepsTheBestStarsByThePlayersOwnCalendar) {
  SetClock("2027-03-31T20:00:00Z");  // a Wednesday
  Put(R"({"period": "m", "day": 30, "stars": 2})");
  Put(R"({"period": "m", "day": 30, "stars": 1})");
  Put(R"({"period": "e", "day": 27, "stars": 9})");
  Put(R"({"period": "e", "day": 32, "stars": 3})");
  // The 2 stars are not lowered by the later 1, the 9 are cut to 3, and day 32 is dropped.
  EXPECT_EQ(Get()["month_data"].Write(), R"({"27":{"e":3},"30":{"m":2}})");

  // At UTC+9 it is already 05:00 on 1 April, so day 1 falls into a new month. The week keeps
  // Tuesday 30 March as "2" and adds Thursday as "4", while Saturday the 27th is outside it.
  const Json inApril = Put(R"({"period": "m", "day": 1, "stars": 3, "timezone": 9})");
  EXPECT_EQ(inApril["month_data"].Write(), R"({"1":{"m":3}})");
  EXPECT_EQ(inApril["week_data"].Write(), R"({"2":{"m":2},"4":{"m":3}})");
  EXPECT_EQ(Put(R"({"day": 9, "stars": 3, "timezone": 9})"), inApril) << "a day still to come";
  EXPECT_TRUE(Get("&hack_time=05/20/2027")["week_data"].empty());
  EXPECT_EQ(Ask("GET", Concat(kPath, "?user_id=nobody")).status, 404);
}

TEST_F(DailyChallengesTest, BooksStarsThatComeLateInTheirMonth) {
  SetClock("2027-04-02T20:00:00Z");
  const char* const late = R"({"period": "m", "day": 30, "stars": 3, "today": "2027-03-30"})";
  // "today" places day 30 in March although the clock says April, so the April answer stays empty
  // and the stars appear only when March is looked at.
  EXPECT_TRUE(Put(late)["month_data"].empty());
  EXPECT_EQ(Get("&hack_time=03/31/2027")["month_data"].Write(), R"({"30":{"m":3}})");
}

TEST_F(DailyChallengesTest, KeepsTilesAndTheLatestGiftTimesUntilAReset) {
  SetClock("2027-03-10T09:00:00Z");
  Put(R"({"current_month_tile": "Fox", "last_weekly_collected": "03/09/2027 10:00:00"})");
  // As text "12/31/2026" sorts after "03/09/2027", but it is the older date and must not replace
  // the other.
  Put(R"({"current_month_tile": "Dragon", "last_weekly_collected": "12/31/2026 10:00:00"})");
  EXPECT_EQ(Get()["week_data"]["last_weekly_collected"].Text(), "2027-03-09 10:00:00");

  SetClock("2027-04-10T09:00:00Z");
  Put(R"({"current_month_tile": "Ant"})");
  // Fox was the first tile of March and is collected once April comes; the reset takes away only
  // Ant, the tile of the current month.
  EXPECT_EQ(Put(R"({"reset_month_tile": true})")["zoo_tile_data"].Write(),
            R"({"collection":["Fox"]})");
  EXPECT_EQ(Put(R"({"hack_month_stars": true})")["month_data"].size(), 30u);
  EXPECT_EQ(Put(R"({"hack_collection": true})")["zoo_tile_data"]["collection"].size(), 18u);
  const Json reset = Put(R"({"reset_progress": true})");
  EXPECT_TRUE(reset["month_data"].empty() && reset["week_data"].empty());
  EXPECT_TRUE(reset["zoo_tile_data"]["collection"].empty());
}

TEST_F(DailyChallengesTest, TakesBackWhatTheSaveHoldsAndABackupLacks) {
  SetClock("2027-04-02T20:00:00Z");
  Put(R"({"period": "m", "day": 1, "stars": 3})");
  const Json now = Put(R"({"dc_won": {"tiles": ["Fox", "Dragon"], "stars": {
      "2027-04-01": {"m": 1, "e": 2}, "2027-03-30": {"m": 9, "e": 0}, "2027-04-20": {"m": 3},
      "2026-01-01": {"m": 3}, "noon": {"m": 3}}}})");
  // Each period keeps the higher value: 3 beats the 1 from the save, and the 2 for "e" is new. The
  // day in March counts for the week only, with 9 cut to 3, and the future day, the old one and
  // "noon" are left out.
  EXPECT_EQ(now["month_data"].Write(), R"({"1":{"m":3,"e":2}})");
  EXPECT_EQ(now["week_data"].Write(), R"({"2":{"m":3},"4":{"m":3,"e":2}})");
  EXPECT_EQ(now["zoo_tile_data"]["collection"].Write(), R"(["Fox"])");
}
