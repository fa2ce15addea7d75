#include "app/player/CKeystash.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/WordLevelEcon.h"
#include "words/levels/WordLevelGen.h"
#include "words/levels/curve/PlayerVars.h"

#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class WordLevelGenTest : public WordGame {
 protected:
  void SetUp() override {
    Write("RWDBase/3", R"(["TON","not","ONE","TEN","NET"])");
    Write("RWDBase/4", R"(["NOTE","TONE"])");
    Write("RWDBase/5", R"(["STONE","NOTES"])");
    Write("RWDExp1/4", R"(["NOSE","TONE"])");  // TONE is known
    Write("RWDExp1/5", R"(["ONSET"])");
    Write("RWDExp4/4", R"(["EONS"])");
    Write("Levels/android/en/Defined_Levels", R"(["NOTE","STONE"])");
  }
  static WordLevelGen& gen() { return *WordLevelGen::Instance(); }
  static GameLevel::Words Answers(const GameLevel& level) {
    return GameLevel::GetWords(level.answers);
  }
  static Json Pool(size_t length) { return Stored(WordLevelGen::CRD_PREFKEY)[length]; }
  static Json Stored(std::string_view key) { return CKeystash::GetJson(key); }
};

TEST_F(WordLevelGenTest, ClosedTiersGiveExtraWords) {
  auto level = gen().BuildLevelBasedOnWord("STONE");
  EXPECT_EQ(level->word, "S|T|O|N|E");
  EXPECT_THAT(Answers(*level), UnorderedElementsAre("STONE", "NOTES", "NOTE", "TONE", "TON", "NOT",
                                                    "ONE", "TEN", "NET"));
  EXPECT_THAT(GameLevel::GetWords(level->extraWords),
              UnorderedElementsAre("NOSE", "ONSET", "EONS"));
  EXPECT_EQ(level->actualWordCount, 9);
  EXPECT_EQ(level->levelName(), "STONE");

  App::Player()->SetLevel(151);
  level = gen().BuildLevelBasedOnWord("STONE");
  EXPECT_EQ(level->extraWords, "EONS");
  EXPECT_THAT(level->challengeWord, testing::AnyOf("NOSE", "ONSET"));  // the newest

  // Hard levels open all tiers but those that never open.
  App::Player()->SetLevel(1);
  ChooseHardLevels();
  level = gen().BuildLevelBasedOnWord("STONE");
  EXPECT_THAT(Answers(*level),
              UnorderedElementsAre("STONE", "ONSET", "NOSE", "NOTES", "NOTE", "TONE"));
  EXPECT_TRUE(Contains(level->extraWords, "EONS"));
  EXPECT_TRUE(level->isChallengingLevel);
  // Short common words are the last to be asked for.
  level = gen().BuildLevelBasedOnWord("STONE", 4);
  EXPECT_THAT(Answers(*level), UnorderedElementsAre("STONE", "ONSET", "NOSE", "NOTES"));
}

TEST_F(WordLevelGenTest, NoWheelIsAnAnagramOfASlur) {
  Write("RWDBase/5", R"(["STONE","NOTES","TONED"])");
  WriteVocabulary("slurs", "SETON\n");
  for (int time = 0; time < 10; ++time)
    EXPECT_EQ(gen().BuildDynamicLevel(5, 3, -1, false)->baseWord(), "TONED");
  EXPECT_EQ(gen().BuildLevelContainingWordOfLength("NOTE", 5, 3, 0)->baseWord(), "TONED");
}

TEST_F(WordLevelGenTest, ShortWordsMakeRoomFirst) {
  for (int time = 0; time < 20; ++time) {
    const auto level = gen().BuildLevelBasedOnWord("STONE", 5, "NET");
    const GameLevel::Words answers = Answers(*level);
    EXPECT_EQ(answers.size(), 5u);
    EXPECT_THAT(answers, testing::IsSupersetOf({"STONE", "NOTES", "NOTE", "TONE", "NET"}));
    EXPECT_TRUE(Contains(level->extraWords, "TEN"));
  }
  WordLevelEcon::Get().remLevelWordMax = 4;
  EXPECT_EQ(gen().BuildLevelBasedOnWord("STONE", 2)->actualWordCount, 4);
  // A word of a tier that is closed can be wanted, too.
  const auto level = gen().BuildLevelBasedOnWord("STONE", 18, "EONS");
  EXPECT_TRUE(Contains(level->answers, "EONS"));
  EXPECT_FALSE(Contains(level->extraWords, "EONS"));
}

TEST_F(WordLevelGenTest, ThePoolIsKeptAndRunsDryBeforeAWordComesAgain) {
  gen().BuildDynamicLevel(4, 1, -1, false);
  EXPECT_THAT(Pool(4), IsEmpty());  // NOTE and TONE make the same wheel
  EXPECT_EQ(Pool(3).size(), 5u);
  EXPECT_EQ(Stored(WordLevelGen::UNLOCKS_ADDED_PREFKEY).Write(), "[0]");

  gen().ReInitialize();
  EXPECT_EQ(gen().BuildDynamicLevel(4, 1, -1, false)->baseWord().size(), 4u);  // filled anew
  // What opens later is added once.
  App::Player()->SetLevel(200);
  gen().BuildDynamicLevel(3, 1, -1, false);
  EXPECT_EQ(Stored(WordLevelGen::UNLOCKS_ADDED_PREFKEY).Write(), "[0,1]");
  EXPECT_EQ(Pool(4).Write(), R"(["NOSE"])");
}

TEST_F(WordLevelGenTest, NoWheelComesAgainThatHeHadOrWillMeet) {
  Write("RWDBase/5", R"(["STONE","NOTES","LEMON","CHAIR","PLANT","TONED"])");
  PlayerVars::Get().AddPlayed("CHAIR");  // in an event
  std::set<std::string> drawn;
  for (int time = 0; time < 3; ++time)
    drawn.insert(gen().BuildDynamicLevel(5, 1, -1, false)->baseWord());
  EXPECT_THAT(drawn, ElementsAre("LEMON", "PLANT", "TONED"));
  // All had their turn.
  EXPECT_THAT(gen().BuildDynamicLevel(5, 1, -1, false)->baseWord(),
              testing::AnyOf("CHAIR", "LEMON", "PLANT", "TONED"));

  // Around a word, too, as long as there is another.
  const auto wheelAround = [](std::string_view word) {
    return gen().BuildLevelContainingWordOfLength(word, 5, 4, 0)->baseWord();
  };
  EXPECT_EQ(wheelAround("TON"), "TONED");
  PlayerVars::Get().AddPlayed("TONED");
  EXPECT_THAT(wheelAround("TON"), testing::AnyOf("STONE", "NOTES"));
  for (const char* word : {"STONE", "NOTES"}) PlayerVars::Get().AddPlayed(word);
  EXPECT_EQ(wheelAround("TON").size(), 5u);
}

TEST_F(WordLevelGenTest, TheNumberOfWordsGoesInWaves) {
  std::string words;
  for (int level = 1; level <= 110; ++level) words += Concat(level > 1 ? "," : "", "\"STONE\"");
  Write("Levels/android/en/Defined_Levels", Concat("[", words, "]"));
  const auto wordsAt = [&](int level) { return gen().GetDefinedLevel(level - 1)->actualWordCount; };
  EXPECT_EQ(wordsAt(51), 9) << "all that there are";
  EXPECT_EQ(wordsAt(101), 7) << "a rest";
  EXPECT_EQ(wordsAt(109), 6) << "few and long";
  EXPECT_EQ(wordsAt(110), 9);
}

TEST_F(WordLevelGenTest, TakesTheNearestLengthThatHasWords) {
  for (const int length : {6, 7, 100})
    EXPECT_EQ(gen().BuildDynamicLevel(length, 3, -1, false)->baseWord().size(), 5u);
  EXPECT_EQ(gen().BuildDynamicLevel(0, 1, -1, false)->baseWord().size(), 3u);
  // Hard levels want long ones.
  for (int time = 0; time < 10; ++time)
    EXPECT_EQ(gen().BuildChallengingLevelForNormalProgression()->baseWord().size(), 5u);
  // More answers than there are: the best of many tries. The daily challenge takes longer words.
  EXPECT_EQ(gen().BuildDynamicLevel(3, 50, -1, false)->baseWord().size(), 3u);
  EXPECT_EQ(gen().GetDynamicDailyChallengeLevel(3, 50, 50)->baseWord().size(), 5u);
}

TEST_F(WordLevelGenTest, LevelAroundAWord) {
  const auto level = gen().BuildLevelContainingWordOfLength("TEN", 4, 9, 1);
  ASSERT_TRUE(level);
  EXPECT_EQ(level->baseWord().size(), 5u);  // four letters have fewer answers
  EXPECT_TRUE(Contains(level->answers, "TEN"));
  EXPECT_FALSE(gen().BuildLevelContainingWordOfLength("TEN", 4, 9, -1));
  EXPECT_FALSE(gen().BuildLevelContainingWordOfLength("STONE", 5, 9, 0));
  EXPECT_FALSE(gen().BuildLevelContainingWordOfLength("CAT", 4, 9, 100));
}

TEST_F(WordLevelGenTest, KnobsOpenTiers) {
  const Json levels =
      Json::Parse(R"({"rwd":{"e1_lu":"abc","e4_lu":1,"e2_lu":-5},"more":1})").value();
  KnobsModel::Set("word_gameplay", levels);
  const auto level = gen().BuildLevelBasedOnWord("STONE");
  EXPECT_TRUE(Contains(level->answers, "EONS"));
  EXPECT_TRUE(Contains(level->extraWords, "ONSET"));  // garbage does not open a tier
}

TEST_F(WordLevelGenTest, PredefinedLevelsStayTheSame) {
  ASSERT_EQ(gen().DefinedLevelCount(), 2);
  const auto level = gen().GetDefinedLevel(1);
  EXPECT_EQ(level->baseWord(), "STONE");
  EXPECT_EQ(level->levelIndex, 2);
  EXPECT_EQ(gen().GetDefinedLevel(1), level);
  EXPECT_FALSE(gen().GetDefinedLevel(2));
  EXPECT_FALSE(gen().GetDefinedLevel(-1));
}

TEST_F(WordLevelGenTest, PredefinedLevelsFollowTheChosenDifficulty) {
  ChooseHardLevels();
  EXPECT_TRUE(gen().GetDefinedLevel(1)->isChallengingLevel);
  DifficultySettingManager::Instance()->Setting.Mode = DifficultyMode::Normal;
  const auto level = gen().GetDefinedLevel(1);
  EXPECT_FALSE(level->isChallengingLevel);
  EXPECT_FALSE(Contains(level->answers, "ONSET"));
}

TEST_F(WordLevelGenTest, TheDefaultGameHasListsForEachGroup) {
  App::SetGame(WordGames::GameNames::Lexomire);
  App::Player()->playerBucket = "B";
  Write("WordGroups/B/RWDBase/3", R"(["CAT","ACT"])", "Lexomire");
  EXPECT_EQ(gen().GetAllPossibleWordsCount(), 2);
  EXPECT_EQ(gen().GetPossibleWordsCount(3), 2);
  EXPECT_EQ(gen().GetPossibleWordsCount(9), 0);

  Write("WordGroups/A/RWDBase/3", R"(["TON"])", "Lexomire");
  App::Player()->playerBucket = "X";
  gen().ReInitialize();
  EXPECT_EQ(gen().GetAllPossibleWordsCount(), 1);
}

TEST_F(WordLevelGenTest, WithoutWordsThereIsNoLevel) {
  App::SetGame(WordGames::GameNames::Keelspar);
  EXPECT_FALSE(gen().BuildDynamicLevel(5, 3, -1, false));
  EXPECT_TRUE(Logged("No words"));
}
