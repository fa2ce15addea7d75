/*
 * Swipes over the wheel and checks what they select from several sides: the word in the preview,
 * the lit letters, the end of the drawn line and the words that reach the board. A press starts a
 * word, moves add letters or give them back, and lifting the finger submits what is left. The
 * tests therefore often stop in the middle of a swipe, where that state can be read.
 */
#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Line.h"
#include "tests/words/input/WheelTest.h"
#include "words/flow/MainController.h"

// Only the letter before the last one takes a step back. In STATS the second T removes A and
// leaves ST, then S removes T and leaves S. In STAS the finger returns to S while T is the letter
// before the last, so STA stays.
TEST_F(WheelTest, SwipeTakesLettersAndGivesThemBack) {
  const struct {
    std::string way, word;
  } cases[] = {
      {"STAR", "STAR"}, {"STAT", "ST"},  // back by one takes it away
      {"STATS", "S"},                    // and by one more
      {"STAS", "STA"},                   // an older letter changes nothing
      {"STATA", "STA"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.way);
    Load("S|T|A|R|E", "STARE");
    Begin(c.way);
    EXPECT_EQ(preview().GetText(), c.word);
    EXPECT_EQ(Lit().size(), c.word.size());
    Lift(At(c.way.back()));
    EXPECT_EQ(board_->words, std::vector{c.word});
    EXPECT_EQ(Lit(), "");
    board_->words.clear();
  }
}

TEST_F(WheelTest, QuickFingerTakesWhatItPassed) {
  Load("S|T|A|R|E", "STARE");
  Press(At('S'));
  // One single move that ends well beyond T, at 1.9 times the distance from S. T is found on the
  // way between the two points, not under the finger.
  MoveTo(Lerp(At('S'), At('T'), 1.9f));
  EXPECT_EQ(preview().GetText(), "ST");
}

TEST_F(WheelTest, StraightWayBetweenTwoLettersMeetsNoOther) {
  for (const std::string letters : {"ABC", "ABCD", "ABCDE", "ABCDEF", "ABCDEFG", "ABCDEFGH"}) {
    Load(letters);
    for (const char from : letters)
      for (const char to : letters) {
        if (from == to) continue;
        const std::string both{from, to};
        Spell(both);
        EXPECT_EQ(board_->words.back(), both) << letters;
      }
  }
}

// Nobody hits the middle of each letter.
TEST_F(WheelTest, ALetterThatIsOnlyBrushedIsNotTakenButTheLastOneIs) {
  Load("ABCDEFG");
  SceneObject* const tile = wheel().TileAt(0)->object();
  // Turned upright, so that half the width of its world rectangle is the radius of the letter.
  tile->SetRotation(0);
  const float radius = tile->worldRect().w / 2;
  for (const std::string way : {"AC", "CE", "FA", "DB"}) {
    const Vec2 from = At(way[0]), to = At(way[1]);
    // Points from the middle of the wheel to the middle of the swipe. Both ends are moved that way
    // by 0.55 radii: still well inside the two letters meant, but closer to a letter that lies
    // outside the line.
    const Vec2 outwards = Lerp(from, to, 0.5f) - place_->worldPosition();
    const Vec2 aside = outwards * (0.55f * radius / outwards.Length());
    Swipe(from + aside, to + aside);
    EXPECT_EQ(board_->words.back(), way);
    // Stops 0.9 radii short of the centre, just inside the rim. Where the finger lifts, that is
    // enough to take the letter.
    Swipe(from, Lerp(to, from, 0.9f * radius / from.DistanceTo(to)));
    EXPECT_EQ(board_->words.back(), way) << "lifted on its rim";
  }
}

// A point 0.95 radii to the side is inside. One 0.8 along both axes is about 1.13 radii away:
// within the square around the letter but outside its circle, so the answer is -1.
TEST_F(WheelTest, LetterIsRound) {
  Load("S|T|A|R|E", "STARE");
  SceneObject* const tile = wheel().TileAt(0)->object();
  tile->SetRotation(0);
  const float half = tile->worldRect().w / 2;
  const Vec2 centre = tile->worldPosition();
  EXPECT_EQ(wheel().IsInRectofAnyTile(centre + Vec2{half * 0.95f, 0}), 0);
  EXPECT_EQ(wheel().IsInRectofAnyTile(centre + Vec2{half, half} * 0.8f), -1);
}

TEST_F(WheelTest, LineRunsOnToTheFinger) {
  Load("S|T|A|R|E", "STARE");
  const Line* const drawn = line().Get<Line>();
  const auto end = [&] { return line().object()->ToWorld(drawn->points().back()); };
  Begin("ST");
  const Vec2 middle = place_->worldPosition();
  MoveTo(middle);
  EXPECT_LT(end().DistanceTo(middle), 0.1f);
  MoveTo(At('S') + Vec2{10, 0});  // gives T back
  EXPECT_LT(end().DistanceTo(At('S') + Vec2{10, 0}), 0.1f);
  GoOn("TA");
  // The word is STA and S changes nothing, so the line stays tied to A instead of following the
  // finger.
  MoveTo(At('S') + Vec2{10, 0});  // over a letter taken before
  EXPECT_LT(end().DistanceTo(At('A')), 0.1f);
  Lift(middle);
  EXPECT_TRUE(drawn->points().empty());
}

TEST_F(WheelTest, SwipeOverNothingLeavesTheNextOneAlone) {
  Load("S|T|A|R|E", "STARE");
  const Vec2 middle = place_->worldPosition();
  Swipe(middle, middle + Vec2{30, 0});
  EXPECT_TRUE(board_->words.empty());
  Press(At('S'));
  EXPECT_EQ(preview().GetText(), "S");
}

// The second argument numbers the finger. Finger 2 neither adds letters to the word of the first
// nor submits it by lifting.
TEST_F(WheelTest, OneFingerAtATime) {
  Load("S|T|A|R|E", "STARE");
  Begin("ST");
  Press(At('R'), 2);
  MoveTo(At('E'), 2);
  Lift(At('E'), 2);
  GoOn("A");
  EXPECT_EQ(preview().GetText(), "STA");
  EXPECT_TRUE(board_->words.empty());
}

TEST_F(WheelTest, OnlyFreeLettersAreTaken) {
  Load("S|T|A|R|E", "STARE");
  for (int slot = 0; slot < 5; ++slot)
    line().allowedPositions[static_cast<size_t>(slot)] = Contains("AT", wheel().GetLetter(slot));
  Begin("STAR");
  EXPECT_EQ(preview().GetText(), "TA");
  // The finger still rests on R, which was refused before. Once all letters are free, the way on
  // to S starts there and takes R first.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnEnableAllLetters");
  GoOn("S");
  EXPECT_EQ(preview().GetText(), "TARS");  // R was still under the finger
}

// Without its own start-up the controller does nothing here but carry the flag isGameComplete.
struct QuietFlow : MainController {
  void OnCreated() override {}
  void OnStart() override {}
};

TEST_F(WheelTest, NothingIsSubmittedOnceTheLevelIsSettled) {
  auto* const flow = root_->Add<QuietFlow>();
  Load("S|T|A|R|E", "STARE");
  Begin("ST");
  // Set in the middle of a swipe, so it has to stop both the word under way and a whole new one.
  flow->isGameComplete = true;
  Lift(At('T'));
  Frames(60);
  Spell("AT");
  EXPECT_TRUE(board_->words.empty());
  EXPECT_EQ(Lit(), "");
}

// Loads the level by hand because the fixture's Load also calls EnablePan, and without that call
// swipes are ignored.
TEST_F(WheelTest, SleepsUntilEnabled) {
  auto level = std::make_shared<GameLevel>();
  level->word = "C|A|T";
  wheel().Load(level);
  Frames(2);
  Spell("CAT");
  EXPECT_TRUE(board_->words.empty());
}
