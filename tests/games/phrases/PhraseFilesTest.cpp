// The shipped lists.

#include "engine/scene/Resources.h"
#include "games/phrases/level/SWQEcon.h"
#include "tests/games/phrases/PhraseTest.h"

#include <set>

namespace {

// Reads the shipped phrase lists and checks them as data, without playing. One test goes through
// each phrase: unique, short enough for the board, solvable with the keys A to Z, and not given
// away by its clue. The other compares windows of a hundred levels, using the tokens it takes to
// buy all letters as the measure of difficulty. Both parse with SWQDataParser and take prices from
// SWQEcon, so a change of costs or starting tokens can make them fail with the lists untouched.
std::vector<std::string> PlainWords(const std::string& text) {
  std::string words;
  // What is no letter becomes a space, so DON'T gives DON and T. The cast is needed because
  // std::isalpha is undefined for a negative char.
  for (const char c : ToUpper(Replace(StripAccents(text), "ß", "S")))
    words += std::isalpha(static_cast<unsigned char>(c)) ? c : ' ';
  return Split(words, " ", EmptyParts::Drop);
}

std::string TextOf(std::string_view name) {
  return Resources::Text(Concat("game/Saywheel/Levels/Standard/SWQLevels", name)).value();
}

// What buying every letter costs.
int PriceOf(const SWQLevelObject& level) {
  const SWQGameplayState state = SWQGameplayState::Of(level, 0, 0);
  int price = 0;
  // A letter is paid for once, however often it occurs: with vowels at 15 and consonants at 5,
  // BANANA costs 5 + 15 + 5 = 25.
  for (char32_t key = U'A'; key <= U'Z'; ++key)
    if (state.Holds(key)) price += SWQEcon::Get().CostOf(key);
  return price;
}

using PhraseFilesTest = PhraseTest;

TEST_F(PhraseFilesTest, EveryPhraseFitsTheBoardAndCanBeTyped) {
  std::set<std::string> ids, english;
  for (const auto& [name, least] :
       {std::pair{"_en", 600}, {"QOTD", 360}, {"_es", 600}, {"_fr", 600}, {"_de", 600}}) {
    const std::string text = TextOf(name);
    const SWQDataParser::List list = SWQDataParser::ParseRawText(text);
    EXPECT_GE(std::ssize(list), least) << name;
    // The parser drops a malformed line silently. Comparing with the count of raw lines, one of
    // them the header, brings such a line to light.
    EXPECT_EQ(list.size() + 1, Split(text, "\n", EmptyParts::Drop).size()) << "a broken line";

    std::set<std::string> own;
    // The two English lists share one set, so a phrase may not be in both. The name is a char
    // pointer, and without std::string the comparison would be one of addresses.
    auto& phrases = name == std::string("_en") || name == std::string("QOTD") ? english : own;
    for (const SWQLevelObject& level : list) {
      SCOPED_TRACE(level.id + " " + level.phrase);
      EXPECT_TRUE(ids.insert(level.id).second);
      EXPECT_TRUE(phrases.insert(level.phrase).second);
      for (const std::string& word : Split(level.phrase, " "))
        EXPECT_TRUE(LetterCount(word) >= 1 && LetterCount(word) <= 10);

      SWQGameplayState state = SWQGameplayState::Of(level, 0, 0);
      const auto letters = std::ranges::count(state.phraseSlotState, SWQLetterSlotState::Blank);
      EXPECT_TRUE(letters >= 8 && letters <= 30);
      // After all 26 keys no slot may be left open, which rules out a character that the keyboard
      // cannot reach.
      for (char32_t key = U'A'; key <= U'Z'; ++key) state.Reveal(key);
      EXPECT_TRUE(state.AllConfirmed());

      EXPECT_TRUE(LetterCount(level.clue) >= 6 && LetterCount(level.clue) <= 36);
      const std::vector<std::string> clue = PlainWords(level.clue);
      // Words of up to three letters, such as THE, may stand in both clue and phrase.
      for (const std::string& word : PlainWords(level.phrase))
        EXPECT_TRUE(word.size() < 4 || std::ranges::count(clue, word) == 0) << level.clue;
    }

    // The first tutorial has the player buy every letter.
    if (name != std::string("QOTD"))
      EXPECT_LT(PriceOf(list[0]), SWQEcon::Get().defaultTokens) << name;
  }
}

// Shares and averages of a hundred levels.
struct Hundred {
  double price = 0, fifths = 0, tooDear = 0, sly = 0;
};

Hundred From(int level, const SWQDataParser::List& list, const std::vector<std::string>& lines) {
  Hundred sum;
  // Levels count from 1 and the list from 0, so level 31 covers indexes 30 to 129. The raw lines
  // are one further on because of the header.
  for (int i = level - 1; i < level + 99; ++i) {
    const int price = PriceOf(list[i]);
    sum.price += price / 100.0;
    // Any hundred levels in a row hold twenty multiples of five, hence the division by 20.
    if ((i + 1) % 5 == 0) sum.fifths += price / 20.0;
    sum.tooDear += price > SWQEcon::Get().defaultTokens;
    sum.sly += lines[i + 1].ends_with("\tsly");
  }
  return sum;
}

TEST_F(PhraseFilesTest, PhrasesGetHarderInWaves) {
  for (const char* const name : {"_en", "_es", "_fr", "_de"}) {
    SCOPED_TRACE(name);
    const std::string text = TextOf(name);
    const SWQDataParser::List list = SWQDataParser::ParseRawText(text);
    const std::vector<std::string> lines = Split(text, "\n");
    // The window from 501 needs 600 phrases, the least that the test above accepts for these four
    // lists.
    const Hundred early = From(31, list, lines), middle = From(251, list, lines),
                  late = From(501, list, lines),
                  last = From(static_cast<int>(list.size()) - 99, list, lines);
    EXPECT_LT(early.price + 5, middle.price);
    EXPECT_LT(middle.price + 5, late.price);
    EXPECT_LT(early.tooDear, 20);
    EXPECT_LT(early.sly, late.sly);
    for (const Hundred& hundred : {late, last}) EXPECT_GE(hundred.tooDear, 25);
    for (const Hundred& hundred : {early, middle, late, last})
      EXPECT_GT(hundred.fifths, hundred.price + 10);
  }
}

}  // namespace
