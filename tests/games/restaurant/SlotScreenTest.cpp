/*
 * Drives the slot screen with taps, holds and drags and checks that what is shown agrees with what
 * is paid. A spin runs from the tap over the stopping reels to the payout, when SpinResult becomes
 * empty, and then through a pause before the screen is free; several tests act in just one of
 * these stretches. The status of the reels is static. The PlayedSlotTest runs the real program
 * instead, to stop it in the middle of a spin.
 */
#include "tests/games/restaurant/SlotScreenTest.h"

#include "app/behavior/GameplayBehavior.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/hud/Decor.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "tests/games/restaurant/PlayedRestaurantTest.h"

namespace Larderlux {
namespace {

using Reels = LDQReelsController;

TEST_F(SlotScreenTest, EveryPayoutIsShownOnTheLineAndPaidAsWritten) {
  // Eight spins at a bet of 2, with one shield and the spins prize among them: 45 - 16 + 1 + 20 =
  // 50, hence the full bar at the end.
  Begin(R"({"level": 5, "spins": 45, "bet": 2, "shields": 2})");
  for (const char* payout :
       {"None", "Coin1", "Bag2", "Bag3", "Attack", "Raid", "Shield", "Spins"}) {
    SCOPED_TRACE(payout);
    const int64_t coins = Coins();
    const int spins = Me().spins;
    SpinFor(payout);
    // Copied, because the result is gone once it is paid.
    const LDQSpin spin = *Slot().SpinResult;
    Tap("Spin");  // changes nothing
    Tap("Bet");
    ASSERT_TRUE(Until([] { return !Slot().SpinResult; }));
    for (int reel = 0; reel < Reels::kReels; ++reel) {
      const LDQReelSymbolItem& item = *Screen().reelsController->OnPayline(reel);
      EXPECT_EQ(item.SymbolName(), spin.ReelResult(reel));
      EXPECT_NEAR(item.object()->position().y, 0, 0.5);
    }
    if (spin.payout == LDQPayout::Bag2) {
      EXPECT_EQ(Text("Payout"), LDQGameEconHelper::GetNumberFormatInt(Coins() - coins));
    }
    EXPECT_EQ(Coins(), coins + spin.coinGain.ToLong());
    EXPECT_EQ(Me().spins, spins - 2 + spin.spinGain);
    AwaitEnd();
  }
  EXPECT_EQ(Text("Payout"), "20 SPINS");
  Wait(2);
  EXPECT_EQ(Text("SpinBar/Spins"), "50/50");
  EXPECT_EQ(Text("Surplus"), "FULL");
  EXPECT_EQ(Me().shields, 3);
}

TEST_F(SlotScreenTest, TheLastReelRunsLongerAfterTwoAlike) {
  Begin(R"({"spins": 40})");
  for (const char* payout : {"Coin3", "None", "None", "None"}) {
    SpinFor(payout);
    // A None may or may not begin with two alike, so the expectation comes from the result itself.
    const bool alike = Slot().SpinResult->reel1Result() == Slot().SpinResult->reel2Result();
    Wait(1.6);
    EXPECT_EQ(Reels::spinStatus == Reels::STOPING, alike);
    AwaitEnd();
  }
}

TEST_F(SlotScreenTest, HoldingSpinsOnOnceThatIsUnlocked) {
  Begin(R"({"spins": 30, "spun": 22})");
  const auto hold = [this] {
    Do("press Spin");
    Wait(1.2);
    Do("release");
  };
  hold();
  EXPECT_FALSE(Slot().IsAutoSpin());
  AwaitEnd();
  EXPECT_EQ(Me().totalSpinned, 23);

  Set(R"({"spun": 100})");
  hold();
  EXPECT_EQ(Text("Spin/Cap"), "STOP");
  // Two spins are counted and a third is on its way; the tap lets that one finish and no fourth
  // follow.
  ASSERT_TRUE(Until([] { return Me().totalSpinned == 102 && Slot().SpinResult; }));
  Tap("Spin");
  AwaitEnd();
  Wait(1);
  EXPECT_EQ(Me().totalSpinned, 103);
  EXPECT_FALSE(Screen().Spinning());
}

TEST_F(SlotScreenTest, HoldingWithoutSpinsBringsOneOffer) {
  Begin(R"({"spins": 0})");
  Do("press Spin");
  Wait(2);
  Do("release");
  // Holding on for two seconds must not queue the offer again.
  EXPECT_EQ(WGWindowManager::Instance()->GetActiveAndQueuedWindowCount(), 1);
  EXPECT_FALSE(Slot().IsAutoSpin());
}

TEST_F(SlotScreenTest, ASpinInThePauseAfterAnotherStillLocksTheScreen) {
  Begin(R"({"level": 3, "spins": 4, "bet": 3})");
  SpinFor("None");
  ASSERT_TRUE(Until([] { return !Slot().SpinResult; }));
  // Begun after the first spin was paid but before the screen was free. One spin is left, so the
  // bet falls to 1, and the end of the first must not unlock the screen under the second.
  SpinFor("None");
  EXPECT_EQ(Slot().SpinBet(), 1);
  Wait(0.8);
  EXPECT_TRUE(Screen().Spinning());
  EXPECT_FALSE(Sees("LDQOutOfSpinPopup"));
  AwaitEnd();
  Wait(0.5);
  EXPECT_TRUE(Sees("LDQOutOfSpinPopup"));
}

TEST_F(SlotScreenTest, NothingComesOverTheCoinsOfASpinButThePauseAfterThemIsFree) {
  Begin(R"({"spins": 10})");
  SpinFor("Coin3");
  ASSERT_TRUE(Until([] { return !Slot().SpinResult; }));
  // The spin is paid already, but its coins are still on their way to the counter, which has
  // caught up when the move ends.
  EXPECT_TRUE(Gameplay().IsMoveUnderWay());
  ASSERT_TRUE(Until([] { return !Gameplay().IsMoveUnderWay(); }));
  EXPECT_EQ(Text("Coins/Counter/Label"), LDQGameEconHelper::GetNumberFormatInt(Coins()));
  EXPECT_TRUE(Screen().Spinning()) << "auto-spin would go on now";
}

TEST_F(SlotScreenTest, TheEndWaitsForOthersButNotForEver) {
  Begin(R"({"spins": 10})");
  SceneObject* const event = SceneObject::Make("Event");
  // The end is held in this object's name, so destroying it lets the screen go on.
  Screen().IncrementInterruptCounterPostSpin1(event);
  SpinFor("None");
  Wait(5);
  EXPECT_EQ(Reels::spinStatus, Reels::END);
  event->Destroy();
  Wait(0.1);
  EXPECT_EQ(Reels::spinStatus, Reels::IDLE);

  AnswerPayouts([] { return true; });  // and never reports
  const int64_t coins = Coins();
  SpinFor("Raid");
  // Patience runs only from the call of the payout screen, after the reels have stopped, so by now
  // it is not used up and nothing is paid yet.
  Wait(LDQSlotUIManager::kPatience);
  EXPECT_EQ(Coins(), coins);
  AwaitEnd();
  EXPECT_GT(Coins(), coins);
  EXPECT_TRUE(Logged("goes on without the payout screen"));
}

TEST_F(SlotScreenTest, AnAttackOfTheOpeningWaitsForItsLesson) {
  // Static, so that the lambdas without captures can reach them. The count outlives a run of the
  // test and is therefore set back below.
  static Action used;
  static int screens;
  Begin(R"({"spins": 10, "spun": 0, "tutorial": 62})");
  screens = 0;
  // Counts the call and returns false, as the count is never below 0.
  AnswerPayouts([] { return ++screens < 0; });
  RestaurantHooks::Get().showFTUX.answer = [](LDQFTUXType step, Action then) {
    used = then;
    return step == LDQFTUXType::Attack_6;
  };
  while (LDQGameEconHelper::GetScriptedSpin(Me().totalSpinned)->Payout != LDQPayout::Attack)
    ++Me().totalSpinned;
  Tap("Spin");
  Wait(5);
  EXPECT_EQ(screens, 0);
  // Ends the lesson, and only now may the payout screen be called. The static is emptied before
  // the action runs.
  std::exchange(used, {})();
  AwaitEnd();
  EXPECT_EQ(screens, 1);
  Wait(0.6);
  EXPECT_TRUE(Sees("SpinHand/Picture"));
}

TEST_F(SlotScreenTest, AnIdleNewcomerWithoutSpinsIsInvitedToBuild) {
  Begin(R"({"spins": 0, "coins": 900000})");
  Wait(2.5);
  EXPECT_TRUE(Sees("Invitation/Hand/Picture"));
  Set(R"({"spins": 1})");
  Wait(4.2);
  EXPECT_FALSE(Sees("Invitation/Hand/Picture"));
}

TEST_F(SlotScreenTest, NobodyIsInvitedBehindAWindow) {
  Begin(R"({"spins": 0, "coins": 900000})");
  Tap("Stars");
  Wait(2.5);
  EXPECT_FALSE(Sees("Invitation/Hand/Picture"));
}

TEST_F(SlotScreenTest, ASwipeLeadsToTheRestaurantButNotDuringASpin) {
  // The wanted direction is (0, 1). The first drag is 121 long and leans 19 degrees; 120 is too
  // short, a lean of 20 degrees is too much, and the last goes the opposite way.
  for (const auto& [to, swipe] :
       {std::pair(Vec2{39, 115}, true), {{0, 120}, false}, {{70, 190}, false}, {{0, -300}, false}})
    EXPECT_EQ(IsSwipe({}, to, {0, 1}), swipe);

  Begin(R"({"spins": 10})");
  SpinFor("None");
  Do("drag 540,700 540,1300");
  AwaitEnd();
  EXPECT_EQ(MetaGame().getActiveSceneType(), SceneType::Game);
  Do("drag 540,700 540,1300");
  // The way to the restaurant has begun, so this spin must be refused: only the first was paid, 10
  // - 1 = 9.
  Screen().Spin();
  EXPECT_EQ(Me().spins, 9);
  ASSERT_TRUE(Until([] { return MetaGame().getActiveSceneType() == SceneType::Special; }));
}

TEST_F(SlotScreenTest, TheFrameCountsWhatWaitsAndMakesRoomForTheBanner) {
  Begin(R"({"level": 35, "built": 6, "damaged": [1, 4], "coins": 900000000, "shields": 2})");
  EXPECT_EQ(Text("Menu/Badge"), "2");
  EXPECT_TRUE(Sees("Shield4/Empty"));
  EXPECT_FALSE(Sees("Shield5/Empty"));
  EXPECT_EQ(Localization::Localize("golden_apples_cap_first", "#currency"), "Stars");

  auto* const forAd = Scenes::FindFirst<ScaleRestaurantForAd>(true);
  const Rect whole = forAd->chainedRegion->worldRect();
  // A second round shows that the region comes back exactly and does not lose a little with each
  // banner.
  for (int twice = 0; twice < 2; ++twice) {
    forAd->object()->SetActive(true);
    const Rect above = forAd->chainedRegion->worldRect();
    EXPECT_NEAR(above.bottom(), forAd->object()->worldRect().top(), 1);
    EXPECT_NEAR(above.left(), whole.left(), 1);
    EXPECT_NEAR(above.right(), whole.right(), 1);
    forAd->object()->SetActive(false);
    EXPECT_EQ(forAd->chainedRegion->worldRect(), whole);
  }
}

TEST_F(SlotScreenTest, CoinsPourInProportionToTheWin) {
  Begin("{}");
  LDQSpinInfoController& info = *Screen().spinInfoController;
  for (const auto& [base, win, rate] : {std::tuple(2500, 12500, 125), {9, 90, 0}, {0, 5, 0}}) {
    info.ShowCoinGetEffects(base, win);
    EXPECT_EQ(info.coinsGetEffects->rate, rate);
  }
}

using PlayedSlotTest = PlayedRestaurantTest;

TEST_F(PlayedSlotTest, ASpinThatIsKilledOnItsWayPaysOnce) {
  Start();
  Do({"until Balances/Stars", "event none", R"(knob word_gameplay.db_ftux {"lvl": 1000000})",
      R"(restaurant {"taught": true, "spins": 20})", "wait 1"});
  Start();
  Do({"until Spin", R"(restaurant {"next": "Coin3"})"});
  Run({"tap Spin"});
  const int before = game->Number("Top/Balances/Coins");
  Do({"wait 6"});
  const int win = game->Number("Payout"), coins = game->Number("Top/Balances/Coins");
  EXPECT_GT(win, 0);
  EXPECT_EQ(coins, before + win);
  // The same result is forced again, so its win is known and can be added after the kill. Two
  // spins at a bet of 1 leave 18 of the 20.
  Do({R"(restaurant {"next": "Coin3"})"});
  Run({"tap Spin", "wait 0.5"});
  Start();
  Do({"until Spin", "wait 3"});
  EXPECT_EQ(game->Number("Top/Balances/Coins"), coins + win);
  EXPECT_EQ(game->Text("SpinBar/Spins"), "18/50");
}

TEST_F(SlotScreenTest, WhoCanBuildForTheFirstTimeIsShownTheWayBetweenSpins) {
  Begin(R"({"level": 1, "built": 1, "coins": 5000000, "spins": 20})");
  const SceneObject& hand = *Screen().swipePromptHand;
  Wait(3);
  EXPECT_FALSE(hand.active()) << "he knows it, and has spins left";
  // Clears the bit of this one lesson, so it counts as not yet taught and the hand may come
  // although spins are left.
  Me().tutorialCompleted &= ~(1 << static_cast<int>(LDQFTUXType::KeepBuilding_17));
  EXPECT_TRUE(Until([&] { return hand.active(); }));
  SpinFor("Coin3");
  Frames(3);
  EXPECT_FALSE(hand.active());
}

}  // namespace
}  // namespace Larderlux
