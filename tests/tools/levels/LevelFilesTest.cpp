// The level files as they were built for the games.
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "words/levels/WordList.h"
#include "words/levels/WordsByLength.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <map>
#include <set>

namespace {

using Words = std::vector<std::string>;

// One set of levels: `name` is its folder, `language` chooses the word lists to check it against,
// and the answers pin down its first two levels.
struct File {
  const char* name;
  const char* language;
  Words firstAnswers, secondAnswers;
};

// What the test runner shows beside the name of a test.
void PrintTo(const File& file, std::ostream* out) {
  *out << file.name;
}

class LevelFiles : public testing::TestWithParam<File> {};

// A file that is missing or cannot be parsed becomes a default Json instead of stopping here, so
// CanBePlayed checks the number of levels before it looks into one.
Json LevelsIn(std::string_view folder) {
  const std::string path = Concat(GAMES "/", folder, "/Flattened_Levels.json");
  return Json::Parse(Files::Read(path).value_or("")).value_or(Json())["levels"];
}

Words List(const Json& level, std::string_view name) {
  return Split(level[name].Text(), "|", EmptyParts::Drop);
}

// The new element is made first and then filled by FromText, so a bad part fails the test but
// still takes up its place in the result.
std::vector<int> Numbers(std::string_view text, std::string_view separator) {
  std::vector<int> numbers;
  for (const std::string& part : Split(text, separator))
    EXPECT_TRUE(FromText(part, numbers.emplace_back())) << text;
  return numbers;
}

// Words that cross agree on their letter, and all stay within the grid.
void CheckCrossword(const Json& level) {
  // The places under "m" are in the order of the answers under "r", each as row, column and
  // direction. "g" has the rows before the columns.
  const Words answers = List(level, "r"), places = List(level, "m");
  const std::vector<int> size = Numbers(level["g"].Text(), "|");
  ASSERT_EQ(places.size(), answers.size());
  ASSERT_EQ(size.size(), 2u);
  EXPECT_LE(std::max(size[0], size[1]), 12);
  std::map<std::pair<int, int>, std::string> grid;
  size_t crossings = 0;
  for (size_t i = 0; i < answers.size(); ++i) {
    const std::vector<int> place = Numbers(places[i], ",");
    ASSERT_EQ(place.size(), 3u);
    int row = place[0], column = place[1];
    for (const std::string& letter : Letters(answers[i])) {
      EXPECT_TRUE(row >= 0 && row < size[0] && column >= 0 && column < size[1]);
      // insert leaves a letter that is already there, so the cell can be compared with the new
      // one. A cell that was taken counts as a crossing.
      const auto [cell, isNew] = grid.insert({{row, column}, letter});
      EXPECT_EQ(cell->second, letter);
      crossings += !isNew;
      // Direction 0 runs to the right, any other down.
      ++(place[2] == 0 ? column : row);
    }
  }
  // Joining n words into one piece takes at least n - 1 crossings: five answers need four.
  EXPECT_GE(crossings, answers.size() - 1);
}

TEST_P(LevelFiles, CanBePlayed) {
  const Json levels = LevelsIn(GetParam().name);
  ASSERT_EQ(levels.size(), 1000u);
  EXPECT_EQ(List(levels[0], "r"), GetParam().firstAnswers);
  // With a row and a column of one digit, five characters are the whole first place, and its last
  // number is the direction.
  EXPECT_TRUE(levels[0]["m"].Text().substr(0, 5).ends_with(",1")) << "the first answer runs down";
  EXPECT_EQ(List(levels[1], "r"), GetParam().secondAnswers);

  WordsByLength familiar;
  for (int length = 2; length <= 7; ++length) {
    const std::string list =
        Concat(WORD_LISTS "/", GetParam().language, "/lists/CommonWords/", length, ".json");
    ASSERT_TRUE(AddWordList(familiar, length, Files::Read(list).value_or("")));
  }
  const WordList slurs(
      Files::Read(Concat(WORD_LISTS "/", GetParam().language, "/slurs.txt")).value_or(""));
  ASSERT_FALSE(slurs.words().empty());
  std::set<Words> wheels;
  size_t letters = 0;
  for (size_t i = 0; i < levels.size(); ++i) {
    const Json& level = levels[i];
    SCOPED_TRACE(level.Write());
    EXPECT_EQ(level["n"].Int(), static_cast<int>(i) + 1);
    Words wheel = List(level, "l");
    // Joined before the sorting below, because the letters in their given order must themselves be
    // one of the answers.
    const std::string base = Join(wheel, "");
    // The wheel may lose one letter from one level to the next, but not two: after six letters,
    // five pass and four fail.
    EXPECT_GE(wheel.size() + 1, letters) << "much shorter than the wheel before";
    letters = wheel.size();
    EXPECT_TRUE(slurs.SpelledBy(base, letters).empty()) << "an anagram of a slur";
    // Sorted, the same letters in another order count as the same wheel.
    std::sort(wheel.begin(), wheel.end());
    EXPECT_TRUE(wheels.insert(wheel).second) << "the letters of an earlier level";

    const Words answers = List(level, "r");
    EXPECT_GE(answers.size(), i < 2 ? 2u : 3u);
    EXPECT_LE(answers.size(), 10u);
    EXPECT_NE(std::find(answers.begin(), answers.end(), base), answers.end());
    std::set<std::string> all;
    for (const std::string& answer : answers) {
      const Words& known = familiar[static_cast<int>(LetterCount(answer))];
      EXPECT_NE(std::find(known.begin(), known.end(), answer), known.end()) << answer;
    }
    // One set serves both lists, so a word may not be under "r" and "e" at once either.
    for (const char* list : {"r", "e"}) {
      for (const std::string& word : List(level, list)) {
        EXPECT_TRUE(LetterSupply(base).CanSpell(word)) << word;
        EXPECT_TRUE(all.insert(word).second) << word << " stands there twice";
      }
    }
    CheckCrossword(level);
  }
}

// What the words of a level take to find, by the letters in them.
double Effort(const Json& level) {
  double effort = 0;
  // Squares make long words weigh more: answers of 3, 3 and 4 letters give 9 + 9 + 16 = 34.
  for (const std::string& answer : List(level, "r")) effort += std::pow(LetterCount(answer), 2);
  return effort;
}

// From one step to the next on average. In each ten levels, the first and the fifth are a rest, the
// ninth has few words, but long ones, and the tenth is the hardest.
TEST_P(LevelFiles, GrowHarderInWaves) {
  const Json levels = LevelsIn(GetParam().name);
  double before = 0;
  // Takes 200 levels at a time and compares their total effort with that of the 200 before. For
  // the first step `before` is zero.
  for (size_t begin = 0; begin < levels.size(); begin += 200) {
    double step = 0, rests = 0, peaks = 0, fewWords = 0, restWords = 0, few = 0;
    for (size_t i = begin; i < begin + 200; ++i) {
      const double effort = Effort(levels[i]);
      step += effort;
      const size_t level = i + 1, words = List(levels[i], "r").size();
      // Each step has twenty peaks and twenty rests, so their sums can be compared without
      // dividing.
      if (level % 10 == 0) peaks += effort;
      if (level % 10 == 1) rests += effort, restWords += words;
      // Ninth levels below 100 are passed over, so the first step has only ten of them, from 109
      // to 199.
      if (level % 10 != 9 || level < 100) continue;
      EXPECT_LE(words, 6u);
      few += effort, fewWords += words;
    }
    SCOPED_TRACE(begin + 1);
    EXPECT_GT(step, before * 1.05);
    EXPECT_GT(peaks, rests * 1.5);
    // Effort for each word, not for each level, shows that the words are longer, however few they
    // are.
    EXPECT_GT(few / fewWords, rests / restWords * 1.3);
    before = step;
  }
}

// Of the answers of the first thirty levels, hardly one was found within ten levels before.
TEST_P(LevelFiles, BeginWithNewWords) {
  const Json levels = LevelsIn(GetParam().name);
  std::map<std::string, size_t> last;
  size_t all = 0, repeated = 0;
  for (size_t i = 0; i < 30; ++i) {
    for (const std::string& answer : List(levels[i], "r")) {
      const auto [found, isNew] = last.insert({answer, i});
      // `last` has the level where the answer was last seen. From index 3 to 12 is a distance of 9
      // and counts as repeated, from 3 to 15 does not.
      repeated += !isNew && i - found->second <= 10;
      found->second = i;
      ++all;
    }
  }
  EXPECT_GT(all, 90u);
  // At most one in twenty: of 100 answers, five may be repeated.
  EXPECT_LE(repeated * 20, all);
}

TEST(SkipCurve, HasTimesAndNoWheelThatComesAgainLater) {
  const Json regular = LevelsIn("Lexomire/Levels/android/en");
  const Json skip = LevelsIn("Lexomire/Levels/android/en_E");
  ASSERT_GE(skip.size(), 2 * 299u) << "a fast player takes two steps for each level";
  std::set<std::string> later;
  // Index 299 is level 300. Wheels of the regular levels before it may turn up in the skip levels.
  for (size_t i = 299; i < regular.size(); ++i) later.insert(regular[i]["l"].Text());
  for (const Json& level : skip) {
    EXPECT_FALSE(later.contains(level["l"].Text())) << level.Write();
    EXPECT_GT(level["c_t"].Int(), 5) << level.Write();
    CheckCrossword(level);
  }
}

// The index in the name keeps the two English sets apart, as en0 and en1, since test names must be
// unique.
INSTANTIATE_TEST_SUITE_P(
    All, LevelFiles,
    testing::Values(File{"WordGame/Generic/Levels/android/en", "en", {"MY", "GYM"}, {"BE", "BED"}},
                    File{"Lexomire/Levels/android/en_B", "en", {"CAT", "ACT"}, {"BE", "BED"}},
                    File{"WordGame/Generic/Levels/android/es", "es", {"LO", "SOL"}, {"UN", "UNA"}},
                    File{"WordGame/Generic/Levels/android/fr", "fr", {"SI", "RIS"}, {"OU", "COU"}},
                    File{"WordGame/Generic/Levels/android/de", "de", {"AN", "FAN"}, {"AB", "BAD"}}),
    [](const auto& test) { return Concat(test.param.language, test.index); });

}  // namespace
