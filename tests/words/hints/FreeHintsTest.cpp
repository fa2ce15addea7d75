// The features that give hints away: meter, trial, help for who struggles.

#include "app/Rewards.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "tests/support/GameTest.h"
#include "tests/words/hints/HintTest.h"
#include "words/board/WGGameplayMessage.h"
#include "words/hints/FreeHintEcon.h"
#include "words/hints/HintMeterGameplayUI.h"

#include <numeric>

class FreeHintsTest : public HintTest {
 protected:
  // The wait lets the letter reach its cell before anything is counted.
  void UseHint() { TapOn(hint()), Wait(0.6); }
  // In large frames: nothing is looked at meanwhile.
  static void Pass(double seconds) {
    // Rounding can add a frame: ten steps of 0.1 sum to slightly less than 1, so Pass(1) makes
    // eleven frames. The waits in the tests must leave room for that.
    for (double passed = 0; passed < seconds; passed += 0.1) Frame(0.1);
  }
  static std::string Bubble() { return hint().popUp->active() ? hint().popupText->text() : ""; }
};

TEST_F(FreeHintsTest, EveryFourthHintRevealsALetterMore) {
  Play("HORSES|DONKEYS");
  UseHint();
  EXPECT_EQ(Bubble(), "Every 4th hint is a SUPER HINT!!");
  UseHint();
  // The bubble goes away by itself, so the next text is certain to come from the third hint.
  Wait(3);
  EXPECT_EQ(Bubble(), "");
  UseHint();
  EXPECT_EQ(Bubble(), "SUPER HINT Ready!");
  EXPECT_EQ(LettersShown(), 3);
  const auto* const meter = Scenes::FindFirst<HintMeterGameplayUI>();
  EXPECT_TRUE(meter->fillImages[2]->object()->active());
  UseHint();
  // The fourth hint reveals two letters for the price of one: 3 + 2 = 5 letters, and 500 - 4 * 120
  // = 20 coins. The meter then starts empty again.
  EXPECT_EQ(LettersShown(), 5);
  EXPECT_EQ(coins(), 20);
  EXPECT_FALSE(meter->fillImages[0]->object()->active());
}

TEST_F(FreeHintsTest, TheBubbleLiesOverNoMessage) {
  auto* const message = Resources::Make<WGGameplayMessage>("words/board/Message", root_);
  Play("HORSES|DONKEYS");
  message->ShowMessage("Tap any word");
  Wait(0.5);
  EXPECT_TRUE(message->isMessageShowing());
  // The bubble takes the message's place, so both are never up together.
  UseHint();
  EXPECT_NE(Bubble(), "");
  EXPECT_FALSE(message->isMessageShowing());
}

TEST_F(FreeHintsTest, ALetterThatFindsNoRoomStaysDue) {
  Play("CATS");
  for (int i = 0; i < 4; ++i) UseHint();
  // CATS has four cells, so the fourth hint fills the last one and its additional letter is kept
  // as due.
  EXPECT_EQ(CKeystash::GetInt("hintMeterHints"), 1);
}

TEST_F(FreeHintsTest, TheTrialEndsAtItsLevel) {
  App::getGameEcon()->freeHintFinalLevel = 20;
  // The trial covers levels below the final one: 19 is still free, 20 costs the full 120.
  App::Player()->SetLevel(19);
  Play("HORSES");
  EXPECT_EQ(Price(hint()), "FREE");
  UseHint();
  EXPECT_EQ(coins(), 500);
  EXPECT_EQ(LettersShown(), 1);
  App::Player()->SetLevel(20);
  HintFeatureManager::Instance()->UpdateFreeHintEligable();
  EXPECT_EQ(Price(hint()), "120");
}

TEST_F(FreeHintsTest, WhoStrugglesIsOfferedAFewFreeHints) {
  App::Player()->SetLevel(50);
  FreeHintEcon::Get().spHintConstant = 0.1f;
  const auto level = LevelOf("HORSES|DONKEYS");
  level->playerLevel = 50;
  level->avgCompletionTime = 50;  // so the wait is 10 seconds
  // Called by hand because no game scene is loaded here. It comes before the level, as it would in
  // the game.
  HintFeatureManager::Instance()->OnSceneLoaded(SceneType::Game);
  Load(level);
  Pass(6);
  UseHint();  // a paid one begins the wait anew
  EXPECT_EQ(coins(), 380);
  // Together with the 6 seconds before the hint this is more than 10, yet the price stays, so the
  // paid hint did restart the wait.
  Pass(8);
  EXPECT_EQ(Price(hint()), "120");
  for (int offer = 0; offer < 2; ++offer) {
    // The first round adds 4 seconds to the 8 already passed; the second needs the full 12,
    // because the free hint began the wait anew.
    Pass(4 + 8 * offer);
    EXPECT_EQ(Price(hint()), "FREE") << offer;
    UseHint();
    EXPECT_EQ(Price(hint()), "120") << offer;
  }
  EXPECT_EQ(coins(), 380);
  // Three times the wait brings no third offer: the stored number of offers left is down to 0.
  Pass(30);
  EXPECT_EQ(Price(hint()), "120");
  EXPECT_EQ(CKeystash::GetInt("srHntRm", -1), 0);
}

// In the real scene, as the player comes back to the game.
class GameSceneHintsTest : public GameTest {
 protected:
  // Set in the constructor, before any scene is loaded for this level.
  GameSceneHintsTest() { App::Player()->SetLevel(2); }
  static int LettersFound() {
    const auto& lines = WordRegion::instance()->lines;
    return std::accumulate(lines.begin(), lines.end(), 0, [](int sum, const LineWord* line) {
      return sum + line->numLettersFound();
    });
  }
};

TEST_F(GameSceneHintsTest, ALetterStillDueComesWithTheNextLevel) {
  // Stored before the scene loads, as if left over from the level before. The letter must appear
  // without a tap and clear the debt.
  CKeystash::SetInt("hintMeterHints", 1);
  Scenes::Load("Game_Skeuomorphic");
  Frames(20);
  EXPECT_EQ(LettersFound(), 1);
  EXPECT_EQ(CKeystash::GetInt("hintMeterHints"), 0);
}

TEST_F(GameSceneHintsTest, WonHintsComeInTheNextLevelAlsoAfterAKill) {
  App::Player()->SetLevel(12);
  Start();
  EXPECT_TRUE(Rewards::Give("hints", 2, {"Test"}));
  // A single frame passes before the restart, so the hints cannot have been used up in the old
  // run.
  Frame();
  Restart();
  Enter(SceneType::Game);
  EXPECT_TRUE(Until([] { return LettersFound() == 2; }));
  // Leaves time for a repeated gift, which would show as more than two letters.
  Wait(5);
  EXPECT_EQ(LettersFound(), 2);
}
