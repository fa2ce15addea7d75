/*
 * Tests the way from raw dictionaries to levels: words are turned into tiles, inflected, sorted
 * into tiers by a Lexicon, thinned out by SetDullWordsAside and at last put in order as wheels.
 * Levels ask for words of the tiers below kAccepted, words in kAccepted are merely taken, and a
 * refused word is in no tier. The Content tests load the dictionaries under /usr/share and the
 * lists in content/words, so they depend on what is installed; the others build their input in
 * place.
 */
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

// A letter with a mark stays a tile of its own only where the language counts it as one, here Ñ in
// Spanish and Ü in German. Otherwise the mark is dropped, œ and ß are spelled out, and a word with
// an apostrophe gives no tiles at all.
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
  // The limit is 7 letters. From atar come atado, whose own flag S adds atados, and with the
  // prefix reatar and reatado; atabamos and reatados have 8 letters and are dropped. No rule of S
  // fits the end of sol, p excludes words that begin with e, and mariposa is too long itself.
  EXPECT_EQ(affixes.Inflect("luz/S\nleón/S\nsol/S\natar/Áp\nespiga/p\nmariposa/S\n", 7),
            "luz\nluces\nleón\nleones\nsol\natar\natado\natados\nreatar\nreatado\nespiga\n");
}

TEST(Lexicon, SortsWordsIntoTheirClasses) {
  // A slur under es says nothing about English, so PEN stays, while one under all counts here too.
  // The star refuses words with that beginning, such as DRIVER. A delicate word is still accepted
  // but no longer asked for, even though BAD stands under common.
  Lexicon lexicon("en", {.slurs = {"es:\ncra\nall:\nong\n", "en"},  // "pen" and "bat"
                         .crude = {"en:\nqevir*\n", "en"},          // "drive*"
                         .delicate = {"en:\nonq\n", "en"}});        // "bad"
  lexicon.ReadSorted("# Pets\ncommon:\nkitten bad\naccepted: baud\nrefused: etc\n");
  lexicon.ReadDictionary("pen\nbat\ntab\ndriver\nPeter\nÉire\nNATO\npsst\ncat's\nab\netc\n", 0);
  lexicon.ReadDictionary("pen\ncar\nkitten\nbaud\n", 1);
  // PEN keeps tier 0 though the second dictionary offers it for tier 1, and the sorted list lifts
  // KITTEN from 1 to 0.
  for (const char* word : {"PEN", "KITTEN"}) EXPECT_EQ(TierOf(word, lexicon), 0u) << word;
  EXPECT_EQ(TierOf("CAR", lexicon), 1u);
  // TAB has the letters of the refused BAT; it is taken, but not asked for.
  for (const char* word : {"BAUD", "BAD", "TAB"})
    EXPECT_EQ(TierOf(word, lexicon), Lexicon::kAccepted) << word;
  for (const char* word : {"BAT", "DRIVER", "PETER", "EIRE", "NATO", "PSST", "CATS", "AB", "ETC"})
    EXPECT_FALSE(TierOf(word, lexicon)) << word;
  EXPECT_THROW(lexicon.ReadSorted("comon: cat"), std::runtime_error);
}

TEST(Lexicon, GermanNounsHaveACapitalAndNamesAreNone) {
  Lexicon lexicon("de");
  // In English a capital is enough to refuse Peter, but German nouns have one as well, so names
  // must be listed. The entry also covers the genitive Peters.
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
  // CATS stays although CAT is listed, whereas LONGER, TINTS and HONED leave their tiers as forms
  // of a shorter word.
  EXPECT_EQ(english.words(0, 4), (std::set<std::string>{"CATS", "LONG", "RAIN"}));
  EXPECT_EQ(english.words(0, 6), none) << "LONGER is a form, RETAIN has too few answers";
  EXPECT_EQ(english.words(1, 4), (std::set<std::string>{"HONE", "TINT"}));
  EXPECT_EQ(english.words(1, 5), none);
  EXPECT_EQ(english.words(4, 5), (std::set<std::string>{"HONED", "TINTS"}));
  EXPECT_FALSE(IsForm("DRESS", english));
}

// An easy level, then harder ones, and another easy one after the tenth.
TEST(LevelOrder, GrowsInWavesAndAsksNothingAgainSoon) {
  const Stage stage{.levels = 4, .shortest = 4, .longest = 4, .first = 4, .last = 4};
  std::vector<Wheel> wheels = {{"TOIL", {"LIT", "LOT", "OIL", "TOIL"}, 4},
                               {"LION", {"ION", "OIL", "LION"}, 3},
                               {"PLAY", {"LAP", "LAY", "PAL", "PAY", "PLAY"}, 5},
                               {"SNOW", {"NOW", "OWN", "SON", "SNOW"}, 4}};
  LevelOrder order;
  order.Remember("TOIL", {"TOIL"});
  std::string taken;
  // The efforts are worked out once, before TakeNext removes the first wheel. LION with 3 is the
  // easiest and opens; TOIL comes last because it was remembered as used, though its effort equals
  // that of SNOW.
  for (const double effort : EffortByPlace(stage, 1, wheels))
    taken += order.TakeNext(wheels, effort).word + " ";
  EXPECT_EQ(taken, "LION SNOW PLAY TOIL ");
  EXPECT_TRUE(wheels.empty());
}

TEST(LevelOrder, SharesTheFewMiddlingWheelsOut) {
  std::vector<Wheel> wheels;
  for (const double effort : {2, 2, 4, 4, 9, 9}) wheels.push_back({"", {"WORD"}, effort});
  const Stage stage{.levels = 6, .first = 4, .last = 4};
  // These are places 9 to 14. The first two end a wave and get the hardest wheels, and with place
  // 11 a new wave starts low at 2. Without wheels each place gets 0.
  EXPECT_EQ(EffortByPlace(stage, 9, wheels), (std::vector<double>{9, 9, 2, 2, 4, 4}));
  EXPECT_EQ(EffortByPlace(stage, 1, {}), std::vector<double>(6));
}

TEST(LevelOrder, KeepsTheLongestWordsForLevelsThatAskForFew) {
  const std::vector<Wheel> wheels = {{"STOP", {"STOP"}, 9},
                                     {"LION", {"LION"}, 5},
                                     {"POST", {"POST"}, 5},
                                     {"SNOW", {"SNOW"}, 4, 0, 20},
                                     {"PLAY", {"PLAY"}, 3}};
  std::string made;
  // The callback says whether the level could be made, and a false costs no place: PLAY drops out,
  // STOP and POST count as one, and the three wheels left fill the three levels.
  LevelOrder().Fill({.levels = 3, .first = 4, .last = 4}, 108, wheels, [&](const Wheel& wheel) {
    if (wheel.word == "PLAY") return false;  // it cannot be laid out
    made += wheel.word + " ";
    return true;
  });
  EXPECT_EQ(made, "LION SNOW STOP ") << "POST has the letters of STOP";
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
    // 99 stands for a refused word, so that it fails here just like one that is merely accepted.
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
    // size() counts bytes, which equals the letters only because these words are plain ASCII; a
    // lesson with Ü would need LetterCount.
    for (const std::string word : words) {
      EXPECT_TRUE(lexicon.words(0, word.size()).contains(word)) << language << " " << word;
    }
  }
}

TEST(Content, DefinedLevelsCanBePlayedAndGrow) {
  Lexicon english = LoadLexicon("en", kDictionaries, kLists);
  SetDullWordsAside(english);
  const std::vector<std::string> levels = DefinedLevels(english, TextOf(kLists + "/levels.txt"));
  const std::vector<std::string> groveline =
      DefinedLevels(english, TextOf(kLists + "/levels-Groveline.txt"), levels);
  for (const auto& list : {levels, groveline}) {
    ASSERT_EQ(list.size(), 1000u);
    EXPECT_EQ(AnswersOf(list[0], english), (std::vector<std::string>{"ACT", "CAT"}));
    std::set<std::string> wheels;
    for (size_t i = 0; i < list.size(); ++i) {
      SCOPED_TRACE(list[i]);
      std::vector<std::string> answers = AnswersOf(list[i], english);
      EXPECT_TRUE(std::find(answers.begin(), answers.end(), list[i]) != answers.end());
      if (i > 0) {
        EXPECT_GE(answers.size(), 3u);
        // A wheel may be at most one letter smaller than the one before it.
        EXPECT_GE(list[i].size() + 1, list[i - 1].size());
      }
      EXPECT_TRUE(wheels.insert(SortedLetters(list[i])).second)
          << "the letters of an earlier level";
    }
    EXPECT_GE(list.back().size(), 6u);
    // Six letters come now and then long before they are the rule.
    const auto six = std::count_if(list.begin() + 12, list.begin() + 42,
                                   [](const auto& word) { return word.size() == 6; });
    EXPECT_TRUE(six >= 4 && six <= 12) << six;
  }
  // Who comes from the one game to the other meets new words.
  std::set<std::string> known;
  // The first level is left out because both lists open with the letters of ACT. Of the first 300
  // wheels 45 may be known already, 15 in 100.
  for (size_t i = 1; i < 300; ++i) known.insert(SortedLetters(levels[i]));
  EXPECT_LE(std::count_if(groveline.begin(), groveline.begin() + 300,
                          [&](const auto& word) { return known.contains(SortedLetters(word)); }),
            45);
}

TEST(Levels, AHandPickedLevelThatCannotBePlayedIsRefused) {
  Lexicon english("en");
  english.ReadSorted("common: act cat milk");
  // ACT passes with two answers, itself and CAT, so two are enough for a level and one is not.
  EXPECT_EQ(DefinedLevels(english, "ACT"), std::vector<std::string>{"ACT"});
  EXPECT_THROW(DefinedLevels(english, "ACT CAT"), std::runtime_error);    // the same letters
  EXPECT_THROW(DefinedLevels(english, "ACT MILK"), std::runtime_error);   // one answer
  EXPECT_THROW(DefinedLevels(english, "ACT PLIMF"), std::runtime_error);  // no word
}

}  // namespace
