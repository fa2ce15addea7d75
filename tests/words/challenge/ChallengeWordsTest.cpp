// Challenge words: when one comes, and that it pays for each of its letters, once.

#include "app/player/Prefs.h"
#include "tests/words/RewardsTest.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/challenge/ChallengeWordsEcon.h"
#include "words/challenge/WGChallengeWordsManager.h"

class ChallengeWordsTest : public RewardsTest {
 protected:
  // Opens challenge words at level 8 and marks their explanation as already shown, so that a test
  // starts with the dice alone. TheFirstIsCertainAndExplained sets that mark back to 0.
  void SetUp() override {
    ChallengeWordsEcon::Get().ChallengeWordsUnlockLevel = 8;
    Prefs::SetInt(WGChallengeWordsManager::HAS_SHOW_CHALLEHGE_FTU_KEY, 1);
  }
  static void Chance(int percent) { ChallengeWordsEcon::Get().ChallengeWordsWordChance = percent; }
  static WGChallengeWordsManager& manager() { return *WGChallengeWordsManager::Instance(); }
  // Counts the coins still switched on. A cell without a coin adds nothing, and a coin that is
  // switched off adds 0.
  static int CoinsOnBoard() {
    int coins = 0;
    for (const LineWord* const line : WordRegion::instance()->lines)
      for (const SceneObject* const cell : line->object()->children())
        if (const SceneObject* const coin = cell->Find("ChallengeCoin")) coins += coin->active();
    return coins;
  }
};

TEST_F(ChallengeWordsTest, PaysForEachLetterHintedOnesToo) {
  Chance(100);
  Play("LEAK|ALE|LAKE");
  EXPECT_TRUE(manager().IsPlaying());
  EXPECT_EQ(CoinsOnBoard(), 4);

  LineWord* const line =
      WordRegion::instance()->lines.at(static_cast<size_t>(manager().progress.WordIndex()));
  // The hint opens the second letter of the challenge word, which takes that letter's coin off the
  // board and leaves three of four.
  WordRegion::instance()->HintClick(true, line, line->cells.at(1), false);
  Wait(0.5);
  EXPECT_EQ(CoinsOnBoard(), 3);
  // No roll can succeed from here on, so a challenge seen after entering again must come from the
  // stored progress.
  Chance(-1);
  Enter();  // the challenge stays, whatever the dice say now
  EXPECT_EQ(CoinsOnBoard(), 3);

  const Decimal before = CurrencyController::GetBalance();
  // All four letters pay, though only three coins were left, and the second LEAK adds nothing.
  Submit("ALE LEAK LEAK");
  EXPECT_EQ(CurrencyController::GetBalance(), before + 4);
  Wait(0.5);
  EXPECT_EQ(CoinsOnBoard(), 0);
  // Now a roll would surely succeed, so it is the cooldown after a solved challenge that keeps the
  // board empty.
  Chance(100);
  Enter();
  EXPECT_FALSE(manager().IsPlaying());
  EXPECT_EQ(manager().progress.Level(), 8 + ChallengeWordsEcon::Get().ChallengeWordsLevelCooldown);
}

TEST_F(ChallengeWordsTest, ComesByChanceWhereTheLevelHasOne) {
  Chance(-1);
  Play("LEAK|ALE");
  EXPECT_FALSE(manager().IsChallengeLevel());
  EXPECT_EQ(manager().progress.Level(), 9);  // rolls again there
  Chance(100);
  Play("LEAK|ALE", "", 9);
  EXPECT_TRUE(manager().IsChallengeLevel());

  Play("LEAK|ALE", "", 10);
  // The level names a challenge word that is not among its answers, which has to end the challenge
  // even at a chance of 100.
  GameLevel without;
  without.challengeWord = "DOG";
  manager().OnLevelLoaded(without);
  EXPECT_FALSE(manager().IsChallengeLevel());
  EXPECT_FALSE(manager().IsPlaying());
  EXPECT_EQ(manager().QAHACK_lastLoadedLevelChallengeword, "level does not contain: DOG");
}

TEST_F(ChallengeWordsTest, TheFirstIsCertainAndExplained) {
  Prefs::SetInt(WGChallengeWordsManager::HAS_SHOW_CHALLEHGE_FTU_KEY, 0);
  Chance(-1);
  Play("LEAK|ALE");
  Wait(1);
  ASSERT_TRUE(Window());
  EXPECT_EQ(Window()->name(), "WGChallengeWordsFTUXPopup");
  Key("Back");  // leaves nothing behind
  Wait(1);
  EXPECT_EQ(GameMaskOverlay::Instance()->GetStandInTransformForObject(
                WordRegion::instance()->lines.at(1)->object()),
            nullptr);

  // Leaving by the back key did not count as having seen the explanation, so it comes again. After
  // Ok it stays away, while the challenge goes on.
  Enter();
  Wait(1);
  Tap(Scenes::FindObject("Ok")->worldPosition());
  Wait(1);
  EXPECT_FALSE(Window());
  Enter();
  Wait(1);
  EXPECT_FALSE(Window());
  EXPECT_TRUE(manager().IsPlaying());
}

TEST_F(ChallengeWordsTest, StaysAwayUntilItIsUnlocked) {
  // Here -1 stands for never. With either value a chance of 100 must not bring a coin.
  for (const int unlock : {-1, 9}) {
    ChallengeWordsEcon::Get().ChallengeWordsUnlockLevel = unlock;
    Chance(100);
    Play("LEAK|ALE");
    EXPECT_EQ(CoinsOnBoard(), 0) << unlock;
  }
}
