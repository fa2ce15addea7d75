/*
 * Tests what events lay over a word level: the panel that flies in with their progress, and the
 * things that sit on cells. Probe events registered here drive both, Red and Blue by asking for
 * the panel before a level completes, Thing by owning what is placed. The panel tests watch the
 * end of the level wait; the others solve words or show hints and follow where a thing moves, and
 * whether it is collected or lost.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "events/board/CellThing.h"
#include "events/board/WGEventProgressFlyInAwayPopup.h"
#include "events/frame/LiveEvent.h"
#include "tests/events/frame/ProbeTest.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <set>

namespace {

struct FlyingProbe : Probe {
  void OnBeforeLevelComplete(int) override {
    // Asks twice on purpose: the test expects one panel for each event all the same.
    for (int twice = 0; twice < 2; ++twice)
      MetaGame().ShowPanelryMonolith<WGEventProgressFlyInAwayPopup>()->SetUp(*this);
  }
};

const LiveEvent<Probe> thing(kAllGames, {.type = "Thing"});
const LiveEvent<FlyingProbe> flying[] = {{kAllGames, {.type = "Red"}},
                                         {kAllGames, {.type = "Blue"}}};

}  // namespace

using FlyInTest = ProbeTest;

TEST_F(FlyInTest, ShowsEachEventOnceAndHoldsTheLevelMeanwhile) {
  Begin();
  Run("Red"), Run("Blue");
  EnterLevel();
  Do("solve");
  for (const char* name : {"Red", "Blue"}) {
    ASSERT_TRUE(Until([&] { return Sees("Panel/Name") && Text("Panel/Name") == name; })) << name;
    EXPECT_EQ(Text("Panel/Bar"), "3/10");
    Wait(1.6);
    EXPECT_EQ(Text("Panel/Bar"), "4/10");
    // Hearing "Red Level" now would mean that the level went on without waiting for the panel.
    EXPECT_THAT(Heard(), testing::Not(testing::Contains("Red Level")));
  }
  Wait(1.5);
  EXPECT_FALSE(Sees("Panel/Name"));
  Do("until Continue");
}

TEST_F(FlyInTest, LetsTheLevelGoWhenItIsClosedEarly) {
  Begin();
  Run("Red");
  EnterLevel();
  Do("solve");
  Do("until Panel/Name");
  Do("key Back");
  Do("until Continue");
  EXPECT_FALSE(Does("solve"));
}

TEST_F(FlyInTest, NothingOpensOverALevelThatIsWon) {
  Begin();
  Run("Red");
  EnterLevel();
  // The button must be there before the win, or the failed tap below would prove nothing.
  ASSERT_TRUE(Until([] { return Sees("StripEvents/EventButton"); }));
  Do("solve");
  EXPECT_FALSE(Does("tap StripEvents/EventButton"));
  Do("until Continue");
}

class CellThingTest : public ProbeTest {
 protected:
  void Arrive() {
    Begin();
    Run("Thing");
    EnterLevel();
  }
  static WordRegion& board() { return *WordRegion::instance(); }
  static int LastLine() { return static_cast<int>(board().lines.size()) - 1; }
  void Find(int line) {
    Do("swipe " + board().lines[line]->answer);
    Wait(1.5);
  }
  void Count(CellThing* thing) {
    thing->collected.Add([this] { ++collected_; });
    thing->lost.Add([this] { ++lost_; });
  }
  int collected_ = 0, lost_ = 0;
};

TEST_F(CellThingTest, MovesWithOtherWordsAndHintsAndIsWonByItsOwn) {
  Arrive();
  CellThing* const thing = CellThing::PlaceAt(*Of("Thing"), {}, LastLine(), 0);
  Find(0);
  EXPECT_EQ(thing->cellIndex(), 1);
  // A hint on the thing's own cell pushes it one further, from 1 to 2.
  thing->line()->ShowHint(thing->cell());
  Wait(0.5);
  EXPECT_EQ(thing->cellIndex(), 2);

  Count(thing);
  Find(LastLine());
  EXPECT_EQ(collected_, 1);
}

TEST_F(CellThingTest, AtTheEndOfItsLineItIsLostOrChangesLines) {
  Arrive();
  const auto atEnd = [&](int line, const CellThingRules& rules) {
    const int last = static_cast<int>(board().lines[line]->cells.size()) - 1;
    CellThing* const thing = CellThing::PlaceAt(*Of("Thing"), rules, line, last);
    return Count(thing), Ref(thing);
  };
  // Both start on the last cell, so the next move has nowhere to go: by default the thing is lost,
  // while changesLine sends it to the first cell of another line.
  const Ref die = atEnd(1, {}), ball = atEnd(2, {.changesLine = true});
  Find(0);
  EXPECT_FALSE(die);
  EXPECT_EQ(lost_, 1);
  ASSERT_TRUE(ball);
  EXPECT_NE(ball->lineIndex(), 2);
  EXPECT_EQ(ball->cellIndex(), 0);

  Do("event none");
  Frame();
  EXPECT_FALSE(ball);
  // The ball goes with its event, without reporting itself collected or lost; the 1 is the earlier
  // loss.
  EXPECT_EQ(collected_ + lost_, 1);
}

TEST_F(CellThingTest, OnACrosswordNoTwoShareALineOrACellOrHideALetter) {
  Choose(GameId::Pocketril);
  Arrive();
  while (CellThing::Place(*Of("Thing"), {})) ASSERT_LE(CellThing::AllOnBoard().size(), 30u);
  ASSERT_GT(CellThing::AllOnBoard().size(), 2u);
  // The last line is left unsolved so that the level does not end during the checks.
  for (int line = 0; line < LastLine(); ++line) {
    // One set takes both lines and cells, as bare addresses; a second insert of either fails.
    std::set<const void*> taken;
    for (const CellThing* const thing : CellThing::AllOnBoard()) {
      EXPECT_TRUE(taken.insert(thing->line()).second && taken.insert(thing->cell()).second);
      EXPECT_FALSE(thing->cell()->isShown);
    }
    if (!board().lines[line]->isShown) Find(line);
  }
}

TEST_F(CellThingTest, AKeyWantsAnUntouchedBoardAndStepsOntoLetters) {
  const CellThingRules rules{.line = CellThingRules::kMiddleOfCommonestLength,
                             .start = CellThingRules::kMiddle,
                             .stopsOnLetters = true};
  Arrive();
  CellThing* const key = CellThing::Place(*Of("Thing"), rules);
  // An even length rounds down: 4 cells give (4 - 1) / 2 = 1, and 5 give 2.
  const int middle = static_cast<int>((key->line()->cells.size() - 1) / 2);
  EXPECT_EQ(key->cellIndex(), middle);
  // Shows the letter next to the key, so that the move caused by the next word must land on it.
  key->line()->ShowHint(key->line()->cells[middle + 1]);
  Find(key->lineIndex() == 0 ? 1 : 0);
  EXPECT_EQ(key->cellIndex(), middle + 1);
  EXPECT_LT(key->object()->width(), key->cell()->object()->width() / 2) << "beside the letter";
  EXPECT_FALSE(CellThing::Place(*Of("Thing"), rules));
}
