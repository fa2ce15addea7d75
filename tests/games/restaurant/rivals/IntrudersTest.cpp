// What rivals do to the player, and what the raid server keeps.

#include "app/player/Deeds.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/data/Clock.h"
#include "engine/ui/controls/ScrollView.h"
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"
#include "tests/games/restaurant/rivals/RivalsTest.h"
#include "tests/support/GetOn.h"

namespace Larderlux {
namespace {

using enum LDQOffensiveAction;
using testing::HasSubstr;

// Reads the plan as it was stored, so the tests see what a later start would find.
Json Plan() {
  return JsonOf(Prefs::GetString("LDQ_OffensiveActions"));
}

TEST_F(RivalsTest, ThePlanSpendsShieldsFirstAndStopsAtTheLimit) {
  Begin(R"({"shields": 2, "coins": 0})");
  const DateTime start = Clock::utcNow() + TimeSpan::FromMinutes(20);
  Schedule().ScheduleOffGameOffensiveActions();
  const Json plan = Plan();
  std::vector<int> actions;
  for (const Json& entry : plan) {
    DateTime time;
    ASSERT_TRUE(FromText(entry["time"].Text(), time));
    // Each blow has a slot of four hours, counted from 20 minutes after planning. The fourth entry
    // has index 3 and so must lie between 12:20 and 16:20 hours from now.
    EXPECT_EQ(static_cast<size_t>((time - start).totalHours() / 4), actions.size());
    actions.push_back(entry["action"].Int());
  }
  // Two entries of the first kind match the two shields; the three that follow meet a player
  // without any. With no coins there is nothing to raid.
  EXPECT_EQ(actions, (std::vector{2, 2, 1, 1, 1}));
  EXPECT_THAT(Do("notifications"), HasSubstr("Time for REVENGE!"));

  // In this state nothing is planned in spite of the nine million coins, and the new, empty plan
  // also withdraws the notification of the old one.
  Set(R"({"level": 2, "built": 3, "shields": 0, "coins": 9000000})");
  Schedule().ScheduleOffGameOffensiveActions();
  EXPECT_TRUE(Plan().empty());
  EXPECT_THAT(Do("notifications"), testing::Not(HasSubstr("Time for REVENGE!")));
}

TEST_F(RivalsTest, OnlyBlowsThatWillFallAreAnnounced) {
  Begin();
  const struct {
    const char* state;
    size_t blows;
  } cases[] = {{R"({"level": 2, "built": 9, "shields": 1, "coins": 0})", 1},
               {R"({"level": 4, "built": 2, "shields": 0, "coins": 0})", 2}};
  for (const auto& [state, blows] : cases) {
    SCOPED_TRACE(state);
    Set(state);
    // Clears the articles of the case before, so that the count at the end belongs to this plan
    // alone.
    Data().SetNewsArticles({});
    Schedule().ScheduleOffGameOffensiveActions();
    EXPECT_EQ(Plan().size(), blows);
    // After three days the few planned blows are all due, and each must leave one article.
    Clock::Advance(TimeSpan::FromDays(3));
    Schedule().ExecuteOffGameOffensiveActions();
    EXPECT_EQ(Data().NewsArticles().size(), blows);
  }
}

TEST_F(RivalsTest, ToMakeAPlanIsNoDeedOfHimWhoTouchesTheScreenJustThen) {
  Begin();
  Wait(1);
  const int deeds = Prefs::GetInt("save_deeds");
  const Json before = Plan();
  // The finger is down while the plan is made and is lifted after it, so the touch could be
  // mistaken for the cause of the saving.
  Feed(RawInput::kDown, {5, 5});
  Schedule().ScheduleOffGameOffensiveActions();
  Lift({5, 5});
  // Shows that a new plan was really stored; without that, an unchanged count of deeds would prove
  // nothing.
  EXPECT_NE(Plan(), before);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds);
}

TEST_F(RivalsTest, OpenNewsShowWhatHappensMeanwhile) {
  Begin();
  const auto* const news = MetaGame().ShowPanelryMonolith<LDQNewsPopup>();
  Await("Quiet");
  // The popup stays open during both raids, so its list must grow by one each time, and what
  // appears there counts as seen.
  for (const size_t blows : {1, 2}) {
    Do("intruder raid");
    Wait(0.1);
    EXPECT_EQ(news->scrollRect->content->children().size(), blows);
  }
  EXPECT_EQ(LDQNewsPopup::UnseenNewsCount(), 0);
}

TEST_F(RivalsTest, WhoStaysAwayFindsDamageAndNewsOnce) {
  for (const bool closed : {true, false}) {
    StartOver();
    Begin(R"({"shields": 1, "coins": 0})");
    // One absence in two forms: the program is killed and started, or it loses and regains focus.
    // The plan is made before leaving, and the blows are carried out on the return.
    const auto stayAway = [&](TimeSpan span) {
      Schedule().ScheduleOffGameOffensiveActions();
      Wait(1);
      closed ? Kill() : Schedule().OnFocus(false);
      Clock::Advance(span);
      closed ? Start() : Schedule().OnFocus(true);
      Wait(2);
    };
    // One minute short of the 20 minutes after which the first blow may fall.
    stayAway(TimeSpan::FromMinutes(19));
    EXPECT_EQ(LDQNewsPopup::UnseenNewsCount(), 0);
    // The first long absence brings four blows: one takes the shield and three break things. The
    // second finds nothing more to hit, so the same totals must hold after both.
    for (int twice = 0; twice < 2; ++twice) {
      const int deeds = Prefs::GetInt("save_deeds"), blows = Prefs::GetInt("save_blows");
      stayAway(TimeSpan::FromDays(3));
      EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds);
      if (twice == 0) EXPECT_GT(Prefs::GetInt("save_blows"), blows);
      EXPECT_EQ(Data().NewsArticles().size(), 4u);
      // The popup comes after a start and the first time only; on a mere return of focus it stays
      // away.
      EXPECT_EQ(Sees("LDQNewsPopup"), closed && twice == 0);
      if (Sees("LDQNewsPopup")) Tap("LDQNewsPopup/Card/Close");
      EXPECT_EQ(Data().RevengeList().size(), 4u);
      EXPECT_EQ(Me().shields, 0);
      EXPECT_EQ(Me().stars(), 0);
      EXPECT_EQ(Me().restaurantMapData.NumOfBrokenRestaurantItems(), 3);
    }
  }
}

// Whether or not he has read of it, or repaired it.
TEST_F(RivalsTest, WhatAClockThatWasAheadHasBroughtForwardIsTakenBack) {
  Begin(R"({"shields": 1, "spun": 90})");
  Me().SetStars(12);
  // Puts everything a blow can change into one text, so that a single comparison covers it and a
  // failure shows all the values.
  const auto standing = [] {
    return Concat(Coins(), " coins, ", Me().stars(), " stars, ", Me().shields, " shields, ",
                  Me().restaurantMapData.NumOfBrokenRestaurantItems(), " broken, ",
                  Data().NewsArticles().size(), " articles");
  };
  // The second round repairs all three broken things before the clock is set right, so taking the
  // blows back must also work when the damage is no longer there.
  for (const int repaired : {0, 3}) {
    Schedule().ScheduleOffGameOffensiveActions();
    const std::string before = standing(), start = ToText(Clock::utcNow());
    Wait(1);
    Kill();
    Do("clock +30d");
    Start();
    Await("LDQNewsPopup");
    ASSERT_EQ(Me().restaurantMapData.NumOfBrokenRestaurantItems(), 3);
    for (int i = 0; i < repaired; ++i) LDQRestaurantManager::Instance()->AddGrowth();
    Wait(1);
    Kill();
    // The clock returns to the moment of planning, before the first blow was due. Coins, stars,
    // shields, damage and articles must all be as they were then.
    Do(Concat("clock ", start));
    Start();
    Wait(2);
    EXPECT_EQ(standing(), before);
    EXPECT_FALSE(Sees("LDQNewsPopup"));
  }
}

TEST_F(RivalsTest, TheNewsOfTheNightComeBeforeTheDailyBonus) {
  Begin(R"({"shields": 0})");
  Do("leave +14h");
  Do("wait 1");
  EXPECT_TRUE(Sees("LDQNewsPopup"));
  Do("on Spin");
  // A second, short absence brings nothing new, so the popup shown before must not return.
  Do("leave +1m");
  Do("wait 2");
  EXPECT_FALSE(Sees("LDQNewsPopup")) << "they are told once";
}

TEST_F(RivalsTest, AtAStartTheNewsComeBeforeTheGift) {
  StartServer();
  Begin(R"({"shields": 0})");
  Do("leave");
  Kill();
  Clock::Advance(TimeSpan::FromHours(30));
  Start();
  Await("LDQNewsPopup/Card/View");
  // Killed with the news still open, the program must show them again at the next start, and the
  // gift must wait until they are closed.
  Kill();
  Start();
  Await("LDQNewsPopup/Card/View");
  Tap("LDQNewsPopup/Card/Close");
  Await("ReturnGameGiftPopup/Card/Collect");
}

TEST_F(RivalsTest, WhatHappenedInHisAbsenceIsToldUntilItIsRead) {
  Begin();
  Do("intruder raid");
  Wait(5);
  Restart();
  Wait(3);
  EXPECT_FALSE(Sees("LDQNewsPopup")) << "the flyout has told it";
  // Done directly and followed by a restart after a tenth of a second, this raid has not been told
  // by the flyout, so the popup has to tell it.
  Schedule().ExecuteRaidOnPlayer({Clock::utcNow(), RAID}, false);
  Wait(0.1);
  Restart();
  Await("LDQNewsPopup/Card/View");
}

TEST_F(RivalsTest, ABlowFallsDuringPlayAndShowsInTheFlyout) {
  Begin(R"({"shields": 1})");
  // The blow is due now, and moving the clock on by a minute makes it fall during play. The one
  // shield takes it, and the next blow is set more than nine minutes ahead.
  Schedule().inGameOffensiveSchedule = {Clock::utcNow(), ATTACK};
  Clock::Advance(TimeSpan::FromMinutes(1));
  Await("Banner/Face/Body");
  EXPECT_THAT(Text("Banner"), HasSubstr("tried to attack your Restaurant"));
  EXPECT_EQ(Me().shields, 0);
  EXPECT_GT(Schedule().inGameOffensiveSchedule->time, Clock::utcNow() + TimeSpan::FromMinutes(9));

  // The shield is gone by now, so this attack lands and costs one of the two stars.
  Me().SetStars(2);
  Do("intruder attack");
  EXPECT_EQ(Me().stars(), 1);
  Tap("Banner/Face");
  Wait(1.6);
  EXPECT_THAT(Text("Banner"), HasSubstr("attacked your Restaurant"));
  Wait(4);
  EXPECT_FALSE(WGWindowManager::Instance()->HasQueuedWindows());
}

TEST_F(RivalsTest, TheFlyoutTakesNoTapFromAnEventsButton) {
  StartServer();
  Begin();
  Do("event HotNSpicy");
  Wait(1.5);  // its button slides in, too
  Do("intruder raid");
  Await("Banner/Face/Body");
  // Press and release are a second apart with the banner on screen at the press, yet the touch
  // must stay with the button and open its popup.
  Do("press Column/HotNSpicy/Face");
  Wait(1);
  Do("release");
  Await("HotNSpicyPopup");
}

TEST_F(RivalsTest, ARaidTakesWhatTheNewsSaysAndNeverMoreThanThereIs) {
  Begin();
  const int64_t least = LDQGameEconHelper::GetBaseRaidCoinsValue(5).ToLong();
  for (int raid = 0; raid < 30; ++raid) {
    Me().SetCredits(least);
    // Set back to 2 each round, so that every raid is the third and the count does not grow to 32.
    Me().raidsReceived = 2;
    Schedule().ExecuteRaidOnPlayer({Clock::utcNow().AddDays(raid), RAID}, false);
    // The article must name what is really missing from the purse, not a sum worked out
    // separately.
    EXPECT_EQ(Data().NewsArticles().front().amount, ToText(least - Coins()));
  }
  // The purse is filled again, so that it is the three raids received, and not a lack of coins,
  // that protects the player.
  Me().SetCredits(least);
  EXPECT_FALSE(Hub().PlayerCanBeRaided());
  EXPECT_THAT(Hub().RaidAttackProtectionInfo(), HasSubstr("Raids received:3"));
}

TEST_F(RivalsTest, TheNewsKeepsTheLatestTenAndCountsTheUnseen) {
  Begin(R"({"coins": 0})");
  // Eleven entries out of order, one more than are kept. The news must sort them: 0.5 hours reads
  // "<1h", 1.5 reads "1h", 47 reads "1d" and 50 reads "2d", while the one of 300 hours is the
  // oldest.
  for (const double hours : {47., 0.5, 300., 1.5, 50., 51., 52., 53., 54., 55., 56.}) {
    const auto rival = UserRestaurantProfile::CreateDummyProfile(5, true);
    Data().AddToNewsArticles({rival, RAID, Clock::utcNow() - TimeSpan::FromHours(hours), 12500});
    Data().AddRevengeOpponent(rival);
  }
  // Encoded before the restart, to show that the revenge list comes back from storage with the
  // same last rival.
  const Json last = Data().RevengeList().back().EncodeStored();
  Wait(0.1);
  Restart();
  Wait(3);
  ASSERT_EQ(Data().RevengeList().size(), 10u);
  EXPECT_EQ(Data().RevengeList().back().EncodeStored(), last);
  EXPECT_EQ(LDQNewsPopup::UnseenNewsCount(), 10);
  WGWindowManager::Instance()->CloseAllWindows();
  Tap("Menu");
  Tap("\"RESTAURANT NEWS\"");
  Await("LDQNewsPopup/Card/View");
  Wait(0.5);
  EXPECT_THAT(Text("LDQNewsPopup"),
              testing::ContainsRegex("stole 12,500 from you!.*<1h ago.*1h ago.*1d ago.*2d ago"));
  EXPECT_EQ(LDQNewsPopup::UnseenNewsCount(), 0);
}

TEST_F(RivalsTest, TheFirstProfileIsTakenOnlyWhereItIsNotBehind) {
  Begin();
  // A lower level, or the same level with less built, is refused. At the same level without a map
  // the name is taken and the 12 built things stay; a higher level without a map starts at 0
  // built.
  const struct {
    int level, built;  // -1: without a map
    int levelAfter, builtAfter;
    bool taken;
  } cases[] = {{1, -1, 5, 12, false}, {4, 20, 5, 12, false}, {5, 11, 5, 12, false},
               {5, 14, 5, 14, true},  {5, -1, 5, 12, true},  {7, -1, 7, 0, true}};
  for (const auto& kept : cases) {
    SCOPED_TRACE(Concat(kept.level, " ", kept.built));
    Set(R"({"level": 5, "built": 12})");
    Me().playerName = "Here";
    // Without this key the next answer counts as the first one again.
    Prefs::DeleteKey("PP_Raids_InitCall");
    Json myself = Json().Set("id", 77).Set("name", "There").Set("level", kept.level);
    if (kept.built >= 0)
      myself.Set("map", LDQGameEconHelper::CreateFTUXDummyMap(kept.level, kept.built).Encode());
    Hub().ServerAPI->ProcessMyselfData(myself);
    // The second answer claims level 30 and must change nothing, for only the first profile may
    // replace what is here. The server's ID is kept in every case, taken or not.
    Hub().ServerAPI->ProcessMyselfData(myself.Set("level", 30));
    EXPECT_EQ(Me().mapServerId, 77);
    EXPECT_EQ(Me().level(), kept.levelAfter);
    EXPECT_EQ(Me().restaurantMapData.CurrentRestaurantStage(true), kept.builtAfter);
    EXPECT_EQ(Me().playerName, kept.taken ? "There" : "Here");
  }
}

TEST_F(RivalsTest, TheServerKeepsTheProfileForItsOwnerAlone) {
  WithoutDailyWindows(StartServer());
  Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
  Me().MoveTo(4);
  Start();
  // Asks the server directly instead of trusting the game's own idea of what was sent.
  const auto kept = [&] {
    return JsonOf(
        server().Ask("GET", "/games/Larderlux/local/restaurants").body)["restaurants"][size_t{0}];
  };
  ASSERT_TRUE(Until([&] { return kept()["level"].Int() == 4; }));
  EXPECT_EQ(kept()["id"].Int(), Me().mapServerId);
  EXPECT_EQ(Map::Decode(kept()["map"]), Me().restaurantMapData);

  // The ID is right but the user is another, so the server answers as if there were no such
  // restaurant.
  EXPECT_EQ(server()
                .Ask("PUT", Concat("/games/Larderlux/api/words/restaurants/", Me().mapServerId),
                     R"({"user_id": "other", "level": 9})")
                .status,
            404);
  // Only the name is sent, and the level kept on the server must survive that.
  Hub().ServerAPI->SetMapProfile({.name = "Rosa"});
  ASSERT_TRUE(Until([&] { return kept()["name"].Text() == "Rosa"; }));
  EXPECT_EQ(kept()["level"].Int(), 4);
  // Resets the server's copy to level 1, while the player's own level stays 4.
  Hub().ServerAPI->ResetForest();
  ASSERT_TRUE(Until([&] { return kept()["level"].Int() == 1; }));
  EXPECT_EQ(Me().level(), 4);
}

TEST_F(RivalsTest, WhoGoesOnWithACopyHasARestaurantOfHisOwnThere) {
  WithoutDailyWindows(StartServer());
  Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
  Me().MoveTo(4);
  Start();
  ASSERT_TRUE(Until([] { return Me().mapServerId > 0; }));
  const int former = Me().mapServerId;
  WholePlayer::LeaveCopyTo("copy", true, [] {});
  Restart();
  // The ID must be a new one, not merely present, or the copy would write into the former
  // restaurant. The progress itself goes along.
  EXPECT_TRUE(Until([=] { return Me().mapServerId > 0 && Me().mapServerId != former; }));
  EXPECT_EQ(Me().level(), 4);
}

TEST_F(RivalsTest, AnotherDevicesRestaurantComesWithAllThatIsBuiltThere) {
  WithoutDailyWindows(StartServer());
  Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
  Me().MoveTo(4);
  Start();
  ASSERT_TRUE(Until([] { return Me().mapServerId > 0; }));
  // Plays the other device: the server now holds level 6 with 14 built, while this game still has
  // level 4.
  Hub().ServerAPI->SetMapProfile(
      {.level = 6, .map = LDQGameEconHelper::CreateFTUXDummyMap(6, 14)});  // there
  Do("idle");
  // The level arrives first, with the player's data; the map of that level has to follow from the
  // raid server through the refresh.
  Me().UpdateData(Json().Set("level", 6));
  Hub().Refresh(true);
  Hub().OnServerResponded();
  EXPECT_TRUE(Until([] { return Me().restaurantMapData.CurrentRestaurantStage(true) == 14; }));
  EXPECT_EQ(Me().level(), 6);
}

}  // namespace
}  // namespace Larderlux
