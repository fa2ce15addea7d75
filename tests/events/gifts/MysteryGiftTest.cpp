#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "events/gifts/MysteryGiftFlyoutMessage.h"
#include "events/gifts/WGMysteryGiftPopup.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/words/completion/CompletionTest.h"

class MysteryGiftTest : public CompletionTest {
 protected:
  // By finishing the level before it.
  void Reach(int level) {
    Enter(level - 1);
    Solve();
    GameTest::Enter(SceneType::Game);
    Wait(1);
  }
  // Behind whatever else has come.
  static bool GiftComes() {
    for (; Window() && !Window()->Get<WGMysteryGiftPopup>(); Wait(0.8))
      WGWindowManager::Instance()->CloseCurrentWindow();
    return Window();
  }
  static PlayerProperties& player() { return *App::Player()->properties; }
};

TEST_F(MysteryGiftTest, IsPromisedAtEveryTenthLevelOnTheWay) {
  for (const auto& [level, promised] : {std::pair{11, false}, {60, false}, {40, true}}) {
    Reach(level);
    EXPECT_EQ(Sees("Rail/Reminder"), promised) << level;
  }
  EXPECT_EQ(Text("Rail/Reminder"), "Reach Level 50 to receive a Mystery Gift!");
  EXPECT_FALSE(MysteryGiftFlyoutMessage::Instance()->ShowMessage("Another"));
  Wait(3);
  EXPECT_FALSE(Sees("Rail/Reminder"));

  GameTest::Enter(SceneType::Game);
  Wait(1);
  EXPECT_FALSE(Sees("Rail/Reminder")) << "only right after a level";
}

TEST_F(MysteryGiftTest, IsNotForWhoHasHadTheTrialOrJustComesBack) {
  App::Player()->SetLevel(50);
  GameTest::Enter(SceneType::Game);
  Wait(4);
  EXPECT_FALSE(GiftComes());

  player().numTrialSubs = 1;
  Reach(40);
  EXPECT_FALSE(Sees("Rail/Reminder"));
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST_F(MysteryGiftTest, LeadsToTheGoldenTicketOnce) {
  Reach(50);
  ASSERT_TRUE(GiftComes());
  const Decimal before = App::Player()->credits();
  EXPECT_EQ(Part("Open")->scale(), Vec2()) << "not before the gift has been seen";
  Wait(3);
  Tap("Open");
  Do("until WGSubscriptionPopup");
  EXPECT_EQ(WGSubscriptionManager::subEntryPoint, TrackerPurchasePoints::GT_Mystery_Gift_Popup);
  EXPECT_EQ(App::Player()->credits(), before);

  Restart();
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST_F(MysteryGiftTest, ItsCoinsWaitThroughAKillAndArePaidOnce) {
  Choose(GameId::Pocketril);
  Reach(50);
  ASSERT_TRUE(GiftComes());
  Restart();
  GameTest::Enter(SceneType::Game);
  Wait(4);
  ASSERT_TRUE(GiftComes());
  EXPECT_EQ(Text("Card/Amount"), "200");

  const Decimal before = App::Player()->credits();
  Tap("Collect");
  Window()->Get<WGMysteryGiftPopup>()->OnCollect();
  Restart();
  EXPECT_EQ(App::Player()->credits(), before + 200);
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST(PlayedMysteryGiftTest, ThePromiseWaitsForTheAdBetweenLevels) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--server " + server.Url());
  const auto does = [&](const std::string& command) { return game.Does(command); };
  ASSERT_TRUE(does("until Play") && does("event none") && does(R"(player {"level": 39})"));
  for (int step = 0; step < 40 && game.Text("AdCard").empty(); ++step) {
    if (!does("tap Play") && !GetOn(does)) does("solve");
    does("wait 2");
  }
  ASSERT_TRUE(does("until AdCard") && does("gone AdCard") && does("until Rail/Reminder"));
  does("wait 0.5");
  EXPECT_EQ(game.Text("Rail/Reminder"), "Reach Level 50 to receive a Mystery Gift!");
}

TEST(PlayedMysteryGiftTest, ComesAtLevelFiftyAndClosesWithItsCoinsCounted) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--game Pocketril --server " + server.Url());
  const auto does = [&](const std::string& command) { return game.Does(command); };
  ASSERT_TRUE(does("until Play") && does(R"(player {"level": 49})"));
  for (int step = 0; step < 40 && game.Text("WGMysteryGiftPopup").empty(); ++step) {
    if (!does("tap Play") && !GetOn(does)) does("solve");
    does("wait 2");
  }
  const int before = Json::Parse(Split(game.Do("player"), "\n")[0]).value()["credits"].Int();
  ASSERT_TRUE(GetPast(does, "tap WGMysteryGiftPopup/Card/Collect"));
  ASSERT_TRUE(does("wait 6") && does("gone WGMysteryGiftPopup"));
  EXPECT_EQ(game.Number("TopBar/Coins"), before + 200);
  EXPECT_EQ(Trim(game.Do("errors")), "ok");
}
