#include "tools/words/Affixes.h"
#include "tools/words/DefinedLevels.h"
#include "tools/words/DullWords.h"
#include "tools/words/Letters.h"
#include "tools/words/LevelOrder.h"
#include "tools/words/Sources.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <optional>
#include <set>

namespace {

const std::string kDictionaries = "/usr/share";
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

// The tier of a word; none for one that is refused.
std::optional<size_t> TierOf(const std::string& tiles, const Lexicon& lexicon) {
  for (size_t tier = 0; tier < Lexicon::kTiers; ++tier)
    if (lexicon.words(tier, LetterCount(tiles)).contains(tiles)) return tier;
  return {};
}

TEST(Affixes, MakeTheFormsOfAStem) {
  const Affixes affixes(
      "SET UTF-8\nSFX S Y 3\nSFX S 0 s [aeo]\nSFX S z ces z\nSFX S ón ones ón\n"
      "SFX Á Y 2\nSFX Á ar ado/S [^e]ar\nSFX Á r bamos .r\nPFX p Y 1\nPFX p 0 re [^e]\n");
  EXPECT_EQ(affixes.Inflect("luz/S\nleón/S\nsol/S\natar/Áp\nespiga/p\nmariposa/S\n", 7),
            "luz\nluces\nleón\nleones\nsol\natar\natado\natados\nreatar\nreatado\nespiga\n");
}

TEST(Lexicon, SortsWordsIntoTheirClasses) {
  Lexicon lexicon("en", {.slurs = {"es:\ncra\nall:\nong\n", "en"},  // "pen" and "bat"
                         .crude = {"en:\nqevir*\n", "en"},          // "drive*"
                         .delicate = {"en:\nonq\n", "en"}});        // "bad"
  lexicon.ReadSorted("# Pets\ncommon:\nkitten bad\naccepted: baud\nrefused: etc\n");
  lexicon.ReadDictionary("pen\nbat\ntab\ndriver\nPeter\nÉire\nNATO\npsst\ncat's\nab\netc\n", 0);
  lexicon.ReadDictionary("pen\ncar\nkitten\nbaud\n", 1);
  for (const char* word : {"PEN", "KITTEN"}) EXPECT_EQ(TierOf(word, lexicon), 0u) << word;
  EXPECT_EQ(TierOf("CAR", lexicon), 1u);
  for (const char* word : {"BAUD", "BAD", "TAB"})
    EXPECT_EQ(TierOf(word, lexicon), Lexicon::kAccepted) << word;
  for (const char* word : {"BAT", "DRIVER", "PETER", "EIRE", "NATO", "PSST", "CATS", "AB", "ETC"})
    EXPECT_FALSE(TierOf(word, lexicon)) << word;
  EXPECT_THROW(lexicon.ReadSorted("comon: cat"), std::runtime_error);
}

TEST(Lexicon, GermanNounsHaveACapitalAndNamesAreNone) {
  Lexicon lexicon("de");
  lexicon.ReadSorted("refused: Peter");
  lexicon.ReadDictionary("Haus\nPeter\nPeters\nAfD\n", 0);
  EXPECT_TRUE(lexicon.Knows("HAUS"));
  for (const char* word : {"PETER", "PETERS", "AFD"}) EXPECT_FALSE(lexicon.Knows(word)) << word;
}

// Players spell these, but no level asks for them.
TEST(DullWords, AreTakenButNotAskedFor) {
  Lexicon english("en");
  english.ReadSorted(
      "common: stain satin saint rain tin sit ant cat cats long longer longest retain dress\n"
      "uncommon: tint tints hone honed\n");
  SetDullWordsAside(english);
  const std::set<std::string> none;
  EXPECT_EQ(english.words(0, 4), (std::set<std::string>{"CATS", "LONG", "RAIN"}));
  EXPECT_EQ(english.words(0, 6), none) << "LONGER is a form, RETAIN has too few answers";
  EXPECT_EQ(english.words(1, 4), (std::set<std::string>{"HONE", "TINT"}));
  EXPECT_EQ(english.words(1, 5), none);
  EXPECT_EQ(english.words(4, 5), (std::set<std::string>{"HONED", "TINTS"}));
  EXPECT_FALSE(IsForm("DRESS", english));
}

TEST(LevelOrder, GrowsInWavesAndAsksNothingAgainSoon) {
  const Stage stage{.levels = 4, .shortest = 4, .longest = 4, .first = 4, .last = 4};
  std::vector<Wheel> wheels = {{"TOIL", {"LIT", "LOT", "OIL", "TOIL"}},
                               {"LION", {"ION", "OIL", "LION"}},
                               {"PLAY", {"LAP", "LAY", "PAL", "PAY", "PLAY"}},
                               {"SNOW", {"NOW", "OWN", "SON", "SNOW"}}};
  LevelOrder order;
  order.Remember({"TOIL"});
  std::string taken;
  for (double answers : AnswersByPlace(stage, wheels))
    taken += order.TakeNext(wheels, answers).word + " ";
  EXPECT_EQ(taken, "LION SNOW PLAY TOIL ");
  EXPECT_TRUE(wheels.empty());
}

TEST(LevelOrder, SharesTheFewMiddlingWheelsOut) {
  std::vector<Wheel> wheels;
  for (size_t answers : {2, 2, 4, 4, 9, 9}) wheels.push_back({"", {answers, "WORD"}});
  const Stage stage{.levels = 6, .first = 4, .last = 4};
  EXPECT_EQ(AnswersByPlace(stage, wheels), (std::vector<double>{2, 4, 9, 2, 4, 9}));
  EXPECT_EQ(AnswersByPlace(stage, {}), std::vector<double>(6));
}

TEST(Content, EveryEnglishTierBringsNewWheels) {
  Lexicon english = LoadLexicon("en", kDictionaries, kLists);
  SetDullWordsAside(english);
  for (size_t tier = 0; tier < Lexicon::kAccepted; ++tier)
    for (size_t letters : {6, 7})
      EXPECT_GE(english.words(tier, letters).size(), tier == 0 ? 300u : 25u) << "tier " << tier;
}

TEST(Content, WordsStandInTheirClasses) {
  const struct {
    const char *language, *asked, *accepted, *refused, *turned;  // the last are refused, too
  } cases[] = {
      {"en", "HOE KITTEN", "KILL GAY BREAST GINGER MIEN OLEO GIRT APP DONUT HMM", "LONDON",
       "wrj qnexvr juvgrl furral pbyberqf yhoen"},
      {"es", "CASAS", "NACE LEE RIOS LAPICES NEGRO JUDIO MATALO PELI GATITO", "DEPTO SRTA",
       "fnenfn wbgb zbenpb"},
      {"fr", "CHAT", "CREVETTE VIOLONS DER ORES ARABE GENRE MEGA LABO", "QQUN",
       "evgny lbhger svbggr anmvrf"},
      {"de", "ART BACH FUCHS BRETT KREBS", "JUDE REGEN GERING NEE LERN KLETTER",
       "SUN USW AFD PETER BERLINS", "ghagr zhynggr"},
  };
  for (const auto& c : cases) {
    const Lexicon lexicon = LoadLexicon(c.language, kDictionaries, kLists);
    for (std::string_view word : WordsIn(c.asked))
      EXPECT_LT(TierOf(std::string(word), lexicon).value_or(99), Lexicon::kAccepted) << word;
    for (std::string_view word : WordsIn(c.accepted))
      EXPECT_EQ(TierOf(std::string(word), lexicon), Lexicon::kAccepted) << word;
    for (std::string_view word : WordsIn(c.refused))
      EXPECT_FALSE(lexicon.Knows(std::string(word))) << word;
    for (const auto& word : UnwantedWords(std::string("all: ") + c.turned, c.language).Entries())
      EXPECT_FALSE(lexicon.Knows(word)) << c.turned;
  }
}

// The first lessons of each language are built on these.
TEST(Content, EveryLanguageKnowsTheWordsOfItsFirstLessons) {
  const std::pair<const char*, std::vector<const char*>> lessons[] = {
      {"en", {"MY", "GYM", "BE", "BED", "ACT", "CAT"}},
      {"es", {"LO", "SOL", "UN", "UNA"}},
      {"fr", {"SI", "RIS", "OU", "COU"}},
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
  english.ReadSorted("common: act cat milk");
  EXPECT_EQ(DefinedLevels(english, "ACT"), std::vector<std::string>{"ACT"});
  EXPECT_THROW(DefinedLevels(english, "ACT CAT"), std::runtime_error);    // the same letters
  EXPECT_THROW(DefinedLevels(english, "ACT MILK"), std::runtime_error);   // one answer
  EXPECT_THROW(DefinedLevels(english, "ACT PLIMF"), std::runtime_error);  // no word
}

}  // namespace
