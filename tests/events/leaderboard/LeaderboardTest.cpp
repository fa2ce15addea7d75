/*
 * Checks a contest for apples from joining to the prize: how apples reach the server, how a rank
 * becomes text and reward, and how the result of an ended run is kept, told and paid once. Apples
 * wait in savedProgress until a report gets through and then count in playerInfo. The tests move
 * the clock, lose uploads, and end and restart the program between these steps. A prize that was
 * not collected in its window is left in Winnings, from where it can still be given.
 */
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/WholePlayer.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "events/leaderboard/LeaderboardViews.h"
#include "tests/social/contests/ContestTest.h"

class LeaderboardTest : public ContestTest {
 protected:
  static LeaderboardEventHandler& board() { return *LeaderboardEventHandler::Instance; }
  void Join() {
    Arrive(36);
    Do("event Leaderboard");
  }
  // Moves the clock 21 seconds on, past the pause that holds reports back, and then awards 0
  // apples, which sets off a report without changing the sum.
  void Report() {
    Do("clock +21s");
    Do("idle");
    board().OnAppleAwarded(0);
    Do("idle");
  }
};

TEST_F(LeaderboardTest, TiersDecideRankTextAndPrize) {
  Join();
  // Rank 1 lies in the first tier and pays 500, rank 10 in the second and pays 100. Rank 12 lies
  // in the open tier from 11: its text is where the tier starts, "11+", the button gives the rank
  // itself, and the prize is 0 although the data name 5. Rank -1 gives empty texts and no prize.
  const struct {
    int rank;
    const char *text, *button;
    int prize;
  } cases[] = {{1, "1", "1<size=36>st</size>", 500},
               {10, "10", "10<size=36>th</size>", 100},
               {12, "11+", "12<size=54>+</size>", 0},
               {-1, "", "", 0}};
  // The bare 7 among the tiers is no tier and must be passed over without upsetting those after
  // it. A max of -1 leaves the last tier open.
  const Json data = JsonOf(R"({"economy": {"value": [{"min": 1, "max": 1, "rew": 500}, 7,
      {"min": 2, "max": 10, "rew": 100}, {"min": 11, "max": -1, "rew": 5}]}})");
  for (const auto& c : cases) {
    board().ParseEventData(Json(data).Set("rank", c.rank));
    EXPECT_EQ(board().GetCurrentRankText(), c.text);
    EXPECT_EQ(board().GetGameButtonText(), c.button);
    EXPECT_EQ(board().GetCurrentRewardAmount(), c.prize);
  }
}

TEST_F(LeaderboardTest, ApplesArriveOnceWhateverIsLostOnTheWay) {
  Join();
  Earn(5);
  Do("idle");
  EXPECT_EQ(board().playerInfo.apples(), 0);  // too soon after the last report
  LoseUploads(false);
  Report();
  Earn(7);
  LoseUploads(true);
  Report();
  // Neither report was confirmed, so 5 + 7 still wait. The next one takes the 30 along, and the
  // sum must be 42, with nothing counted twice.
  EXPECT_EQ(board().savedProgress(), 12);
  Earn(30);
  Report();
  EXPECT_EQ(board().playerInfo.apples(), 42);

  // These are not reported before the restart. They must go out at the start itself, which leaves
  // nothing waiting and makes 42 + 100 = 142.
  Earn(100);
  Frame();
  ComeBack();
  Do("wait 1");
  Do("idle");
  EXPECT_EQ(board().savedProgress(), 0) << "he may leave again before the next report";
  Report();
  EXPECT_EQ(board().playerInfo.apples(), 142);
  EXPECT_EQ(board().playerInfo.rank(), 1);
}

TEST_F(LeaderboardTest, ApplesEarnedApartOnTwoDevicesAddUp) {
  Join();
  Earn(40);
  Frame();
  Json tablet = WholePlayer::Save();
  const Json apples = WholePlayer::In(tablet, "lbd_apples");
  // The tablet has the same run but 15 apples of its own, noted under its device. Joining must add
  // device by device: 40 here and 15 there make 55, while taking the larger total would lose the
  // 15.
  tablet.Edit("texts").Set("lbd_apples", Json()
                                             .Set("run", apples["run"])
                                             .Set("total", 15)
                                             .Set("by_device", Json().Set("tablet", 15))
                                             .Write());
  tablet.Edit("whole").Set("player_level", 90);
  WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), tablet));
  ComeBack();
  Do("idle");
  Report();
  EXPECT_EQ(board().playerInfo.apples(), 55);
}

TEST_F(LeaderboardTest, ApplesOfAStartWithoutTheServerArriveLater) {
  Join();
  Do("leave");
  // The feed's next two answers are empty, so the program starts with a list that is not up to
  // date. The 40 apples earned meanwhile must wait until a fetch succeeds.
  server().Next(R"({"path": "/api/game_events", "body": "{}", "times": 2})");
  ComeBack();
  ASSERT_FALSE(feed().isUpToDate());
  Earn(40);
  Fetch();
  Fetch();
  Report();
  EXPECT_EQ(board().playerInfo.apples(), 40);
}

TEST_F(LeaderboardTest, ApplesCountThoughNobodyHasToldTheGameOfTheRun) {
  Arrive(36);
  // Puts the run on the server without a word to the game, unlike Join. After the empty answers
  // there is no handler at all, so the apples have to be counted without one and handed to it when
  // it comes.
  Do(R"(server POST /local/events {"type": "Leaderboard"})");
  server().Next(R"({"path": "/api/game_events", "body": "{}", "times": 2})");
  ComeBack();
  ASSERT_FALSE(LeaderboardEventHandler::Instance);
  Earn(40);
  Fetch();
  Fetch();
  Report();
  EXPECT_EQ(board().playerInfo.apples(), 40);
}

TEST_F(LeaderboardTest, TheFinalRankIsPaidOnceThoughTheServerNeverHearsOfIt) {
  Join();
  Earn(600);
  Report();
  ASSERT_EQ(board().playerInfo.rank(), 1);
  // The lead is lost by the end, so the prize below is that of the final rank and not of the first
  // place he held.
  Do("clock +97h");  // the others go on playing
  board().OnMainMenuButtonPressed(true);
  Do("until WGLeaderboardCompletePopup");
  ASSERT_GT(board().playerInfo.rank(), 3);
  const int prize = board().GetCurrentRewardAmount(), coins = Coins();
  ASSERT_GT(prize, 0);
  // The upload is lost just as he collects, so the server does not learn of it. Neither the
  // restart, ten fetches nor the lobby may then bring the window or the coins again.
  LoseUploads(false);
  Tap("Winner/Collect");
  Do("idle");
  ComeBack();
  for (int polls = 0; polls < 10; ++polls) Fetch();
  board().OnMenuLoaded();
  Wait(1);
  EXPECT_FALSE(Sees("WGLeaderboardCompletePopup"));
  EXPECT_EQ(Coins(), coins + prize);
  Report();
  EXPECT_TRUE(board().myEvent->eventData["rewarded"].Bool());

  // A new run must start from nothing: not completed, and with no apples from the one before.
  Do("event Leaderboard");
  EXPECT_FALSE(board().EventCompleted());
  EXPECT_EQ(board().playerInfo.apples() + board().savedProgress(), 0);
}

TEST_F(LeaderboardTest, AClockThatWasAheadEndsNothingAndPaysNothingTwice) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [
      {"min": 1, "max": 1, "rew": 100}, {"min": 2, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  const int coins = Coins();
  // With the clock ahead, the contest seems over and a prize is owed. When the clock has been put
  // back, nothing may stand in Winnings for this run, as it still goes on.
  Pass("73h");
  EXPECT_FALSE(board().Owes().things.empty());
  Frame();
  Do(Concat("clock ", kContestDay));
  ComeBack();
  Frame();
  EXPECT_FALSE(Winnings::Find(board().run)) << "not won yet";
  Pass("73h");
  board().OnMainMenuButtonPressed(true);
  Do("until WGLeaderboardCompletePopup");
  Tap("Winner/Collect");
  Do("idle");
  EXPECT_EQ(Coins(), coins + 70);

  // The clock goes back again, now after 70 have been paid. 9000 apples lift him to rank 1, worth
  // 100, and only the missing 30 are added: 100 over the start and not 170.
  Do(Concat("clock ", kContestDay));
  ComeBack();
  EXPECT_FALSE(board().EventCompleted());
  Earn(9000);
  Report();
  Pass("73h");
  board().OnMainMenuButtonPressed(true);
  Do("until WGLeaderboardCompletePopup");
  Tap("Winner/Collect");
  EXPECT_EQ(Coins(), coins + 100);
}

TEST_F(LeaderboardTest, AResultWaitsForWhoWasAwayAndIsHeardOnce) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  Kill();
  // Twelve days later the run is long over, but he has not heard its result, so the first start
  // must still offer it. Having been there once is enough: three days later there is no handler
  // any more.
  Do("clock +12d");
  ComeBack();
  ASSERT_TRUE(LeaderboardEventHandler::Instance);
  EXPECT_TRUE(board().IsRewardReadyToCollect());
  Frame();
  Kill();
  Do("clock +3d");
  ComeBack();
  EXPECT_FALSE(LeaderboardEventHandler::Instance);
}

// That one was first to know of it, and he has not taken it there.
TEST_F(LeaderboardTest, AResultThatCameAlongFromAnotherDeviceIsPaidOnce) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  const std::string result = board().run + " result";
  // Kept the way the other device would leave it. The once mark names the result of the run and
  // not this one entry, so the same result cannot be paid again from here.
  Winnings::Keep({.id = result + " left", .things = {{"credits", 70}}, .once = result});
  Kill();
  Do("clock +97h");
  ComeBack();
  EXPECT_FALSE(LeaderboardEventHandler::Instance) << "the notice gives it";
  ASSERT_EQ(Winnings::Abandoned().size(), 1);
  // Giving it empties the list, and the fetch after it must not bring the contest back.
  Winnings::Give(Winnings::Abandoned()[0].id);
  Fetch();
  EXPECT_FALSE(LeaderboardEventHandler::Instance);
  EXPECT_TRUE(Winnings::Abandoned().empty());
}

TEST_F(LeaderboardTest, AResultIsHeardThoughTheNextRunHasBegun) {
  for (const char* const later : {"clock +97h", "clock +12d"}) {  // within its grace, and after
    StartOver();
    Arrive(36);
    Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
    Earn(40);
    Report();
    Kill();
    Do(later);
    // The next run is on the server before the program comes back, so the old result and the new
    // run meet at the start.
    Do(R"(server POST /local/events {"type": "Leaderboard"})");
    ComeBack();
    EXPECT_TRUE(board().IsRewardReadyToCollect());
    Wait(1);
    // He closes the windows without collecting. Two minutes later the new run has taken over with
    // no apples in it, and the 70 are still to be had from Winnings.
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(1);
    const int coins = Coins();
    Do("clock +2m");
    Fetch();
    EXPECT_FALSE(board().InExpireSession());
    EXPECT_EQ(board().playerInfo.apples() + board().savedProgress(), 0);
    ASSERT_EQ(Winnings::Abandoned().size(), 1);
    Winnings::Give(Winnings::Abandoned()[0].id);
    EXPECT_EQ(Coins(), coins + 70);
  }
}

TEST_F(LeaderboardTest, WhatComesBesideALateResultCountsForTheNextRunWhichFollowsAtOnce) {
  // Without a prize the window has Continue instead of Collect, and the next run must follow in
  // both cases.
  for (const int prize : {0, 70}) {
    StartOver();
    Arrive(36);
    Do(Format(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": {0}}]}})",
              prize));
    Earn(40);
    Report();
    Kill();
    Do("clock +12d");
    Do(R"(server POST /local/events {"type": "Leaderboard"})");
    ComeBack();
    ASSERT_TRUE(board().InExpireSession());
    // These 7 come while the old result still holds the board, and 5 more come after it has been
    // read. Both belong to the new run, so 7 + 5 = 12 wait there.
    Earn(7);
    ASSERT_TRUE(Until([] { return Sees("WGLeaderboardCompletePopup"); }));
    Tap(prize > 0 ? "Winner/Collect" : "Loser/Continue");
    Earn(5);
    Do("clock +21s");
    EXPECT_TRUE(Until([] { return !board().InExpireSession(); }));
    EXPECT_EQ(board().savedProgress(), 12);
  }
}

TEST_F(LeaderboardTest, AResultIsKnownAtAStartWithoutTheServerToo) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  Do("clock +97h");
  ComeBack();
  ASSERT_TRUE(board().IsRewardReadyToCollect());
  EXPECT_TRUE(Until([] { return Sees("WGLeaderboardCompletePopup"); }));
  Do("leave");
  // The start before this one had the server's answer; now the feed gives only empty ones, and the
  // result must be known from what the device has kept.
  server().Next(R"({"path": "/api/game_events", "body": "{}", "times": 2})");
  ComeBack();
  ASSERT_FALSE(feed().isUpToDate());
  EXPECT_TRUE(board().IsRewardReadyToCollect());
}

TEST_F(LeaderboardTest, WhatWasEarnedLastIsSentAsThePlayerLeaves) {
  Join();
  Earn(5);
  // The pause between reports is not over yet, so an ordinary report would hold these apples back.
  // Pausing the program has to send them all the same, and so has OnQuit below.
  World::Pause(true);
  Do("idle");
  World::Pause(false);
  EXPECT_EQ(board().savedProgress(), 0);

  Earn(5);
  board().OnQuit();
  Do("idle");
  EXPECT_EQ(board().savedProgress(), 0);
}

TEST_F(LeaderboardTest, WhoIsIdleEndsWithoutAPrize) {
  Join();
  const int coins = Coins();
  // He has earned no apples by the end, so the window offers Continue with the rank text 150+ and
  // his coins stay as they were.
  Pass("97h");
  board().OnMenuLoaded();
  Do("until \"150+\"");
  const int deeds = Prefs::GetInt("save_deeds");
  Tap("Loser/Continue");
  Do("gone WGLeaderboardCompletePopup");
  EXPECT_TRUE(board().EventCompleted());
  EXPECT_EQ(Coins(), coins);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds) << "he has only read it";
}

TEST_F(LeaderboardTest, NobodyIsToldOfAContestThatWasOverBeforeHeCame) {
  Arrive(36);
  // Start and end are counted from now, and both lie in the past: the run was over 3600 seconds
  // before he came. Neither the lobby nor two levels may then queue a window.
  Do(R"(server POST /local/events {"type": "Leaderboard", "start": -400000, "end": -3600})");
  Fetch();
  ASSERT_TRUE(board().InExpireSession());
  board().OnMenuLoaded();
  for (int level = 0; level < 2; ++level) board().OnGameSceneBegan();
  Wait(1);
  EXPECT_FALSE(WGWindowManager::Instance()->HasQueuedWindows());
  EXPECT_FALSE(board().IsOnShow());
}

TEST_F(LeaderboardTest, AResultThatIsToldLateInterruptsNoLevelUnlessHeAsksForIt) {
  // Leaves the player in a level with the contest just over. The ranking that opens on entering
  // the game is closed first, so that it cannot be taken for the result.
  const auto playToTheEnd = [this] {
    Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
    Earn(40);
    Report();
    Enter(SceneType::Game);
    Tap("WGLeaderboardPopup/Card/Close");
    Do("gone WGLeaderboardPopup");
    Do("clock +97h");
  };
  Arrive(36);
  playToTheEnd();
  // The first time he does not ask: the fetch brings the result, but its window must wait until he
  // is in the lobby.
  Fetch();
  Wait(1);
  EXPECT_FALSE(Sees("WGLeaderboardCompletePopup"));
  Enter(SceneType::Lobby);
  Tap("Winner/Collect");
  Wait(3);

  playToTheEnd();
  // The second time he asks for it through the event button, and the result may open inside the
  // level.
  Tap("EventButton/Face");
  Tap("Leaderboard/View");
  Tap("Winner/Collect");
}

TEST_F(LeaderboardTest, AResultThatComesInTheLobbyIsToldThereOnce) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  Do("clock +97h");
  Fetch();
  // He is in the lobby already, so the window comes without his asking, and once collected it must
  // stay away.
  Tap("Winner/Collect");
  Do("gone WGLeaderboardCompletePopup");
  Wait(3);
  EXPECT_FALSE(Sees("WGLeaderboardCompletePopup"));
}

TEST_F(LeaderboardTest, AnOpenRankingGivesWayToItsResult) {
  Arrive(36);
  Do(R"(event Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})");
  Earn(40);
  Report();
  Tap("Events/Event");
  Do("until WGLeaderboardPopup");
  // The contest ends while the ranking is open. The result must take the place of that window
  // without a fetch by the test.
  Do("clock +97h");
  Tap("Winner/Collect");
  EXPECT_FALSE(Sees("WGLeaderboardPopup"));
}

TEST_F(LeaderboardTest, ALongRankingHasOnlyTheRowsInSightAndShowsNamesAsTheyAre) {
  Arrive(36);
  Json list;
  for (int rank = 1; rank <= 1000; ++rank)
    list.Add(
        Json().Set("rank", rank).Set("membership", JsonOf(R"({"name": "<b>Al", "avatar": 1})")));
  Do("event Leaderboard " + Json().Set("leaderboard", list).Write());
  board().ShowLeaderboardPopup();
  Do("until WGLeaderboardPopup");
  Wait(1);
  // The list counts from 0, so a jump to 900 brings rank 901 into sight.
  Scenes::FindAll<LeaderboardUIMembersView>().at(0)->Get<RecyclingList>()->JumpTo(900);
  Frames(2);
  EXPECT_THAT(Text("Leaders/List"), testing::HasSubstr("901"));
  EXPECT_THAT(Text("Leaders/List"), testing::HasSubstr("<b>Al"));
  // Rows are used again while scrolling: of 1000 members fewer than 15 may exist as objects.
  EXPECT_LT(Scenes::FindAll<LeaderboardUIMemberGridItem>().size(), 15u);
}

using LeaderboardPlayedTest = PlayedContestTest;

TEST_F(LeaderboardPlayedTest, ALevelClimbsItAndItsPrizeComesOnce) {
  Meet(R"(Leaderboard {"economy": {"value": [{"min": 1, "max": 200, "rew": 70}]}})", 36);
  // The one tier appears as "1-200" among the prizes. The level is solved before the clock moves
  // on, so its apples count for the contest.
  Run({"tap Play", "tap PrizesTab", "until \"1-200\"", "tap WGLeaderboardPopup/Card/Close", "solve",
       "wait 3", "clock +97h"});
  Start();
  Run({"until Winner/Collect", "wait 1", "tap Winner/Collect", "wait 0.2"});
  // Counted after the prize has been collected, so if the next start paid it again, it would show
  // as more coins.
  const int coins = Coins();
  Start();
  Do({"wait 2"});
  EXPECT_FALSE(Does("tap Events/Event"));
  EXPECT_EQ(Coins(), coins);
}
