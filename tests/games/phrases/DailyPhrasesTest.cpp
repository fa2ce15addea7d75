/*
 * Plays the daily phrases from the lobby to their reward, with a list of three phrases and a
 * player at level 6. Begin opens a phrase and waits for the keyboard, and the tests then solve it,
 * miss it or leave it. Restart and a second device show what was kept: the phrase in progress, its
 * payment and the gems spent on help. The phrase in progress lives in the status of the daily
 * controller, which one test overwrites on purpose. The last test checks the form of that stored
 * status by itself.
 */
#include "common/Localization.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/games/phrases/PhraseTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/OtherDevice.h"

#include <set>

namespace {

using Daily = SWQPhraseOfTheDayController;

class DailyPhrasesTest : public PhraseTest {
 protected:
  DailyPhrasesTest() {
    WithoutDailyWindows(StartServer());
    List("QOTD", {"first one", "second one", "third one"});
    App::Player()->SetLevel(6);
    Start();
  }

  void Begin() {
    Tap("DailyPhrases");
    Tap("PlayDaily");
    Do("until Keyboard");
    Wait(1);
  }
  static bool Reminds(const std::vector<Json>& notifications) {
    return std::ranges::any_of(
        notifications, [](const Json& one) { return Contains(one.Write(), "Daily Phrases are"); });
  }
};

TEST_F(DailyPhrasesTest, TwoPhrasesOnceADayAndAKillPaysNeitherTwice) {
  Begin();
  const std::string first = Game().levelData.phrase;
  EXPECT_EQ(Game().tokensRemaining, 150);
  Do("solve");
  EXPECT_EQ(Coins(), 3100) << "the celebration may be left";
  Do("until Collect");
  EXPECT_EQ(Text("CoinCounter"), "3,000");  // paid, but not yet collected
  Restart();
  EXPECT_EQ(Coins(), 3100);

  Begin();
  EXPECT_NE(Game().levelData.phrase, first);
  EXPECT_EQ(Game().tokensRemaining, 80);
  Do("solve");
  Tap("Collect");
  Do("until Play");
  // The daily phrases leave the player's level at 6, and collecting adds no coins to the 3100
  // already paid.
  EXPECT_EQ(Concat(Coins(), " ", Gems(), " ", App::Player()->level()), "3100 380 6");
  EXPECT_FALSE(Daily::Instance()->IsEligible());
  Do("clock +1d");
  EXPECT_TRUE(Daily::Instance()->IsEligible());
}

TEST_F(DailyPhrasesTest, OneThatIsLeftWaitsAndAWrongAnswerEndsTheDayAndTellsThePhrase) {
  Begin();
  Keys("O");
  const std::string board = Board();
  Tap("GiveUp");
  Begin();
  EXPECT_EQ(Board(), board);
  Guess("X");
  Do("until SWQQotdIncorrectPopup");
  EXPECT_EQ(Text("SWQQotdIncorrectPopup/Card/Phrase"), Game().levelData.phrase);
  Restart();
  EXPECT_FALSE(Daily::Instance()->IsEligible());
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
}

TEST_F(DailyPhrasesTest, PaidHelpComesBackUntilThePhraseIsSolved) {
  Begin();
  const OtherDevice tablet;
  const int gems = Gems();
  Tap("Hint");
  ASSERT_LT(Gems(), gems);
  // While the phrase is unsolved, the other device does not see the price of the hint as spent.
  // Solving makes it final for both.
  EXPECT_EQ(tablet.Gems(), gems);
  Do("solve");
  EXPECT_EQ(tablet.Gems(), Gems());
}

TEST_F(DailyPhrasesTest, PaidHelpThatIsNotInThePhraseOfAnotherDeviceComesBackOnce) {
  Begin();
  // Gives the stored phrase itself and not a copy, so the test can read it and later put an older
  // state in its place.
  const auto waits = []() -> std::string& { return Daily::Instance()->Status.savedLevelData; };
  std::vector phrases{waits()};  // with none, one and two hints
  std::vector gems{Gems()};
  for (int hints = 0; hints < 2; ++hints) {
    Tap("Hint");
    phrases.push_back(waits());
    gems.push_back(Gems());
    Wait(0.6);
  }
  ASSERT_LT(gems[2], gems[1]);
  Enter(SceneType::Lobby);
  // Two hints were bought. With both in the stored phrase nothing is due, and with one the price
  // of the second comes back. The second start shows that it is not given back again.
  for (const int hints : {2, 1})
    for (const char* start : {"first", "second"}) {
      waits() = phrases[hints];
      Daily::Instance()->Status.SaveToJSON();
      Restart();
      EXPECT_EQ(Gems(), gems[hints]) << hints << start;
    }
}

TEST_F(DailyPhrasesTest, EveryPhraseComesUpAndNoneTwiceInARow) {
  std::vector<int> drawn;
  // Adds a place to the list and hands it over by reference, so the draw is written straight into
  // it.
  for (int times = 0; times < 30; ++times) Daily::GetNextSWQQOTDLevel(drawn.emplace_back(-1));
  // The first three draws must bring up all three phrases, and over thirty no phrase may follow
  // itself.
  EXPECT_EQ(std::set(drawn.begin(), drawn.begin() + 3).size(), 3u);
  EXPECT_EQ(std::ranges::adjacent_find(drawn), drawn.end());
}

TEST_F(DailyPhrasesTest, TheReminderStandsUntilThePhrasesAreDone) {
  Do("clock +18h");  // ten in the morning
  Enter(SceneType::Lobby);
  Wait(1);
  Enter(SceneType::Lobby);
  Wait(1);
  EXPECT_TRUE(Reminds(Lines("notifications")));
  Begin();
  Guess("X");
  EXPECT_FALSE(Reminds(Lines("notifications")));
}

TEST_F(DailyPhrasesTest, TheyAreOnlyInEnglish) {
  Do("until DailyPhrases");
  Localization::instance()->SetCurrentLanguage("fr");
  Do("gone DailyPhrases");
}

TEST(DailyPhrasesRecord, KeepsItsForm) {
  ExpectKept<SWQQotdStatus>(
      R"({"last_finished_time":"2027-03-10T10:00:00Z","used_up_to":"2027-03-11T08:00:00Z",)"
      R"("last_lpn_setup_time":"2027-03-10T00:00:00Z","level_data":"{}","qotd_prog":2})");
}

}  // namespace
