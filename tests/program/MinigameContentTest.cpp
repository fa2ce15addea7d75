// Reads all that is written for the mini-games, and the word sets that the build makes of it.

#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"
#include "words/levels/Vocabulary.h"

#include <map>
#include <set>

using testing::MatchesRegex;

namespace {

using Words = std::vector<std::string>;

// A missing file reads as empty. The minimum counts in the tests are what turns that into a
// failure.
std::string Read(std::string_view file) {
  return Resources::Text(Concat("minigames/", file)).value_or("");
}

Json ReadJson(std::string_view file) {
  return JsonOf(Read(file));
}

// Capitals throughout, as words from different files are compared letter by letter and
// ExpectFitToSpell accepts nothing else.
Words WordsOf(const Json& list) {
  Words words;
  for (const Json& word : list) words.push_back(ToUpper(word.Text()));
  return words;
}

// Without the heading.
std::vector<Words> Table(std::string_view file) {
  std::vector<Words> rows;
  for (const std::string& line : Split(Read(file), "\n", EmptyParts::Drop))
    rows.push_back(Split(ToUpper(line), ","));
  // Adds 1 if there are rows and 0 if there are none, so an empty file does not step past the end.
  return {rows.begin() + !rows.empty(), rows.end()};
}

}  // namespace

class MinigameContentTest : public GameTest {
 protected:
  // Its letters are handed out on keys or tiles.
  void ExpectFitToSpell(const std::string& word) const {
    EXPECT_THAT(word, MatchesRegex("[A-Z]{3,8}"));
    // The player sees the letters out of order, so it is not enough that the word itself is
    // harmless.
    EXPECT_FALSE(Vocabulary::Of("en").IsAnagramOfSlur(word)) << word;
    EXPECT_FALSE(crude_.Holds(word)) << word;
  }

  // The pictures that a game shows for these keys.
  static Words Pictures(const std::string& game, const Words& keys) {
    const Json lookup = ReadJson(game + "/emoji_lookup");
    const std::string all = Read(game + "/emojis.xml");  // as a template it would need its pack
    Words names;
    for (const std::string& key : keys) {
      // The name is kept even if the lookup has none, so the result is as long as the keys and a
      // gap shows up when lists are compared.
      const std::string& name = names.emplace_back(lookup[key].Text());
      // The closing quote belongs to the search: "sun" must not pass because the pack has a
      // "sunflower".
      EXPECT_TRUE(!name.empty() && Contains(all, Concat("name=\"", name, "\""))) << key;
    }
    return names;
  }

  const WordList crude_{Resources::Text("words/lists/en/crude").value_or("")};
};

TEST_F(MinigameContentTest, ThemesAreRichAndNoOddWordIsNearItsSet) {
  // marksOf serves both words and themes under their names. A word collects the marks of each
  // theme that it appears in.
  std::map<std::string, std::set<std::string>> marksOf, themesOf;
  std::set<std::string> starred;
  size_t themes = 0;
  for (const std::string& line : Split(Read("frame/themes"), "\n", EmptyParts::Drop)) {
    if (line.starts_with('#')) continue;
    const Words columns = Split(line, "|");
    // The columns are the theme's name, its marks and its words. A star in a word bars it from
    // being the odd one of a set.
    ASSERT_EQ(columns.size(), 3u) << line;
    const std::string& name = columns[0];
    size_t words = 0, plain = 0;
    for (const std::string& entry : Split(columns[2], " ", EmptyParts::Drop)) {
      const std::string word = Replace(entry, "*", "");
      ExpectFitToSpell(word);
      // Counts a word once for each theme, however often it is listed, because insert tells
      // whether it was new.
      words += themesOf[word].insert(name).second;
      plain += word == entry;
      if (word != entry) starred.insert(word);
      for (const std::string& mark : Split(columns[1], " ", EmptyParts::Drop))
        marksOf[word].insert(mark), marksOf[name].insert(mark);
    }
    EXPECT_GE(words, 30u) << name;
    EXPECT_GE(plain, 8u) << name;
    ++themes;
  }
  EXPECT_GE(themes, 80u);

  // From here on, the first word of a set is the odd one and the others are meant to share a
  // theme.
  std::vector<Words> sets = Table("arrows/word_sets");
  for (const Json& level : ReadJson("whack/levels")) sets.push_back(WordsOf(level["words"]));
  for (const char* file : {"blocksnake/word_data", "worddrop/word_data"})
    for (const Json& set : ReadJson(file)) sets.push_back(WordsOf(set));
  EXPECT_GE(sets.size(), 800u);
  for (const Words& set : sets) {
    SCOPED_TRACE(Join(set, " "));
    EXPECT_EQ(std::set(set.begin(), set.end()).size(), set.size());
    EXPECT_FALSE(starred.contains(set[0]));
    std::map<std::string, size_t> members;
    for (const std::string& word : set)
      for (const std::string& theme : themesOf[word]) ++members[theme];
    bool fair = false;
    for (const auto& [theme, count] : members) {
      // Leaves the themes that hold all words but one, or all. In a set of four that takes three
      // members. If the odd word is among them, the player could justly pick another, which the
      // next line refuses.
      if (count < set.size() - 1) continue;
      EXPECT_FALSE(themesOf[set[0]].contains(theme)) << "another word could be the odd one";
      // Fair means that at least one such theme has no mark in common with the odd word, as
      // find_first_of then returns the end. With no fitting theme at all, fair stays false and the
      // set fails.
      fair |= std::ranges::find_first_of(marksOf[theme], marksOf[set[0]]) == marksOf[theme].end();
    }
    EXPECT_TRUE(fair);
  }
}

// It loses its last letter at each bump.
TEST_F(MinigameContentTest, NoWordOfTheSnakeWearsDownToAnUglyOne) {
  const WordList slurs(Resources::Text("words/lists/en/slurs").value_or(""));
  for (const Json& set : ReadJson("blocksnake/word_data"))
    for (const std::string& word : WordsOf(set))
      for (size_t length = word.size(); word != set[size_t{0}].Text() && length > 0; --length) {
        // Each stage is looked up, the full word included: GRAPE is tried as GRAPE, GRAP, GRA, GR
        // and G.
        const std::string left = word.substr(0, length);
        EXPECT_FALSE(slurs.Holds(left) || crude_.Holds(left)) << word;
      }
}

TEST_F(MinigameContentTest, NoChainHasASecondMiddleWord) {
  std::vector<Words> chains;
  std::set<std::string> joined, middles, questions;
  for (const Json& row : ReadJson("WordChain/word_data")) {
    const Words& chain = chains.emplace_back(WordsOf(row));
    ASSERT_EQ(chain.size(), 3u);
    // FIRE, WORK, SHOP adds FIREWORK and WORKSHOP. These count as words below even if the
    // vocabulary refuses them.
    joined.insert({chain[0] + chain[1], chain[1] + chain[2]});
    // Takes the outer words of a chain too, since any of them might fit in the middle of another.
    middles.insert(chain.begin(), chain.end());
  }
  EXPECT_GE(chains.size(), 200u);
  const auto isWord = [&joined](const std::string& word) {
    return joined.contains(word) || Vocabulary::Of("en").ClassOf(word) != WordClass::Refused;
  };
  for (const Words& chain : chains) {
    SCOPED_TRACE(Join(chain, " "));
    ExpectFitToSpell(chain[1]);
    // Two chains with the same ends and equally long middles would ask the same question, here
    // FIRE4SHOP.
    EXPECT_TRUE(questions.insert(Concat(chain[0], chain[1].size(), chain[2])).second);
    for (const std::string& other : middles) {
      if (other == chain[1] || other.size() != chain[1].size()) continue;
      // A rival must join on both sides to be a second answer; a word that fits one end alone does
      // no harm.
      EXPECT_FALSE(isWord(chain[0] + other) && isWord(other + chain[2])) << other;
    }
  }
}

TEST_F(MinigameContentTest, NoDefinitionGivesItsWordAway) {
  std::set<std::string> words, definitions;
  for (const Json& row : ReadJson("WordQuiz/word_data")) {
    const Words cells = WordsOf(row);
    ASSERT_EQ(cells.size(), 3u);
    ExpectFitToSpell(cells[0]);
    // Both are in capitals by now, so case cannot hide a match. It also strikes inside longer
    // words: CAT may not be explained with EDUCATION.
    EXPECT_FALSE(Contains(cells[2], cells[0])) << cells[0];
    EXPECT_TRUE(words.insert(cells[0]).second && definitions.insert(cells[2]).second) << cells[0];
  }
  EXPECT_GE(words.size(), 300u);
}

// That each can be climbed is for the game's own tests, which have its rules.
TEST_F(MinigameContentTest, LaddersJoinKnownWordsOfOneLength) {
  const std::vector<Words> ladders = Table("WordLadder/word_ladder_levels");
  // Equal pairs fall together in the set, so repeated ladders do not help to reach the minimum.
  EXPECT_GE(std::set(ladders.begin(), ladders.end()).size(), 150u);
  for (const Words& ends : ladders) {
    ASSERT_EQ(ends.size(), 2u);
    EXPECT_EQ(ends[0].size(), ends[1].size()) << ends[0];
    for (const std::string& word : ends)
      EXPECT_NE(Vocabulary::Of("en").ClassOf(word), WordClass::Refused) << word;
  }
}

TEST_F(MinigameContentTest, EachRiddleHasPicturesOfItsOwnAndMeansTheSameInBothGames) {
  std::map<std::string, Words> riddles;
  std::set<Words> pairs;
  for (const Json& riddle : ReadJson("TwoEmojis/emojis_levels")) {
    const std::string answer = ToUpper(riddle["answer"].Text());
    SCOPED_TRACE(answer);
    const Words pictures = Pictures("riddles", WordsOf(riddle["emojis"]));
    EXPECT_EQ(pictures.size(), 2u);
    // The order of the pictures counts: the same two in reverse are a different pair.
    EXPECT_TRUE(riddles.emplace(answer, pictures).second && pairs.insert(pictures).second);
    EXPECT_THAT(answer, MatchesRegex("[A-Z]{1,13}( [A-Z]{1,13}){0,3}"));
    EXPECT_LE(Replace(answer, " ", "").size(), 21u);
  }
  EXPECT_GE(riddles.size(), 150u);

  const Json levels = ReadJson("emojimatch/levels");
  std::set<std::string> phrases;
  for (const Json& level : levels) {
    std::set<std::string> shown;
    for (int k = 1; k <= level["Pairs"].Int(); ++k) {
      const std::string phrase = level[Concat("Phrase", k)].Text();
      const Words pictures = Pictures("emojimatch", Split(level[Concat("Emoji", k)].Text(), ","));
      // The other game has a lookup of its own, which must lead to the same pictures in the same
      // order. An unknown phrase gets an empty entry here and so fails as well.
      EXPECT_EQ(pictures, riddles[phrase]) << phrase;
      for (const std::string& picture : pictures)
        EXPECT_TRUE(shown.insert(picture).second) << picture << " is on two cards";
      phrases.insert(phrase);
    }
  }
  EXPECT_GE(levels.size(), 100u);
  EXPECT_GE(phrases.size(), 150u);
}

TEST_F(MinigameContentTest, TheServerHasAPictureForEachPictureWord) {
  StartServer();
  std::set<std::string> words;
  for (const Words& row : Table("ImageQuiz/image_quiz_data")) {
    ExpectFitToSpell(row[0]);
    EXPECT_TRUE(words.insert(row[0]).second) << row[0];
    // The address is in small letters whatever the table uses, so the file on the server must be
    // named that way.
    const std::string address = Concat("/content/mg/iq/", ToLower(row[0]), ".png");
    EXPECT_EQ(server().Ask("GET", address).status, 200) << row[0];
  }
  EXPECT_GE(words.size(), 150u);
}
