/*
 * Checks how the controller turns the server's list of runs into handlers, which handlers hear a
 * hook, and what becomes of prizes and chances when runs end. Answer gives a list to the feed, and
 * the probes note calls under their type, so the order of the notes is the order of the calls. The
 * prize tests go through Winnings and Chances, often across a kill or a moved clock, since a prize
 * must survive both and still be paid once.
 */
#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "device/notifications/WGNotificationLifecycle.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/data/Clock.h"
#include "events/frame/kit/Chances.h"
#include "tests/events/frame/ProbeTest.h"

using Controller = WordGameEventsController;
using ControllerTest = ProbeTest;

TEST_F(ControllerTest, ARefusedEventIsTriedAgainAndEndsInOneOfTwoWays) {
  Begin();
  // The player is at level 24, so Red has to wait for 25. Of two runs of one type, the first
  // listed gets the handler.
  Answer(R"({"id": 1, "type": "Red", "unlock_level": 25}, {"id": 2, "type": "Green"},
            {"id": 3, "type": "Green"})");
  EXPECT_EQ(Heard(), Notes{"Green Init"});
  EXPECT_EQ(Of("Green")->myEvent->id, 2);

  App::Player()->SetLevel(25);
  // An empty answer still goes over the known runs: Red gets its handler now, and Green, no longer
  // valid, is disposed of without having ended. Red expires below and hears Ended first.
  Of("Green")->valid = false;
  Answer("");
  EXPECT_EQ(Heard(), (Notes{"Red Init", "Green Updated", "Green Dispose"}));

  Answer(R"({"id": 1, "expire": -60}, {"id": 2, "expire": -60}, {"id": 3, "expire": -60})");
  EXPECT_EQ(Heard(), (Notes{"Red Ended", "Red Dispose"}));
  EXPECT_FALSE(Controller::EventsEnabled());
}

TEST_F(ControllerTest, NotificationsSpeakOnlyOfEventsForThisPlayer) {
  const auto spokenOf = [] {
    Notes tags;
    for (const Features::Notification& news :
         WGNotificationLifecycle::EventsRunningAt()(Clock::utcNow() + TimeSpan::FromHours(4)))
      tags.emplace_back(news.tag);
    return tags;
  };
  Begin();
  Run("Red");
  Run("Green", 3, R"({"valid": false})");
  EXPECT_EQ(spokenOf(), Notes{"Red"}) << "the other one is refused, as in another language";
  Of("Red")->hidden = true;
  EXPECT_EQ(spokenOf(), Notes{});
}

TEST_F(ControllerTest, AnotherIdOrStampIsANewRunWithANewHandler) {
  const Notes anew{"Red Ended", "Red Dispose", "Red Init"};
  Begin();
  Run("Red");
  Heard();
  const int id = Run("Red")->myEvent->id;
  EXPECT_EQ(Heard(), anew);
  // With the id kept and the type left out, the new timestamp alone makes this another run.
  Answer(Json().Set("id", id).Set("timestamp", 5).Write());
  EXPECT_EQ(Heard(), anew);
}

struct PrizeTest : ControllerTest {
  static void owe(Probe* probe, int coins) {
    probe->owed = coins;
    Prefs::SetInt("changed", Prefs::GetInt("changed") + 1);
    Frame();
  }
  // Adds up the prizes that no event offers any more and gives them, so a second call returns 0
  // unless something new was left.
  static Decimal take() {
    Decimal coins;
    for (const WonPrize& prize : Winnings::Abandoned()) {
      coins += prize.things.at(0).second;
      EXPECT_TRUE(Winnings::Give(prize.id));
    }
    return coins;
  }
};

TEST_F(PrizeTest, OutlivesItsRunOnce) {
  Begin();
  owe(Run("Red"), 30);
  EXPECT_EQ(take(), 0) << "its own window gives it";
  Run("Red");
  EXPECT_EQ(take(), 30);
  Do("event none");
  EXPECT_EQ(take(), 0);

  owe(Run("Red"), 50);
  owe(Run("Green"), 70);
  owe(Of("Green"), 0);  // taken
  // A copy, because the handler goes with the kill, while id and timestamp are needed later to
  // name the same run again.
  const GameEventV2 red = *Of("Red")->myEvent;
  Kill();
  Do("clock +9d");
  ComeBack();
  EXPECT_EQ(take(), 50) << "it has ended while the game was closed";
  // The server lists the same run with 50 still owed. That amount has been paid as an abandoned
  // prize, so the run must come back owing nothing.
  Answer(Json()
             .Set("id", red.id)
             .Set("type", "Red")
             .Set("timestamp", red.serverTimestamp)
             .Set("data", R"({"owed": 50})")
             .Write());
  ASSERT_TRUE(Of("Red")) << "the clock was ahead";
  EXPECT_EQ(Of("Red")->owed, 0);
  ComeBack();
  EXPECT_EQ(take(), 0);
}

TEST_F(PrizeTest, IsNotOwedAgainByARunThatWasNotOverAfterAll) {
  constexpr std::string_view kRun = R"({"id": 1, "type": "Red", "data": "{\"owed\": 50}"})";
  Begin();
  Answer(kRun);
  // The run expires with 50 unpaid, which are kept, and then returns owing 0. With the 20 set
  // later, the two prizes make 70.
  Answer(R"({"id": 1, "expire": -60})");
  Answer(kRun);
  ASSERT_TRUE(Of("Red"));
  EXPECT_EQ(Of("Red")->owed, 0);
  owe(Of("Red"), 20);
  Answer(R"({"id": 1, "expire": -60})");
  EXPECT_EQ(take(), 70);
}

// After the kill the event knows of none, as when it waits for an answer of the server.
TEST_F(PrizeTest, GoesOnlyBecauseItWasGiven) {
  Begin();
  // In the second round the server has been told that the prize was given, though it was not given
  // here. That report must not cancel it: the 30 stay due.
  for (const bool givenByALostDevice : {false, true}) {
    owe(Run("Red"), 30);
    if (givenByALostDevice) Of("Red")->ReportRewarded();
    Do("idle");
    ComeBack();
    owe(Of("Red"), 0);
    EXPECT_EQ(take(), 0) << "the event may still offer it";
    Do("event none");
    EXPECT_EQ(take(), 30);
  }
}

// There he had reached its end, and here it would offer the same prize again.
TEST_F(PrizeTest, OfAnotherDeviceEndsTheRunHere) {
  Begin();
  const std::string run = Run("Red")->run;
  Run("Green");
  // The prize names the run in its once field, so giving it uses up the run as well; the next
  // fetch ends Red and leaves Green alone.
  Winnings::Keep({.id = run + " left", .things = {{"credits", 30}}, .once = run});
  EXPECT_EQ(take(), 30);
  Fetch();
  EXPECT_FALSE(Of("Red"));
  EXPECT_TRUE(Of("Green"));
}

TEST_F(PrizeTest, AChanceThatWasUsedOnAnotherDeviceIsGone) {
  Begin();
  const auto use = [] { const Ledger::Once once(Chances::Next("keys")); };
  // The pack gives three chances, and the first use leaves two, whose ids go into others. One more
  // is found here, and the second use takes another of the pack. Going back to others then leaves
  // 1, as one of its two ids is used, and counting the pack anew leaves 3 - 2 = 1. Ids decide and
  // not counts, so a number from elsewhere cannot bring back a used chance.
  EXPECT_EQ(Chances::Keep("keys", 3, "pack"), 3);
  use();
  EXPECT_EQ(Chances::Keep("keys", 2), 2);
  const Json others = Chances::Ids("keys");
  EXPECT_EQ(Chances::Keep("keys", 3), 3) << "one that was found here";
  use();
  EXPECT_EQ(Chances::Keep("keys", 2), 2);

  Chances::Take("keys", others);
  EXPECT_EQ(Chances::Keep("keys", 2), 1) << "what was found elsewhere is another one";
  EXPECT_EQ(Chances::Keep("other keys", 3, "pack"), 3);
  Chances::Take("keys", {});
  EXPECT_EQ(Chances::Keep("keys", 3, "pack"), 1) << "the same pack, as it comes along";
}

TEST_F(PrizeTest, ChancesOfOneGiftAreTheSameOnEachDevice) {
  Begin();
  const auto winTwo = [] {
    // The ids of the chances follow from the surrounding gift, so winning it again yields the same
    // two. Both were used in the loop, and 0 remain.
    const Ledger::Once gift("gift");
    Chances::Keep("keys", 1);
    return Chances::Keep("keys", 2);
  };
  EXPECT_EQ(winTwo(), 2);
  for (int left : {1, 0}) {
    const Ledger::Once once(Chances::Next("keys"));
    EXPECT_EQ(Chances::Keep("keys", left), left);
  }
  EXPECT_EQ(winTwo(), 0) << "on a device that has not used them";
}

TEST_F(PrizeTest, IsHandedOverWhenTheNextRunBegins) {
  Begin();
  Answer(R"({"id": 1, "type": "Red"})");
  owe(Of("Red"), 30);
  // Run 1 is over but expires much later, and run 2 has begun. The new run takes the handler at
  // once, and the 30 of the old one become an abandoned prize.
  Answer(R"({"id": 1, "start": -900, "end": -60, "expire": 90000},
            {"id": 2, "type": "Red", "start": -5})");
  ASSERT_TRUE(Of("Red"));
  EXPECT_EQ(Of("Red")->myEvent->id, 2);
  EXPECT_EQ(take(), 30);

  owe(Of("Red"), 40);
  Kill();
  NextAnswer(R"({"id": 2, "start": -900, "end": -60, "expire": 90000},
                {"id": 3, "type": "Red", "start": -5})");
  ComeBack();
  EXPECT_EQ(Of("Red")->myEvent->id, 3);
  EXPECT_EQ(take(), 40);
}

TEST_F(ControllerTest, ARunStaysWhileItsPrizeIsOfferedAndThenGivesWayToTheNext) {
  Begin();
  // The round in which the prize is taken comes first, because the other leaves an abandoned prize
  // behind, and the check for none would then fail.
  for (const bool taken : {true, false}) {
    Probe* const red = Run("Red");
    red->owed = 30;
    SceneObject* const window = SceneObject::Make("Prize");
    red->OfferIn(window);
    Do("event Red");
    Wait(2);
    // Has to stop the test on failure, since red would then point to a handler that was replaced.
    ASSERT_EQ(Of("Red"), red);
    EXPECT_TRUE(Winnings::Abandoned().empty());
    taken ? void(red->owed = 0) : window->Destroy();
    Wait(1);
    ASSERT_TRUE(Of("Red"));
    EXPECT_EQ(Of("Red")->owed, 0) << "the next run";
    EXPECT_EQ(Winnings::Abandoned().size(), taken ? 0 : 1);
  }
}

TEST_F(ControllerTest, EachDayOneEventMayOpenItsWindowAndWhoWaitsLongestIsNext) {
  Begin();
  // Nine days keep the runs alive while the clock jumps ahead by three.
  for (const char* const type : {"Red", "Green"}) Run(type, 9)->greets = true;
  Run("Blue", 9);
  const auto greeted = [] {
    Heard();
    events().OnGameSceneBegan();
    Notes notes = Heard();
    std::erase_if(notes, [](const std::string& note) { return !note.ends_with("Greets"); });
    return notes;
  };
  EXPECT_EQ(greeted(), Notes{"Red Greets"});
  EXPECT_EQ(greeted(), Notes{"Red Greets"}) << "its window may have gone with the level";
  for (const char* const next : {"Green Greets", "Red Greets"}) {
    Do("clock +1d");
    EXPECT_EQ(greeted(), Notes{next});
  }
  // News lets Blue take a day that was Red's, and Blue keeps that day when the news is over.
  Of("Blue")->greets = Of("Blue")->news = true;
  EXPECT_EQ(greeted(), Notes{"Blue Greets"}) << "what it has to tell takes the day from another";
  Of("Blue")->news = false;
  EXPECT_EQ(greeted(), Notes{"Blue Greets"});
  Do("clock +1d");
  PlayerHooks::Get().playingDailyChallenge.answer = [] { return true; };
  EXPECT_EQ(greeted(), Notes{}) << "over a daily challenge";
  PlayerHooks::Get().playingDailyChallenge.answer = nullptr;
  EXPECT_EQ(greeted().size(), 1u);
}

TEST_F(ControllerTest, OrdersEventsForListAndLevel) {
  Begin();
  // Blue and Green have the greater weight and come before Red; between them Blue ends first,
  // after one day against two.
  Probe *red = Run("Red", 3), *green = Run("Green", 2, R"({"weight": 5})"),
        *blue = Run("Blue", 1, R"({"weight": 5})");
  EXPECT_EQ(events().GetOrderedEventHandlers(), (Controller::Handlers{blue, green, red}));
  EXPECT_FALSE(events().GetOrderedEventHandlersByIndex(3));

  const auto pick = [](bool daily = false) {
    return events().GetGameSceneOrderedEventHandler(daily);
  };
  EXPECT_EQ(pick(), blue) << "ends first";
  // For the level, the last progress counts before the end of the run: Red at 20 beats Green at 10
  // and Blue without any. A reward beats that, but a daily challenge still leaves out events whose
  // daily is not set.
  red->progressAt = 20, green->progressAt = 10;
  EXPECT_EQ(pick(), red) << "played last";
  green->reward = true;
  EXPECT_EQ(pick(), green);
  EXPECT_EQ(pick(true), nullptr);
  blue->daily = true;
  EXPECT_EQ(pick(true), blue);

  green->hidden = blue->completed = true;
  EXPECT_EQ(events().GetOrderedEventHandlers(), Controller::Handlers{red});
  EXPECT_EQ(events().GetCurrentEventsCount(), 1);
  EXPECT_EQ(pick(), red);
}

TEST_F(ControllerTest, EachHookHasItsOwnAudienceAndGate) {
  Begin();
  Probe *red = Run("Red"), *green = Run("Green"), *blue = Run("Blue");
  red->challengeDone = red->golden = true;
  green->daily = green->introduces = true;
  green->line = blue->line = 2;
  const auto after = [](auto happening) { return Heard(), happening(), Heard(); };

  EXPECT_EQ(after([] { events().OnLevelComplete(1); }), (Notes{"Green Level", "Blue Level"}));
  EXPECT_EQ(after([] { events().OnGameSceneInit(); }).size(), 3u);
  EXPECT_EQ(after([] { events().OnAppleAwarded(5); }), Notes{"Red Apple"});
  EXPECT_EQ(after([] { events().ResetDCProgress(); }), Notes{"Green ResetDaily"});
  EXPECT_EQ(after([] { events().OnValidWordSubmitted("CAT", true); }), Notes());
  // Green introduces itself and so ends the round; Blue, which comes after it, is not asked.
  EXPECT_EQ(after([] { EXPECT_TRUE(events().TryShowFtux()); }), (Notes{"Red Ftux", "Green Ftux"}));
  EXPECT_EQ(after([] {
              NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnSpinStarted");
            }),
            Notes());
  EXPECT_EQ(events().GetMovingItemsIndices(), (std::vector{2, 2}));

  // A failing handler costs its own call alone: Blue, which comes after it, still hears of the
  // level.
  green->fails = true;
  EXPECT_EQ(after([] { events().OnLevelComplete(1); }), Notes{"Blue Level"});
  EXPECT_TRUE(Logged("the probe fails"));
  green->fails = false;

  // 99 is above the player's level, so a usual level reaches no event, while the daily challenge
  // still reaches two.
  App::getGameEcon()->events_unlockLevel = 99;
  EXPECT_EQ(after([] { events().OnLevelComplete(1); }), Notes());
  EXPECT_EQ(after([] { events().OnDailyChallengeLevelComplete(); }).size(), 2u);
}

TEST_F(ControllerTest, OfflineARunEndsAsWellUnlessThereIsAPrizeButABuyerGetsHisGoods) {
  Begin();
  // After two days Red and Green are past their end, and Green lives on for its prize. A purchase
  // reaches even Red, because the goods have to arrive.
  Run("Red", 1), Run("Green", 1)->reward = true, Run("Blue", 9);
  Do("offline on");
  Do("clock +2d");
  Heard();
  events().OnLevelComplete(1);
  EXPECT_EQ(Heard(), (Notes{"Green Level", "Blue Level"}));
  events().OnPurchaseCompleted({});
  EXPECT_EQ(Heard(), (Notes{"Red Bought", "Green Bought", "Blue Bought"}));
}

TEST_F(ControllerTest, ALevelTellsItsCourse) {
  Begin();
  Run("Red");
  Heard();
  EnterLevel();
  Do("solve");
  Do("until Continue");
  Notes heard = Heard();
  // Updates and tutorials are no part of the course and are taken out; repeats in a row count
  // once. A step heard again later would still fail the test.
  std::erase(heard, "Red Updated"), std::erase(heard, "Red Ftux");
  heard.erase(std::unique(heard.begin(), heard.end()), heard.end());
  EXPECT_THAT(heard, testing::UnorderedElementsAre("Red Board", "Red SceneInit", "Red SceneBegan",
                                                   "Red Word", "Red Before", "Red Level"));
  EXPECT_EQ(heard.back(), "Red Level");
}

TEST_F(ControllerTest, RankingsAreRefreshedByOneTimerHoweverOftenTheyBegin) {
  Begin();
  Run("Leaderboard");
  // The ranking begins twice, and a timer for each beginning would leave two notes within the 31
  // seconds.
  Run("Leaderboard")->golden = true;
  Heard();
  Wait(31);
  EXPECT_EQ(std::ranges::count(Heard(), "Leaderboard Apple"), 1);
}

TEST_F(ControllerTest, TracksWhichTypesRun) {
  Begin();
  Answer(R"({"id": 1, "type": "Red"}, {"id": 2, "type": "Green", "in_expire_interval": true})");
  Json facts = Json::EmptyObject();
  Controller::InjectEventsTrackingData(facts, true);
  // The whole object is compared: with true, Blue, which does not run, may not appear; with false
  // it is listed as false.
  EXPECT_EQ(facts, JsonOf(R"({"EA Green": false, "EA Red Event": true})"));
  facts = Json::EmptyObject();
  Controller::InjectEventsTrackingData(facts, false);
  EXPECT_EQ(facts["EA Blue"], Json(false));
}

TEST_F(ControllerTest, TheDebugFocusShowsOneEventAtATime) {
  Begin();
  Run("Red"), Run("Green");
  for (const char* key : {"Red", "Green", "ALL EVENTS", "Red"}) {
    events().QAHACK_ToggleSingleEvent();
    EXPECT_EQ(events().QAHACK_CurrentSingleEventTypeKey(), key);
  }
  EXPECT_EQ(events().GetCurrentEventsCount(), 1);
  Do("event none");
  EXPECT_EQ(events().DebugGetLevel(), "no current event!");
}
