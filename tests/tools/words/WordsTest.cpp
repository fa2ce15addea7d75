#include "tools/words/DefinedLevels.h"
#include "tools/words/DullWords.h"
#include "tools/words/Letters.h"
#include "tools/words/LevelOrder.h"
#include "tools/words/Sources.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

namespace {

const std::string kDictionaries = "/usr/share/dict";
const std::string kLists = "content/words";

TEST(Letters, EachLanguageHasItsOwnTiles) {
  struct {
    const char *language, *word, *tiles;
  } cases[] = {
      {"en", "Kitten", "KITTEN"},     {"en", "don't", ""},
      {"es", "año", "AÑO"},           {"es", "qué", "QUE"},
      {"es", "pingüino", "PINGUINO"}, {"fr", "Été", "ETE"},
      {"fr", "cœur", "COEUR"},        {"de", "Übung", "ÜBUNG"},
      {"de", "Straße", "STRASSE"},    {"de", "Café", "CAFE"},
  };
  for (const auto& [language, word, tiles] : cases) EXPECT_EQ(TilesOf(word, language), tiles);
  EXPECT_EQ(LetterCount("ÜBUNG"), 5u);
}

TEST(Letters, AWheelSpellsEachTileOnce) {
  EXPECT_TRUE(CanSpell("STONE", "NOTES"));
  EXPECT_FALSE(CanSpell("STONE", "TOTE"));
}

TEST(Lexicon, KeepsAWordInItsFirstTierAndLeavesOutWhatIsNone) {
  Lexicon lexicon("en");
  lexicon.Refuse("es:\ncar\nen:\nong qevir*\n");  // "bat" and "drive*"
  lexicon.ReadFamiliar("# Pets\ncommon:\nkitten\nstrange: baud\n");
  lexicon.ReadDictionary("pen\nbat\ndrive\ndriver\nPeter\nNATO\npsst\nkitten's\nab\n", 0);
  lexicon.ReadDictionary("pen\ncar\nkitten\nbaud\n", 1);
  EXPECT_EQ(lexicon.words(0, 3), std::set<std::string>{"PEN"});
  EXPECT_EQ(lexicon.words(0, 6), std::set<std::string>{"KITTEN"});
  EXPECT_EQ(lexicon.words(1, 3), std::set<std::string>{"CAR"});
  EXPECT_EQ(lexicon.words(4, 4), std::set<std::string>{"BAUD"});
  for (size_t letters : {2, 4, 5}) EXPECT_TRUE(lexicon.words(0, letters).empty());
  EXPECT_TRUE(lexicon.words(1, 6).empty());
}

TEST(Lexicon, GermanNounsHaveACapitalAndNamesAreNone) {
  Lexicon lexicon("de");
  lexicon.RefuseNames("Peter\n");
  lexicon.ReadDictionary("Haus\nPeter\nlaufen\n", 0);
  EXPECT_EQ(lexicon.words(0, 4), std::set<std::string>{"HAUS"});
  EXPECT_TRUE(lexicon.words(0, 5).empty());
}

// Players spell these, but no level asks for them.
TEST(DullWords, AreTakenButNotAskedFor) {
  Lexicon english("en");
  english.ReadFamiliar(
      "common: stain satin saint rain tin sit ant cat cats long longer longest retain dress\n"
      "uncommon: tint tints hone honed\n");
  english.ReadDictionary("eft\n", 3);
  SetDullWordsAside(english);
  const std::set<std::string> none;
  EXPECT_EQ(english.words(0, 4), (std::set<std::string>{"CATS", "LONG", "RAIN"}));
  EXPECT_EQ(english.words(0, 6), none) << "LONGER is a form, RETAIN has too few answers";
  EXPECT_EQ(english.words(1, 4), (std::set<std::string>{"HONE", "TINT"}));
  EXPECT_EQ(english.words(1, 5), none);
  EXPECT_EQ(english.words(3, 3), none);
  EXPECT_EQ(english.words(4, 5), (std::set<std::string>{"HONED", "TINTS"}));
  EXPECT_FALSE(IsForm("DRESS", english));
}

TEST(LevelOrder, GrowsInWavesAndKeepsLikeWheelsApart) {
  const Stage stage{.levels = 6, .shortest = 5, .longest = 5, .first = 10, .last = 10};
  std::vector<Wheel> wheels = {{"TIGER", 8}, {"TIRED", 10}, {"CLOUD", 10}, {"PANDA", 12}};
  LevelOrder order;
  std::string taken;
  for (size_t place = 0; place < 4; ++place)
    taken += order.TakeNext(wheels, stage, place).word + " ";
  EXPECT_EQ(taken, "TIGER CLOUD PANDA TIRED ");
  EXPECT_TRUE(wheels.empty());
}

TEST(Content, EnglishTiersAreFilledInEveryLength) {
  Lexicon english = LoadLexicon("en", kDictionaries, kLists);
  for (size_t tier = 0; tier < Lexicon::kTiers; ++tier) {
    size_t all = 0;
    for (size_t letters = 3; letters <= 7; ++letters) {
      size_t count = english.words(tier, letters).size();
      EXPECT_GE(count, 20u) << "tier " << tier << ", " << letters << " letters";
      all += count;
    }
    EXPECT_GE(all, tier == 0 ? 5000u : 1000u);
    EXPECT_LE(all, 11000u);
  }
}

// The first lessons of each language are built on these.
TEST(Content, EveryLanguageKnowsTheWordsOfItsFirstLessons) {
  const std::pair<const char*, std::vector<const char*>> lessons[] = {
      {"en", {"MY", "GYM", "BE", "BED", "ACT", "CAT"}},
      {"es", {"LO", "SOL", "UN", "UNA"}},
      {"fr", {"SI", "RIS", "OU", "POU"}},
      {"de", {"AN", "FAN", "AB", "BAD"}},
  };
  for (const auto& [language, words] : lessons) {
    Lexicon lexicon = LoadLexicon(language, kDictionaries, kLists);
    for (const std::string word : words) {
      EXPECT_TRUE(lexicon.words(0, word.size()).contains(word)) << language << " " << word;
    }
  }
}

TEST(Content, DefinedLevelsCanBePlayedAndGrow) {
  Lexicon english = LoadLexicon("en", kDictionaries, kLists);
  SetDullWordsAside(english);
  std::vector<std::string> levels = DefinedLevels(english, TextOf(kLists + "/levels.txt"));
  ASSERT_GE(levels.size(), 500u);
  EXPECT_EQ(AnswersOf(levels[0], english), (std::vector<std::string>{"ACT", "CAT"}));
  std::set<std::string> wheels;
  for (size_t i = 0; i < levels.size(); ++i) {
    SCOPED_TRACE(levels[i]);
    std::vector<std::string> answers = AnswersOf(levels[i], english);
    EXPECT_TRUE(std::find(answers.begin(), answers.end(), levels[i]) != answers.end());
    if (i > 0) {
      EXPECT_GE(answers.size(), 3u);
      EXPECT_GE(levels[i].size() + 1, levels[i - 1].size());
    }
    std::string wheel = levels[i];
    std::sort(wheel.begin(), wheel.end());
    EXPECT_TRUE(wheels.insert(wheel).second) << "has the letters of an earlier level";
  }
  EXPECT_GE(levels.back().size(), 6u);
}

TEST(Levels, AHandPickedLevelThatCannotBePlayedIsRefused) {
  Lexicon english("en");
  english.ReadFamiliar("common: act cat milk");
  EXPECT_EQ(DefinedLevels(english, "ACT"), std::vector<std::string>{"ACT"});
  EXPECT_THROW(DefinedLevels(english, "ACT CAT"), std::runtime_error);    // the same letters
  EXPECT_THROW(DefinedLevels(english, "ACT MILK"), std::runtime_error);   // one answer
  EXPECT_THROW(DefinedLevels(english, "ACT PLIMF"), std::runtime_error);  // no word
}

}  // namespace
