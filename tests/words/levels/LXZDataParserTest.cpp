/*
 * Drives the parser from small files to finished levels. A test writes word lists or level files
 * before the parser needs them, then asks for a level by base word, by length or around a given
 * word, and compares answers, extra words and grid with what the lists allow. The lists are small
 * enough to count the expected words by hand; CRATE, REACT, TRACE and CATER share one set of
 * letters.
 */
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "tests/words/levels/WordGame.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/WordLevelEcon.h"
#include "words/levels/curve/PlayerVars.h"

#include <gmock/gmock.h>

using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::UnorderedElementsAre;
using Parser = LXZDataParser;

class LXZDataParserTest : public WordGame {
 protected:
  void SetUp() override {
    newGenerator = false;
    // GetLevels() looks for a file of the group, such as en_B for B; with A it is the plain
    // android/en.
    App::Player()->playerBucket = "A";
  }

  // Eighteen common words in all: 1 + 8 + 6 + 3. The small letters of crate are read as capitals,
  // which the tests on played words rely on.
  void WriteWords(const std::string& game = "Emberlin") {
    Write("CommonWords/2", R"(["AT"])", game);
    Write("CommonWords/3", R"(["ACE","ACT","ART","CAR","CAT","EAR","EAT","TEA"])", game);
    Write("CommonWords/4", R"(["CARE","CART","RACE","RATE","TEAM","TEAR"])", game);
    Write("CommonWords/5", R"(["crate","REACT","TRACE"])", game);
    Write("UncommonWords/3", R"(["ARC","ATE","ERA","TAR"])", game);
    Write("UncommonWords/5", R"(["CATER"])", game);
    Write("RareWords/3", R"(["TAE"])", game);
  }
  void WriteLevels(const std::string& path, const std::string& levels,
                   const std::string& game = "Emberlin") {
    Write("Levels/" + path + "/Flattened_Levels", "{\"levels\":[" + levels + "]}", game);
  }
  static Parser& parser() { return *Parser::Instance(); }

  static Parser::NewLevel Build(BuildLevelBasedOnWordParams params) {
    return parser().BuildLevelBasedOnWord(params);
  }
};

// ---- level files ----

TEST_F(LXZDataParserTest, LevelsComeInTheOrderOfTheirNumbers) {
  // Sorted by number, whether n is text or a number; an empty n comes first. Three entries are
  // dropped: 4 has no e, 5 has m without g, and 7 is no object. That leaves INK, 1, 2 and 3.
  WriteLevels("android/en", R"(
    {"n":"3","l":"C|A|T","r":"CAT","e":""},
    {"n":1,"l":"D|O|G","r":"DOG|GOD","e":"DO","d":"GO","c_t":"42.5","m":"0,0,0|0,0,1","g":"3|3"},
    {"n":"2","l":"P|E|N","r":"PEN","c_t":"soon","e":""},
    {"n":"4","l":"N|O","r":"NO"},
    {"n":"5","l":"N|O","r":"NO","e":"","m":"0,0,0"},
    7,
    {"n":"","l":"I|N|K","r":"INK","e":""})");
  // Must stand before the levels are first asked for, or the errors of loading are missed.
  const LogCapture log;
  const auto& levels = parser().CurrentLevelCurveGameLevels();
  ASSERT_THAT(levels, SizeIs(4));
  Wait(1.1);                                         // the words begin to be read
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 4u);  // three broken levels and no words
  EXPECT_EQ(levels[0]->levelName(), "INK");
  EXPECT_EQ(levels[1]->answers, "DOG|GOD");
  EXPECT_EQ(levels[1]->extraWords, "DO|GO");
  EXPECT_EQ(levels[1]->coords, "0,0,0|0,0,1");
  EXPECT_EQ(levels[1]->gridSize, "3|3");
  EXPECT_EQ(levels[1]->avgCompletionTime, 42.5f);
  EXPECT_EQ(levels[2]->word, "P|E|N");
  EXPECT_EQ(levels[2]->avgCompletionTime, -1);
  EXPECT_EQ(levels[3]->word, "C|A|T");
  EXPECT_EQ(parser().MaxPredefinedLevels(), 4);
  EXPECT_EQ(parser().TranslateLevel(4 + 25).ToString(), "[Chapter:105, Level:29, ChapterLevel:5]");
  EXPECT_EQ(parser().TranslateLevel(4).Chapter, 0);
  EXPECT_TRUE(Logged("level file cannot be played"));
}

TEST_F(LXZDataParserTest, FindsTheLevelsOfGameLanguageAndGroup) {
  const std::string level = R"({"n":"1","l":"C|A|T","r":"CAT","e":""})";
  WriteLevels("android/en", level);
  WriteLevels("android/en_B", level + "," + level);
  WriteLevels("android/fr", level + "," + level + "," + level);
  // One, two and three copies tell the files apart by size. For fr the group B falls back to the
  // plain file, as there is no fr_B, while E finds nothing for en. Where there are no levels,
  // GetLevels() gives an empty list but GetLevelCurve() gives null.
  EXPECT_THAT(parser().GetLevels("en", "A"), SizeIs(1));
  EXPECT_THAT(parser().GetLevels("en", "B"), SizeIs(2));
  EXPECT_THAT(parser().GetLevels("en", "E"), IsEmpty());
  EXPECT_THAT(parser().GetLevels("fr", "B"), SizeIs(3));
  EXPECT_THAT(parser().GetLevels("de", "B"), IsEmpty());
  EXPECT_TRUE(Logged("for language de bucket A"));
  EXPECT_EQ(parser().GetLevelCurve("de", "A"), nullptr);

  App::SetGame(WordGames::GameNames::Glyphmoor);
  EXPECT_EQ(Parser::GetLevelCurveSubPath("fr", "B"), "fr");
}

// ---- words ----

TEST_F(LXZDataParserTest, WordsFollowTheLanguage) {
  WriteWords();
  const std::string folder = folder_ / "resources/words/lists/de/lists/CommonWords";
  std::filesystem::create_directories(folder);
  Files::Write(folder + "/4.json", R"(["ÜBEN"])");

  EXPECT_EQ(parser().GetAllPossibleWordsCount(), 18);
  EXPECT_EQ(parser().GetPossibleWordsCount(5), 3);
  EXPECT_EQ(parser().GetPossibleWordsCount(9), 0);
  EXPECT_TRUE(parser().IsWordUncommon("T|A|R"));
  EXPECT_FALSE(parser().IsWordUncommon("CAT"));
  // The lists are replaced with the language, so TAR is no longer known. Ü is one letter although
  // it takes two bytes, which is why ÜBEN belongs in 4.json.
  Speak("de");
  EXPECT_EQ(parser().GetAllPossibleWordsCount(), 1);
  EXPECT_FALSE(parser().IsWordUncommon("TAR"));
  const auto level = parser().BuildDynamicLevel({});
  EXPECT_EQ(level->word, "Ü|B|E|N");
  EXPECT_EQ(level->answers, "ÜBEN");
  EXPECT_EQ(level->language, "de");
}

TEST(LetterSupply, EachLetterServesOnce) {
  EXPECT_TRUE(LetterSupply("L|E|T|T|E|R").CanSpell("TEE"));
  // TEETER needs three E and the wheel has two. Further down, Ñ counts as one whole letter, and N
  // cannot stand for it.
  EXPECT_FALSE(LetterSupply("LETTER").CanSpell("TEETER"));
  EXPECT_TRUE(LetterSupply("SAÑA").CanSpell("AÑAS"));
  EXPECT_FALSE(LetterSupply("SAÑA").CanSpell("ÑAÑA"));
  EXPECT_FALSE(LetterSupply("SANA").CanSpell("SAÑA"));
}

// ---- a level from its base word ----

TEST_F(LXZDataParserTest, BuildsALevel) {
  WriteWords();
  const auto level = Build({.levelWord = "T|E|A|M"});
  EXPECT_EQ(level->word, "T|E|A|M");
  EXPECT_EQ(level->levelName(), "TEAM");
  // Shortest first, and by the alphabet within one length. ATE is uncommon and TAE rare, so both
  // are extra words, but only ATE may become required.
  EXPECT_EQ(level->answers, "AT|EAT|TEA|TEAM");
  EXPECT_EQ(level->extraWords, "ATE|TAE");
  EXPECT_EQ(level->availExtraReq, "ATE");
  EXPECT_EQ(level->actualWordCount, 4);
  EXPECT_EQ(level->coords, "");

  // Short words only on short wheels; the base word is always an answer.
  const GameLevel::Words answers = GameLevel::GetWords(Build({.levelWord = "CATER"})->answers);
  EXPECT_THAT(answers, Not(Contains("AT")));
  EXPECT_THAT(answers, Contains("CATER"));
  // Sixteen common words, without AT and TEAM, and the base word itself, which is uncommon: 8 + 5
  // + 3 + 1.
  EXPECT_THAT(answers, SizeIs(17));

  // An uncommon word within another answer stays an extra word.
  const auto wide = Build({.levelWord = "CART", .includeUncommonAsRequiredWords = true});
  EXPECT_THAT(GameLevel::GetWords(wide->answers), Contains("TAR"));
  EXPECT_THAT(GameLevel::GetWords(wide->extraWords), Contains("TAR"));
}

TEST_F(LXZDataParserTest, ThinsTheAnswers) {
  WriteWords();
  BuildLevelBasedOnWordParams params{.levelWord = "REACT"};
  params.runWordRemoval = true;
  params.amountRequired = 8;
  const auto level = Build(params);
  EXPECT_EQ(level->actualWordCount, 8);
  EXPECT_THAT(GameLevel::GetWords(level->answers), Contains("REACT"));
}

TEST_F(LXZDataParserTest, ExtraWordsBecomeRequired) {
  WriteWords();
  // ARC, ATE, ERA, TAR and CATER
  auto level = Build({.levelWord = "REACT", .requiredExtraWords = 2});
  EXPECT_EQ(level->extraWordsNeeded, 2);
  const GameLevel::Words required = GameLevel::GetWords(level->extraRequiredWords);
  ASSERT_THAT(required, SizeIs(2));
  for (const std::string& word : required) {
    EXPECT_THAT(GameLevel::GetWords(level->answers), Contains("*" + word));
    EXPECT_THAT(GameLevel::GetWords(level->extraWords), Not(Contains(word)));
  }
  // Five uncommon words and TAE make six; the two required ones have moved to the answers with a
  // star: 6 - 2 = 4.
  EXPECT_THAT(GameLevel::GetWords(level->extraWords), SizeIs(4));

  // More than there are, and one more after a purchase.
  App::Player()->properties->LevelsPlayedPostPurchase = 4;
  level = Build({.levelWord = "REACT", .requiredExtraWords = 9});
  // The number is not cut down to the five words there are: 9 + 1 = 10.
  EXPECT_EQ(level->extraWordsNeeded, 10);
  EXPECT_THAT(GameLevel::GetWords(level->extraRequiredWords), SizeIs(5));
  EXPECT_TRUE(parser().ExtraRequiredWordsPostPurchase);

  // Switched off by hand, one answer has a star all the same.
  App::Player()->properties->LevelsPlayedPostPurchase = 7;
  Parser::QAHACK_NoExtraRequired = true;
  level = Build({.levelWord = "REACT", .requiredExtraWords = 1});
  // The switch is static and would stay on for later tests, so it is reset right after the build.
  Parser::QAHACK_NoExtraRequired = false;
  EXPECT_FALSE(parser().ExtraRequiredWordsPostPurchase);
  EXPECT_EQ(std::count(level->answers.begin(), level->answers.end(), '*'), 1);
  EXPECT_EQ(level->extraRequiredWords, "");
}

TEST_F(LXZDataParserTest, SomeLevelsOfAChapterAskForExtraWords) {
  WriteWords();
  App::getGameEcon()->extraReqBeginningChapter = 0;
  App::getGameEcon()->extraReqQuantityPerLevel = 3;
  // Nothing is asked for yet: it takes a MainController as well as the current level in
  // xtra_word_levels. The last check keeps the controller but lists only the next level, which
  // gives 0 again.
  EXPECT_EQ(Build({.levelWord = "REACT"})->extraWordsNeeded, 0);
  SceneObject::Make("Flow")->Add<MainController>();
  CKeystash::SetString("xtra_word_levels", Concat("[", Prefs::currentLevel(), "]"));
  EXPECT_EQ(Build({.levelWord = "REACT"})->extraWordsNeeded, 3);
  CKeystash::SetString("xtra_word_levels", Concat("[", Prefs::currentLevel() + 1, "]"));
  EXPECT_EQ(Build({.levelWord = "REACT"})->extraWordsNeeded, 0);
}

// ---- crossword grids ----

TEST_F(LXZDataParserTest, LevelsWithAGrid) {
  App::SetGame(WordGames::GameNames::Pocketril);
  WriteWords("Pocketril");
  App::Player()->properties->LevelsPlayedPostPurchase = 4;
  for (uint64_t seed = 0; seed < 20; ++seed) {
    Random().Seed(seed);
    BuildLevelBasedOnWordParams params{.levelWord = "REACT", .requiredExtraWords = 1};
    params.runWordRemoval = true;
    params.amountRequired = 6;
    const auto level = Build(params);
    SCOPED_TRACE(level->answers + " " + level->coords + " " + level->gridSize);
    const GameLevel::Words answers = GameLevel::GetWords(level->answers);
    const GameLevel::Words places = GameLevel::GetWords(level->coords);
    ASSERT_EQ(places.size(), answers.size());
    // The six kept by the removal, one required extra word and one more after the purchase.
    ASSERT_THAT(answers, SizeIs(8));

    // The two starred ones stand in columns of their own at the right.
    const std::vector<std::string> size = Split(level->gridSize, "|");
    int columns = 0;
    ASSERT_TRUE(FromText(size[1], columns));
    EXPECT_TRUE(answers[6].starts_with('*') && answers[7].starts_with('*'));
    // A place is row, column and direction, with 1 for downwards. The last column is columns - 1,
    // and columns - 3 leaves one free between the two words.
    EXPECT_EQ(places[6], Concat("0,", columns - 3, ",1"));
    EXPECT_EQ(places[7], Concat("0,", columns - 1, ",1"));
  }
}

TEST_F(LXZDataParserTest, AGridTakesWhatFits) {
  App::SetGame(WordGames::GameNames::Pocketril);
  GameLevel level;
  level.word = "C|A|T|S|D|O|G";
  level.answers = "CAT|TAC|DOG";  // nothing joins them
  EXPECT_TRUE(parser().GenerateNewGrid(level, 20));
  // CAT and TAC can cross, but DOG shares no letter with them, so it stands alone or is left out.
  // Words without a place leave the answers too, which keeps one place for each answer.
  EXPECT_THAT(GameLevel::GetWords(level.answers), SizeIs(AnyOf(1, 2)));
  EXPECT_EQ(GameLevel::GetWords(level.coords).size(), GameLevel::GetWords(level.answers).size());

  level.word = "A|B|C|D|E|F|G|H|I|J|K|L|M";
  level.answers = "ABCDEFGHIJKLM";
  EXPECT_FALSE(parser().GenerateNewGrid(level, 20));
}

// ---- the choice of the base word ----

TEST_F(LXZDataParserTest, DynamicLevelsAvoidWhatWasPlayed) {
  WriteWords();
  DynamicLevelBuildParams params;
  params.levelWordLength = 5;
  const auto baseWord = [&] { return parser().BuildDynamicLevel(params)->baseWord(); };
  PlayerVars& vars = PlayerVars::Get();
  vars.AddPlayed("CRATE");
  vars.AddPlayed("TRACE");
  // Building a level does not mark its word as played, or the second turn would get another one.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(baseWord(), "REACT");
  vars.AddPlayed("REACT");
  // With the three common words played, the uncommon one comes next. When that is played too, the
  // choice starts again from the common ones, and CATER is forgotten.
  EXPECT_EQ(baseWord(), "CATER");
  vars.AddPlayed("CATER");
  EXPECT_THAT(baseWord(), AnyOf("CRATE", "TRACE", "REACT"));
  EXPECT_FALSE(vars.HasPlayed("CATER"));

  // No list has so long words, and three letters never give six answers.
  params.levelWordLength = 8;
  EXPECT_EQ(baseWord().size(), 5u);
  params.levelWordLength = 3;
  EXPECT_EQ(baseWord().size(), 3u);
}

TEST_F(LXZDataParserTest, OtherWaysToALevel) {
  WriteWords();
  EXPECT_EQ(parser().BuildLevelOfWordLength(5)->baseWord().size(), 5u);
  const auto hard = parser().BuildChallengingLevelForNormalProgression();
  EXPECT_TRUE(hard->isChallengingLevel);
  EXPECT_GE(hard->actualWordCount, 5);

  // Containing means that the letters are there in any order, as in TEAR. A word of the same
  // length is not larger, so CART finds none.
  EXPECT_THAT(parser().FindLargerWordContainingWord("RAT", 4),
              UnorderedElementsAre("CART", "RATE", "TEAR"));
  EXPECT_THAT(parser().FindLargerWordContainingWord("CART", 4), IsEmpty());
  // Four letters are asked for; a last argument of 1 allows the step to five, and -1 ends in null.
  const auto around = parser().BuildLevelContainingWordOfLength("TEA", 4, 30, false, 1);
  EXPECT_EQ(around->baseWord().size(), 5u);
  EXPECT_THAT(GameLevel::GetWords(around->answers), Contains("TEA"));
  EXPECT_EQ(parser().BuildLevelContainingWordOfLength("TEA", 4, 30, false, -1), nullptr);
}

// LEMON has no word to spare for the extra one.
TEST_F(LXZDataParserTest, AChallengingCrosswordIsAlwaysOne) {
  App::SetGame(WordGames::GameNames::Pocketril);
  WriteWords("Pocketril");
  // Replaces a list of WriteWords(), so it has to come after it. LEMON and MELON give just two
  // answers; when one of them is drawn, another base word must be tried.
  Write("CommonWords/5", R"(["LEMON","MELON","REACT"])", "Pocketril");
  for (int time = 0; time < 20; ++time) {
    const auto level = parser().BuildChallengingLevelForNormalProgression();
    EXPECT_THAT(level->baseWord(), AnyOf("REACT", "CATER"));
    EXPECT_TRUE(level->isChallengingLevel);
  }
}

TEST_F(LXZDataParserTest, AWheelThatWasPlayedIsTheLastChoiceAroundAWord) {
  WriteWords();
  const auto wheelAround = [](std::string_view word) {
    return parser().BuildLevelContainingWordOfLength(word, 5, 8, false, 0)->baseWord();
  };
  // The four wheels have the same letters, so the played marks have to tell them apart. Once all
  // are marked, a played one comes back rather than none.
  const std::string first = wheelAround("TEA");
  PlayerVars::Get().AddPlayed(first);
  const std::string second = wheelAround("CAR");
  EXPECT_NE(second, first);
  for (const char* word : {"CRATE", "REACT", "TRACE", "CATER"}) PlayerVars::Get().AddPlayed(word);
  EXPECT_EQ(wheelAround("TEA").size(), 5u);
}

TEST_F(LXZDataParserTest, WithoutWordsThereIsNoLevel) {
  EXPECT_EQ(parser().BuildDynamicLevel({}), nullptr);
  EXPECT_EQ(parser().BuildLevelOfWordLength(5), nullptr);
  EXPECT_EQ(parser().BuildChallengingLevelForNormalProgression(), nullptr);
}

// ---- the wheel of the first levels ----

TEST_F(LXZDataParserTest, TutorialLetters) {
  using GameNames = WordGames::GameNames;
  // The indexes are places in the wheel, and allowed follows their order: FAN with 1, 2, 0 reads
  // A, N, F, and the false at the end shuts out F. French level 3, Italian and a wheel of four
  // letters get the plain order with all letters open.
  const struct {
    GameNames game;
    const char* language;
    int level;
    const char* wheel;
    std::vector<int> indexes;
    std::vector<bool> allowed;
  } cases[] = {
      {GameNames::Lexomire, "en", 1, "TCA", {2, 0, 1}, {true, true, true}},
      {kGame, "en", 1, "GMY", {2, 1, 0}, {true, true, false}},
      {kGame, "en", 2, "BED", {1, 0, 2}, {true, true, false}},
      {kGame, "es", 1, "SOL", {1, 2, 0}, {true, true, false}},
      {kGame, "fr", 2, "COU", {1, 2, 0}, {true, true, false}},
      {kGame, "de", 1, "FAN", {1, 2, 0}, {true, true, false}},
      {kGame, "fr", 3, "COU", {0, 1, 2}, {true, true, true}},
      {kGame, "it", 1, "SOLE", {0, 1, 2, 3}, {true, true, true, true}},
      {kGame, "en", 1, "CART", {0, 1, 2, 3}, {true, true, true, true}},
  };
  inGameScene = true;
  for (const auto& [game, itsLanguage, level, wheel, indexes, allowed] : cases) {
    SCOPED_TRACE(Concat(itsLanguage, " ", level, " ", wheel));
    App::SetGame(game);
    Speak(itsLanguage);
    const GameLevel::Words letters = Letters(wheel);
    const int size = static_cast<int>(letters.size());
    EXPECT_EQ(Parser::GetIndexesForTutorialLevel(level, size, letters), indexes);
    EXPECT_EQ(Parser::GetAllowedLetters(level, size, letters, indexes), allowed);
  }

  App::SetGame(kGame);
  Speak("en");
  const std::vector<bool> all(3, true);
  // Without the tutorial, the wheel and indexes of the second case leave all letters open.
  WordLevelEcon::Get().ftuxTutorialEnabled = false;
  EXPECT_EQ(Parser::GetAllowedLetters(1, 3, {"G", "M", "Y"}, {2, 1, 0}), all);
}

TEST_F(LXZDataParserTest, AcceptedWordsAreExtraWordsAndNeverWheels) {
  WriteWords();
  WriteVocabulary("asked", "CARE\nTRACE\n");
  WriteVocabulary("accepted", "CARTE\nCATERS\nCRATERS\nTRACERS\nZEBRAS\n");
  BuildLevelBasedOnWordParams params;
  params.levelWord = "CRATERS";
  const auto extraWords = GameLevel::GetWords(Build(params)->extraWords);
  EXPECT_THAT(extraWords, testing::IsSupersetOf({"CARTE", "CATERS", "TRACERS"}));
  // CRATERS is the base word itself, TRACE is an answer, and ZEBRAS cannot be spelled from this
  // wheel.
  for (const char* word : {"CRATERS", "TRACE", "ZEBRAS"})
    EXPECT_THAT(extraWords, testing::Not(testing::Contains(word)));
  // CATERS has the letters of CRATE, but an accepted word does not become a base word, so no level
  // is found.
  EXPECT_FALSE(parser().BuildLevelContainingWordOfLength("CRATE", 6, 3, false, 1));
}
