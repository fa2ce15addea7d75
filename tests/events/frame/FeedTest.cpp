/*
 * Checks the record of a run on its own, then the feed that fetches, keeps and reports such
 * records. The record tests parse descriptions directly; times in them are seconds counted from
 * the server's time. The feed tests put answers on the test server, then restart, reboot, go
 * offline or move the clock, and look at eventList and at the handlers that Of finds. Several
 * check a state before the next answer arrives, so the place of a wait matters.
 */
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "engine/play/Settings.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/kit/Weekday.h"
#include "tests/events/frame/ProbeTest.h"

using Phase = GameEventV2::Phase;
using RecordTest = GameTest;

TEST_F(RecordTest, FillsInWhatADescriptionLeavesOutAndKeepsItAtTheNext) {
  const DateTime now = DateTimeCheat::UtcNow();
  // Without an end the run lasts seven days, and without an expire it expires at its end. The
  // update names another id and no end, and neither changes; -3600 puts the start an hour back.
  GameEventV2 bare;
  ASSERT_TRUE(bare.init(JsonOf(R"({"id": "7", "type": "Red"})")));
  EXPECT_NEAR((bare.timeEnd - now).totalDays(), 7, 0.001);
  EXPECT_EQ(bare.timeExpire, bare.timeEnd);
  EXPECT_TRUE(bare.masterEnable);
  EXPECT_EQ(bare.GetPhase(), Phase::Running);

  const DateTime end = bare.timeEnd;
  ASSERT_TRUE(bare.update(JsonOf(R"({"id": 8, "start": -3600, "enable": "FALSE"})")));
  EXPECT_EQ(bare.id, 7);
  EXPECT_EQ(bare.timeEnd, end);
  EXPECT_NEAR((bare.timeStart - now).totalHours(), -1, 0.001);
  EXPECT_FALSE(bare.masterEnable);
}

TEST_F(RecordTest, ItsTimesStayThoughTheyAreToldInWholeSeconds) {
  GameEventV2 record;
  ASSERT_TRUE(record.init(JsonOf(R"({"id": 1, "end": 500, "expire": 900})")));
  const DateTime end = record.timeEnd, expire = record.timeExpire;
  // Told in whole seconds, an end may differ by one without having moved, so 501 for 500 and 899
  // for 900 are ignored. 497 is three seconds off and counts as a new end.
  ASSERT_TRUE(record.update(JsonOf(R"({"end": 501, "expire": 899})")));
  EXPECT_EQ(record.timeEnd, end);
  EXPECT_EQ(record.timeExpire, expire);
  ASSERT_TRUE(record.update(JsonOf(R"({"end": 497})")));
  EXPECT_NEAR((end - record.timeEnd).totalSeconds(), 3, 0.5);
}

TEST_F(RecordTest, AnAnswerThatWaitedForHimMovesNoEnd) {
  const DateTime now = Clock::utcNow();
  for (const double hours : {0., 20.}) {
    GameEventV2 record;
    // When srv_time is twenty hours old, an end of 3600 means one hour after that time, thus 1 -
    // 20 = -19 hours from now.
    const int64_t told = (now - TimeSpan::FromHours(hours)).unixSeconds();
    ASSERT_TRUE(record.init(Json().Set("id", 1).Set("end", 3600).Set("srv_time", told)));
    EXPECT_NEAR((record.timeEnd - now).totalHours(), 1 - hours, 0.01);
  }
}

TEST_F(RecordTest, RefusesWhatItCannotReadAndTakesDataOnlyAsText) {
  for (const char* bad : {R"({"type": "Red"})", R"({"id": 1.5})", R"({"id": 1, "end": "soon"})",
                          R"({"id": 1, "enable": "yes"})", "[]"})
    EXPECT_FALSE(GameEventV2().init(JsonOf(bad))) << bad;

  // Data must be text that holds an object. Anything else leaves eventData unusable, but the
  // record itself is still accepted.
  const std::pair<const char*, bool> cases[] = {
      {R"("{\"a\": 1}")", true}, {R"({"a": 1})", false}, {R"("[1]")", false}, {R"("{")", false}};
  for (const auto& [data, usable] : cases) {
    GameEventV2 record;
    ASSERT_TRUE(record.init(Json().Set("id", 1).Set("data", JsonOf(data))));
    EXPECT_EQ(record.eventData.IsObject(), usable) << data;
  }
}

TEST_F(RecordTest, HasAPhaseByTheClock) {
  // The last two differ by expire alone: left out, it equals the end, so the run is to be removed
  // and not kept as ended.
  const std::pair<const char*, Phase> cases[] = {
      {R"({"start": 5, "end": 9})", Phase::Advertised},
      {R"({"start": -5, "end": 9})", Phase::Running},
      {R"({"start": -5, "end": -2, "expire": 9})", Phase::Ended},
      {R"({"start": -5, "end": -2})", Phase::Remove}};
  for (const auto& [times, phase] : cases) {
    GameEventV2 record;
    record.init(JsonOf(times).Set("id", 1));
    EXPECT_EQ(record.GetPhase(), phase) << times;
  }
}

TEST_F(RecordTest, DataAreReadLenientlyAndNeverOutOfRange) {
  const EventData data(JsonOf(
      R"({"text": "12", "round": 3.0, "zero": 0, "word": "many", "inner": "{\"coins\": 5}",
          "list": [1, "2"], "mixed": [1, "x"]})"));
  // 9 is what stays when nothing usable is read: zero lies below the range from 1 to 100, and a
  // list is no number.
  const std::pair<const char*, int> cases[] = {{"text", 12}, {"round", 3}, {"zero", 9},
                                               {"word", 9},  {"list", 9},  {"missing", 9}};
  for (const auto& [key, expected] : cases) {
    int value = 9;
    data.Read(key, value, 1, 100);
    EXPECT_EQ(value, expected) << key;
  }
  EXPECT_EQ(data.Get("list", std::vector{7}), (std::vector{1, 2}));
  // One unreadable element discards the whole list, and the default is returned instead of a part.
  EXPECT_EQ(data.Get("mixed", std::vector{7}), std::vector{7});
  EXPECT_EQ(EventReward::Read(data["inner"], {}).amount, Decimal(5));
  // 93784 = 86400 + 7200 + 180 + 4.
  EXPECT_EQ(TimeLeft::Full(TimeSpan::FromSeconds(93784)), "1d 2h 3m 4s");
  EXPECT_EQ(TimeLeft::Digits(TimeSpan::FromSeconds(-5)), "00:00:00");
}

TEST_F(RecordTest, ADeadlineAtMidnightStaysThereThoughTheServersTimeIsASecondOff) {
  const DateTime midnight(2027, 3, 3);
  // Without rounding, a time 0.3 seconds before midnight would put the deadline on the day before.
  for (const double seconds : {-1., -0.3, 0., 0.7})
    EXPECT_EQ(LocalDeadline(midnight + TimeSpan::FromSeconds(seconds)), Clock::ToLocal(midnight))
        << seconds;
}

class FeedTest : public ProbeTest {
 protected:
  // Waits until the game is idle, so that requests still under way are in the count.
  int64_t Asked() {
    Do("idle");
    return std::ranges::count_if(server().Requests(), [](const std::string& request) {
      return request.starts_with("GET") && Contains(request, "/api/game_events");
    });
  }
};

TEST_F(FeedTest, BrokenEntriesCostOnlyThemselves) {
  Begin();
  // Green alone gets a handler, although its data are broken. The missing id, the bare number, the
  // unknown types, the failing probe and the unlock level of -1 do not keep it from that.
  Answer(R"({"type": "Red"}, 5, {"id": 2, "type": "Unknown"}, {"id": 3, "type": "Elsewhere"},
            {"id": 4, "type": "Green", "data": "{"},
            {"id": 5, "type": "Blue", "data": "{\"fails\": true}"},
            {"id": 6, "type": "WordHunt", "unlock_level": -1})");
  EXPECT_EQ(Heard(), Notes{"Green Init"});
  EXPECT_TRUE(Logged("the probe fails"));

  for (const char* trick : {R"({"body": "{\"success\": true}"})", R"({"body": "<html>"})",
                            R"({"body": "{\"success\": \"true\", \"game_events\": []}"})"}) {
    server().Next(JsonOf(trick).Set("path", "/api/game_events").Write());
    Fetch();
    // An accepted answer, even an empty one, would have been heard as an update of Green.
    EXPECT_EQ(Heard(), Notes()) << trick;
  }
  EXPECT_TRUE(Of("Green"));
  Logged("");
}

TEST_F(FeedTest, AnEventThatIsNoLongerListedStaysUntilItExpires) {
  Begin();
  Answer(R"({"id": 1, "type": "Red", "end": 1000})");
  // The record is shared: the second answer changes this very object, so it can be held here and
  // compared after the server has stopped listing the run.
  const EventRecord record = feed().eventList.at(0);
  Answer(R"({"id": 1, "type": "Red", "end": 2000})");
  Answer("");
  EXPECT_EQ(feed().eventList, std::vector{record});
  EXPECT_EQ((record->timeEnd - record->lastTimestamp).totalSeconds(), 2000);

  Heard();
  Do("clock +1h");
  EXPECT_TRUE(Until([] { return !Of("Red"); })) << "also for a player who stays in the lobby";
  EXPECT_EQ(Heard(), (Notes{"Red Ended", "Red Dispose"}));
}

TEST_F(FeedTest, ARunThatNeverBeganGivesWayToTheTrueOneOfItsType) {
  Begin();
  // Blue 2 has not begun when Blue 3 arrives and is dropped for it. Red 1 is no longer listed
  // either, but it has begun and stays.
  Answer(R"({"id": 1, "type": "Red", "end": 1000}, {"id": 2, "type": "Blue", "start": 900})");
  Answer(R"({"id": 3, "type": "Blue"})");
  std::vector<int> known;
  for (const EventRecord& record : feed().eventList) known.push_back(record->id);
  EXPECT_EQ(known, (std::vector{1, 3})) << "a server whose clock was ahead has named the other";
  EXPECT_EQ(Of("Blue")->myEvent->id, 3);
}

TEST_F(FeedTest, WhoComesBackHearsWhatHasEnded) {
  Begin();
  Run("Red");
  Do("server POST /local/calendar {\"running\": false}");
  EXPECT_TRUE(Of("Red"));
  Do("leave +1h");
  Do("wait 1");
  EXPECT_TRUE(Until([] { return !Of("Red"); }));
}

TEST_F(FeedTest, AsksAtMostEveryTwentySecondsButAtOnceInANewLanguage) {
  Begin();
  Run("Red");
  feed().RequestAtOnce([](bool) {});  // from here on, time stands still while answers are awaited
  const int64_t asked = Asked();
  Enter(SceneType::Lobby);
  EXPECT_EQ(Asked(), asked);
  Do("clock +21s");
  Enter(SceneType::Lobby);
  EXPECT_EQ(Asked(), asked + 1);

  const Ref<Probe> red = Of("Red");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnLocalize");
  // Looked at before Asked() waits for the answer, so the known run has to survive the change of
  // language itself. Afterwards the same handler must hold the record that is in the list.
  EXPECT_EQ(feed().eventList.size(), 1u) << "offline it is all that is known";
  EXPECT_EQ(Asked(), asked + 2);
  ASSERT_TRUE(red);
  EXPECT_EQ(red->myEvent, feed().eventList.at(0));
}

TEST_F(FeedTest, KnownRunsAreThereWithTheFirstScreenBeforeTheServerAnswers) {
  Begin();
  Run("Red");
  Restart();
  EXPECT_TRUE(Of("Red"));
  EXPECT_FALSE(feed().isAvailable());
}

TEST_F(FeedTest, AfterARebootKnownRunsWaitForTheTime) {
  Begin();
  Run("Red", 1);
  const auto startsSlowly = [&] {
    // Holds the server back, so for a second the true time is unknown and Red must not show,
    // whatever the device's clock says. LetGo frees the answers.
    Kill();
    Heard();
    server().Next(R"({"path": "/", "wait": 1000, "times": 3})");  // each would tell the time
    Start();
    Wait(1);
    EXPECT_FALSE(Of("Red"));
    server().LetGo();
    EXPECT_TRUE(Until([] { return feed().isUpToDate(); }));
  };
  Do("reboot +3d");  // only the device's clock says that it is over
  startsSlowly();
  EXPECT_TRUE(Of("Red"));

  // Now twelve days have truly passed for a run of one day. It has to vanish without a note: no
  // handler is made just to hear that it ended.
  Do("reboot");
  Do("leave +12d");
  startsSlowly();
  EXPECT_EQ(Heard(), Notes());
}

TEST_F(FeedTest, AsksAgainAfterAStartWithoutNetwork) {
  Begin();
  Run("Red");
  Do("leave");
  Do("offline on");
  Restart();
  Do("offline on");
  Wait(4);
  EXPECT_EQ(feed().eventList.size(), 1u) << "from the cache";
  EXPECT_TRUE(feed().eventList.at(0)->eventData.IsObject());
  ASSERT_TRUE(Of("Red")) << "it goes on as it was known";
  // Hiding Red empties the list, which then has to name the connection as the reason.
  Of("Red")->hidden = true;
  MetaGame().ShowWindow("WGEventsListPopup");
  Wait(0.7);
  EXPECT_THAT(Text("WGEventsListPopup/Card/Empty"), testing::HasSubstr("Check your connection"));

  Do("offline off");
  Do("clock +1m");
  Wait(5);
  Enter(SceneType::Lobby);
  EXPECT_TRUE(Until([] { return feed().isUpToDate(); }));
  EXPECT_TRUE(Of("Red"));
}

TEST_F(FeedTest, ANewLanguageWithoutNetworkLeavesTheRunsKnown) {
  Begin();
  Run("Red");
  Do("offline on");
  // The request in the new language gets no answer, and the saved runs must not be thrown away for
  // it; the restart shows whether they were kept.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnLocalize");
  Do("leave");
  Restart();
  Do("offline on");
  EXPECT_TRUE(Until([] { return Of("Red"); }));
}

TEST_F(FeedTest, ADamagedCacheIsFilledAnew) {
  Begin();
  Run("Red");
  Prefs::SetString("GameEventsDataV2", "[{\"id\": ");
  ComeBack();
  EXPECT_TRUE(Of("Red"));
}

TEST_F(FeedTest, ProgressThatIsSentComesBackWithTheData) {
  Begin();
  const Probe* const red = Run("Red");
  Heard();
  feed().PutUpdate(red->myEvent->id, Json().Set("points", 12));
  Do("idle");
  EXPECT_EQ(Heard(), Notes{"Red Updated"});
  EXPECT_EQ(EventData::Progress(*red->myEvent).json(), JsonOf(R"({"points": 12})"));
  EXPECT_EQ(server().LastBody(Concat("/api/game_events/", red->myEvent->id))["v"].Text(), "9");
}

TEST_F(FeedTest, WhatIsReportedOfflineArrivesInItsOrderAfterAKill) {
  Begin();
  const int id = Run("Red")->myEvent->id;
  Do("offline on");
  // 2 comes last but is neither the greatest nor the least, so it remains at the end only if the
  // reports arrive in the order in which they were made.
  for (const int points : {3, 1, 2}) feed().Report(id, Json().Set("points", points));
  Do("idle");
  EXPECT_TRUE(feed().reportWaits(id));
  ComeBack();
  Do("idle");
  EXPECT_FALSE(feed().reportWaits(id));
  EXPECT_EQ(EventData::Progress(*Of("Red")->myEvent).json(), JsonOf(R"({"points": 2})"));
}

TEST_F(FeedTest, WhatItHearsIsNoDeedOfTheTouchBefore) {
  Begin();
  Run("Red");
  // The count must not grow: what the game saves because of a fetch is not to be put down to a tap
  // shortly before it.
  const int deeds = Prefs::GetInt("save_deeds");
  TouchTest::Tap({5, 5});
  Do("clock +1m");  // so the run is described anew
  Fetch();
  Wait(1);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds);
}

TEST_F(FeedTest, TheServerHearsOfNothingThatIsNotOnDisk) {
  Begin();
  const int id = Run("Red")->myEvent->id;
  Heard();
  // Handed over while the store still works, which is then closed before anything is sent. What
  // cannot be saved must not be sent, or the server would know of a reward that this device
  // forgets.
  feed().PutUpdate(id, Json().Set("rewarded", true));
  Settings::Open("");  // nothing is kept from here on
  Do("idle");
  EXPECT_EQ(Heard(), Notes());
  EXPECT_TRUE(server().LastBody(Concat("/api/game_events/", id)).IsNull());
}
