/*
 * Tests when the prize balloon may come, what it pays and what a restart keeps. Most tests call
 * Qualify, which enters a level and puts the player just inside the limits, then change one thing
 * and ask the manager or let time pass with Wait. The economy, the player and the manager's
 * progress are shared state that outlives a single case, so Reset sets them again. Two further
 * tests play the game through text commands and pin the form of the saved record.
 */
#include "app/behavior/BehaviorHooks.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "events/balloon/PrizeBalloonUIController.h"
#include "events/balloon/WGPrizeBalloonManager.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/support/PlayedTest.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/flow/FlowHooks.h"

using testing::HasSubstr;

class PrizeBalloonTest : public CompletionTest {
 protected:
  // In a level, with all that a balloon asks for, and nothing to spare.
  void Qualify() {
    Enter(42);
    manager().object()->Get<FrameSkipper>()->disableSkip = true;
    Reset();
  }
  // The values sit next to their limits, so a case can cross one with the smallest step: 119
  // credits pass and 120 fail, 3 levels pass and 2 fail. An empty last_purchase makes the player a
  // NonPayer.
  static void Reset() {
    PrizeBalloonEcon::Get() = {};
    PrizeBalloonEcon::Get().FeatureEnabled = true;
    player().SetLevel(42);
    player().SetCredits(119);
    player().last_purchase = {};
    progress() = {};
    progress().levelsCompletedThisSession = 3;
  }
  static void Bought(double daysAgo) {
    player().last_purchase = DateTimeCheat::UtcNow().AddDays(-daysAgo);
  }
  static void Shown(int secondsAgo) {
    progress().lastBalloonShownTime = DateTimeCheat::UtcNow() - TimeSpan::FromSeconds(secondsAgo);
  }
  static WGPrizeBalloonManager& manager() { return *WGPrizeBalloonManager::Instance(); }
  static PrizeBalloon::Progress& progress() { return manager().progress; }
};

TEST_F(PrizeBalloonTest, ComesOnlyWhenAllConditionsHold) {
  Qualify();
  // The changes are plain function pointers, which only lambdas without captures convert to; that
  // is why the helpers they use are static.
  const struct {
    const char* what;
    void (*change)();
    bool comes;
  } cases[] = {
      {"as it is", [] {}, true},
      {"off", [] { PrizeBalloonEcon::Get().FeatureEnabled = false; }, false},
      {"too early", [] { player().SetLevel(41); }, false},
      {"enough coins", [] { player().SetCredits(120); }, false},
      {"third today", [] { progress().dailyShownTimes = 2; }, true},
      {"fourth today", [] { progress().dailyShownTimes = 3; }, false},
      {"two levels", [] { progress().levelsCompletedThisSession = 2; }, false},
      {"payer", [] { Bought(4.9); }, false},
      {"lapsed payer", [] { Bought(5); }, true},
      {"too soon", [] { Shown(299); }, false},
      {"rested", [] { Shown(300); }, true},
      {"window", [] { MetaGame().ShowWindow("WGHowToPlayPopup"); }, false},
      {"forced", [] { manager().hack_forceToShow = true; }, true},
  };
  for (const auto& one : cases) {
    // Without this a case would inherit the change before it. Reset does not touch
    // hack_forceToShow, so the case that sets it stands last.
    Reset();
    one.change();
    EXPECT_EQ(manager().IsEligibleToTrigger(), one.comes) << one.what;
  }
  EXPECT_THAT(manager().GetEligibilityInfo(), HasSubstr("Payer type: NonPayer, eligible? "));

  const Kept<BehaviorHooks> hooks{BehaviorHooks::Get()};
  BehaviorHooks::Get().playingCategoryPack.answer = [] { return true; };
  EXPECT_FALSE(manager().IsEligibleToTrigger());
}

TEST_F(PrizeBalloonTest, HoldsMoreForThoseWhoNeverPaid) {
  Qualify();
  const auto draws = [] {
    std::map<int, int> counts;
    for (int i = 0; i < 900; ++i) ++counts[manager().GetCoinReward()];
    return counts;
  };
  // The spread of 900 draws at one third is about 14, so a margin of 60 fails by chance very
  // rarely. ElementsAre also rejects an amount outside the two expected.
  const auto about = [](int amount, int times) {
    return testing::Pair(amount, testing::AllOf(testing::Gt(times - 60), testing::Lt(times + 60)));
  };
  EXPECT_THAT(draws(), testing::ElementsAre(about(10, 300), about(15, 600)));
  // 30 days is past the 5 after which a payer qualifies again, yet the smaller prizes still apply.
  Bought(30);
  EXPECT_THAT(draws(), testing::ElementsAre(about(5, 600), about(10, 300)));
}

TEST_F(PrizeBalloonTest, PaysOnceAtTheTapAndOffersAVideoAfterwards) {
  Qualify();
  manager().CheckEligibility();
  Wait(5);
  Tap("PrizeBalloon/Balloon");
  // Read straight after the tap, so the prize must already be in: 119 + 10 or 119 + 15.
  const Decimal balance = player().credits();
  EXPECT_THAT(balance.ToInt(), testing::AnyOf(129, 134));
  // A second tap on the same balloon must change neither the balance nor the count checked after
  // the restart.
  PrizeBalloonUIController::Instance()->OnBalloonTapped();
  Wait(1.5);
  EXPECT_FALSE(Window());
  Wait(1);
  EXPECT_TRUE(Sees("WGFreeHintPopup"));

  Restart();
  EXPECT_EQ(player().credits(), balance);
  EXPECT_EQ(player().properties->prizeBalloonTapped, 1);
  EXPECT_EQ(player().properties->prizeBalloonAppeared, 1);
  // Moving the time zone must not stretch the time since the last balloon.
  Do("zone +3h");
  EXPECT_LT(manager().GetSecondsSinceLastBalloon(), 60);
}

TEST_F(PrizeBalloonTest, FliesOffUntappedAndIsCountedForItsLevelAndDay) {
  Qualify();
  manager().CheckEligibility();
  Wait(10.5);
  EXPECT_FALSE(Window());
  Wait(1.2);
  EXPECT_TRUE(Sees("WGFreeHintPopup"));
  EXPECT_EQ(player().credits(), Decimal(119));

  WGWindowManager::Instance()->CloseAllWindows();
  Json facts;
  FlowHooks::Get().levelCompleteFacts.Run(facts);
  EXPECT_EQ(facts["Prize Balloon Appearance"].Int(), 1);
  Solve();
  EXPECT_EQ(manager().GetTracking_BalloonsAppearedInLevel(), 0);
  EXPECT_EQ(progress().levelsCompletedThisSession, 4);

  // On the same day the count of 1 stays; only the check after the clock has moved on a day clears
  // it.
  manager().ValidateProgress();
  EXPECT_EQ(progress().dailyShownTimes, 1);
  Do("clock +1d");
  manager().ValidateProgress();
  EXPECT_EQ(progress().dailyShownTimes, 0);
  manager().OnQuit();
  Restart();
  EXPECT_EQ(progress().levelsCompletedThisSession, 0);
}

using PlayedBalloonTest = PlayedTest;

TEST_F(PlayedBalloonTest, ComesAfterThreeLevelsAndItsCoinsOutliveAKill) {
  Start();
  Do({"until Play", "event none", R"(player {"level": 42})"});
  PlayUntil("\"Level 45\"");
  // With no credits beforehand, the sum after the next start is the prize alone, 10 or 15.
  Do({R"(player {"credits": 0})"});
  Run({"tap PrizeBalloon/Balloon", "idle"});
  Start();
  Do({"until Play"});
  EXPECT_THAT(Coins(), testing::AnyOf(10, 15));
}

TEST(PrizeBalloonRecord, KeepsItsForm) {
  ExpectKept<PrizeBalloon::Progress>(
      R"({"lvls_completed":15,"last_time":"2027-03-10T10:00:00Z","daily_shown_times":2,)"
      R"("appearance_in_lvl":3})");
}
