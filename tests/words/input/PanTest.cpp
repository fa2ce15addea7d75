/*
 * Checks the order of the letters on the wheel, where their tiles stand, and what shuffling does
 * to both. Slots count anticlockwise from the top, so a word that reads clockwise appears
 * backwards in Ring. The order changes at once when a shuffle starts, while the tiles need some
 * frames to fly there, and most tests compare the two only after waiting.
 */
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "tests/words/input/WheelTest.h"
#include "words/board/WGGameplayMessage.h"

// The second letter of the chosen answer takes slot 0 at the top, the first letter slot 1, and the
// rest follow backwards. HELLO thus gives E, H, O, L, L, and ACT gives CAT. With ACT|*CAT the star
// makes CAT the chosen one, which gives ACT.
TEST_F(WheelTest, FirstLevelsShowTheirLongestAnswerClockwise) {
  const struct {
    std::string letters, answers, ring;
  } cases[] = {
      {"C|A|T", "ACT|CAT", "CAT"},  // the first of the longest; its second letter at the top
      {"C|A|T", "ACT|*CAT", "ACT"},
      {"HELLO", "HELL|HELLO", "EHOLL"},
      {"QU|A|Y", "QUAY", "AQUY"},  // a tile goes by its first letter
      {"Ñ|A|U", "UÑA", "ÑUA"},
      {"A|", "A", "A"},
      {"", "", ""},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.letters + " " + c.answers);
    Load(c.letters, c.answers);  // in place of the letters before
    EXPECT_EQ(Ring(), c.ring);
    // Counts the tiles really in the scene, so that none may be left over from the case before.
    EXPECT_EQ(wheel().centerPoint->GetAllBelow<LetterTile>().size(), wheel().letterTexts.size());
  }
}

TEST_F(WheelTest, LaterLevelsAlwaysBeginWithTheSameOrder) {
  Load("A|B|C|D|E|F|G", "", 500);
  const std::string ring = Ring();
  EXPECT_NE(ring, "ABCDEFG");
  Load("A|B|C|D|E|F|G", "", 500);
  EXPECT_EQ(Ring(), ring);
}

TEST_F(WheelTest, RingFollowsTheSizeOfItsPlace) {
  Load("C|A|T", "CAT");
  for (const float height : {600.f, 405.5f}) {
    place_->SetSize({600, height});
    Frame();
    // The radius keeps its share of the height: about 185 for 600, and 125 for 405.5. With three
    // letters the neighbours of the top one stand 120 degrees away, hence 0.866 and one half.
    const float radius = 250 * height / 811;
    const Vec2 centre = place_->worldPosition();
    EXPECT_LT(At('A').DistanceTo(centre + Vec2{0, radius}), 0.1f);
    EXPECT_LT(At('C').DistanceTo(centre + Vec2{-radius * 0.866f, -radius / 2}), 0.1f);
    for (const LetterTile* const tile : wheel().letterTexts)
      EXPECT_LT(tile->object()->worldPosition().DistanceTo(At(tile->letter()[0])), 0.1f);
  }
}

TEST_F(WheelTest, ShufflingFliesEachLetterToItsNewPlace) {
  Load("A|B|C|D|E");
  const std::string before = Ring();
  wheel().Shuffle();
  const std::string after = Ring();
  EXPECT_NE(after, before);
  wheel().Shuffle();  // not while they fly
  EXPECT_EQ(Ring(), after);
  Frames(40);
  EXPECT_FALSE(wheel().isShuffling);
  for (const LetterTile* const tile : wheel().letterTexts)
    EXPECT_LT(tile->object()->worldPosition().DistanceTo(At(tile->letter()[0])), 0.1f);
  Spell("BAD");
  EXPECT_EQ(board_->words.back(), "BAD");

  Begin("BA");
  wheel().Shuffle();  // not under a finger
  EXPECT_EQ(Ring(), after);
}

// Three of these letters read as one in every third order.
TEST_F(WheelTest, NoOrderShowsASlur) {
  const auto showsIt = [] {
    const std::string twice = Ring() + Ring(), slur = {'G', 'A', 'F'};
    return Contains(twice, slur) || Contains(twice, std::string(slur.rbegin(), slur.rend()));
  };
  Load("F|L|A|G", "GAF");  // the first levels show their longest answer
  EXPECT_FALSE(showsIt());
  for (int time = 0; time < 30; ++time) {
    wheel().Shuffle();
    EXPECT_FALSE(showsIt());
    Frames(40);
  }
}

// Two letters have just one other order, so a shuffle must swap them. With a single letter none
// may start, or isShuffling would be set for nothing.
TEST_F(WheelTest, ShufflingFewLetters) {
  Load("A|B");
  const std::string before = Ring();
  wheel().Shuffle();
  EXPECT_EQ(Ring(), std::string(before.rbegin(), before.rend()));
  Load("A");
  Frames(40);
  wheel().Shuffle();
  EXPECT_FALSE(wheel().isShuffling);
}

// The hint comes with the third tap in a row. Spelling AB after the first two starts the count
// again, so two more taps are not enough.
TEST_F(WheelTest, WhoOnlyTapsIsToldToSwipe) {
  auto* const message = Resources::Make<WGGameplayMessage>("words/board/Message", root_);
  Load("A|B|C");
  const auto tap = [this] { Tap(At('A')), Frames(40); };
  tap(), tap();
  Spell("AB");
  tap(), tap();
  EXPECT_FALSE(message->isMessageShowing());
  tap();
  EXPECT_TRUE(message->isMessageShowing());
  EXPECT_EQ(message->message_text->text(), "Swipe the Letters");
}
