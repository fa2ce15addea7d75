/*
 * Checks the mystery gift of level 50: its promise on the way, who gets none, and that its coins
 * are paid once even when the program restarts in between. One fixture calls into the game
 * directly and reaches a level by solving the one before it; the other plays the program by
 * commands.
 */
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "events/gifts/MysteryGiftFlyoutMessage.h"
#include "events/gifts/WGMysteryGiftPopup.h"
#include "tests/support/PlayedTest.h"
#include "tests/words/completion/CompletionTest.h"

class MysteryGiftTest : public CompletionTest {
 protected:
  // By finishing the level before it.
  void Reach(int level) {
    // The win matters: Reach(50) solves level 49 and so brings the gift, while merely setting the
    // level to 50 does not.
    Enter(level - 1);
    Solve();
    GameTest::Enter(SceneType::Game);
    Wait(1);
  }
  // Behind whatever else has come.
  static bool GiftComes() {
    // Closes one window after another until the gift is in front or none is left, so a window that
    // remains after the loop can only be the gift. It changes what is open even when the answer is
    // false.
    for (; Window() && !Window()->Get<WGMysteryGiftPopup>(); Wait(0.8))
      WGWindowManager::Instance()->CloseCurrentWindow();
    return Window();
  }
  static PlayerProperties& player() { return *App::Player()->properties; }
};

TEST_F(MysteryGiftTest, IsPromisedAtEveryTenthLevelOnTheWay) {
  // 60 is a tenth level like 40 but lies past the gift at 50, so only 40 gets the promise.
  for (const auto& [level, promised] : {std::pair{11, false}, {60, false}, {40, true}}) {
    Reach(level);
    EXPECT_EQ(Sees("Rail/Reminder"), promised) << level;
  }
  EXPECT_EQ(Text("Rail/Reminder"), "Reach Level 50 to receive a Mystery Gift!");
  // The reminder is still up, so a second message is turned down; three seconds later the first
  // has gone by itself.
  EXPECT_FALSE(MysteryGiftFlyoutMessage::Instance()->ShowMessage("Another"));
  Wait(3);
  EXPECT_FALSE(Sees("Rail/Reminder"));

  GameTest::Enter(SceneType::Game);
  Wait(1);
  EXPECT_FALSE(Sees("Rail/Reminder")) << "only right after a level";
}

TEST_F(MysteryGiftTest, IsNotForWhoHasHadTheTrialOrJustComesBack) {
  // The level is set without a win before it, so no gift may come.
  App::Player()->SetLevel(50);
  GameTest::Enter(SceneType::Game);
  Wait(4);
  EXPECT_FALSE(GiftComes());

  // One trial is enough to stop both the promise at 40 and the gift at 50.
  player().numTrialSubs = 1;
  Reach(40);
  EXPECT_FALSE(Sees("Rail/Reminder"));
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST_F(MysteryGiftTest, LeadsToTheGoldenTicketAndThenToItsCoinsOnce) {
  Reach(50);
  ASSERT_TRUE(GiftComes());
  const Decimal before = App::Player()->credits();
  EXPECT_EQ(Part("Open")->scale(), Vec2()) << "not before the gift has been seen";
  Wait(3);
  Tap("Open");
  Do("until WGSubscriptionPopup");
  EXPECT_EQ(WGSubscriptionManager::subEntryPoint, TrackerPurchasePoints::GT_Mystery_Gift_Popup);
  // Opening the gift pays nothing yet; the coins come after the offer has been closed.
  EXPECT_EQ(App::Player()->credits(), before);

  Restart();  // at the offer
  // The restart fell between opening and paying, so the gift must come again and the same way be
  // walked to its end.
  GameTest::Enter(SceneType::Game);
  Wait(4);
  ASSERT_TRUE(GiftComes());
  Wait(3);
  Tap("Open");
  Do("until WGSubscriptionPopup");
  WGWindowManager::Instance()->CloseCurrentWindow();
  Do("until MysteryGiftCoins");
  Wait(1);
  Tap("Collect");
  EXPECT_EQ(App::Player()->credits(), before + 200);

  Restart();
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST_F(MysteryGiftTest, ItsCoinsWaitThroughAKillAndArePaidOnce) {
  // In this game the gift's own card shows the coins and collects them, with no offer in between.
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
  // Collects a second time past the button, and the sum after the restart must still have grown by
  // 200 only.
  Window()->Get<WGMysteryGiftPopup>()->OnCollect();
  Restart();
  EXPECT_EQ(App::Player()->credits(), before + 200);
  Reach(50);
  EXPECT_FALSE(GiftComes());
}

TEST_F(MysteryGiftTest, WaitsForWhoEndsHisDayOnReachingIt) {
  Enter(49);
  Solve();
  // The program ends after the win but before the next level is entered, so the gift has to be
  // kept across the restart.
  Restart();
  GameTest::Enter(SceneType::Game);
  Wait(4);
  EXPECT_TRUE(GiftComes());
}

using PlayedMysteryGiftTest = PlayedTest;

TEST_F(PlayedMysteryGiftTest, ThePromiseWaitsForTheAdBetweenLevels) {
  Start();
  // From 39 a single win reaches 40, where the promise is due.
  Do({"until Play", R"(player {"level": 39})"});
  Does("event none");  // there are none when this folder is built alone
  PlayUntil("AdCard");
  Do({"gone AdCard", "until Rail/Reminder", "wait 0.5"});
  EXPECT_EQ(game->Text("Rail/Reminder"), "Reach Level 50 to receive a Mystery Gift!");
}

TEST_F(PlayedMysteryGiftTest, ComesAtLevelFiftyAndClosesWithItsCoinsCounted) {
  Start("--game Pocketril");
  Do({"until Play", R"(player {"level": 49})"});
  PlayUntil("WGMysteryGiftPopup");
  const int before = Coins();
  Run({"tap WGMysteryGiftPopup/Card/Collect"});
  Do({"gone WGMysteryGiftPopup"});
  EXPECT_EQ(game->Number("TopBar/Coins"), before + 200);
}

TEST_F(PlayedMysteryGiftTest, WhoLooksElsewhereBeforeHeTakesItHasItOnce) {
  Start();
  Do({"until Play", R"(player {"level": 49})"});
  PlayUntil("WGMysteryGiftPopup");
  const int before = Coins();
  // He closes the offer, leaves while the coins wait, and has an ad to close on his return before
  // he can collect. After that there must be nothing left to open, and the 200 must have been
  // added once.
  Do({"wait 3", "tap Open", "until WGSubscriptionPopup", "wait 1", "key Back",
      "until MysteryGiftCoins", "wait 1", "leave", "until CloseAd", "tap CloseAd", "wait 1",
      "tap MysteryGiftCoins/Card/Collect", "gone MysteryGiftCoins", "wait 5"});
  EXPECT_FALSE(Does("tap Open"));
  EXPECT_EQ(Coins(), before + 200);
}
