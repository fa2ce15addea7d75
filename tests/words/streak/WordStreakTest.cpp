// Streaks of words and the golden apples they bring: what is shown is what is paid.

#include "app/NotificationCenter.h"
#include "app/player/CKeystash.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/FadeGroup.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/words/FakeGame.h"
#include "words/streak/GoldenApplesFeedbackWord.h"
#include "words/streak/WordStreak.h"

// Tests play a level, hand words in with Submit and compare what WordStreak counts, what the
// player was paid and what the screen shows. SetUp stores that golden apples were explained, so a
// test about newcomers has to delete that key again before it calls Play.
class WordStreakTest : public RewardsTest {
 protected:
  static constexpr const char* kManyWords =
      "ALE|ALES|LAKE|LAKES|LEAK|LEAKS|KALE|KALES|SALE|SEAL|SLAKE|SAKE|SEA|ELK";

  void SetUp() override { VazezeZudozaZuvivirShown(); }
  // Golden apples were explained before.
  static void VazezeZudozaZuvivirShown() { CKeystash::SetBool("gaFtuxShown", true); }
  // Reads the number on the screen, not the sum that was paid; -1 keeps an untouched value from
  // passing for an empty counter.
  static int Counter() {
    int apples = -1;
    FromText(TextIn("GoldenApples"), apples);
    return apples;
  }
};

TEST_F(WordStreakTest, PaysMoreForEachWordUpToTen) {
  Play(kManyWords, "LEA");
  int expected = 0, words = 0;
  for (const std::string& word : Split(kManyWords, "|")) {
    Submit(word);
    // A word pays the streak before it, at most 10: the first brings 0, the second 1, the eleventh
    // and those after it 10. After 13 words that makes 55 + 10 + 10 = 75.
    expected += std::min(words++, 10);
    EXPECT_EQ(Apples(), expected) << word;
    EXPECT_EQ(WordStreak::CurrentStreak(), words);
    if (words == 13) break;  // the level stays open
  }
  EXPECT_EQ(WordStreak::ApplesFromStreak(), expected);
  EXPECT_EQ(WordStreak::LargestStreak(), 13);
  EXPECT_EQ(App::Player()->properties->LifetimeLargestStreak(), 13);
}

TEST_F(WordStreakTest, TheCounterArrivesWithTheFirstApple) {
  Play(kManyWords);
  const auto shown = [] { return Scenes::FindObject("GoldenApples")->Get<FadeGroup>()->alpha(); };
  // The first word of a streak pays nothing, so the counter has no reason to appear yet; LAKE
  // brings the first apple.
  Submit("ALE");
  Wait(1);
  EXPECT_EQ(shown(), 0);
  Submit("LAKE");
  Wait(3);
  EXPECT_EQ(shown(), 1);
  // No wait follows: with apples already earned, the counter has to be there from the start.
  Enter();
  EXPECT_EQ(shown(), 1);
}

TEST_F(WordStreakTest, OnlyAWrongWordBreaksIt) {
  Play(kManyWords, "LEA");
  Submit("ALE LAKE");
  for (const char* const harmless : {"LEA", "LEA", "KE", "ALE"}) {
    Submit(harmless);
    EXPECT_EQ(WordStreak::CurrentStreak(), 2) << harmless;
  }
  Submit("KAE");
  EXPECT_EQ(WordStreak::CurrentStreak(), 0);
  // The new streak pays from the bottom again: ALE 0, LAKE 1, then LEAK 0, KALE 1. Had the old one
  // lived on, the sum would be 0 + 1 + 2 + 3 = 6.
  Submit("LEAK KALE");
  EXPECT_EQ(Apples(), 1 + 1);
}

TEST_F(WordStreakTest, ShowsWhatItPays) {
  // Doubles the pay, so the second word shows +2 where it would otherwise bring 1.
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.f; };
  Play(kManyWords);
  const auto* const praise = GoldenApplesFeedbackWord::Instance();
  Submit("ALE");
  Wait(1);
  EXPECT_EQ(praise->canvasGroup->alpha(), 0);
  Submit("LAKE");
  Wait(0.6);
  EXPECT_EQ(praise->canvasGroup->alpha(), 1);
  EXPECT_EQ(praise->feedbackWord->text(), "AWESOME");
  EXPECT_EQ(praise->plusApplesText->text(), "+2");
  Wait(3);
  EXPECT_EQ(praise->canvasGroup->alpha(), 0);
  EXPECT_EQ(Counter(), 2);

  // The next word begins before the apples of this one have flown.
  Submit("LEAK");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnDragBegin");
  Submit("KALE");
  Wait(0.6);
  // Only the apples of the latest word, 3 * 2, without the 4 of LEAK.
  EXPECT_EQ(praise->plusApplesText->text(), "+6");
  Wait(3);
  // The next word overtook the praise for LEAK, but its apples still reach the counter.
  EXPECT_EQ(Counter(), 2 + 4 + 6);
  EXPECT_EQ(Apples(), 2 + 4 + 6);
}

TEST_F(WordStreakTest, CountsForNewcomersWithoutPraise) {
  CKeystash::DeleteKey("gaFtuxShown");
  Play(kManyWords, "", 3);
  Submit("ALE LAKE");
  Wait(1.5);
  EXPECT_EQ(GoldenApplesFeedbackWord::Instance()->canvasGroup->alpha(), 0);
  EXPECT_EQ(Counter(), 1);
}

TEST_F(WordStreakTest, PraiseGrowsThenTakesTurns) {
  // From the fourth on, three words take turns, so streaks 4, 7 and 10 are all AMAZING.
  const char* const kWords[] = {"STREAK",     "AWESOME", "FANTASTIC",   "AMAZING",    "SPECTACULAR",
                                "INCREDIBLE", "AMAZING", "SPECTACULAR", "INCREDIBLE", "AMAZING"};
  int streak = 0;
  for (const char* const word : kWords) EXPECT_EQ(WordStreak::Praise(++streak), word);
}

static int broken;

TEST_F(WordStreakTest, LeavingTheGameBreaksItUnlessTheGameSentThePlayer) {
  using enum TrackingComponent::AppPauseIntent;
  broken = 0;
  RewardHooks::Get().streakBroken.Add(0, [] { ++broken; });
  Play(kManyWords);
  // The first round leaves a streak of 2, which the second lengthens to 3 before it is lost.
  for (const auto reason : {Ads, None}) {
    Submit(reason == Ads ? "ALE LAKE" : "LEAK");
    const int before = WordStreak::CurrentStreak();
    if (reason == Ads) TrackingComponent::SetCurrentIntent(Ads);  // it sends him out of the game
    World::Pause(true);
    World::Pause(false);
    // Set only after the return, so it must not excuse the pause: what counts is the intent at the
    // moment of leaving.
    if (reason == None) TrackingComponent::SetCurrentIntent(Ads);  // one greets the player
    // The streak outlives the return by 0.9 seconds and is gone by 1.2, so a check right after
    // resuming would prove nothing.
    Wait(0.9);
    EXPECT_EQ(WordStreak::CurrentStreak(), before);
    Wait(0.3);
    EXPECT_EQ(WordStreak::CurrentStreak(), reason == None ? 0 : before);
  }
  EXPECT_EQ(broken, 1);
}

TEST_F(WordStreakTest, GoldenApplesAreExplainedOnce) {
  CKeystash::DeleteKey("gaFtuxShown");
  const auto explains = [](int level) {
    App::Player()->SetLevel(level);
    VazezeZudozaZuvivir::Instance()->CreditBalance(0, "");
    Wait(2);
    const bool shown = Window() && Window()->name() == "WGGoldenApplesInfoPopup";
    // Without this the next call would find the old popup and take it for a new one.
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
    return shown;
  };
  Play(kManyWords, "", 4);
  EXPECT_FALSE(explains(5));
  EXPECT_TRUE(explains(6));
  EXPECT_FALSE(explains(7));
}

TEST_F(WordStreakTest, TheEndOfALevelTellsWhatElseBroughtApples) {
  static bool explained;
  static const struct : RewardHooks::BonusPet {
    bool fed() const override { return true; }
    float bonus() const override { return 3; }
    std::string name() const override { return "Rex"; }
    // exchange gives back the old value, so this is true on the first call and false from then on.
    bool introduce() const override { return !std::exchange(explained, true); }
  } rex;
  // A static outlives the test, so running it again in the same process needs a fresh start.
  explained = false;
  RewardHooks::Get().pet.answer = []() -> const RewardHooks::BonusPet* { return &rex; };
  for (const bool first : {true, false}) {
    Play("ALE|LEAK");
    WordRegion::instance()->gameLevel->isChallengingLevel = true;
    WordRegion::instance()->gameLevel->goldenApplesExtraDifficulty = 11;  // the streak adds one
    SolveAndWait();
    EXPECT_EQ(TextOf("Challenge"), "+12");
    const SceneObject* const text = Scenes::FindObject("Explanation");
    EXPECT_EQ(text != nullptr, first);
    if (!text) break;
    EXPECT_EQ(text->GetBelow<Label>()->text(),
              "When fed, Rex gives you additional Golden Apples every level!");
    Tap(text->Find("Ok")->worldPosition());
    Wait(1);
    EXPECT_FALSE(Scenes::FindObject("Explanation"));
    EXPECT_EQ(TextOf("Pet"), "+3");
  }
}

TEST_F(WordStreakTest, AChallengePromisesNoApplesForExtraWords) {
  const Kept<PlayerHooks> hooks{PlayerHooks::Get()};
  Play(kManyWords);
  for (const bool challenge : {false, true}) {
    PlayerHooks::Get().playingDailyChallenge.answer = challenge ? +[] { return true; } : nullptr;
    MetaGame().ShowNext("WGGoldenApplesInfoPopup");
    Wait(1);
    EXPECT_TRUE(Sees("Rules/Streak"));
    EXPECT_EQ(Sees("Rules/Extra"), !challenge);
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
  }
}
