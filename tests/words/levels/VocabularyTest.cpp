#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/Vocabulary.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

using VocabularyTest = WordGame;
using RealVocabularyTest = GameTest;

TEST_F(VocabularyTest, KnowsTheClassOfAWordAndWhatLettersSpell) {
  WriteVocabulary("asked", "AN\nANA\nUN\nUNA\nUÑA\nÑU\n");
  WriteVocabulary("accepted", "NANA\nUNAS\nUÑAS\nÑUS\n");
  const Vocabulary& words = Vocabulary::Of("en");
  EXPECT_EQ(words.ClassOf("UÑA"), WordClass::AskedFor);
  EXPECT_EQ(words.ClassOf("ÑUS"), WordClass::Accepted);
  EXPECT_EQ(words.ClassOf("NAN"), WordClass::Refused);
  EXPECT_THAT(words.SpelledBy("SAÑU", 3), ElementsAre("UÑA", "UÑAS", "ÑUS"));
  EXPECT_THAT(words.SpelledBy("ANAU", 2), ElementsAre("AN", "ANA", "UN", "UNA"));
}

TEST_F(VocabularyTest, ARingIsReadFromEveryTileAndBothWays) {
  WriteVocabulary("slurs", "BAD\n");
  WriteVocabulary("crude", "EEK\nYÜCK\n");
  WriteVocabulary("delicate", "HELL\nRAPE\n");
  WriteVocabulary("asked", "HELLO\n");
  const Vocabulary& words = Vocabulary::Of("en");
  for (const char* ring : {"BADGE", "DGEBA", "EDABG", "CKSYÜ", "PEPAR"})
    EXPECT_TRUE(words.Offends(Letters(ring))) << ring;
  for (const char* ring : {"BEADS", "ABDGE", "WEEKS", "OLLEH", "BA", ""})
    EXPECT_FALSE(words.Offends(Letters(ring))) << ring;
  EXPECT_THAT(words.DecentOrder(Letters("BEAD"), {0, 2, 3, 1}), ElementsAre(0, 3, 1, 2));
  EXPECT_THAT(words.DecentOrder(Letters("DAB"), {1, 0, 2}), ElementsAre(1, 0, 2));  // no way out
}

TEST_F(VocabularyTest, ABoardIsReadToTheRightAndDownwards) {
  WriteVocabulary("slurs", "BAD\n");
  WriteVocabulary("crude", "EEK\nYÜCK\n");
  WriteVocabulary("delicate", "HELL\n");
  const Vocabulary& words = Vocabulary::Of("en");
  const struct {
    std::vector<std::string> rows, answers;
    bool offends;
  } kBoards[] = {{{"XBADX"}, {}, true},
                 {{"XB", "XA", "XD"}, {}, true},
                 {{"B", " ", "AD"}, {}, false},
                 {{"DAB", "XBA D"}, {}, false},
                 {{"ÜY", "YÜ", "XC", "XK"}, {}, true},
                 {{"XX EEK"}, {}, true},  // three letters alone
                 {{"WEEK"}, {}, false},
                 {{"SHELLX"}, {"SHELL"}, false},
                 {{"BADGE", "A"}, {"BADGE"}, false},
                 {{"BADGE", "A", "D"}, {"BADGE"}, true}};
  for (const auto& [rows, answers, offends] : kBoards)
    EXPECT_EQ(words.BoardOffends(rows, answers), offends) << Join(rows, "/");
}

// Any word that is asked for may become the wheel of a generated level.
TEST_F(RealVocabularyTest, NoWheelOfTheRealGameIsASlurOrHasToShowOne) {
  for (const char* code : {"en", "es", "fr", "de"}) {
    const Vocabulary& words = Vocabulary::Of(code);
    ASSERT_GT(words.asked().words().size(), 4000u) << code;
    for (const std::string_view word : words.asked().words()) {
      EXPECT_FALSE(words.IsAnagramOfSlur(word)) << word;
      const auto tiles = Letters(word);
      std::vector<int> order;
      while (order.size() < tiles.size()) order.push_back(static_cast<int>(order.size()));
      Vocabulary::Words ring;
      for (const int tile : words.DecentOrder(tiles, order))
        ring.push_back(tiles[static_cast<size_t>(tile)]);
      EXPECT_FALSE(words.Offends(ring)) << word;
    }
  }
  const auto defined = Resources::Text("game/Lexomire/Levels/android/en/Defined_Levels");
  ASSERT_TRUE(defined);
  for (const Json& word : Json::Parse(*defined).value_or(Json()))
    EXPECT_EQ(Vocabulary::Of("en").ClassOf(word.Text()), WordClass::AskedFor) << word.Text();
}
