/*
 * Plays the puzzle event, in which pieces found on the word board uncover a picture of 16 tiles.
 * Most tests start an event with an economy of their own, work the board through the fixture's
 * helpers and read the handler's static state. Many restart in between, since the place of a
 * piece, the tiles and a waiting prize must outlive a kill. The last test plays with swipes
 * instead of calling the handler.
 */
#include "engine/ui/graphics/Image.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/puzzle/PuzzleCollectionUIController.h"
#include "events/puzzle/PuzzlePopups.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/board/Cell.h"

#include <set>

using Handler = PuzzleCollectionHandler;
using Kind = GameEventRewardType;

class PuzzleTest : public GoalTest {
 protected:
  // Only valid while the event runs, since Instance is null without one.
  static Handler& puzzle() { return *Handler::Instance; }
  // Takes the inside of the economy object without its braces, so that several fields can be given
  // in one string.
  static std::string With(std::string_view economy) {
    return Concat(R"(PuzzleCollection {"economy": {)", economy, "}}");
  }
  // Null when the level has no piece. FindPiece and FindAnother don't check for that, so a piece
  // must be on the board before they are called.
  static CellThing* Piece() {
    const std::vector<CellThing*> things = CellThing::AllOnBoard();
    return things.empty() ? nullptr : things[0];
  }
  static void FindPiece() { board().CheckAnswer(std::string(Piece()->line()->answer)); }
  // Answers the first open line that does not hold the piece, and just that one, because each such
  // answer can move the piece on.
  static void FindAnother() {
    for (const LineWord* const line : board().lines) {
      if (line->isShown || line == Piece()->line()) continue;
      board().CheckAnswer(std::string(line->answer));
      return Wait(0.1);
    }
  }
  // A 1 is an uncovered tile. With only tile 5 left, the next piece completes the picture.
  static void UncoverAllButOne() {
    Handler::Tiles tiles(16, 1);
    tiles[5] = 0;
    Handler::CurrentPuzzleProgress.Set(tiles);
  }
};

TEST_F(PuzzleTest, ThePrizeIsTheFirstThatCounts) {
  Meet("none");
  const struct {
    const char* reward;
    Kind kind;
    int amount;
  } cases[] = {{R"({"bonus_wheel": 1, "coins": 50})", Kind::BonusWheel, 1},
               {R"({"coins": 0, " Bonus_Spin": "2"})", Kind::BonusSlots, 2},
               {R"({"gems": 10, "food": 3})", Kind::Coins, 35},
               {"7", Kind::Coins, 35}};
  for (const auto& [reward, kind, amount] : cases) {
    Do("event " + With(Concat(R"("puzzles": ["academy"], "reward_v2": )", reward)));
    EXPECT_EQ(Handler::Prize().type, kind) << reward;
    EXPECT_EQ(Handler::Prize().amount, amount) << reward;
  }
}

TEST_F(PuzzleTest, NamesThatCouldLeadElsewhereAreSkippedAndNoPicturesMeanNoEvent) {
  // Only academy is a plain name, so one picture is left. The interval is given the wrong way
  // round and must still yield 3 or 4.
  Meet(With(R"("puzzles": ["../save", "academy", "a/b", {}], "intervals": {"min": 4, "max": 3})"));
  EXPECT_EQ(Handler::GetAllPuzzles(), "1\nacademy");
  EXPECT_THAT(Handler::GetLevelInterval(), testing::AnyOf(3, 4));
  Do("event PuzzleCollection {}");
  EXPECT_FALSE(Handler::Instance);
}

TEST_F(PuzzleTest, TheDayOfItsEndIsNamedOnlyWithinAWeek) {
  Meet(With(R"("puzzles": ["academy"])"));
  for (const char* const end : {"within 11 days", "by Thursday at"}) {
    Tap("Cards/Events/Event");
    Do("until WGPuzzleProgressPopup");
    EXPECT_THAT(Text("Goal/Description"), testing::HasSubstr(end));
    Do("key Back");
    ASSERT_TRUE(Until([] { return !Sees("WGPuzzleProgressPopup"); }));
    // Six days on, the end is less than a week away, so the text changes from a number of days to
    // a weekday.
    Do("clock +6d");
  }
}

TEST_F(PuzzleTest, EveryPictureComesOnceBeforeAnyComesAgain) {
  Meet("PuzzleCollection");
  std::set<std::string> seen;
  for (int i = 0; i < 9; ++i) {
    Do("idle");
    EXPECT_TRUE(Handler::PictureOf(Handler::CurrentPuzzleName())) << Handler::CurrentPuzzleName();
    seen.insert(Handler::CurrentPuzzleName());
    for (int piece = 0; piece < 16; ++piece) puzzle().CollectPiece();
  }
  EXPECT_EQ(seen.size(), 9);
  // With the ninth picture the round is full and the list of completed ones starts again from
  // nothing, while the lifetime count stays at 9, even after the event is gone.
  EXPECT_EQ(Handler::GetCompletedPuzzles(), "0\n");
  Do("event none");
  EXPECT_EQ(Handler::LifetimePuzzlesCompleted(), 9);
}

TEST_F(PuzzleTest, APieceComesOnEveryThirdLevel) {
  Meet(With(R"("puzzles": ["academy"])"));
  std::string pieces;
  for (int level = 0; level < 4; ++level) {
    Play();
    pieces += Piece() ? "x" : "-";
    Finish();
  }
  // Levels 1 and 4 have a piece, the two between them none.
  EXPECT_EQ(pieces, "x--x");
}

TEST_F(PuzzleTest, ItMovesOnStaysThroughAKillAndIsWonOnce) {
  for (const GameId game : {GameId::Lexomire, GameId::Pocketril}) {
    Meet(With(R"("puzzles": ["academy"])"), game);
    Play();
    EXPECT_TRUE(Sees("PuzzleToolTip"));
    FindAnother();
    const std::pair place(Piece()->lineIndex(), Piece()->cellIndex());
    // Answering another line has moved the piece off the first cell of its line.
    EXPECT_GT(place.second, 0);
    ComeBack();
    Play();
    ASSERT_TRUE(Piece());
    EXPECT_EQ(std::pair(Piece()->lineIndex(), Piece()->cellIndex()), place);

    FindPiece();
    // Just one frame passes between the find and the kill, so the find must be stored at once and
    // not when an animation ends.
    Frame();
    ComeBack();
    Play();
    EXPECT_FALSE(Piece());
    EXPECT_EQ(puzzle().GetGameButtonText(), "1/16");
    EXPECT_FALSE(Handler::IsFTUX());

    Handler::ShowPuzzleProgressPopup();
    const auto covers = [] {
      const auto& all = Scenes::FindFirst<WGPuzzleProgressPopup>()->puzzleBoard->children();
      return std::ranges::count_if(all, &SceneObject::active);
    };
    Wait(1);
    // The popup first shows the picture as it was, with all 16 covers, and then takes away the one
    // of the new piece. After that the piece is no longer new.
    EXPECT_EQ(covers(), 16);
    Wait(2);
    EXPECT_EQ(covers(), 15);
    EXPECT_TRUE(Handler::NewPuzzlePieces().empty());
  }
}

TEST_F(PuzzleTest, PastItsLastLetterItIsLostForGood) {
  Meet(With(R"("puzzles": ["academy"])"));
  Play();
  LineWord& line = *Piece()->line();
  // Hints show all cells but the first and the last. The next move therefore takes the piece
  // straight to the last cell, and the one after that off the line.
  for (size_t i = 1; i + 1 < line.cells.size(); ++i) line.ShowHint(line.cells[i]);
  FindAnother();
  EXPECT_EQ(Piece()->cell(), line.cells.back());
  FindAnother();
  EXPECT_FALSE(Piece());
  Play();
  EXPECT_FALSE(Piece());
  Finish();
  EXPECT_EQ(Handler::RevealedCount(), 0);
}

TEST_F(PuzzleTest, TheWholePictureWaitsThroughAKillAndPaysOnce) {
  // Two pictures are needed here, so that the current name can differ from the completed one.
  Meet(With(R"("puzzles": ["academy", "reef"], "reward_v2": {"coins": 60})"));
  Play();
  UncoverAllButOne();
  const std::string whole = Handler::CurrentPuzzleName();
  FindPiece();
  Wait(2);
  EXPECT_TRUE(Shows("WGPuzzleCompletePopup"));
  EXPECT_EQ(Handler::LastPuzzleName(), whole);
  EXPECT_NE(Handler::CurrentPuzzleName(), whole);

  ComeBack();
  // Read after the restart, so that the 60 coins can come only from the tap on Collect. A second
  // restart then shows that they are paid once.
  const Decimal before = Coins();
  Tap("Collect");
  Do("until WGPuzzleProgressPopup");
  ComeBack();
  EXPECT_FALSE(Shows("WGPuzzleCompletePopup"));
  EXPECT_EQ(Coins(), before + 60);
}

TEST_F(PuzzleTest, ABonusGameCountsAsTakenWhenItHasPaid) {
  WithBonusGames();
  Meet(With(R"("puzzles": ["academy"], "reward_v2": {"bonus_spin": 1})"));
  UncoverAllButOne();
  puzzle().HackPuzzleSolution();
  Tap("Collect");
  EXPECT_EQ(bonusGame.game, Kind::BonusSlots);
  // Collect only starts the bonus game. The prize goes on waiting until the game reports that it
  // has paid, so a kill during the game would not lose it.
  EXPECT_TRUE(Handler::RewardWaits());
  bonusGame.onRewarded();
  EXPECT_FALSE(Handler::RewardWaits());
  Do("until WGPuzzleProgressPopup");
}

using PuzzlePlayedTest = PlayedEventTest;

TEST_F(PuzzlePlayedTest, PiecesWonBySwipesAreThereAfterAKill) {
  Meet("PuzzleCollection", 25);
  PlayUntil("\"1/16\"");
  Do({"leave"});
  Start();
  Run({"tap Events/Event", "until Pieces"});
  EXPECT_EQ(game->Text("Pieces/Label"), "1/16");
}
