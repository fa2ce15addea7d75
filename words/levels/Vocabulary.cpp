/*
 * Answers which words of a language count and which letters would offend when shown. Of makes one
 * Vocabulary for each language and hands out the same one afterwards. The lists of slurs, crude
 * and delicate words are read at once, the larger questions about words read theirs when first
 * asked. Offends tests a ring, LineOffends a line, and BoardOffends turns rows and columns into
 * such lines; DecentOrder tries orders of a ring until Offends is content.
 */
#include "words/levels/Vocabulary.h"

#include "engine/data/Text.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "words/levels/Lists.h"

#include <algorithm>
#include <map>

// Shorter ones hide in too many harmless words to catch the eye.
static constexpr size_t kShortestCrude = 4;
// Of orders: all there are of seven tiles.
static constexpr int kMostWordTries = 5040;

static std::map<std::string, Vocabulary, std::less<>>& vocabularies = PerWorld();

// Elements of a map stay where they are when others are added, so references handed out earlier
// hold while further languages come in.
const Vocabulary& Vocabulary::Of(std::string_view language) {
  return vocabularies.try_emplace(std::string(language), language).first->second;
}

Vocabulary::Vocabulary(std::string_view language)
    : language_(language),
      slurs_(Read("slurs")),
      crude_(Read("crude")),
      delicate_(Read("delicate")) {}

// A list that cannot be found reads as empty text.
std::string Vocabulary::Read(std::string_view list) const {
  return Resources::Text(Concat("words/lists/", language_, "/", list)).value_or("");
}

// ---- words ----

const WordList& Vocabulary::asked() const {
  return asked_ ? *asked_ : asked_.emplace(Read("asked"));
}

const WordList& Vocabulary::accepted() const {
  return accepted_ ? *accepted_ : accepted_.emplace(Read("accepted"));
}

bool Vocabulary::Explains(std::string_view word) const {
  if (!explained_) explained_.emplace(Read("explained"));
  return explained_->Holds(word);
}

// The first list decides: a word in both is AskedFor.
WordClass Vocabulary::ClassOf(std::string_view word) const {
  if (asked().Holds(word)) return WordClass::AskedFor;
  return accepted().Holds(word) ? WordClass::Accepted : WordClass::Refused;
}

Vocabulary::Words Vocabulary::SpelledBy(std::string_view letters, size_t shortest) const {
  Words words = asked().SpelledBy(letters, shortest);
  Append(words, accepted().SpelledBy(letters, shortest));
  return words;
}

// ---- letters that are handed out ----

bool Vocabulary::IsAnagramOfSlur(std::string_view letters) const {
  // Asking for words as long as all the letters leaves just those that use every one.
  return !slurs_.SpelledBy(letters, LetterCount(letters)).empty();
}

// A step of count - 1 walks backwards: with five tiles from place 0 it reads 0, 4, 3, 2, 1. Slurs
// count at any length, crude and delicate words from four tiles on. A delicate find cannot settle
// it at once, as a later full turn may still spell a word that is asked for.
bool Vocabulary::Offends(const Words& ring) const {
  const size_t count = ring.size();
  bool delicate = false, word = false;
  for (size_t first = 0; first < count; ++first) {
    for (const size_t step : {size_t{1}, count - 1}) {
      std::string read;
      for (size_t tiles = 0; tiles < count;) {
        read += ring[(first + step * tiles++) % count];
        if (slurs_.Holds(read) || (tiles >= kShortestCrude && crude_.Holds(read))) return true;
        delicate = delicate || (tiles >= kShortestCrude && delicate_.Holds(read));
      }
      word = word || asked().Holds(read);
    }
  }
  return delicate && !word;  // nobody reads HELL where HELLO stands
}

// Whether the tiles that begin at `at` are part of an answer that stands there.
static bool IsMeant(std::string_view line, size_t at, std::string_view read,
                    const Vocabulary::Words& answers) {
  // `i` is where the read part lies within the answer, so the answer would have to begin `i` bytes
  // before `at`. In SHELL, HELL is read at 1 and found at 1, and SHELL does stand at 0. The test
  // `i <= at` keeps the subtraction from going below zero.
  for (const std::string& answer : answers)
    for (size_t i = answer.find(read); i != answer.npos; i = answer.find(read, i + 1))
      if (i <= at && line.substr(at - i).starts_with(answer)) return true;
  return false;
}

bool Vocabulary::LineOffends(std::string_view line, const Words& answers) const {
  const auto isPartOf = [](char byte) { return (byte & 0xC0) == 0x80; };  // of the letter before
  for (size_t at = 0; at < line.size(); ++at) {
    if (isPartOf(line[at])) continue;
    // The run ends at the next blank or at the end of the line; on a blank it is empty and nothing
    // is read.
    const std::string_view run = line.substr(at, line.find(' ', at) - at);
    const bool isFirst = at == 0 || line[at - 1] == ' ';
    for (size_t end = 1, tiles = 1; end <= run.size(); ++end) {
      // Positions are bytes, tiles are letters: a letter of several bytes is read whole or not at
      // all.
      if (end < run.size() && isPartOf(run[end])) continue;
      const std::string_view read = run.substr(0, end);
      // Short ones catch the eye only where they stand alone.
      const bool isSeen = tiles++ >= kShortestCrude || (isFirst && end == run.size());
      if ((slurs_.Holds(read) || (isSeen && (crude_.Holds(read) || delicate_.Holds(read)))) &&
          !IsMeant(line, at, read, answers))
        return true;
    }
  }
  return false;
}

bool Vocabulary::BoardOffends(const Words& rows, const Words& answers) const {
  Words lines = rows;
  for (size_t row = 0; row < rows.size(); ++row) {
    // Columns are appended behind the rows. Rows AB and C give AB, C, AC and "B ": a short row
    // puts blanks into the columns it does not reach, and a column first met further down starts
    // with as many blanks as there are rows above.
    size_t column = rows.size();
    for (const std::string& tile : Letters(rows[row])) {
      if (column == lines.size()) lines.emplace_back(row, ' ');
      lines[column++] += tile;
    }
    while (column < lines.size()) lines[column++] += ' ';
  }
  return std::ranges::any_of(lines,
                             [&](const std::string& line) { return LineOffends(line, answers); });
}

std::vector<int> Vocabulary::DecentOrder(const Words& tiles, std::vector<int> order) const {
  // After the highest order next_permutation goes on with the lowest, so orders below the given
  // one get their turn too. With eight tiles there are more orders than tries, and then the given
  // one may come back although a decent one exists.
  std::vector<int> tried = order;
  for (int i = 0; i < kMostWordTries; ++i) {
    Words ring;
    for (const int tile : tried) ring.push_back(ToUpper(tiles.at(static_cast<size_t>(tile))));
    if (!Offends(ring)) return tried;
    std::next_permutation(tried.begin(), tried.end());
  }
  return order;
}
