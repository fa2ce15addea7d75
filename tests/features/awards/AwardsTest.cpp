// What the server and links give is shown, and paid once.

#include "app/App.h"
#include "app/Rewards.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "features/awards/AwardController.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"
#include "ui/popups/WGMessagePopup.h"

using testing::HasSubstr;

namespace {

class AwardsTest : public GameTest {
 protected:
  // Sends the awards within a player update and leaves a second for the first message to come up.
  void Give(std::string_view awards) {
    Do("player " + Json().Set("awards", JsonOf(awards)).Write());
    Wait(1);
  }
  // The message that it was.
  std::string Answer() {
    // The text has to be read before the tap closes the window. The five seconds after it cover
    // the payment and the arrival of the next message, so calls can follow one another directly.
    const std::string text = Text("WGMessagePopup/Card/Message");
    Tap("WGMessagePopup/Card/Answers/First");
    Wait(5);
    return text;
  }
};

TEST_F(AwardsTest, EachKindHasItsMessageAndAnUnknownOneHoldsNoneUp) {
  StartServer();
  Start();
  Player& player = *App::Player();
  const Decimal coins = player.credits();
  const int gems = player.gems(), food = player.food();
  // No message is expected for "hats", which comes first and must not block the rest. The others
  // are answered in the order given.
  Give(R"([{"kind": "hats", "amount": 1}, {"kind": "credits", "amount": 1200},
           {"kind": "gems", "amount": 3}, {"kind": "pets_food", "amount": 2},
           {"kind": "name_change", "contents": "Robin <b>"}, {"kind": "no_ads", "amount": 1},
           {"kind": "level", "amount": 4}])");
  // Nothing is paid on arrival; the coins come with the answer.
  EXPECT_EQ(player.credits(), coins);
  for (const char* part :
       {"1,200 coins!", "3 gems!", "2 pet supplies!", "Robin", "no-ads time", "level progress"})
    EXPECT_THAT(Answer(), HasSubstr(part));
  EXPECT_FALSE(Sees("WGMessagePopup"));
  EXPECT_EQ(player.credits(), coins + 1200);
  EXPECT_EQ(player.gems(), gems + 3);
  EXPECT_EQ(player.food(), food + 2);
}

TEST_F(AwardsTest, ANoticeOfTheServerIsShownOnce) {
  StartServer();
  Start();
  Do(R"(player {"notices": [{"msg": "Servers rest tonight", "ack": "OK", "loc": false}]})");
  Wait(1);
  EXPECT_EQ(Answer(), "Servers rest tonight");
  // An answered notice must not come back at the next start.
  Restart();
  Wait(1);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(AwardsTest, ALevelGivenDuringPlayIsLoadedAndTheNextAwardFollows) {
  App::Player()->SetLevel(3);
  StartServer();
  Enter(SceneType::Game);
  Give(R"([{"kind": "level", "amount": 4}, {"kind": "credits", "amount": 5}])");
  EXPECT_THAT(Answer(), HasSubstr("level progress"));
  // The board in play is replaced by level 4, and the reload must not lose the award that waits
  // behind it.
  EXPECT_EQ(Text("LevelName/Level"), "Level 4");
  EXPECT_THAT(Answer(), HasSubstr("5 coins!"));
}

TEST_F(AwardsTest, TheCoinCounterGivesWayToThatOfTheNextAward) {
  StartServer();
  Start();
  Give(R"([{"kind": "credits", "amount": 5}, {"kind": "pets_food", "amount": 2}])");
  // Taps here instead of calling Answer(), whose five seconds would pass over the moment when the
  // counter shows. The waits of 1 and 4 seconds add up to the same five.
  Tap("WGMessagePopup/Card/Answers/First");
  Wait(1);
  EXPECT_TRUE(Sees("StatView_Coins"));
  Wait(4);
  EXPECT_THAT(Text("WGMessagePopup/Card/Message"), HasSubstr("2 pet supplies!"));
  EXPECT_FALSE(Sees("StatView_Coins"));
}

TEST_F(AwardsTest, WaitsUntilAnotherMessageIsAnswered) {
  StartServer();
  Start();
  WGMessagePopup::TellOfflineNext();
  Wait(1);
  // The offline message is already up, so the award has to wait its turn.
  Give(R"([{"kind": "credits", "amount": 5}])");
  EXPECT_THAT(Answer(), HasSubstr("internet connection"));
  EXPECT_THAT(Answer(), HasSubstr("5 coins!"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(AwardsTest, ComesBackAfterAMessageThatTookItsWindow) {
  StartServer();
  Start();
  Give(R"([{"kind": "credits", "amount": 5}])");
  // The other way round: this message takes the window from the award, which has not been answered
  // and so must come up again.
  WGMessagePopup::TellOfflineNext();
  Wait(0.5);  // the player reads it
  EXPECT_THAT(Answer(), HasSubstr("internet connection"));
  EXPECT_THAT(Answer(), HasSubstr("5 coins!"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(AwardsTest, LeavesAMessageAloneThatWaitsBehindAnotherWindow) {
  StartServer();
  Start();
  MetaGame().ShowWindow("WGSettingsPopup");
  WGMessagePopup::TellOfflineNext();
  Wait(1);
  // At this point the offline message is queued behind the settings window and cannot be seen. The
  // award must neither replace it nor overtake it.
  Give(R"([{"kind": "credits", "amount": 5}])");
  Tap("Close");
  Wait(1);
  EXPECT_THAT(Answer(), HasSubstr("internet connection"));
  EXPECT_THAT(Answer(), HasSubstr("5 coins!"));
}

TEST_F(AwardsTest, ALinkCountsOnceAndGivesOnlySoMuch) {
  Start();
  const Decimal coins = App::Player()->credits();
  const auto follow = [] {
    // Out of four awards two are shown: 999999 is cut to 1,000 and 20 passes whole, while -5 and
    // the level bring no message. That makes 1,020; the same link after a restart adds nothing.
    AwardController::Instance()->AddAwards(
        {{{"credits", 999999}}, {{"credits", -5}}, {{"level", 500}}, {{"credits", 20}}}, "a link");
    Wait(1);
  };
  follow();
  EXPECT_THAT(Answer(), HasSubstr("1,000 coins!"));
  EXPECT_THAT(Answer(), HasSubstr("20 coins!"));
  Restart();
  follow();
  EXPECT_FALSE(Sees("WGMessagePopup"));
  EXPECT_EQ(App::Player()->credits(), coins + 1020);
}

TEST_F(AwardsTest, WhatWasWonAndNeverTakenWaitsForTheLobby) {
  StartServer();
  Enter(SceneType::Game);
  const Decimal coins = App::Player()->credits();
  WonPrize prize{.wonIn = "TREASURE"};
  prize.Add("credits", 1500);
  prize.Add("pets_food", 2);
  Winnings::HandOver(prize);
  Wait(2);
  EXPECT_FALSE(Sees("WGMessagePopup"));
  Restart();
  // The restart leads to the lobby but pays nothing yet; the 1,500 coins are there only after the
  // answer.
  EXPECT_EQ(App::Player()->credits(), coins);
  Wait(1);
  EXPECT_THAT(Text("WGMessagePopup/Card/Title"), HasSubstr("TREASURE"));
  EXPECT_THAT(Answer(), HasSubstr("1,500 coins\n2 pet supplies"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
  Restart();
  EXPECT_EQ(App::Player()->credits(), coins + 1500);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(AwardsTest, NewsWaitForTheLobbyAndOutliveAKill) {
  StartServer();
  Enter(SceneType::Game);
  AwardController::Tell("ERROR", "You couldn't join Night Owls.\nClub is full");
  Wait(2);
  EXPECT_FALSE(Sees("WGMessagePopup"));
  Restart();
  Wait(1);
  EXPECT_THAT(Text("WGMessagePopup/Card/Title"), HasSubstr("ERROR"));
  EXPECT_EQ(Answer(), "You couldn't join Night Owls.\nClub is full");
  Restart();
  Wait(1);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(AwardsTest, WhatWasWonInOneThingComesInOneMessage) {
  StartServer();
  Start();
  const Decimal coins = App::Player()->credits();
  // The two LEVEL prizes are joined, 40 + 200 = 240, although CHEST lies between them, and LEVEL
  // keeps its place in front. All in all 247 coins.
  for (const auto& [wonIn, amount] : {std::pair("LEVEL", 40), {"CHEST", 7}, {"LEVEL", 200}}) {
    WonPrize prize{.wonIn = wonIn};
    prize.Add("credits", amount);
    Winnings::HandOver(prize);
  }
  Wait(1);
  EXPECT_THAT(Answer(), HasSubstr("240 coins"));
  EXPECT_THAT(Answer(), HasSubstr("7 coins"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
  EXPECT_EQ(App::Player()->credits(), coins + 247);
}

TEST_F(AwardsTest, AfterAGameThatWasWonTheNextPrizeFollows) {
  static const Rewards::Game game(kAllGames, "game_of_awards_test",
                                  [](std::string_view, const std::string&, Action paid) {
                                    // Ends the game as soon as it begins, so the test can see
                                    // whether the prize behind it still gets its message.
                                    paid();
                                    return true;
                                  },
                                  {"won_bonus_game", "A bonus game"});
  StartServer();
  Enter(SceneType::Game);
  for (const int coins : {0, 1}) {
    WonPrize prize{.wonIn = "TREASURE"};
    prize.Add("game_of_awards_test", 1);
    prize.Add("credits", coins);
    Winnings::HandOver(prize);
  }
  Restart();
  Wait(1);
  EXPECT_THAT(Answer(), HasSubstr("A bonus game"));
  EXPECT_THAT(Answer(), HasSubstr("1 coin"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

using PlayedAwardsTest = PlayedTest;

TEST_F(PlayedAwardsTest, AnAwardWaitsThroughAKillAndIsPaidOnce) {
  Start();
  Do({"until Play", R"(player {"awards": [{"kind": "credits", "amount": 70}]})", "until First"});
  // Read while the message is still unanswered, so the 70 coins are not in it yet.
  const int before = game->Number("Coins");
  Do({"leave"});
  Start();
  Do({"until First", "wait 1", "tap First", "gone WGMessagePopup", "leave"});
  Start();
  Do({"until Play", "idle", "wait 2"});
  EXPECT_EQ(game->Number("Coins"), before + 70);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(PlayedAwardsTest, TheGiftOfANotificationIsPaidOnce) {
  Start();
  Do({"until Play", "idle", R"(player {"credits": 10})", "wait 1", "leave +3h",
      "notification coins_sml_pnl", "until First", "leave"});
  Start();
  Do({"until First", "wait 1", "tap First", "gone WGMessagePopup", "leave"});
  Start();
  Do({"until Play", "idle", "wait 2"});
  // The 10 coins set above and a gift of 120; a second payment would make 250.
  EXPECT_EQ(game->Number("Coins"), 130);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

}  // namespace
