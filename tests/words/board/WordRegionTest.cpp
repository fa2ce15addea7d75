/*
 * Checks the board through a whole level: sorting the answers into lines, restoring progress,
 * judging words, paying for stars and ending the level. Most tests load a level, submit words with
 * CheckAnswer and compare the lines or the saved progress. Follower is hung on the board's events
 * and writes them down as text, so that one comparison covers which came, in what order and how
 * often. Times matter at the end of a level, which waits for a delay and then for blockers.
 */
#include "app/player/Player.h"
#include "engine/ui/FadeGroup.h"
#include "tests/words/board/BoardTest.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"

TEST_F(BoardTest, LinesAreSortedOnceEachAndCountedIntoColumns) {
  // Shorter answers come first, equal lengths by the alphabet, and a repeated one is dropped. The
  // widest row adds up the widest line of each column: in the second case 4 for RATS, or *CAT with
  // its star, and 5 for CATER make 9. Eleven answers of two letters go into three columns of up to
  // four rows, 3 * 2 = 6. MAÑANA counts as 6, by letters and not by bytes.
  const struct {
    std::string answers, lines;
    int columns, rows, widest;
  } cases[] = {
      {"RAT|ART|TAR|ART", "ART RAT TAR", 1, 3, 3},
      {"STARE|RATS|*CAT|CATER|ACT", "ACT *CAT RATS CATER STARE", 2, 3, 9},
      {"ACT|*CAT", "ACT *CAT", 1, 2, 4},  // the star takes room
      {"ÑU|OÍR|MAÑANA", "ÑU OÍR MAÑANA", 1, 3, 6},
      {"WON|OPEN|PANE|PAWN", "WON PANE PAWN OPEN", 1, 4, 4},  // or it reads W O P downwards
      {"PEA|EARS|EAST|SEAT", "PEA EAST SEAT EARS", 1, 4, 4},  // or P E E until SEAT is found
      {"AB|AC|AD|AE|AF|AG|AH|AI|AJ|AK|AL", "AB AC AD AE AF AG AH AI AJ AK AL", 3, 4, 6},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.answers);
    MakeBoard(GameId::Lexomire);
    Load(c.answers);
    EXPECT_EQ(Lines(), c.lines);
    EXPECT_EQ(board().numCol, c.columns);
    EXPECT_EQ(board().numRow, c.rows);
    EXPECT_EQ(board().maxCellInWidth, c.widest);
  }
}

TEST_F(BoardTest, WindowsWaitUntilTheLevelStands) {
  int lines = 0;
  // Takes the count at the moment of the call: 0 at the end would mean it came before the lines
  // were made, or not at all.
  WGWindowManager::LevelStands()()->Add(&board(), [&] { lines = board().numWords; });
  Load("CAT|ACT");
  EXPECT_EQ(lines, 2);
}

TEST_F(BoardTest, AnswerThatTheWheelCannotSpellIsLeftOut) {
  const auto level = LevelOf("CAT|ACT");
  // The wheel was made from CAT and ACT alone, so the answers are changed only afterwards to bring
  // in one without its letters.
  level->answers = "CAT|DOG|ACT";
  Load(level);
  EXPECT_EQ(Lines(), "ACT CAT");
  EXPECT_TRUE(Logged("has not all letters of DOG"));
}

TEST_F(BoardTest, ProgressComesBackOnlyWhenItFitsTheBoard) {
  const auto level = LevelOf("CAT|ACT|CATS");
  // The first entry names the answers the progress belongs to; the rest follow the sorted lines,
  // not that text. So 111 is for ACT and 010 for CAT.
  level->levelProgress = {"CAT|ACT|CATS", "111", "010", "0000"};
  Load(level);
  EXPECT_EQ(Lines(), "ACT. CAT CATS");
  EXPECT_EQ(Progress(), "111 010 0000");
  EXPECT_EQ(board().GetFirstIncompleteWord(), "CAT");

  MakeBoard(GameId::Lexomire);
  // Saved for two answers while the level has three, so nothing is taken over, though the digits
  // would fit ACT and CAT. The saved progress is then written anew with blanks for the present
  // lines.
  level->levelProgress = {"CAT|ACT", "111", "111"};
  Load(level);
  EXPECT_EQ(Progress(), "000 000 0000");
  EXPECT_EQ(level->levelProgress, (GameLevel::Words{"CAT|ACT|CATS", "000", "000", "0000"}));
}

// What the hooks of the board tell.
struct Follower : Component {
  void Turn(bool isHint, const std::string& word, LineWord*, Cell*) {
    Note(isHint ? "hint" : "turn " + word);
  }
  // The mark "(shown)" tells whether the word already counted as completed when the event came,
  // which makes the order of the board's steps visible.
  void Valid(const std::string& word, bool isExtra) {
    Note((isExtra ? "extra " : "valid ") + word + (Shown(word) ? " (shown)" : ""));
  }
  void Invalid() { Note("invalid"); }
  void Found(const std::string& word) { Note("found " + word + (Shown(word) ? " (shown)" : "")); }
  void Before(const std::shared_ptr<GameLevel>&) { Note("before"); }
  void Complete(const std::shared_ptr<GameLevel>&) { Note("complete"); }

  static bool Shown(const std::string& word) {
    for (const std::string& shown : WordRegion::instance()->GetCompletedWords())
      if (shown == word) return true;
    return false;
  }
  void Note(const std::string& what) { notes += (notes.empty() ? "" : ", ") + what; }
  // Empties the notes, so each comparison sees only what came since the one before.
  std::string Take() { return std::exchange(notes, {}); }
  std::string notes;

  void Follow(WordRegion& board) {
    board.addOnPreprocessPlayerTurnAction(this, &Follower::Turn);
    board.addOnValidWordSubmittedAction(this, &Follower::Valid);
    board.addOnInvalidWordSubmittedAction(this, &Follower::Invalid);
    board.addOnWordFoundAction(this, &Follower::Found);
    board.addOnBeforeLevelCompleteAction(this, &Follower::Before);
    board.addOnLevelCompleteAction(this, &Follower::Complete);
  }
};

TEST_F(BoardTest, EachWordIsJudgedAndTold) {
  auto* const follower = root_->Add<Follower>();
  Load("ACT|CAT|CATS");
  follower->Follow(board());
  follower->Follow(board());  // twice counts once
  // The cases run in order on one board, so the second CAT meets a line already found. The mark is
  // missing at "valid" and there at "found": the line is completed between the two. Small letters
  // do not match, so cats is wrong although CATS is an answer.
  const struct {
    std::string word, told;
  } cases[] = {
      {"", ""},
      {"CAT", "turn CAT, valid CAT, found CAT (shown)"},
      {"CAT", "turn CAT"},  // once found
      {"TA", "turn TA"},    // too short to count as wrong
      {"TAS", "turn TAS, invalid"},
      {"cats", "turn cats, invalid"},
  };
  for (const auto& c : cases) {
    board().CheckAnswer(c.word);
    EXPECT_EQ(follower->Take(), c.told) << c.word;
  }
  // Removing needs the same object and method as adding did. The other events go on, so only
  // "found" is missing for ACT.
  board().removeOnWordFoundAction(follower, &Follower::Found);
  board().CheckAnswer("ACT");
  EXPECT_EQ(follower->Take(), "turn ACT, valid ACT");
}

TEST_F(BoardTest, LettersFlyIntoTheirCellsAndAreSavedAtOnce) {
  const auto level = LevelOf("ACT|CAT");
  Load(level);
  // The hint opens the first cell of CAT, whose letter is therefore seen without a flight.
  board().lines[1]->ShowHint();
  board().CheckAnswer("CAT");
  // Saved before any letter lands, so leaving in the middle of the flight loses nothing.
  EXPECT_EQ(level->levelProgress.back(), "111");
  const auto seen = [](size_t cell) {
    return board().lines[1]->cells[cell]->getLetter()->active();
  };
  EXPECT_TRUE(seen(0));
  EXPECT_FALSE(seen(2));
  Wait(1);
  const Cell* const last = board().lines[1]->cells[2];
  EXPECT_TRUE(seen(2));
  // After the flight the letter has to be a child of its own cell again, at the middle of it, or
  // it would not move along with the cell.
  EXPECT_EQ(last->getLetter()->parent(), last->object());
  EXPECT_EQ(last->getLetter()->position(), Vec2());
}

TEST_F(BoardTest, StarredAnswerPaysOnce) {
  Load("ACT|*CAT");
  const Decimal before = App::Player()->credits();
  board().CheckAnswer("CAT");
  const Decimal after = App::Player()->credits();
  EXPECT_GT(after, before);
  board().CheckAnswer("CAT");
  // ACT has no star and must not pay either.
  board().CheckAnswer("ACT");
  EXPECT_EQ(App::Player()->credits(), after);
}

TEST_F(BoardTest, LevelEndsOnceAndWaitsForBlockersThatLive) {
  auto* const follower = root_->Add<Follower>();
  SceneObject* const chest = SceneObject::Make("Chest", root_);
  Load("ACT|CAT");
  board().CheckAnswer("ACT");
  board().addOnBeforeLevelCompleteAction(follower, &Follower::Before);
  board().addOnLevelCompleteAction(follower, &Follower::Complete);
  // One blocker's owner lives on, so it has to be removed by its type. The other's is destroyed
  // below, which must lift it just as well.
  board().AddLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK, follower);
  board().AddLevelCompleteBlocker(LevelCompleteBlockerType::MYSTERY_CHEST, chest);
  board().CheckAnswer("CAT");
  // Asks a second time while the end is already under way; it must not start another.
  board().CheckGameComplete();
  Wait(1.4);
  EXPECT_EQ(follower->Take(), "");
  Wait(0.2);
  // "before" comes about 1.5 s after the last word and does not wait for the blockers; "complete"
  // does.
  EXPECT_EQ(follower->Take(), "before");
  board().RemoveLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK);
  Wait(1);
  EXPECT_EQ(follower->Take(), "");
  chest->Destroy();  // without a word
  Frames(2);
  EXPECT_EQ(follower->Take(), "complete");
  Wait(3);
  EXPECT_EQ(follower->Take(), "");
}

TEST_F(BoardTest, LevelLeftAfterItsLastWordEndsWhenItIsLoaded) {
  auto* const follower = root_->Add<Follower>();
  const auto level = LevelOf("ACT|CAT");
  // Both lines are full from the start, so no word will be submitted and loading alone must set
  // off the end. That is why the listener is added before Load.
  level->levelProgress = {level->answers, "111", "111"};
  board().addOnLevelCompleteAction(follower, &Follower::Complete);
  Load(level);
  Wait(2);
  EXPECT_EQ(follower->Take(), "complete");
}

TEST_F(BoardTest, LoadCompleteCallsComeOnceInTheirOrder) {
  auto* const follower = root_->Add<Follower>();
  board().addOnLevelLoadCompleteAction(follower, [follower] { follower->Note("first"); });
  // The call added to the board beforehand runs ahead of the one handed to Load, and the extra
  // frames would show either of them coming twice.
  board().Load(LevelOf("ACT|CAT"), {follower, [follower] { follower->Note("second"); }});
  Frames(4);
  EXPECT_EQ(follower->Take(), "first, second");
}
