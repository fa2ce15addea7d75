/*
 * Checks which live events run on which day, and what happens to a run when settings, clock,
 * calendar or data change under it. The fixture writes its own event types and starts on a fixed
 * Monday; Running then reads the feed as a player sees it, and PassDays moves the clock on. Most
 * tests compare a run's id before and after a change, as the id tells whether it is still the same
 * run. ShippedEvents needs no server: it asks a Calendar directly, with the shipped settings.
 */
#include "server/SettingsFolder.h"
#include "server/events/Calendar.h"
#include "tests/server/ServerTest.h"

#include <map>
#include <set>

class LiveEventsTest : public ServerTest {
 protected:
  LiveEventsTest() {
    // Pig and Sow share a group, Party and Work are bound to parts of the week, and Season always
    // runs. Quiz belongs to another game and Cross excepts Lexomire, so neither may ever show up
    // here.
    types_ = Parse(R"({
      "Pig": {"games": ["words"], "days": 5, "group": "banks", "data": {"goal": 3}},
      "Sow": {"games": ["words"], "days": 4, "group": "banks", "grace_hours": 12},
      "Season": {"games": ["words"], "days": 7, "always": true},
      "Party": {"games": ["words"], "days": 3, "weekend": true},
      "Work": {"games": ["words"], "days": 9, "weekdays": true},
      "Quiz": {"games": ["Quizline"]},
      "Cross": {"games": ["words"], "except": ["Lexomire"]}})");
    // These fill the calendar with lengths of 2 to 6 days; the first eight also greet.
    for (int i = 0; i < 22; ++i)
      types_.Set(Concat("Type", i),
                 Parse(R"({"games": ["words"]})").Set("days", 2 + i % 5).Set("greets", i < 8));
    Files::Write(folder_ + "/settings/events.json", types_.Write());
    Files::Write(folder_ + "/settings/families.json", R"({"words": ["Lexomire", "Pocketril"]})");
    AskJson("POST", "/local/clock", Json().Set("now", "2027-03-01T09:00:00Z"));
  }
  // By type.
  std::map<std::string, Json> Running(const std::string& player = "") {
    std::map<std::string, Json> running;
    const Json feed = AskJson("GET", "/api/game_events?user_id=" + player);
    // "end" is the number of seconds left, so runs at 0 or below are over and are skipped. A type
    // that runs twice at once fails the emplace and with it the test.
    for (const Json& run : feed["game_events"])
      if (run["end"].Int() > 0) {
        EXPECT_TRUE(running.emplace(run["type"].Text(), run).second) << run.Write();
      }
    return running;
  }
  void PassDays(int days) { AskJson("POST", "/local/clock", Json().Set("pass", days * 86400)); }
  // As an edit, or a new version of the server, may do.
  void ChangeAllTypes() {
    // The formula gives each type another length than before, such as 5 % 6 + 2 = 7 for Pig, and a
    // type without days counts as 3. The restart makes the server work with the changed file.
    Json changed;
    for (auto [type, settings] : types_.Members())
      changed.Set(type, Json(settings)
                            .Set("days", settings["days"].Int(3) % 6 + 2)
                            .Set("data", Parse(R"({"goal": 99})")));
    Files::Write(folder_ + "/settings/events.json", changed.Write());
    Start();
  }

  Json types_;
};

TEST_F(LiveEventsTest, ThreeToFiveRunAtAnyTimeAndAllWithinEightWeeks) {
  std::map<std::string, std::set<int>> runs;
  bool hadPig = false, hadSow = false;
  for (int day = 0; day < 56; ++day, PassDays(1)) {
    const auto running = Running();
    const bool pig = running.contains("Pig"), sow = running.contains("Sow");
    // Compares with the day before: Sow may not follow Pig directly, nor Pig Sow, so at least one
    // day lies between them.
    EXPECT_FALSE((hadPig && sow) || (hadSow && pig)) << "nothing between them before day " << day;
    hadPig = pig, hadSow = sow;
    EXPECT_TRUE(running.size() >= 3 && running.size() <= 5) << "day " << day;
    EXPECT_FALSE(pig && sow) << "day " << day;
    EXPECT_EQ(running.contains("Party"), day % 7 >= 4) << "day " << day;  // 0 is a Monday
    EXPECT_EQ(running.contains("Work"), day % 7 < 4) << "day " << day;
    EXPECT_TRUE(running.contains("Season")) << "day " << day;
    int greeting = 0;
    for (int i = 0; i < 8; ++i) greeting += running.contains(Concat("Type", i));
    // Of the eight types that greet, no more than two may run on the same day.
    EXPECT_LE(greeting, 2) << "day " << day;
    for (const auto& [type, run] : running) runs[type].insert(run["id"].Int());
  }
  // All 29 types but Quiz and Cross.
  EXPECT_EQ(runs.size(), 27u);
  EXPECT_FALSE(runs.contains("Quiz") || runs.contains("Cross"));
  EXPECT_EQ(runs["Party"].size(), 8u) << "each run has an id of its own";
}

TEST(ShippedEvents, EachComesWithinAMonth) {
  constexpr int kMonth = 31;
  SettingsFolder shipped(SERVER_SETTINGS);
  for (const std::string game : {"Lexomire", "Pocketril", "Groveline", "Quizline", "Larderlux"}) {
    const Calendar calendar(shipped.Read("events", game), shipped.Read("families", game), game);
    std::map<std::string, int> lastDays, longest;
    for (int day = 0; day < 400; ++day) {
      const DateTime today = DateTime(2027, 1, 1).AddDays(day);
      for (const EventRun& run : calendar.At(today)) {
        if (today >= run.end) continue;  // only to collect
        // A type not seen before starts at -1, so the days before its first run count as a gap
        // too: first seen on day 5, it was missing for 5 - (-1) - 1 = 5 days. Two days in a row
        // give 0.
        const auto last = lastDays.try_emplace(run.type, -1).first;
        longest[run.type] = std::max(longest[run.type], day - last->second - 1);
        last->second = day;
      }
    }
    EXPECT_FALSE(lastDays.empty()) << game;
    for (const auto& [type, days] : longest)
      EXPECT_LE(days, kMonth) << "without " << type << " in " << game << ": its lane is full";
  }
}

TEST_F(LiveEventsTest, ARunThatHasBegunStaysAsItWasWhateverTheSettingsBecome) {
  // Leads to a Friday, when Party runs as well and other runs may be halfway through.
  PassDays(4);
  auto begun = Running();
  ChangeAllTypes();
  // Goes on until the last run of the old settings is over; the number of runs has to stay within
  // 3 to 5 during the whole change.
  for (int day = 0; !begun.empty(); ++day, PassDays(1)) {
    const auto running = Running();
    EXPECT_TRUE(running.size() >= 3 && running.size() <= 5) << running.size() << " on day " << day;
    std::erase_if(begun, [&](const auto& run) {
      const auto& [type, first] = run;
      // The first "end" counts from the day of the snapshot, so a run of two days has 172800
      // seconds and leaves the list on day 2 at the latest.
      if (first["end"].Int() <= day * 86400) return true;
      const auto now = running.find(type);
      EXPECT_TRUE(now != running.end()) << type << " is gone on day " << day;
      // A missing run is reported once and then dropped, which also keeps the lines below from
      // using an iterator at the end.
      if (now == running.end()) return true;
      EXPECT_EQ(now->second["id"], first["id"]);
      EXPECT_EQ(now->second["data"], first["data"]);
      // Leaves a minute for the real time that the test itself takes.
      EXPECT_NEAR(now->second["end"].Int(), first["end"].Int() - day * 86400, 60);
      return false;
    });
  }
}

TEST_F(LiveEventsTest, AScriptStopsTheCalendarAndStartsOne) {
  AskJson("POST", "/local/calendar", Json().Set("running", false));
  PassDays(12);  // the calendar runs another type by then
  EXPECT_TRUE(Running().empty());
  AskJson("POST", "/local/events", Json().Set("type", "Pig"));
  const Json second = AskJson("POST", "/local/events", Json().Set("type", "Pig"));
  ASSERT_EQ(Running().size(), 1u);
  // Starting a type again replaces its run, so there is one Pig and it has the second id.
  EXPECT_EQ(Running()["Pig"]["id"], second["id"]);
  EXPECT_EQ(Parse(Running()["Pig"]["data"].Text())["goal"].Int(), 3);
  AskJson("POST", "/local/calendar", Json().Set("running", true));
  EXPECT_GE(Running().size(), 3u);
}

TEST_F(LiveEventsTest, NothingBeginsWhileTheCalendarIsStopped) {
  // Passes a day after the stop, so that a run due to begin in that time would be noticed.
  const auto stop = [this] {
    AskJson("POST", "/local/calendar", Json().Set("running", false));
    PassDays(1);
    EXPECT_TRUE(Running().empty());
  };
  Running();
  AskJson("PUT", "/local/events/Season", Json().Set("days", 40));
  PassDays(30);
  EXPECT_TRUE(Running().contains("Season"));
  stop();  // the next season would have begun long ago
  // The 30 days and the one inside stop add up to 31, so this returns to the start of the test.
  SetClockBack(31 * 24);
  stop();
  PassDays(28);  // to what had begun there
  EXPECT_TRUE(Running().empty());
}

TEST_F(LiveEventsTest, KeepsProgressByPlayerAndRunUntilItExpires) {
  const std::string ann = Register("ann"), bob = Register("bob");
  const auto start = [&] {
    const Json run = AskJson("POST", "/local/events", Json().Set("type", "Pig"));
    return "/api/game_events/" + run["id"].Text();
  };
  const auto progress = [&](const std::string& player) {
    return Parse(Running(player)["Pig"]["data"].Text())["progress"];
  };
  const std::string path = start();
  const Json upload = Json().Set("user_id", ann).Set("v", "9").Set("points", 4);
  EXPECT_TRUE(AskJson("PUT", path, upload)["success"].Bool());
  // Only the points are kept as progress; "user_id" and "v" belong to the request.
  EXPECT_EQ(progress(ann), Parse(R"({"points": 4})"));
  EXPECT_EQ(progress(bob), Json::EmptyObject());

  start();
  EXPECT_EQ(progress(ann), Json::EmptyObject());
  // The first run was replaced, so an upload to its old path is refused, and the new run starts
  // with no progress.
  EXPECT_FALSE(AskJson("PUT", path, upload)["success"].Bool());
}

TEST_F(LiveEventsTest, ItsEndIsMovedWithoutMakingItAnotherRun) {
  const std::string ann = Register("ann");
  const std::string id = AskJson("POST", "/local/events", Json().Set("type", "Pig"))["id"].Text();
  AskJson("PUT", "/api/game_events/" + id, Json().Set("user_id", ann).Set("points", 4));
  const auto move = [this](std::string_view body) {
    return Ask("PUT", "/local/events/Pig", Parse(body)).status;
  };
  // Each case has a body, the seconds then left and the status. They build on each other: the two
  // refused bodies leave the 20 days of the case before, and after an end of 0 the last case
  // brings the same run back with its id and points.
  const std::tuple<const char*, int, int> cases[] = {{R"({"days": 9})", 9 * 86400, 200},
                                                     {R"({"end": 3600})", 3600, 200},
                                                     {R"({"days": 20})", 20 * 86400, 200},
                                                     {R"({"days": 0})", 20 * 86400, 400},
                                                     {R"({"end": "1 h"})", 20 * 86400, 400},
                                                     {R"({"end": 0})", 0, 200},
                                                     {R"({"end": 7200})", 7200, 200}};
  for (const auto& [body, end, status] : cases) {
    EXPECT_EQ(move(body), status) << body;
    const auto running = Running(ann);
    ASSERT_EQ(running.contains("Pig"), end > 0) << body;
    if (end == 0) continue;
    EXPECT_NEAR(running.at("Pig")["end"].Int(), end, 100) << body;
    EXPECT_EQ(running.at("Pig")["id"].Text(), id);
    EXPECT_EQ(Parse(running.at("Pig")["data"].Text())["progress"], Parse(R"({"points": 4})"));
  }
  EXPECT_EQ(Ask("PUT", "/local/events/Cow", Parse(R"({"days": 3})")).status, 404);
}

TEST_F(LiveEventsTest, TheNextSeasonFollowsOneThatWasMadeLonger) {
  const Json first = Running()["Season"];
  // The season began on 1 March, so ten days take it to midnight of 11 March. Days 0 to 9 show the
  // first id, and from day 10 on another one.
  AskJson("PUT", "/local/events/Season", Json().Set("days", 10));
  const Json calendar = AskJson("GET", "/local/calendar");
  EXPECT_TRUE(Contains(calendar.Write(), "2027-03-11T00:00:00Z")) << "where people look it up";
  for (int day = 0; day < 20; ++day, PassDays(1))
    EXPECT_EQ(Running()["Season"]["id"] == first["id"], day < 10) << "day " << day;
  EXPECT_TRUE(Running().contains("Season"));
}

TEST_F(LiveEventsTest, OneStartedWhileTheClockWasAheadTakesNoPlaceNow) {
  const Json season = Running()["Season"];
  PassDays(30);
  AskJson("POST", "/local/events", Json().Set("type", "Season"));
  SetClockBack(30 * 24);
  // The run started by hand belongs to a time 30 days ahead, so the season that was running before
  // is the current one again.
  EXPECT_EQ(Running()["Season"]["id"], season["id"]);
}

TEST_F(LiveEventsTest, NoNumberOfARunComesAgainAfterABackupWasPutBack) {
  const auto start = [this] {
    return AskJson("POST", "/local/events", Json().Set("type", "Pig"))["id"].Int();
  };
  const std::string data = folder_ + "/data", backup = folder_ + "/backup";
  // The server is shut down before its files are touched and started again on the result. The
  // target is removed first, so nothing newer is left in it.
  const auto copy = [&](const std::string& from, const std::string& to) {
    server_.reset();
    std::filesystem::remove_all(to);
    std::filesystem::copy(from, to);
    Start();
  };
  copy(data, backup);
  const int won = start();
  // The backup was made before this run and holds no trace of its number. Waiting for more than a
  // second lets the real clock move on before the next start, which must still give a higher
  // number.
  std::this_thread::sleep_for(std::chrono::milliseconds(1100));
  copy(backup, data);
  EXPECT_GT(start(), won);
}
