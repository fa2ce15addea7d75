// What the real server may give a player, and what it cannot make the game believe.

#include "app/due/Orders.h"
#include "app/due/Receipts.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "social/account/RestoreProgressManager.h"
#include "tests/support/GameTest.h"
#include "words/levels/ChapterBookLogic.h"

// The tests here run the game against a server that the constructor starts, and compare the
// player's state, or what the server was sent, with what was there before. A test queues an answer
// or changes a setting, makes the game report by leaving and coming back, and then reads the
// level, balances or id. A queued answer has to be there before the report that it is for, as the
// server's own answer is given otherwise.
class ServerValuesTest : public GameTest {
 protected:
  ServerValuesTest() { StartServer(); }
  void StartAt(int level) {
    App::Player()->SetLevel(level);
    Start();
    Do("idle");
  }
  // The next answers to the game's report of its player hold this one.
  void AnswerWith(std::string_view user, int times = 1) {
    const std::string body = Concat(R"({"meta":{"versions":{}},"user":)", user, "}");
    server().Next(Json().Set("path", "/api/users").Set("body", body).Set("times", times).Write());
  }
  // Both commands can send a report, so the answer is queued twice: were it queued once, leaving
  // could use it up unheard and the idle game would get an ordinary one.
  void Hear(std::string_view user) {
    AnswerWith(user, 2);  // he reports as he leaves, too, but hears no answer
    Do("leave");
    Do("idle");
  }
};

TEST_F(ServerValuesTest, ALevelOrBalanceThatCannotBeKeepsThePlayersOwn) {
  StartAt(30);
  const Decimal coins = App::Player()->credits();
  for (const char* user : {
           R"({"level": 2147483647, "credits": 1})",
           R"({"level": 0, "override_user_data": true})",
           R"({"level": -5, "credits": -1, "override_user_data": true})",
           R"({"level": 30, "stars": 2147483647, "credits": "7000000000000000000000000000",
               "override_user_data": true})",
           R"({"awards": [{"kind": "level", "amount": 2147483647}]})",
           R"({"awards": [{"kind": "level", "amount": -5}]})",
       }) {
    Hear(user);
    // All cases are played by one player, so a wrong level ends the test here instead of spoiling
    // the cases after it.
    ASSERT_EQ(App::Player()->level(), 30) << user;
    EXPECT_EQ(App::Player()->credits(), coins) << user;
    EXPECT_EQ(App::Player()->stars(), 0) << user;
  }
  // The counterpart: a level that is high but possible is taken, which shows that the answers
  // above were heard and refused.
  Hear(R"({"level": 999999})");
  Enter(SceneType::Game);
  Wait(1);
  EXPECT_EQ(Text("LevelName/Level"), "Level 999999");
}

TEST_F(ServerValuesTest, ARecordWithALevelThatCannotBeGivesWayToThePlayer) {
  StartAt(30);
  Do(R"(server POST /local/users {"level": 2147483647})");
  // Both levels are far below the one in the record, so a server that kept the highest would never
  // get to 31.
  for (const int level : {30, 31}) {
    App::Player()->SetLevel(level);
    Do("leave");
    Do("idle");
  }
  EXPECT_EQ(Lines("server GET /local/users/" + App::Player()->id).at(0)["level"].Int(), 31);
}

TEST_F(ServerValuesTest, ALevelThatWasSavedWrongIsPutRight) {
  App::Player()->SetLevel(-5);
  Kill();
  EXPECT_EQ(App::Player()->level(), 1);
  App::Player()->SetLevel(2147483647);
  Kill();
  Enter(SceneType::Game);
  Wait(1);
  EXPECT_EQ(Text("LevelName/Level"), Concat("Level ", Player::kLastLevel));
}

TEST_F(ServerValuesTest, ANewcomerWaitsForAnIdThatCanBeOne) {
  // However many of these the start itself asks for.
  const std::string ids[] = {R"("")",    R"("")", R"("..")",
                             R"("a/b")", "true",  Concat('"', std::string(5000, 'x'), '"')};
  for (const std::string& id : ids) AnswerWith(Concat(R"({"id":)", id, "}"));
  StartAt(1);
  // A blank id means that he has none yet. Each turn uses up bad answers, six at most; if one of
  // them were accepted, the loop would end early and the pattern below would fail.
  for (size_t tries = 0; tries < std::size(ids) && App::Player()->id == " "; ++tries) {
    Do("leave");
    Do("idle");
  }
  EXPECT_THAT(App::Player()->id, testing::MatchesRegex("[0-9a-f]{24}")) << "the server's own";
}

TEST_F(ServerValuesTest, AKnobThatCannotBeKeepsTheValueInForce) {
  StartAt(500);
  Do("knob word_gameplay.lgv 1");
  // Valid values come first, so that a refused knob has 3 and 7 to leave in force.
  Do(R"(knob word_gameplay.tl {"ch_p_bk": 3, "lvl_p_ch": 7})");
  Do("knob word_gameplay.hint_cost 80");
  for (const char* number : {"2000000000", "0", "-3"}) {
    Do(Concat(R"(knob word_gameplay.tl {"ch_p_bk": )", number, R"(, "lvl_p_ch": )", number, "}"));
    EXPECT_EQ(ChapterBookLogic::GetChaptersPerBook(), 3) << number;
    EXPECT_EQ(ChapterBookLogic::GetLevelsPerChapter(), 7) << number;
  }
  const GameEcon& econ = *App::getGameEcon();
  // A copy, while econ is a reference and shows what the knobs change.
  const Decimal reward = econ.nonPurchaserVidReward;
  for (const char* number : {"-100", "2000000000"}) {
    Do(Concat("knob word_gameplay.hint_cost ", number));
    Do(Concat(R"(knob word_gameplay.va_rew {"np": )", number, "}"));
    Do(Concat(R"(knob word_gameplay.s_p {"t": )", number, "}"));
    EXPECT_EQ(econ.HintCost, 80) << number;
    EXPECT_EQ(econ.nonPurchaserVidReward, reward) << number;
    EXPECT_EQ(econ.starterPackTimeSpan.totalHours(), 24) << number;
  }
}

TEST_F(ServerValuesTest, EachAwardOfNoAdsIsAMonthWithoutThem) {
  StartAt(30);
  // Taken once, before the first award: the months have to add up, so the second award ends two
  // months from here and not one month from its own restart.
  const DateTime now = Clock::utcNow();
  for (const int months : {1, 2}) {
    Do(R"(player {"awards": [{"kind": "no_ads", "amount": 1}]})");
    Restart();
    Do("idle");
    const DateTime end = App::Player()->properties->NoAdsEndTime;
    EXPECT_NEAR((end - now.AddMonths(months)).totalHours(), 0, 1);
    // Only the end date moves; the ads are not removed for good.
    EXPECT_FALSE(App::Player()->RemovedAds());
  }
  Receipts::ComeFrom(Json().Set("no ads of his tablet", "a month"));
  Restart();
  EXPECT_TRUE(Until([] { return Receipts::Due().empty(); }));
  EXPECT_NEAR((App::Player()->properties->NoAdsEndTime - now.AddMonths(3)).totalHours(), 0, 1);
}

// His other devices then know of both, though this one is lost before its next frame.
TEST_F(ServerValuesTest, APriceGoesOutWithWhatItWasPaidFor) {
  StartAt(60);
  App::Player()->SetCredits(500);
  EXPECT_TRUE(Orders::Place({.path = "/api/bought", .price = Price{100}}));
  std::string save;
  // The loop only asks the server and never moves the game on, so the save must have gone out with
  // the order itself. The limit turns a save that never comes into a failure.
  for (int tries = 0; tries < 2000 && !Contains(save, "/api/bought"); ++tries)
    save = server().LastBody("/api/users/" + App::Player()->id)["save"].Write();
  EXPECT_THAT(save, testing::HasSubstr("/api/bought"));
  // 500 less the price of 100: the report holds the order and the lowered balance together.
  EXPECT_EQ(server().LastBody("/api/users/" + App::Player()->id)["user"]["credits"].Int(), 400);
}

TEST_F(ServerValuesTest, WhatWasPaidBeforeGoesOutOnceTheServerHasTheSave) {
  StartAt(60);
  const auto isTold = [this] { return !server().LastBody("/api/bought").IsNull(); };
  // The first report of the save fails, so the paid order has to wait: it is still untold after 2
  // seconds and goes out after a later report succeeds.
  server().Next(R"({"path": "/api/users", "status": 500})");
  Orders::Place({.path = "/api/bought", .isPaid = true});
  Wait(2);
  EXPECT_FALSE(isTold());
  Wait(15);
  EXPECT_TRUE(Until(isTold));
  EXPECT_TRUE(Logged("WebException"));
}

TEST_F(ServerValuesTest, WhoGoesOnWithAnotherGameIsNotToldThatHeIsSignedOut) {
  StartAt(60);
  Prefs::SetInt(RestoreProgressManager::SIGNED_OUT, 1);
  RestoreProgressManager::Instance()->OnServerResponse(
      JsonOf(R"({"success": true, "status": "imported", "user": {"id": "new", "level": 7}})"));
  Restart();
  // Level 7 is taken although he was at 60, since he chose the other game.
  EXPECT_EQ(App::Player()->level(), 7);
  EXPECT_FALSE(RestoreProgressManager::IsSignedOut());
}

TEST_F(ServerValuesTest, WhatANewcomerDidOfflineGoesOutUnderTheIdThatHeGetsLater) {
  Do("offline on");
  StartAt(1);
  Orders::Place({.path = "/api/word/word_iq/", .body = Json().Set("words", "CAT"), .verb = "PUT"});
  Wait(1);
  EXPECT_EQ(App::Player()->id, " ");
  Do("offline off");
  Restart();
  EXPECT_TRUE(Until([this] { return !server().LastBody("/api/word/word_iq/").IsNull(); }));
  // Without this, the next check would also pass if both ids were still blank.
  EXPECT_NE(App::Player()->id, " ");
  EXPECT_EQ(server().LastBody("/api/word/word_iq/")["user_id"].Text(), App::Player()->id);
}
