// The multiplier of golden apples, in a game that has one.

#include "app/player/CKeystash.h"
#include "economy/golden/GoldenHooks.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/words/FakeGame.h"
#include "words/streak/GoldenMultiplierEcon.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/WordStreak.h"

class GoldenMultiplierTest : public RewardsTest {
 protected:
  // The switches are set before Play, so that the level already starts with the multiplier.
  void Begin(std::string_view answers) {
    FakeGame::Set({.multiplier = true});
    GoldenMultiplierEcon::Get().gm_enabled = true;
    CKeystash::SetBool("gaFtuxShown", true);
    Play(answers);
  }
  static GoldenMultiplierManager& manager() { return *GoldenMultiplierManager::Instance(); }
  // A reference into the player's own properties, so assigning to it changes what the manager
  // reads.
  static float& bought() { return App::Player()->properties->GoldenMultiplier; }
};

TEST_F(GoldenMultiplierTest, IsGoneWhereTheGameHasNone) {
  // Played without Begin, so the fake game is never told to have a multiplier. The manager may
  // still exist at first and must be gone a frame later.
  Play("ALE|LEAK|LAKE");
  EXPECT_FALSE(GoldenMultiplierManager::IsAvaialable());
  Frames(1);
  EXPECT_FALSE(GoldenMultiplierManager::Instance());
}

TEST_F(GoldenMultiplierTest, IsToldWithEachEvent) {
  Begin("ALE|LEAK|LAKE");
  bought() = 1.5f;
  Json facts;
  AmplitudePluginHelper::InjectFeatureGlobals("Level Start", facts);
  EXPECT_EQ(facts["Golden Multiplier"].Double(), 1.5);
  EXPECT_EQ(facts["Total Multiplier"].Double(), manager().GetCurrentGoldenMultiplier());
}

TEST_F(GoldenMultiplierTest, PaysTheStreaksOfALevelAtItsEnd) {
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.f; };
  Begin("ALE|LEAK|LAKE|KALE");
  WordRegion::instance()->gameLevel->isChallengingLevel = true;
  bought() = 1.5f;
  // The bought 1.5 and the 2 from the ticket are added, not multiplied, which would give 3.
  EXPECT_FLOAT_EQ(manager().GetTotalMultipliers(), 3.5f);
  Submit("ALE LEAK LAKE");
  // Streak apples are held back during the level: three are counted after three words, but the
  // player's balance stays at 0. The last word brings the count to 6, and only then is it
  // multiplied and paid.
  EXPECT_EQ(Apples(), 0);
  EXPECT_EQ(WordStreak::ApplesFromStreak(), 3);
  Wait(1);
  EXPECT_EQ(TextIn("Multiplier/Counter"), "3");
  Submit("KALE");
  Wait(1.7);
  EXPECT_EQ(Apples(), 21);  // 6 times 3.5
  EXPECT_EQ(manager().GetCurrentLevelCompleteBonus(), 21);
  Wait(7);
  EXPECT_EQ(TextOf("Collector"), "21");  // the popup shows them arrive
}

TEST_F(GoldenMultiplierTest, EachStepCostsMore) {
  Begin("ALE|LEAK");
  struct Case {
    float multiplier, price;
  };
  // A multiplier of -1 costs the same as 1, so a value below the start is priced like the first
  // step.
  for (const Case& c : {Case{-1, 101}, Case{1, 101}, Case{1.1f, 102}, Case{1.2f, 103},
                        Case{1.5f, 107}, Case{2, 117}, Case{3, 146}, Case{10, 760}}) {
    bought() = c.multiplier;
    EXPECT_EQ(manager().GetNextCost(), c.price) << c.multiplier;
  }
}

TEST_F(GoldenMultiplierTest, SellsTheNextStep) {
  Begin("ALE|LEAK");
  bought() = 1;
  App::Player()->SetStars(150);
  Tap(Scenes::FindObject("Multiplier/Button")->worldPosition());
  Wait(1);
  EXPECT_EQ(TextOf("Now"), "1X");
  EXPECT_EQ(TextOf("Buy"), "+0.1X");
  EXPECT_EQ(TextOf("Price"), "101");
  TapOn("Buy");
  // 150 less the price of 101. The next step, from 1.1, costs 102, so the second tap must take
  // nothing and show the message instead.
  EXPECT_EQ(Apples(), 49);
  EXPECT_EQ(TextOf("Now"), "1.1X");
  EXPECT_EQ(TextIn("Multiplier/Button"), "1.1X");
  Wait(0.6);
  TapOn("Buy");
  EXPECT_EQ(Apples(), 49);
  EXPECT_TRUE(Shows("NotEnough"));
  Wait(4.1);
  EXPECT_FALSE(Shows("NotEnough"));

  WGWindowManager::Instance()->CloseAllWindows();
  Wait(1);
  // So high that no further step is sold; the popup is opened afresh to show it.
  bought() = 100;
  WGWindowManager::Instance()->ShowWindow("WGGoldenMultiplierPopup");
  Wait(1);
  EXPECT_EQ(TextOf("Buy"), "MAX REACHED");
  EXPECT_FALSE(Shows("Price"));
}

TEST_F(GoldenMultiplierTest, InvitesOnceALevelWhenStreaksHaveWonMuch) {
  Begin("ALE|LEAK");
  bought() = 1;
  const auto invites = [](int apples) {
    manager().CurrentLevelWordStreaked(apples);
    Wait(0.5);
    return Sees("Bubble");
  };
  // 49 is just too few and 50 enough. The later 60 must not invite again, as the level has had its
  // invitation; the six seconds before it make sure that the first bubble is gone and cannot be
  // taken for a new one.
  EXPECT_FALSE(invites(49));
  EXPECT_TRUE(invites(50));
  Wait(6);
  EXPECT_FALSE(Sees("Bubble"));
  EXPECT_FALSE(invites(60));
}
