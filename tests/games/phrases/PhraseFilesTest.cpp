// The shipped lists.

#include "engine/scene/Resources.h"
#include "games/phrases/level/SWQEcon.h"
#include "tests/games/phrases/PhraseTest.h"

#include <set>

namespace {

std::vector<std::string> PlainWords(const std::string& text) {
  std::string words;
  for (const char c : ToUpper(Replace(StripAccents(text), "ß", "S")))
    words += std::isalpha(static_cast<unsigned char>(c)) ? c : ' ';
  return Split(words, " ", EmptyParts::Drop);
}

using PhraseFilesTest = PhraseTest;

TEST_F(PhraseFilesTest, EveryPhraseFitsTheBoardAndCanBeTyped) {
  std::set<std::string> ids, english;
  for (const auto& [name, least] :
       {std::pair{"_en", 600}, {"QOTD", 360}, {"_es", 600}, {"_fr", 600}, {"_de", 600}}) {
    const std::string text =
        Resources::Text(Concat("game/Saywheel/Levels/Standard/SWQLevels", name)).value();
    const SWQDataParser::List list = SWQDataParser::ParseRawText(text);
    EXPECT_GE(std::ssize(list), least) << name;
    EXPECT_EQ(list.size() + 1, Split(text, "\n", EmptyParts::Drop).size()) << "a broken line";

    std::set<std::string> own;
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
      for (char32_t key = U'A'; key <= U'Z'; ++key) state.Reveal(key);
      EXPECT_TRUE(state.AllConfirmed());

      EXPECT_TRUE(LetterCount(level.clue) >= 6 && LetterCount(level.clue) <= 36);
      const std::vector<std::string> clue = PlainWords(level.clue);
      for (const std::string& word : PlainWords(level.phrase))
        EXPECT_TRUE(word.size() < 4 || std::ranges::count(clue, word) == 0) << level.clue;
    }

    // The first tutorial has the player buy every letter.
    if (name == std::string("QOTD")) continue;
    const SWQGameplayState first = SWQGameplayState::Of(list[0], 0, 0);
    int price = 0;
    for (char32_t key = U'A'; key <= U'Z'; ++key)
      if (first.Holds(key)) price += SWQEcon::Get().CostOf(key);
    EXPECT_LT(price, SWQEcon::Get().defaultTokens) << name;
  }
}

}  // namespace
