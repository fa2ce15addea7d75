// One level, played by taps.

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Music.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "games/phrases/level/ChapterGift.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/level/SWQPlayer.h"
#include "games/phrases/screen/SWQAnswerDisplay.h"
#include "games/phrases/screen/SWQAnswerTile.h"
#include "games/phrases/screen/SWQGameplayUIController.h"
#include "tests/games/phrases/PhraseTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/OtherDevice.h"
#include "ui/stage/StageScenes.h"
#include "ui/windows/Doors.h"

namespace {

// Plays levels of the phrase game through its screen and checks what they cost, what they pay and
// what outlives a restart. A test usually calls Play, which stores a list of one phrase and enters
// the game scene directly, so no fee is taken; going in by the lobby's Play button costs 500
// coins. Keys and Guess then tap letters, Restart and Continue build the program again from what
// is stored, and the board, tokens and balances are compared. Where a wait comes before a check
// that something is absent, it gives that thing time to appear.
class PhraseLevelTest : public PhraseTest {
 protected:
  // Another try has its price, and nothing is bought.
  void LoseWithoutCoins() {
    Play("banana");
    App::Player()->SetCredits(0);
    // Guess repeats its last letter until no blank is left, so this submits QQQQQQ.
    Guess("Q");
    Tap("RevealAnswer");
    Tap("PlayAgain");
    Tap("CloseStore");
  }
};

// Both counters outlive a test, so a test that reads them has to set them to 0 first.
int bonuses = 0, countdowns = 0;  // the feature itself is not here
const Door bonus(kPhrases, "DueDailyBonus", [](const Visit&) { ++bonuses; });
const Door countdown(kPhrases, "DailyBonus", [](const Visit&) { ++countdowns; });

TEST_F(PhraseLevelTest, LettersCostTokensUntilNoneAreLeft) {
  Play("it's 2 late");
  EXPECT_EQ(Board(), "  ' 2    ");
  EXPECT_TRUE(Until([] { return Music::playing() == "PrompterMusic"; }));
  // T costs 5 and E costs 15, which leaves 80 of 100. Both places of the T open for the one price.
  Keys("TE");
  EXPECT_EQ(Board(), " T' 2  TE");
  EXPECT_EQ(Game().tokensRemaining, 80);
  // Two vowels and nine consonants, none of them in the phrase, cost 30 + 45 = 75 of the 80. A
  // wrong letter is paid for like a right one.
  Keys("OUBCDFGHJKM");  // 5 are left
  Keys("A");
  EXPECT_EQ(Board(), " T' 2  TE") << "a vowel is too dear";
  EXPECT_FALSE(Sees("Spent"));
  Keys("N");
  Wait(1.1);
  EXPECT_EQ(Text("Spent"), "USE A HINT OR SOLVE!");
  Continue();
  Wait(1.1);
  EXPECT_EQ(Text("Spent"), "USE A HINT OR SOLVE!") << "it says so also to who comes back";

  // Just the four blanks are typed; T and E are already open and are passed over.
  Guess("ISLA");
  Do("until NextPuzzle");  // no tokens, no chest
  // 3000 and the reward of 150. With no tokens left there is nothing for a chest to multiply.
  EXPECT_EQ(Coins(), 3150);
  EXPECT_EQ(SWQPlayer::Instance()->SuccessPercentageStandardModeString(), "100");
}

TEST_F(PhraseLevelTest, AccentsNeverBlockARightAnswer) {
  Play("crème brûlée süß");
  // Four uses take away all 18 letters that the phrase lacks, so the fifth has nothing to do and
  // returns false.
  for (int times = 0; times < 4; ++times) Level().DoPowerupRemove();
  EXPECT_EQ(Game().lettersPowerupRemoved.size(), 26u - 8) << "all but C R E M B U L S";
  EXPECT_FALSE(Level().DoPowerupRemove());
  // S opens the ẞ as well, while the Ü between them stays blank.
  Keys("S");
  EXPECT_TRUE(Board().ends_with("S ẞ"));
  // Twelve plain letters fill the twelve blanks. The board then shows the accents of the phrase,
  // not the letters typed.
  Guess("CREMEBRULEEU");
  EXPECT_EQ(Board(), "CRÈMEBRÛLÉESÜẞ");
  EXPECT_EQ(App::Player()->level(), 6);
}

TEST_F(PhraseLevelTest, AHintOpensAllFormsOfItsLetterAndTheLastFreeOneIsFree) {
  Play("éèe ê", 4);
  // É, È, E and Ê open together, so one hint solves the phrase. At level 4 it is free; at level 5,
  // as the next test shows, it costs 30 gems.
  Tap("Hint");
  EXPECT_EQ(App::Player()->level(), 5);
  EXPECT_EQ(Gems(), 350);
}

TEST_F(PhraseLevelTest, HelpsCostGemsOnceForADoubleTapAndLeadToTheStoreWithout) {
  Play("quiet evening");
  Tap("Hint");
  // A second tap right after the first is ignored: 350 - 30 = 320, not 290.
  Tap("Hint");
  EXPECT_EQ(Gems(), 320);
  // Leaves 30 gems, the price of one more hint. The waits of 0.6 seconds let the next tap count as
  // a new one.
  App::Player()->AddGems(-290, "Test");
  Wait(0.6);
  Tap("Hint");
  Tap("Hint");
  Wait(0.6);
  EXPECT_FALSE(Sees("CloseStore")) << "the first tap has had what he could pay";
  Tap("Hint");
  Do("until CloseStore");
  EXPECT_EQ(Game().hintsUsed, 2);
}

TEST_F(PhraseLevelTest, PaidHelpComesBackUntilThePhraseIsSolved) {
  Play("banana");
  const OtherDevice tablet;
  // The other device goes on seeing 350 gems while the phrase is unsolved, as if the hints had not
  // been paid. The third hint opens the last of B, A and N, and then all three are charged: 350 -
  // 3 * 30 = 260.
  for (const int gems : {350, 350, 260}) {
    Tap("Hint");
    EXPECT_EQ(tablet.Gems(), gems);
    Wait(0.6);
  }
  EXPECT_FALSE(Level().IsOpen());
}

TEST_F(PhraseLevelTest, SolveModeTypesIntoTheBlanksAndSubmitsNoneOfThem) {
  Play("banana");
  Keys("A");
  Tap("Solve");
  Keys("XY");
  // The last blank is still empty, so the guess cannot be submitted.
  EXPECT_FALSE(Does("tap Solve"));
  EXPECT_EQ(Board(), "XAYA A");
  // Takes back the Y and puts the caret on its slot, 2. Slot 1 is an opened A and is not touched.
  Tap("Backspace");
  EXPECT_EQ(Board(), "XA A A");
  EXPECT_EQ(Level().CaretIndex(), 2);
  // Leaving drops the typed X too. The 85 tokens are 100 less the A, since typing in solve mode
  // costs nothing.
  Tap("ExitSolve");
  EXPECT_EQ(Board(), " A A A");
  EXPECT_EQ(Game().tokensRemaining, 85);
}

TEST_F(PhraseLevelTest, RowsArePackedAndTilesShrinkToTheWidest) {
  Play("a bb ccc dddd eeeeeeeeeeee");
  const SWQAnswerDisplay& board = *SWQGameplayUIController::Instance()->answerDisplay;
  std::vector<size_t> slots;
  for (const auto& row : board.spawnedWordRows) slots.push_back(row->children().size());
  // The space between words takes a place of its own: 1 + 1 + 2 + 1 + 3 = 8. DDDD would make that
  // 13, so it gets a row of its own.
  EXPECT_EQ(slots, (std::vector<size_t>{8, 4, 12}));
  Wait(2);
  EXPECT_LE(board.spawnedTiles.back()->object()->worldRect().right(),
            board.wordRowParent->worldRect().right());
}

TEST_F(PhraseLevelTest, AWrongGuessIsTakenBackOnlyByAWholeVideo) {
  StartServer();
  Play("banana");
  Guess("X");
  Wait(0.5);
  // The wrong guess is part of the save, so a restart is no way round the video.
  Continue();
  EXPECT_TRUE(Sees("WrongGuess"));
  Do("ad skipped");
  Wait(0.3);
  Tap("GuessAgain");
  // Time enough for a skipped video to have had an effect, if it had one.
  Wait(8);
  EXPECT_TRUE(Sees("WrongGuess"));
  Do("ad watched");
  Tap("GuessAgain");
  EXPECT_TRUE(Until([] { return !Sees("WrongGuess"); }));
  EXPECT_EQ(Board(), "      ");
  EXPECT_EQ(Game().retryAttempts, 1);
}

TEST_F(PhraseLevelTest, GivingUpEndsTheLevelAndPlayAgainBuysAnother) {
  List("_en", {"one", "two", "three", "four", "five", "six"});
  App::Player()->SetLevel(5);
  Enter(SceneType::Game);
  Tap("GiveUp");
  Tap("\"NO\"");
  Do("gone WGMessagePopup");
  EXPECT_TRUE(Level().IsOpen());
  Tap("GiveUp");
  Tap("\"YES\"");
  // Level 5 is the fifth phrase, index 4.
  Wait(0.6);
  EXPECT_EQ(Board(), "FIVE");
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
  Tap("PlayAgain");
  Wait(2);
  // The level stays at 5, yet the phrase is the next one: a lost level moves the place in the
  // list, and another try costs its own 500 coins.
  EXPECT_EQ(Game().levelData.phrase, "SIX");
  EXPECT_EQ(Coins(), 2500);
  EXPECT_EQ(App::Player()->level(), 5);
}

TEST_F(PhraseLevelTest, AKillKeepsFeeBoardAndChestAndPaysOnce) {
  List("_en", {"banana"});
  App::Player()->SetLevel(3);
  App::Player()->playerBucket = "B";
  App::Player()->SaveState();
  Start();
  Tap("Play");
  // This restarts and taps Play a second time. Coins of 2500 show that the fee was stored at the
  // first tap and is not taken again.
  Continue();  // while the coins were flying
  EXPECT_EQ(Coins(), 2500);
  // A costs 15 and X costs 5, so 80 tokens are left for the chest.
  Keys("AX");
  Continue();
  EXPECT_EQ(Board(), " A A A");
  EXPECT_EQ(Game().chestType, ChestType::Golden);
  // The three blanks beside the open A's.
  Guess("BNN");
  Continue();  // before the chest came
  OpenChest();
  // Coins and stars are read after one more restart, so they come from the stored player and are
  // counted once.
  Restart();
  EXPECT_EQ(App::Player()->level(), 4);
  EXPECT_EQ(Coins(), 2500 + 150 + 80 * 2);
  EXPECT_EQ(App::Player()->stars(), 80 * 2);
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
}

TEST_F(PhraseLevelTest, AWonChestKeepsItsWorthWhenTheKnobChanges) {
  Play("banana");
  // Changed in memory only, so the restart below brings 150 back. The 400 can then come from
  // nowhere but the save.
  SWQEcon::Get().baseLevelCompletionReward = 400;
  Guess("BANANA");
  Continue();  // with 150 again
  const int coins = Coins();
  OpenChest();
  EXPECT_EQ(Coins() - coins, 400 + Game().tokensRemaining * Game().rewardMultiplier);
}

TEST_F(PhraseLevelTest, ALevelIsOverOnceItsChestWasOpenedOnAnotherDevice) {
  Play("banana");
  Guess("BANANA");
  // Marks the chest as had under the name made from the save's key, as if another device had
  // opened it.
  Winnings::MarkHad("chest of SWQGPSen");
  Restart();
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
}

TEST_F(PhraseLevelTest, AChestIsGivenInTheLobbyOnceHeGoesOnInAnotherLanguage) {
  StartServer();  // which tells the time
  List("_es", {"buenos días"});
  Play("banana", 9);
  Guess("BANANA");
  Until([] { return TrueTime::IsKnown(); });
  EXPECT_TRUE(Winnings::Abandoned().empty());
  Prefs::SetInt("settings_override_language", 1);
  Prefs::SetString("Language", "es");
  Continue();
  Guess("BUENOSDIAS");
  // The English chest is left behind once a level in Spanish has begun. The Spanish one still
  // belongs to the current level and is not listed.
  ASSERT_EQ(Winnings::Abandoned().size(), 1u);
  EXPECT_TRUE(Winnings::Give(Winnings::Abandoned()[0].id));
  Prefs::SetString("Language", "en");
  Restart();
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame()) << "nothing is left in it";
  EXPECT_TRUE(ChapterGift::Due()) << "of the other one";
}

TEST_F(PhraseLevelTest, TheChapterGiftWaitsUntilItIsOpened) {
  WithoutDailyWindows(StartServer());
  Play("banana", 10);
  Do("solve");
  OpenChest();
  Do("until \"COLLECT REWARD\"");
  EXPECT_EQ(Text("Chapter"), "10/10 Levels");
  EXPECT_FALSE(Sees("Balances/Home"));
  Tap("NextPuzzle");
  Do("until GiftBox");

  Continue();
  const int before = Coins();
  // The level pays 100, and its 100 unspent tokens count double.
  EXPECT_EQ(before, 3000 + 100 + 100 * 2);
  Tap("NextPuzzle");
  Tap("GiftBox");
  // A restart straight after the tap: the gift, between 100 and 300 coins, must already be stored.
  Restart();
  EXPECT_TRUE(Coins() >= before + 100 && Coins() <= before + 300) << Coins();
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
}

TEST_F(PhraseLevelTest, AnAdComesBeforeTheNextLevel) {
  WithoutDailyWindows(StartServer());
  Play("banana", 52);
  Do("event none");
  Do("on Solve");
  Do("solve");
  OpenChest();
  Do("until NextPuzzle");
  Wait(3);
  Tap("NextPuzzle");
  EXPECT_TRUE(Until([] { return Sees("AdCard"); }));
  EXPECT_FALSE(Logged("CloseWindow(Propnode) Not Called!"));
}

TEST_F(PhraseLevelTest, TheBigQuizCountsAPhraseAtOnceAndTellsAfterTheCelebration) {
  WithoutDailyWindows(StartServer());
  Play("banana", 30);
  Do("event none");
  Do(R"(event BigQuiz {"economy": {"lvls": 1}})");
  Do("on Solve");
  Level().Hack_CompleteLevel();
  EXPECT_EQ(QZRBigQuizEvent::Instance->eventProgress(), 1);
  // Soon after the win the event has counted the phrase, but its window must not cover the
  // celebration.
  Wait(0.4);
  EXPECT_FALSE(Sees("QZRBigQuizEventPopup"));
  Await("QZRBigQuizEventPopup");
}

TEST_F(PhraseLevelTest, ALevelStaysWithTheLanguageInWhichItBegan) {
  List("_es", {"buenos días"});
  Play("banana");
  Prefs::SetInt("settings_override_language", 1);
  Prefs::SetString("Language", "es");
  Localization::instance()->SetCurrentLanguage("es");
  Keys("A");
  // The question is about the save of the language now set, and there is none in Spanish yet.
  EXPECT_FALSE(SWQDataParser::Instance()->CanResumeGame());
  Enter(SceneType::Game);
  EXPECT_EQ(Board(), " A A A") << "the scene that a change of language loads";

  Continue();
  EXPECT_EQ(Coins(), 2500) << "one in the new language has its own fee";
  Keys("I");
  Continue();
  EXPECT_EQ(Board(), "       Í  ");
  Localization::instance()->SetCurrentLanguage("en");
  Enter(SceneType::Lobby);
  Tap("Play");
  Do("until Keyboard");
  Wait(0.6);
  EXPECT_EQ(Board(), " A A A");
  // Each language keeps its own save, so going back to English resumes the first level without
  // another fee.
  EXPECT_EQ(Coins(), 2500);
}

TEST_F(PhraseLevelTest, TheMusicCanBeSwitchedOffInALevel) {
  Play("banana");
  Tap("Menu");
  Tap("Ways/Settings");
  Do("until Music/Switch");
}

TEST_F(PhraseLevelTest, ALobbyThatIsACoinShortOpensTheStoreAndTheLastCoinStartsALevel) {
  Start();
  App::Player()->SetCredits(499);
  Tap("Play");
  Tap("CloseStore");
  EXPECT_EQ(Coins(), 499);
  App::Player()->SetCredits(500);
  Tap("Play");
  Do("until Keyboard");
  EXPECT_EQ(Coins(), 0);
}

TEST_F(PhraseLevelTest, WhoCannotPayForAnEarlyLevelHasTheDailyBonus) {
  Play("banana", 3);
  App::Player()->SetCredits(0);
  Wait(1);
  // No bonus while a level is in play, though there are no coins; it becomes available once the
  // level is lost.
  EXPECT_FALSE(MetaGame().IsDailyBonusAvailable()) << "this one is paid";
  Guess("Q");
  Tap("RevealAnswer");
  Wait(0.5);
  EXPECT_TRUE(MetaGame().IsDailyBonusAvailable());
}

TEST_F(PhraseLevelTest, WhoCannotPayForAnotherTryIsOfferedCoinsForAVideoIfOneCanCome) {
  // The order matters: the pass without a server has to come before StartServer.
  for (const bool connected : {false, true}) {
    if (connected) StartServer();
    LoseWithoutCoins();
    Wait(2);
    EXPECT_EQ(Sees("\"GET FREE COINS\""), connected);
    EXPECT_EQ(Sees("WGFreeHintPopup"), connected);
  }
}

TEST_F(PhraseLevelTest, TheDailyBonusComesAfterALostLevelUnlessTheVideoHasPaid) {
  StartServer();
  for (const int coins : {499, 500}) {
    bonuses = 0;
    LoseWithoutCoins();
    Do("until WGFreeHintPopup");
    // Stands in for the coins of a video. With 500 the fee can be paid and the bonus stays away;
    // with 499 it cannot.
    App::Player()->SetCredits(coins);
    Wait(1);
    EXPECT_EQ(bonuses, 0);
    Tap("WGFreeHintPopup/Close");
    Wait(1);
    EXPECT_EQ(bonuses, coins < 500);
  }
}

TEST_F(PhraseLevelTest, WithoutAVideoInStockTheBonusTellsWhenItComesNext) {
  StartServer();
  for (const bool inStock : {true, false}) {
    countdowns = 0;
    Play("banana");
    // The pass without stock also waits for a video first, so that both passes differ only in what
    // follows PlayAgain.
    ASSERT_TRUE(Until([] { return ApplovinMaxPlugin::Instance()->IsVideoAvailable(); }));
    App::Player()->SetCredits(0);
    Guess("Q");
    Tap("RevealAnswer");
    Tap("PlayAgain");
    if (!inStock) Do("ad none");
    Tap("CloseStore");
    Tap("WGFreeHintPopup/Close");
    Wait(1);
    EXPECT_EQ(countdowns, !inStock);
  }
}

TEST_F(PhraseLevelTest, WithoutTheFeeTheStoreOpensAndTheScreenComesBack) {
  countdowns = 0;
  Play("banana");
  App::Player()->SetCredits(0);
  Guess("BANANA");
  OpenChest();
  Tap("NextPuzzle");
  Tap("CloseStore");
  Do("until NextPuzzle");
  EXPECT_EQ(countdowns, 1) << "no video can come, and the bonus tells when it does";
  // 150 and 100 tokens times 2, which is short of the fee of 500.
  EXPECT_EQ(Coins(), 350);
}

TEST_F(PhraseLevelTest, ANextPuzzleThatDoesNotLoadIsPaidOnce) {
  Play("banana");
  Do("solve");
  OpenChest();
  Do("until NextPuzzle");
  const int before = Coins();
  // Puts a builder in place of the scene's own that throws at its first call and builds normally
  // after that. The flag lives in the lambda, hence mutable.
  Scenes::Register(Scenes::active()->name(), Action([damaged = true]() mutable {
                     if (std::exchange(damaged, false)) throw std::runtime_error("damaged");
                     BuildStage(SceneType::Game, "Phrase");
                   }));
  Tap("NextPuzzle");
  Wait(12);
  EXPECT_TRUE(Logged("damaged") && Logged("cannot be loaded"));
  EXPECT_FALSE(Sees("NextPuzzle/Fee"));
  Tap("NextPuzzle");
  Do("until Keyboard");
  // Two taps, one fee: the first paid for a load that failed, and the second uses that payment.
  EXPECT_EQ(Coins(), before - 500);
}

TEST_F(PhraseLevelTest, BehindTheLastPhraseAllBeginAgainAndThePlayerIsTold) {
  List("_en", {"ONE", "TWO"});
  // With two phrases, level 200 is index 199, the second of them, and 201 begins again with the
  // first.
  for (const int level : {200, 201}) {
    App::Player()->SetLevel(level);
    // Stored before Restart, which would otherwise bring back the level that was saved last.
    App::Player()->SaveState();
    Restart();
    Enter(SceneType::Game);
    Wait(1);
    EXPECT_EQ(Sees("\"WELL SAID!\""), level == 201);
    Level().UpdateGameSave(nullptr);
  }
}

TEST_F(PhraseLevelTest, WithoutPhrasesTheNextPuzzleSaysSo) {
  Play("banana");
  Do("solve");
  OpenChest();
  Do("until NextPuzzle");
  // Emptied in memory after the level was won, so it is the next puzzle that finds no phrase.
  SWQDataParser::Instance()->standardLevelList.clear();
  Tap("NextPuzzle");
  Tap("\"OK\"");
  Do("until Play");
}

}  // namespace
