/*
 * Holds GameLevel to its text forms and to the way it thins its answers. A level is filled field
 * by field, written as JSON or as short text, read into another one and then compared as text. The
 * removal tests pass an amount to keep and look at what stays in answers; the first of them also
 * checks that what leaves turns up in extraWords.
 */
#include "engine/data/Json.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

using GameLevelTest = WordGame;

TEST_F(GameLevelTest, NameIsAlsoANumber) {
  GameLevel level;
  level.SetLevelName("7");
  EXPECT_EQ(level.levelIndex, 7);
  // An empty name leaves the number alone, while a name that is not a number sets it to 0.
  level.SetLevelName("");
  EXPECT_EQ(level.levelIndex, 7);
  level.SetLevelName("L7");
  EXPECT_EQ(level.levelIndex, 0);
  EXPECT_EQ(level.levelName(), "L7");
}

TEST_F(GameLevelTest, KeepsEverythingThroughJson) {
  GameLevel level;
  level.word = "C|A|T|S";
  level.answers = "CATS|*ACT";
  level.language = "fr";
  level.SetLevelName("12");
  level.playerLevel = 40;
  level.completed = true;
  level.coords = "0,0,1|1,0,0";
  level.gridSize = "4|4";
  level.avgCompletionTime = 42.5f;
  // GetLevelProgress() leaves out the first entry, here the answers without the star.
  level.levelProgress = {"CATS|ACT", "1010", "000"};
  level.actualWordCount = 2;
  level.goldenApplesStreaks = 3;
  level.highestWordStreak = 5;

  const std::string text = level.ToJSON();
  EXPECT_TRUE(text.starts_with(R"({"word":"C|A|T|S","answers":"CATS|*ACT","extraWords":"",)"
                               R"("levelName":"12","playerLevel":40,"coords":)"))
      << text;
  GameLevel read;
  ASSERT_TRUE(read.FromJSON(text));
  EXPECT_EQ(read.ToJSON(), text);
  EXPECT_EQ(read.levelIndex, 12);
  EXPECT_EQ(read.language, "fr");
  EXPECT_THAT(read.GetLevelProgress(), ElementsAre("1010", "000"));
}

TEST_F(GameLevelTest, TakesFromJsonWhatIsThere) {
  GameLevel level;
  EXPECT_TRUE(level.FromJSON(R"({"word":"C|A|T","answers":"CAT","coords":null,"wordsCount":9})"));
  EXPECT_EQ(level.answers, "CAT");
  EXPECT_EQ(level.playerLevel, 0);
  EXPECT_TRUE(level.GetLevelProgress().empty());
  EXPECT_EQ(level.actualWordCount, 0);  // read with the progress only

  // This text lacks word and answers but is accepted, as the level still has both from the read
  // above. The fresh levels in the loop below refuse a text with only one of them.
  EXPECT_TRUE(level.FromJSON(R"({"playerLevel":"x","completed":2.5,"levelProgress":"1"})"));
  EXPECT_EQ(level.playerLevel, 0);

  for (const char* broken : {"", "[]", R"({"word":"C|A|T"})", R"({"word":null,"answers":"CAT"})"})
    EXPECT_FALSE(GameLevel().FromJSON(broken)) << broken;
}

TEST_F(GameLevelTest, ShortText) {
  GameLevel level;
  level.word = "C|A|T|S";
  level.answers = "CAT|CATS|*ACT";
  level.SetLevelName("12");
  level.avgCompletionTime = 42.5f;
  // Nine fields between # signs; the empty ones keep their place, so that en stays the eighth.
  const std::string text = "C|A|T|S#CAT|CATS|*ACT##12####en#42.5";
  EXPECT_EQ(level.Serialize(), text);
  const auto read = GameLevel::Deserialize(text);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->ToString(), level.ToString());
  EXPECT_FALSE(GameLevel::Deserialize(""));
  EXPECT_FALSE(GameLevel::Deserialize("1#2#3#4#5"));
  // Six fields are enough where five were not, and the sixth is gridSize.
  EXPECT_EQ(GameLevel::Deserialize("1#2#3#4#5#6")->gridSize, "6");
}

// Both lists of a level, sorted.
static GameLevel::Words AllWords(const GameLevel& level) {
  GameLevel::Words words = GameLevel::GetWords(level.answers);
  for (const std::string& word : GameLevel::GetWords(level.extraWords)) words.push_back(word);
  std::sort(words.begin(), words.end());
  return words;
}

TEST_F(GameLevelTest, RemovalTakesShortWordsFirstAndSparesTheBaseWord) {
  GameLevel level;
  level.word = "S|T|O|N|E";
  level.answers = "STONE|TEN|NOTES|ONE|TONES|NET|ONSET|SEN|STENO|NOTE";
  level.extraWords = "EON";
  const GameLevel::Words before = AllWords(level);
  // Six of the ten answers must go: the four of three letters and two longer ones.
  level.WordRemoval(4, 20);
  const GameLevel::Words left = GameLevel::GetWords(level.answers);
  EXPECT_EQ(left.size(), 4u);
  EXPECT_EQ(left.front(), "STONE");
  for (const std::string& word : left) EXPECT_GT(word.size(), 3u);
  EXPECT_EQ(AllWords(level), before);
}

TEST_F(GameLevelTest, RemovalEndsWhenNothingCanGo) {
  GameLevel level;
  level.word = "B|A|L|L|O|O|N|S";
  level.answers = "BALLOONS|BALLOON";
  level.WordRemoval(0, 0, {"BALLOONS"});  // rare, but the base word
  EXPECT_TRUE(level.answers.starts_with("BALLOONS"));
  level.answers = "BALLOONS";
  // An amount of 0 cannot be reached, since the base word stays; the call must end all the same.
  level.WordRemoval(0, 100);
  EXPECT_EQ(level.answers, "BALLOONS");
}

TEST_F(GameLevelTest, RareWordsLeaveAndUncommonOnesStayLongest) {
  for (int time = 0; time < 50; ++time) {
    GameLevel level;
    level.word = "S|T|O|N|E";
    level.answers = "STONE|TEN|NOTE|TONE|NOSE|TOES|EONS|STEN";
    // STEN goes as a rare word. TEN stays although it is the shortest, as it is in the list of
    // uncommon ones.
    level.WordRemovalWithUncommonWords(5, 0, {"STEN"}, {"TEN"});
    EXPECT_TRUE(Contains(level.answers, "TEN")) << level.answers;
    EXPECT_FALSE(Contains(level.answers, "STEN"));
    EXPECT_TRUE(level.answers.starts_with("STONE"));
  }
}
