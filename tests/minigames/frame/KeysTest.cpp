/*
 * Deals keys 300 times from word lists of its own and checks which letters and which orders come
 * out.
 */
#include "engine/data/Random.h"
#include "minigames/frame/spelling/Keys.h"
#include "tests/support/GameTest.h"

using namespace KVQ::Minigames;
using KeysTest = GameTest;

TEST_F(KeysTest, NeitherSpareLettersNorTheirOrderSpellWhatIsRefused) {
  WriteResource("words/lists/en/slurs.txt", "TEAR\n");
  WriteResource("words/lists/en/crude.txt", "TEAS\n");
  for (int deal = 0; deal < 300; ++deal) {
    // With R the keys could spell TEAR, so R has to be drawn again until S comes. S may stay
    // although it allows TEAS, which is kept out by the order alone.
    const std::string keys = FillKeys("EAT", 4, [] { return Random().Below(2) ? 'R' : 'S'; });
    ASSERT_EQ(keys, "EATS");
    const std::string row = ShuffleKeys(keys);
    ASSERT_TRUE(std::ranges::is_permutation(row, keys));
    ASSERT_NE(row, "TEAS");
  }
}
