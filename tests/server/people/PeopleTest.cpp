/*
 * Checks the seeded people who fill the server's world. They must keep their names and avatars
 * across a restart, gain levels as the clock moves on, and share the list with real players, who
 * come first and only in their own game. The last test leaves the server aside and asks a single
 * Person for scores over spans of time.
 */
#include "server/people/People.h"
#include "tests/server/ServerTest.h"

#include <set>

class PeopleTest : public ServerTest {
 protected:
  Json Everybody() { return AskJson("GET", "/local/people")["people"]; }
};

TEST_F(PeopleTest, AreTheSameAfterARestartAndPlayOnAsTimePasses) {
  AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-01"})"));
  Register("phone");  // whose player is the first
  const Json before = Everybody();
  ASSERT_EQ(before.size(), size_t{People::kSeeded + 1});
  AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-08"})"));
  Start();
  const Json after = Everybody();

  std::set<std::string> names;
  int beginners = 0, aheadOfASteadyPlayer = 0;
  // Starts at 1 because the registered phone holds index 0 and does not play on.
  for (size_t i = 1; i < before.size(); ++i) {
    names.insert(before[i]["name"].Text());
    EXPECT_EQ(after[i]["name"], before[i]["name"]);
    EXPECT_EQ(after[i]["avatar"], before[i]["avatar"]);
    for (const std::string_view woman : {"Ada", "Priya", "Zoe"})
      if (Contains(after[i]["name"].Text(), woman)) EXPECT_EQ(after[i]["avatar"].Int() % 2, 0);
    for (const std::string_view man : {"Anders", "Milo", "Yusuf"})
      if (Contains(after[i]["name"].Text(), man)) EXPECT_EQ(after[i]["avatar"].Int() % 2, 1);
    const int played = after[i]["level"].Int() - before[i]["level"].Int();
    EXPECT_GT(played, 0) << "an idle player drops";
    // Twenty levels a day make 140 in the seven days between the two lists.
    aheadOfASteadyPlayer += played > 7 * 20;
    beginners += before[i]["level"].Int() < 30;
  }
  // The set drops doubles, so a full count means that no two share a name.
  EXPECT_EQ(names.size(), size_t{People::kSeeded});
  EXPECT_GT(beginners, 30);
  EXPECT_LT(aheadOfASteadyPlayer, 10);
}

TEST_F(PeopleTest, RealPlayersStandAmongThemInTheirOwnGame) {
  const std::string named = Register("a"), nameless = Register("b");
  Update(named, R"({"level": "42", "profile_name": "Bold Swan", "profile_avatar_id": "7"})");
  const Json people = Everybody();
  EXPECT_EQ(people[0]["name"].Text(), "Bold Swan");
  EXPECT_EQ(people[0]["avatar"].Int(), 7);
  EXPECT_EQ(people[0]["level"].Int(), 42);
  EXPECT_EQ(people[1]["id"].Text(), nameless);
  EXPECT_NE(people[1]["name"].Text(), "");
  // Another game lists the seeded people alone, without the two registered here.
  EXPECT_EQ(AskJson("GET", "/games/Pocketril/local/people")["people"].size(),
            size_t{People::kSeeded});
}

TEST(PersonTest, ScoresNeverFallAndGrowOnlyAroundSittings) {
  const Person person{.id = "person-5", .pace = 12};
  const DateTime start(2027, 3, 1), end = start.AddDays(30);
  const TimeSpan step = TimeSpan::FromMinutes(20);
  int64_t sum = 0;
  for (DateTime time = start; time < end; time += step) {
    const int64_t gain = person.Score(time, time + step, 30);
    ASSERT_GE(gain, 0);
    // The window opens 40 minutes before the step, so a gain may trail its sitting a little.
    ASSERT_TRUE(gain == 0 || !person.Sittings(time - step * 2, time + step).empty());
    sum += gain;
  }
  // The gains of 2160 short steps must add up exactly to one long span, so rounding may not depend
  // on how time is cut.
  EXPECT_EQ(sum, person.Score(start, end, 30));
  // A pace of 12 over 30 days gives 360 levels, and 315 to 405 are accepted.
  EXPECT_NEAR(person.LevelsPlayed(start, end), 12 * 30, 45);
}
