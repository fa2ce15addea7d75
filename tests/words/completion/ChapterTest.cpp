// Chapters and books: their bar, what features add to their rewards, and the choice of a book.

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "common/meters/ExtraProgress.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/completion/ChapterBookProgressBar.h"
#include "words/completion/ChapterBookProgressElement.h"
#include "words/completion/ChapterReward.h"
#include "words/completion/WGChapterSelectLevelItem.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"

using ChapterTest = CompletionTest;

// ---- the bar ----

// "I" with what is done of it in percent, "x" for a finished one; "o" a coin, "O" one that glows.
static std::string Bar(const ChapterBookProgressBar& bar) {
  std::string text;
  const std::vector<SceneObject*>& coins = bar.elementCoinGrid->children();
  // Both grids are read in step: the coin at index i belongs to the chapter at index i.
  for (size_t i = 0; i < coins.size(); ++i) {
    const auto& chapter = *bar.elementGrid->child(i)->Get<ChapterBookProgressElement>();
    const auto& coin = *coins[i]->Get<ChapterBookProgressElement>();
    // The grid can hold more cells than the book has chapters, and the spare ones are switched
    // off.
    if (!chapter.object()->active()) continue;
    // Half a percent is added before the cut to a whole number, so that a float just below 0.75
    // still reads 75 and not 74.
    const float part = chapter.extraProgress->current();
    text += chapter.checkMark->active()
                ? "x"
                : Concat(chapter.chapterText->text(), static_cast<int>(part * 100 + 0.5f));
    if (coin.coinReward->active()) text += coin.coinRewardGlow->active() ? "O" : "o";
    text += " ";
  }
  return Trim(text);
}

// The id of the book last chosen through the stub below. It outlives a test, so a test that
// depends on a fresh choice clears it first.
static std::string chosen;
static const CompletionHooks::Library* Library() {
  static const struct : CompletionHooks::Library {
    std::string nextBook() const override { return "next"; }
    void chooseNextBook(std::string_view id) const override { chosen = id; }
    std::string lastBook() const override { return "last"; }
    std::vector<std::string> choices() const override { return {"one", "two"}; }
    std::string collection(std::string_view id) const override { return Concat(id, " 0/3"); }
    void show(SceneObject& place, std::string_view id) const override { place.SetTag(id); }
    void open() const override {}
  } library;
  return &library;
}

TEST_F(ChapterTest, TheBarStandsWhereTheLastLevelEnded) {
  auto* const bar = Resources::Make<ChapterBookProgressBar>("words/completion/Book", root_);
  struct Case {
    int level;
    bool empty, library;
    const char* bar;
  };
  for (const Case& c : {
           Case{2, false, true, "I25o II0o III0o IV0"},
           Case{2, false, false, "I25o II0o III0o IV0o"},
           Case{45, false, true, "x II75o III0o IV0"},
           Case{49, false, true, "x xO III0o IV0"},
           Case{21, false, true, "x x x x"},
           Case{22, true, true, "I0o II0o III0o IV0"},
       }) {
    SCOPED_TRACE(c.level);
    // The answer is taken away first, since the cases share one hook and the second would
    // otherwise still find the library of the first.
    CompletionHooks::Get().library.answer = nullptr;
    if (c.library) CompletionHooks::Get().library.answer = &Library;
    bar->Setup(c.level, c.empty);
    EXPECT_EQ(Bar(*bar), c.bar);
  }
}

// ---- the library ----

TEST_F(ChapterTest, AFinishedBookLeadsToTheChoiceOfTheNextOne) {
  CompletionHooks::Get().library.answer = &Library;
  // Level 20 ends the last chapter of a book.
  Enter(20);
  const Decimal before = CurrencyController::GetBalance();
  SolveAndWait();
  EXPECT_EQ(CurrencyController::GetBalance(), before);  // the book is the reward
  // The tag was set by show() of the stub, so the book that moves is the one lastBook() names.
  EXPECT_EQ(Part("Moving")->tag(), "last");
  Wait(6);
  EXPECT_EQ(TextOf("Title"), "•BOOK COMPLETE•");
  TapOn("Choose");
  Wait(1.5);
  // The title and count come from collection() of the stub, asked with the second of its choices.
  EXPECT_EQ(TextOf("Second"), "two 0/3");
  // The window has room for a third book, which stays hidden because choices() gives only two.
  EXPECT_FALSE(Shows("Third"));
  TapOn("Second");
  EXPECT_EQ(chosen, "two");
  Wait(2);
  TapOn("Next");
  Wait(2);
  EXPECT_FALSE(Window());
  EXPECT_FALSE(MainController::instance()->IsLevelComplete());
}

TEST_F(ChapterTest, WhoLeftTheChoiceOfABookIsAskedAfterTheNextLevel) {
  CompletionHooks::Get().library.answer = &Library;
  // The player stands past the end of a book without having chosen, as if he had left the game at
  // that point. Solving this level brings the question back, and the usual way on is withheld
  // until he answers.
  Enter(21);
  SolveAndWait();
  Wait(3);
  EXPECT_EQ(TextOf("Title"), "•YOUR NEXT BOOK•");
  EXPECT_FALSE(Sees("LevelClear/Continue"));
  // Forgets what an earlier test chose, so that the id checked below can only come from this tap.
  chosen.clear();
  TapOn("First");
  EXPECT_EQ(chosen, "one");
  Wait(2);
  TapOn("Next");
  Wait(2);
  EXPECT_FALSE(Window());
}

// ---- what features add ----

static int granted = 0;
// What the popup hands to open() of the gift. It is kept here so that the test decides when the
// gift closes.
static Action closeGift;

TEST_F(ChapterTest, AGiftAndTheBonusOfAnEventComeOnTop) {
  static const struct : CompletionHooks::Gifts {
    void grant() const override { ++granted; }
    void open(Action closed) const override { closeGift = std::move(closed); }
  } gifts;
  // Static, because the local type below cannot reach an ordinary variable of the function. The
  // loop switches it between its two rounds.
  static bool hasJoined;
  static const struct : CompletionHooks::ChapterBonus {
    std::string_view moldkit() const override { return "words/completion/Bonus"; }
    bool running() const override { return true; }
    Decimal coins() const override { return Decimal(25); }
    bool joined() const override { return hasJoined; }
    bool isJoinedBy(const PurchaseModel&) const override { return false; }
    std::string_view trackedAs() const override { return "Test Bonus"; }
    void open(Action) const override {}
  } bonus;
  CompletionHooks::Get().gifts.answer = []() -> const CompletionHooks::Gifts* { return &gifts; };
  const CompletionHooks::BonusEntry entry(kWordGames, 0, bonus);
  for (const bool joins : {false, true}) {
    SCOPED_TRACE(joins);
    // Both rounds share these variables, so they are set anew: without that, the count of grants
    // would be 2 in the second round, and the old callback could pass for a new one.
    hasJoined = joins;
    granted = 0;
    closeGift = {};
    Enter(4);
    const Decimal before = CurrencyController::GetBalance();
    // Gift and coins must be booked as soon as the level is settled, before the popup is in sight,
    // so the test does not wait longer here.
    Solve();
    EXPECT_EQ(granted, 1);
    // The whole gain is 25 or 0: while there is a gift, the chapter adds no coins of its own.
    EXPECT_EQ(CurrencyController::GetBalance() - before, joins ? 25 : 0);
    Wait(5);
    EXPECT_EQ(Shows("Locked"), !joins);
    TapOn("Collect");
    Wait(5);
    // Collecting opens the gift, and the popup waits beneath it until the callback is called.
    // Opening must not grant it a second time, hence the same count at the end.
    ASSERT_TRUE(closeGift);
    EXPECT_TRUE(Popup());
    closeGift();
    Wait(2);
    EXPECT_FALSE(Window());
    EXPECT_EQ(granted, 1);
  }
}

TEST_F(ChapterTest, TheBonusOfAnEventComesAlsoWithTheLastChapterOfABook) {
  static const struct : CompletionHooks::ChapterBonus {
    std::string_view moldkit() const override { return "words/completion/Bonus"; }
    bool running() const override { return true; }
    Decimal coins() const override { return Decimal(25); }
    bool joined() const override { return true; }
    bool isJoinedBy(const PurchaseModel&) const override { return false; }
    std::string_view trackedAs() const override { return "Test Bonus"; }
    void open(Action) const override {}
  } bonus;
  const CompletionHooks::BonusEntry entry(kWordGames, 0, bonus);
  CompletionHooks::Get().library.answer = &Library;
  // At factor 1 the last chapter of a book pays no coins of its own, since the book is the reward.
  // At factor 2 it does pay, and the bonus of 25 has to come on top in both rounds.
  for (const float factor : {1.0f, 2.0f}) {  // while another event multiplies a chapter's coins
    Enter(20);
    App::getGameEcon()->ChapterClearedRewardMulitplier = factor;
    const Decimal before = CurrencyController::GetBalance();
    SolveAndWait();
    const Decimal coins = ChapterReward::Paid().coins;
    EXPECT_EQ(coins > 0, factor > 1);
    EXPECT_EQ(CurrencyController::GetBalance() - before, coins + 25);
    const std::string level = MainController::instance()->gameLevel->IdOfPrizes();
    // The chapter's coins and the bonus are booked under separate keys, so that neither hides the
    // other.
    const Json had = Ledger::Had();
    EXPECT_EQ(had[level]["player_credits"].Int(), coins) << "once, though he wins it on two";
    EXPECT_EQ(had["bonus of " + level]["player_credits"].Int(), 25);
    Wait(1);
    // The bonus is shown without a button to collect it. The chapter's own amount appears only
    // when there is one, and after a while the popup goes on to the finished book by itself.
    EXPECT_TRUE(Sees("\"+25\""));
    EXPECT_EQ(Sees("Reward/Amount"), factor > 1);
    EXPECT_FALSE(Sees("Collect"));
    Wait(5);
    EXPECT_EQ(TextOf("Title"), "•BOOK COMPLETE•");
    EXPECT_FALSE(Sees("\"+25\""));
  }
}

// ---- the cell of a level ----

struct LevelList : ChapterLevelList {
  // Keeps the index instead of filling the cell, so the test can see what the cell asks its list
  // for. Before the first call it is -1.
  void SetupGridItem(WGChapterSelectLevelItem&, int index) override { asked = index; }
  int asked = -1;
};

TEST_F(ChapterTest, ACellShowsHowTheLevelStands) {
  auto* const list = Make("List", {0, 0, 500, 500})->Add<LevelList>();
  auto* const cell =
      Resources::Make<WGChapterSelectLevelItem>("words/completion/ChapterLevel", list->object());
  Frame();
  cell->ScrollCellIndex(4);
  EXPECT_EQ(list->asked, 4);

  // Puts the whole look of the cell into one string: the letters of the active tiles, then a word
  // for each mark that is on. The check mark is read with its parents, as it is also out of sight
  // when one of them is off.
  const auto shown = [&] {
    std::string letters;
    for (const SceneObject* const tile : cell->letterContainer->children())
      if (tile->active()) letters += tile->GetBelow<Label>()->text();
    return Concat(letters, cell->checkmark->activeInTree() ? " done" : "",
                  cell->playButtonGroup->active() ? " play" : "",
                  cell->darkOverlay->active() ? " dark" : "");
  };
  // Level 3 lies before the current level 5, so its letters are open, and the bar between CA and
  // TS is dropped.
  cell->Setup(3, 5, "CA|TS", {});
  EXPECT_EQ(shown(), "CATS done");
  // A level still ahead must not give its letters away, so the tiles show question marks.
  cell->Setup(6, 5, "DOG", {});
  EXPECT_TRUE(shown().starts_with("???") && shown().ends_with("? dark")) << shown();
  EXPECT_FALSE(Contains(shown(), "DOG"));

  std::vector<int> played;
  cell->Setup(5, 5, "DOG", [&](int level) { played.push_back(level); });
  EXPECT_EQ(shown(), "DOG play");
  EXPECT_EQ(cell->levelText->text(), "LEVEL 5");
  // Two clicks in a row must start the level once, so the list of played levels holds a single 5.
  cell->playbutton->clicked();
  cell->playbutton->clicked();
  EXPECT_EQ(played, std::vector{5});
  // A negative level is a cell with nothing to show, and it switches itself off.
  cell->Setup(-1, 5, "", {});
  EXPECT_FALSE(cell->object()->active());
}
