/*
 * Plays the letter collection both through Alphabet2Manager's singleton and through the windows a
 * player sees. A letter comes from a tile on one word of a level, waits in the box, and is placed
 * into the words of the current collection when the box is opened; a full collection leads to its
 * reward. Box, progress, words and language live in the player's properties, which Saved()
 * exposes. A test with its own collections writes them before the start that is to read them.
 */
#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetFtuxTooltip.h"
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"
#include "tests/features/alphabet/CollectorTest.h"
#include "tests/support/GetOn.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <set>

namespace {

using Texts = Alphabet2Manager::Texts;
using enum LetterRarity;

class AlphabetTest : public CollectorTest {
 protected:
  void Begin(int level = 101) {
    StartServer();
    StartAtLevel(level);
    PassWindows();
  }
  // Each round waits a second and closes at most one window, so one that opens only after another
  // has closed is caught too; the loop ends when there is nothing to tap.
  void PassWindows() {
    do Wait(1);
    while (Does("tap Close") || Does("tap \"GOT IT\""));
  }
  void EnterLevel() {
    Enter(SceneType::Game);
    PassWindows();
  }
  void UseCollections(std::string_view json) {
    WriteResource("features/alphabet/alphabet_collection_en.json", json);
  }
  void OpenBox() {
    MetaGame().ShowNext<WGAlphabetCollectionBoxPopup>();
    Do("until Buttons/Continue");
  }
  void Find(const std::string& word) {
    WordRegion::instance()->CheckAnswer(word);
    Wait(0.5);
  }
  void FindAnother() {
    for (const LineWord* const line : WordRegion::instance()->lines)
      if (!line->isShown && line != &TileLine()) return Find(line->answer);
  }
  static LineWord& TileLine() { return *WordRegion::instance()->lines.at(A().GetAbWordIndex()); }
  static Alphabet2Manager& A() { return *Alphabet2Manager::Instance(); }
  static PlayerProperties& Saved() { return *App::Player()->properties; }
};

TEST_F(AlphabetTest, TwelveCollectionsInEachLanguageHaveLettersOfEveryRarity) {
  Start();
  for (const std::string language : {"en", "es"}) {
    Saved().ab_currentLanguage = language;
    Saved().ab_currentCollectionBox = {"A"};  // one that is begun keeps its language
    A().FollowLanguage();
    std::set<Texts> seen;
    // Thirteen indices must give twelve different collections, so the one past the end has to
    // repeat an earlier one rather than fail.
    for (int index = 0; index < 13; ++index) {
      Saved().ab_currentCollectionIndex = index;
      std::set<LetterRarity> rarities;
      for (const std::string& word : A().GetCurrentCollection())
        for (const std::string& letter : Letters(word)) rarities.insert(A().GetRarity(letter));
      EXPECT_EQ(rarities.size(), 4u) << language << index;
      seen.insert(A().GetCurrentCollection());
    }
    EXPECT_EQ(seen.size(), 12u);
  }
  // Completing ends what held the language at "es", the last of the loop, so the next collection
  // follows the game's own, English.
  A().CompleteCurrentCollection();
  EXPECT_EQ(Saved().ab_currentLanguage, "en");
}

TEST_F(AlphabetTest, ABoundBelongsToTheRarerClass) {
  // Exactly 6 is already UNCOMMON while 6.01 is still COMMON, so the comparison with a bound has
  // to be strict on the common side.
  for (const auto& [frequency, rarity] :
       {std::pair{6.01f, COMMON}, {6.f, UNCOMMON}, {2.2f, RARE}, {0.5f, SUPER}})
    EXPECT_EQ(Alphabet2Manager::GetRarity(frequency), rarity) << frequency;
}

TEST_F(AlphabetTest, ABoxHasItsPlacesForEverAndLeavesChanceAlone) {
  Start();
  // A copy of the shared generator: its next number matches that of the original as long as the
  // call in between draws nothing.
  StableRandom before = Random();
  const auto places = A().GetRandomSeededPositionsForCollection({"X", "B", "E", "O"});
  EXPECT_EQ(Random().Next(), before.Next());
  EXPECT_EQ(A().GetRandomSeededPositionsForCollection({"X", "B", "E", "O"}), places);
  std::string landed;
  for (const auto& [word, index] : places) landed += LetterAt(word, index);
  EXPECT_EQ(landed, "EOBX");
}

TEST_F(AlphabetTest, ABoxNeverSpellsWhatNobodyShouldRead) {
  Start();
  // As it stands this box spells a word, so the row has to differ; the permutation check makes
  // sure that no letter is lost or added.
  const Texts box = {"A", "R", "S", "E", "X"};
  const Texts row = A().SortedByRarity(box);
  EXPECT_NE(row, box);
  EXPECT_TRUE(std::ranges::is_permutation(row, box));
}

TEST_F(AlphabetTest, WordsThatBeginAlikeFillApartAndDoublesAddToTheReward) {
  UseCollections(R"({"0": ["CATS", "CAT", "AÑO"], "1": ["OX"]})");
  Start();
  A().CollectTileFromBox("CATS", 1);
  A().CollectTileFromBox("AÑO", 2);
  EXPECT_FALSE(A().HasCollectedWordAtIndex("CAT", 1));
  // Progress is the word with one digit for each letter: CATS with its A is CATS0100. Ñ gets a
  // single digit, though UTF-8 needs two bytes for it, and CAT has no entry because nothing was
  // placed in it.
  EXPECT_EQ(A().GetCurrentCollectionProgress(), (Texts{"CATS0100", "AÑO001"}));
  A().QAHACK_CompleteCurrentCollection();
  EXPECT_TRUE(A().IsCurrentCollectionComplete());
  // The shortcut fills the places again that already had a letter, so A and O count as doubles and
  // add 1 and 3 to the base of 1000.
  EXPECT_EQ(A().GetCurrentRewardAmount(), 1000 + 1 + 3);
  // After the last collection the first comes round again, without the extra for its doubles.
  for (const std::string next : {"OX", "CATS"}) {
    A().CompleteCurrentCollection();
    EXPECT_EQ(A().GetCurrentCollection()[0], next);
  }
  EXPECT_EQ(A().GetCurrentRewardAmount(), 1000);
}

TEST_F(AlphabetTest, ABoxThatIsOpenedOnTwoDevicesWinsTheRewardOnce) {
  UseCollections(R"({"0": ["OX"]})");
  Start();
  std::string rewards[2];
  for (std::string& reward : rewards) {
    // Clears what the first round left, so that the second starts like a device that has not heard
    // of the prize. Both must come to the same mark in once.
    Prefs::DeleteKey(Winnings::kWaiting);
    Saved().ab_currentCollectionProgress.clear();
    Saved().ab_currentCollectionBox = {"O", "X"};
    A().SaveBox();
    reward = Winnings::All().at(0).once;
  }
  EXPECT_EQ(rewards[0], rewards[1]);
}

TEST_F(AlphabetTest, OneThatHeHasCollectedOnAnotherDeviceIsNotOfferedHere) {
  Start();
  A().QAHACK_CompleteCurrentCollection();
  App::Player()->SaveState();
  Restart();
  EXPECT_TRUE(A().IsCurrentCollectionComplete());
  // Marks the reward as had. The restart before this kept the complete collection; the one after
  // it moves on and still counts it as completed.
  Ledger::NoteHad(Ledger::Earned("alphabet"));
  Restart();
  EXPECT_FALSE(A().IsCurrentCollectionComplete());
  EXPECT_EQ(Saved().ab_totalCollectionsComplete, 1);

  A().QAHACK_CompleteCurrentCollection();
  App::Player()->SaveState();
  Restart();
  EXPECT_TRUE(A().IsCurrentCollectionComplete()) << "its reward is still to come";
}

TEST_F(AlphabetTest, ACollectionThatIsBegunKeepsItsWordsThoughANewVersionHasOthers) {
  UseCollections(R"({"0": ["CATS", "OX"], "1": ["BEE"]})");
  Start();
  A().QAHACK_CompleteCurrentCollection();
  App::Player()->SaveState();
  // Swapped after the save, so at the restart the collection in hand is known only from the saved
  // words CATS and OX. The new list applies from the next collection on, index 1.
  UseCollections(R"({"0": ["BEE"], "1": ["OX", "CATS", "DOG"]})");
  Restart();
  EXPECT_TRUE(A().IsCurrentCollectionComplete());
  A().CompleteCurrentCollection();
  EXPECT_EQ(A().GetCurrentCollection(), (Texts{"OX", "CATS", "DOG"}));
  A().CollectTileFromBox("CATS", 1);
  EXPECT_EQ(A().GetCurrentCollection().size(), 3u);

  Saved().ab_currentCollectionWords.clear();  // not every save has them
  App::Player()->SaveState();
  Restart();
  EXPECT_EQ(A().GetCurrentCollection().size(), 3u);
}

TEST_F(AlphabetTest, TheTileMovesWithWordsAndHintsOutlivesAKillAndSlipsOffTheEnd) {
  Begin();
  EnterLevel();
  ASSERT_EQ(A().currentCell, 0);
  FindAnother();
  const std::string word = TileLine().answer;
  Restart();
  EnterLevel();
  EXPECT_EQ(TileLine().answer, word);
  EXPECT_EQ(A().GetLetterTransform(), TileLine().cells[1]->object());

  TileLine().cells[1]->TryCellClickedAction();
  Tap("Rules/Back");
  EXPECT_EQ(Text("Box/Bar"), "4/5");
  PassWindows();

  LineWord& line = TileLine();
  // Each hint shows the letter under the tile and pushes the tile one cell on, from cell 1, where
  // the other word had moved it. Past the last cell there is no letter to win, so finding the word
  // leaves the box at four.
  for (size_t cell = 1; cell < line.cells.size(); ++cell) {
    EXPECT_EQ(A().currentCell, static_cast<int>(cell));
    WordRegion::instance()->DoFreeHint(&line, line.cells[cell], nullptr);
    Wait(0.5);
  }
  EXPECT_EQ(A().GetCurrentCollectionLetter(), "");
  Find(word);
  EXPECT_EQ(A().GetCurrentCollectionBox().size(), 4u);
}

TEST_F(AlphabetTest, ABubbleWithinTheBoardExplainsTheFirstTileUntilItIsWon) {
  Begin();
  EnterLevel();
  const AlphabetFtuxTooltip* bubble = nullptr;
  Until([&] { return (bubble = Scenes::FindFirst<AlphabetFtuxTooltip>()) != nullptr; });
  ASSERT_TRUE(bubble);
  const Rect place = bubble->object()->worldRect(),
             board = WordRegion::instance()->safeAreaWithinParent->worldRect();
  EXPECT_GT(place.left(), board.left() - 1);
  EXPECT_LT(place.right(), board.right() + 1);
  Find(TileLine().answer);
  EXPECT_FALSE(Scenes::FindFirst<AlphabetFtuxTooltip>());
}

TEST_F(AlphabetTest, TilesComeAtThePlannedGap) {
  Begin(99);
  // Equal limits leave no room for chance, so the tile comes every second level: 100 and 102.
  Do(R"(knob word_gameplay.ack {"lpt_min": 2, "lpt_max": 2})");
  std::vector<int> withTile;
  for (int level = 99; level <= 102; ++level) {
    EnterLevel();
    if (A().GetLetterTransform()) {
      withTile.push_back(level);
      // Emptied each time, so the count at the end is that of level 102 alone. The tile's word
      // comes first because others would push the tile along.
      A().ClearAndFillCollectionBox(0);
      Find(TileLine().answer);
    }
    for (const LineWord* const line : WordRegion::instance()->lines) Find(line->answer);
    ASSERT_TRUE(Until([&] { return App::Player()->level() > level; }));
  }
  EXPECT_EQ(withTile, (std::vector{100, 102}));
  EXPECT_EQ(A().GetCurrentCollectionBox().size(), 1u);
  const Json tracked = Lines("tracked Level Complete").back();
  EXPECT_TRUE(Contains(tracked.Write(), R"("Alphabet Tile Earned":true)")) << tracked.Write();
}

TEST_F(AlphabetTest, ARedrawIsPaidOnceAndKeptAndWithoutCoinsLeadsToTheStoreAndBack) {
  Begin();
  App::Player()->SetCredits(70);
  A().CollectFTUXBox();
  A().FillCollectionBoxRandomly(5);
  const Texts first = A().GetCurrentCollectionBox();
  OpenBox();
  Tap("Redraw");
  // Does() accepts that the tap fails. Either way only one redraw may be paid: 70 coins less one
  // price of 60 leave 10.
  Does("tap Redraw");
  const Texts second = A().GetCurrentCollectionBox();
  EXPECT_NE(second, first);
  Restart();
  EXPECT_EQ(Coins(), 10);
  EXPECT_EQ(Saved().ab_lifeftime_redraws, 1);

  Enter(SceneType::Game);
  ASSERT_TRUE(GetTo("tap Skip"));
  Tap("Redraw");
  Tap("CloseStore");
  ASSERT_TRUE(GetPast([this](const std::string& tap) { return tap != "tap Continue" && Does(tap); },
                      "tap Buttons/Continue"));
  EXPECT_EQ(Coins(), 10);
  for (const auto& [word, index] : A().GetRandomSeededPositionsForCollection(second))
    EXPECT_TRUE(A().HasCollectedWordAtIndex(word, index));
  EXPECT_TRUE(A().GetCurrentCollectionBox().empty());
}

TEST_F(AlphabetTest, LettersBoughtWaitThroughAKillKeepTheirRarityAndLeaveTheOwnBoxAlone) {
  Begin();
  A().GetCurrentCollectionBox() = {"E"};
  App::Player()->SaveState();
  // SUPER has only X, so this brings eight of it. The first fills the X of FOX, the other seven
  // are doubles at 15 each, which makes 1,105. They wait in a box of their own, apart from E.
  LimitedTimeBundlesManager::LettersBought().Run(
      LimitedTimeBundlesManager::RollLettersForRarity()("SUPER", 8));
  Restart();
  ASSERT_TRUE(GetTo("tap Buttons/Continue"));
  EXPECT_EQ(A().GetCurrentCollectionProgress(), Texts{"FOX001"});
  EXPECT_EQ(A().GetCurrentRewardAmount(), 1000 + 7 * 15);
  EXPECT_EQ(A().GetCurrentCollectionBox(), Texts{"E"});
  EXPECT_FALSE(A().HasKeptBox());
}

TEST_F(AlphabetTest, ARedrawBringsOtherLettersOfTheSameRarityOrIsNotForSale) {
  Begin();
  App::Player()->SetCredits(1000);
  A().KeepBox({"W"});
  Frame();
  const Json added = Prefs::GetJson(Ledger::kLines);
  for (int i = 0; i < 8; ++i) {
    const Texts before = A().BoxToOpen();
    ASSERT_TRUE(A().RedrawBox());
    EXPECT_NE(A().BoxToOpen(), before);
    EXPECT_EQ(A().GetRarity(A().BoxToOpen()[0]), LetterRarity::RARE);
  }
  Frame();
  EXPECT_EQ(Prefs::GetJson(Ledger::kLines), added)
      << "where another save counts, he has no such box";
  A().SaveBox();

  A().KeepBox({"X"});  // the only one of its rarity
  const Decimal coins = App::Player()->credits();
  EXPECT_FALSE(A().RedrawBox());
  EXPECT_EQ(App::Player()->credits(), coins);
  MetaGame().ShowPanelryMonolith<WGAlphabetCollectionBoxPopup>();
  // Waits for Continue first, since a missing Redraw proves nothing before the buttons are there.
  ASSERT_TRUE(Until([] { return Sees("Buttons/Continue"); }));
  EXPECT_FALSE(Sees("Redraw"));
}

TEST_F(AlphabetTest, TheLastLetterLeadsToTheRewardWhichIsPaidOnce) {
  UseCollections(R"({"0": ["OX"], "1": ["BEE"]})");
  Begin();
  // One O and one X complete OX. The two spare X are worth 15 each and the spare O 3, hence 1,033.
  A().GetCurrentCollectionBox() = {"O", "X", "X", "X", "O"};
  OpenBox();
  EXPECT_FALSE(Sees("Redraw"));
  EXPECT_EQ(Text("Head/Reward"), "1,033");
  Tap("Buttons/Continue");
  Tap("Complete/Collect");
  Does("tap Complete/Collect");
  Do("until Box/Bar");
  EXPECT_EQ(Text("Head/Reward"), "1,000");
  Restart();
  // The 1000 coins of StartAtLevel() and 1,033 once, though a second tap on Collect was tried.
  EXPECT_EQ(Coins(), 2033);
  EXPECT_EQ(A().GetCurrentCollection(), Texts{"BEE"});
}

TEST_F(AlphabetTest, AVideoAfterALevelGivesOneLetter) {
  Begin();
  A().CollectFTUXBox();
  A().QAHACK_alwaysPostLevelTile = true;
  for (int tries = 0; tries < 30 && !Sees("Offers/Letter"); ++tries) {
    // Holds back the tile of the level itself, whose letter would otherwise end up in the box too
    // and spoil the count of one.
    A().levelsLapsedSinceTileSpawned = 0;
    EnterLevel();
    for (const LineWord* const line : WordRegion::instance()->lines) Find(line->answer);
    Wait(6);
  }
  Do("ad watched");
  Tap("Offers/Letter");
  Do("until VideoTile");
  EXPECT_EQ(A().GetCurrentCollectionBox().size(), 1u);  // before it is collected
  Tap("Success/Take");
  Do("until \"1/5\"");
  Do("gone FreeTile");
  EXPECT_FALSE(Sees("Offers/Letter"));
  EXPECT_EQ(A().GetCurrentCollectionBox().size(), 1u);
}

TEST_F(AlphabetTest, TheDockTellsItsLevelUnlessItIsSwitchedOff) {
  Begin(8);
  Tap("Alphabet/Lock");
  Do("until \"Unlocks at level 100\"");
  Do(R"(knob word_gameplay.ack {"lvl": -1})");
  Do("gone Alphabet");
}

}  // namespace
