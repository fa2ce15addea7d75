/*
 * Checks that the acorns, shields and trees on the device and on a server come to the same
 * figures. Rivals' blows reach the server through Suffer, and the device learns of them from a
 * reply, either by Sync or by Hear with a reply kept earlier. Replies may come late, twice, out of
 * order or not at all, so a loss must count once and local winnings must stay. The tests start
 * from what Online() sets up: forest 5 with 19 trees, 900 acorns and 1 shield.
 */
#include "app/due/Winnings.h"
#include "app/support/DateTimeCheat.h"
#include "games/forest/raids/ForestNews.h"
#include "tests/games/forest/raids/RaidsTest.h"

using namespace Groveline;
using ForestOnServerTest = RaidsTest;
using testing::HasSubstr;

TEST_F(ForestOnServerTest, LossesCountOnceInAnyOrderOfRepliesAndWinningsStay) {
  Online();
  // Entry 0 is the state before any blow, and entry n the state after the nth, so the replies can
  // be replayed in any order.
  std::vector<Json> replies{OnServer()};
  for (const char* blow :
       {R"(raid {"acorns": 100})", "attack", "attack", R"(raid {"acorns": 30})"}) {
    Suffer(blow);
    replies.push_back(OnServer());
  }
  Me().SetAcorns(Me().acorns() + 55);  // which no reply knows of
  Me().shields = 3;
  Do("tracked");
  // Old replies follow newer ones and some come twice. None may bring back what a newer one took,
  // or take it again.
  for (const int reply : {1, 0, 4, 2, 4, 3, 1}) Hear(replies[reply]);
  const auto holds = [&] {
    // 900 - 100 - 30 + 55 = 825. The server's shield stops the first attack and costs one of the 3
    // set above, and the second attack fells a tree, 19 to 18.
    EXPECT_EQ(Me().acorns(), 825);
    EXPECT_EQ(Me().shields, 2);
    EXPECT_EQ(Forest().CurrentForestGrowth(), 18);
  };
  holds();
  EXPECT_EQ(Lines("tracked Attacked").size(), 2u);
  EXPECT_EQ(Raids().Data()->NewsArticles().size(), 4u);

  Restart();
  Sync();
  holds();
  EXPECT_EQ(OnServer()["acorns"].Int(), 825);
  EXPECT_EQ(OnServer()["shields"].Int(), 2);
}

TEST_F(ForestOnServerTest, WhatAClockThatWasAheadHasTakenComesBack) {
  Online();
  // The true time is kept so that the clock, moved ahead by 2592000 seconds or 30 days, can be set
  // back to it.
  const std::string now = Lines("server GET /local/clock").at(0)["now"].Text();
  Do(R"(server POST /local/clock {"pass": 2592000})");
  for (const char* blow : {R"(raid {"acorns": 100})", "attack", "attack", "attack"}) Suffer(blow);
  Sync();
  EXPECT_LE(Me().acorns(), 800);
  EXPECT_EQ(Me().shields, 0);
  EXPECT_LE(Forest().CurrentForestGrowth(), 17);
  Forest().AddGrowth(-1);  // for half the price

  Do(Concat(R"(server POST /local/clock {"now": ")", now, "\"}"));
  for (int reply = 0; reply < 2; ++reply) {
    Sync();
    EXPECT_NEAR(Me().acorns(), 900, 3) << "trees differ a little in price";
    EXPECT_EQ(Me().shields, 1);
    // The forest returns to its 19 trees, not to more, so the tree grown meanwhile is not kept on
    // top of the restored ones. The acorns near 900 show that its price came back.
    EXPECT_EQ(Forest().CurrentForestGrowth(), 19);
    EXPECT_TRUE(Raids().Data()->NewsArticles().empty());
  }
  EXPECT_EQ(OnServer()["acorns"].Int(), Me().acorns());
}

TEST_F(ForestOnServerTest, NewsOfThisVeryMomentStayReadButNoWrongClockHidesTheNext) {
  Online();
  // Twenty seconds ahead is accepted as it stands, while two days ahead must be cut to less than
  // one day, or later news would count as read.
  const DateTime now = DateTimeCheat::UtcNow(), soon = now + TimeSpan::FromSeconds(20);
  GVQNewsPopup::SetLastSeenNewsTimestamp(soon);
  EXPECT_EQ(GVQNewsPopup::LastSeenNewsTimestamp(), soon);
  GVQNewsPopup::SetLastSeenNewsTimestamp(now.AddDays(2));
  EXPECT_LT(GVQNewsPopup::LastSeenNewsTimestamp(), now.AddDays(1));
}

TEST_F(ForestOnServerTest, ItHearsOfAcornsFromWhateverSource) {
  Online();
  Winnings::Keep({.id = "chest", .things = {{"golden_won", 40}}});
  Winnings::Give("chest");
  Settle();
  EXPECT_EQ(Me().acorns(), 940);
  EXPECT_EQ(OnServer()["acorns"].Int(), 940);
}

TEST_F(ForestOnServerTest, EachTreeThatTheNewsTellsOfFallsAlsoInAYoungForest) {
  Online();
  Do(R"(forest {"trees": 4, "shields": 0})");
  Sync();
  for (int attack = 0; attack < 4; ++attack) Suffer("attack");
  Sync();
  EXPECT_EQ(Raids().Data()->NewsArticles().size(), 4u);
  EXPECT_EQ(Forest().CurrentForestGrowth(), 0);
}

TEST_F(ForestOnServerTest, AnUpdateWhoseReplyIsLostUndoesNoRaid) {
  Online();
  Suffer(R"(raid {"acorns": 100})");
  server().Next(R"({"path": "/api/words/forests", "merge": {"success": false}})");
  // The server has already taken 100 while the device still holds 900. With this reply spoiled the
  // device learns nothing, and the next flush must bring the loss to it and not write 900 over the
  // 800.
  Raids().FlushPlayerData();
  Settle();
  EXPECT_EQ(Me().acorns(), 900);
  Raids().FlushPlayerData();
  Settle();
  EXPECT_EQ(Me().acorns(), 800);
  EXPECT_EQ(OnServer()["acorns"].Int(), 800);
}

TEST_F(ForestOnServerTest, FromAServerWithoutATallyOnlyTheChangeIsTaken) {
  Online();
  Json myself = OnServer();
  myself.Remove("losses");
  Me().SetAcorns(1000);
  // Without "losses" only the difference from the last known figure counts: 850 against 900 is 50
  // less, so 1000 becomes 950. The second hearing finds no change, and the lower level does not
  // move the player back from forest 5.
  myself.Set("acorns", 850).Set("shields", 0).Set("level", 2);
  Hear(myself);
  Hear(myself);
  EXPECT_EQ(Me().acorns(), 950);
  EXPECT_EQ(Me().shields, 0);
  EXPECT_EQ(Me().currentForestID, 5);
}

TEST_F(ForestOnServerTest, TheChestOfANewForestOutlivesTheReplyToItsUpdate) {
  Online();
  Do(R"(forest {"trees": 20})");
  ASSERT_TRUE(Forest().ContinueNextForest());
  Sync();
  EXPECT_EQ(OnServer()["level"].Int(), 6);
  // The server now holds forest 6, but its reply must not mark the chest of the finished forest as
  // collected.
  EXPECT_FALSE(Forest().IsForestChestCollected());
}

TEST_F(ForestOnServerTest, ADeviceThatHasLostItsForestGetsItBack) {
  Online();
  Suffer("attack");
  Suffer("attack");
  Prefs::DeleteKey("PP_Raids_InitCall");
  Me().forestServerId = Me().shields = 0;
  Forest().Hack_SetForestLevel(1);
  // The 17 acorns stand for a device that began anew. The server's 900 replace them and are not
  // added to them.
  Me().SetAcorns(10 + 7);
  Sync();
  EXPECT_EQ(Me().currentForestID, 5);
  EXPECT_EQ(Forest().CurrentForestGrowth(), 18);
  EXPECT_EQ(Me().acorns(), 900);

  // A server that denies it for a moment makes no newcomer of the player.
  server().Next(R"({"path": "/api/words/forests", "status": 404})");
  Sync();
  EXPECT_TRUE(Logged("404"));
  EXPECT_EQ(Me().acorns(), 900);
}

TEST_F(ForestOnServerTest, TheGameServerRefundsNoSpentAcorns) {
  Online();
  Do(R"(player {"stars": 5000})");
  EXPECT_EQ(Me().acorns(), 5000);
  Me().SetAcorns(40);
  // The same 5000 stars arrive again after the acorns were spent down to 40. They must not fill
  // the purse again, not even when the next update carries the override flag.
  Me().UpdateData(JsonOf(R"({"level": 7, "stars": 5000})"));
  Me().UpdateData(JsonOf(R"({"level": 9, "override_user_data": true})"));
  EXPECT_EQ(Me().level(), 9);
  EXPECT_EQ(Me().acorns(), 40);
}

TEST_F(ForestOnServerTest, TheServersPrizesCountOnlyWholeAndBeforeTheFirstPick) {
  Online();
  const std::vector<int> offered{7, 0, 7, 28};
  // The options are text, a flag for prizes already kept, and whether the server's list is taken.
  // A list with a part that is no number is refused as a whole, and a good one is refused once the
  // prizes are kept; four options remain in each case.
  for (const auto& [options, picked, taken] :
       {std::tuple{"7|0|7|28", false, true}, {"3|x|5", false, false}, {"7|0|7|28", true, false}}) {
    Reply(Json().Set("raid", Json().Set("id", "9").Set("chest_options", options)));
    Raids().InitializeRaid(1, {});
    if (picked) Raids().KeepRaidPrizes();
    Settle();
    EXPECT_EQ(Raids().currentRaidPickerOptions == offered, taken) << options;
    EXPECT_EQ(Raids().currentRaidPickerOptions.size(), 4u);
  }
  // Nor is the first of them concluded in the place of the last.
  Raids().ConcludeRaid({1, 3, 0});
  EXPECT_THAT(Raids().ServerAPI()->GetServerLogs(), Not(HasSubstr("/raid/9")));
}

TEST_F(ForestOnServerTest, APoolPrefersRealRivalsAndIsKeptWhenNoneIsOfUse) {
  Online();
  const auto offer = [&](std::string_view pool) {
    Reply(Json().Set("pool", JsonOf(pool)));
    Raids().GetAttackOpponentPool();
    Settle();
  };
  offer(R"([{"id": 7, "auto_created": "True"},
            {"id": 8, "map": {"area": [[{"type": "tree", "id": 0, "status": 1}]]}}])");
  offer(R"([{"id": 9, "map": {"area": [[{"type": "tree", "id": 0, "status": 2}]]}}])");
  // The choice is random, so ten picks make it unlikely that rival 7 or 9 stays hidden by chance.
  // Rival 8 is preferred to the automatic 7, and the second pool, with nothing to attack in it,
  // must not replace the first.
  for (int pick = 0; pick < 10; ++pick) EXPECT_EQ(Raids().GetAttackRandomOpponent()->serverId, 8);
  EXPECT_TRUE(Raids().Data()->GetUserProfile(7)->HasTreeToChop());
}
