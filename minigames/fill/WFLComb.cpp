/*
 * Turns text rows into categories, shapes and combinations, and builds a random board from them. A
 * combination is first checked against a category with CanSupport, then CreateLevel picks one of
 * its directives, draws a word for each token, has the shape definition spell it and adds the
 * result to the board. Finally the whole board is mirrored or turned. The parsers trust the layout
 * of their text, and a missing field or an unknown shape id ends in an exception from at().
 */
#include "minigames/fill/WFLComb.h"

#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"

namespace KVQ::Minigames::WordFill {

// Column k holds the words of length k + 2, so "CAT-DOG" in column 1 is filed under 3 and "PONY"
// in column 2 under 4. The length comes from the column and is not measured.
WFCategory::WFCategory(const Json& row) : name(row[size_t{0}].Text()) {
  for (size_t k = 1; k < row.size(); ++k)
    words[int(k) + 2] = Split(row[k].Text(), "-", EmptyParts::Drop);
}

// ---- shapes ----

WFLShapeDef::WFLShapeDef(std::string_view text) {
  // For "4a|12.43|14.23" the size is 4, the first variant gives 2 by 2, and grid becomes
  // "12431423". All variants must share the first one's width and height, since GenerateShape cuts
  // grid into equal pieces.
  const std::vector<std::string> fields = Split(text, "|");
  const std::vector<std::string> rows = Split(fields.at(1), ".");
  id = fields[0];
  size = id[0] - '0';
  width = int(rows[0].size());
  height = int(rows.size());
  for (size_t i = 1; i < fields.size(); ++i) grid += Replace(fields[i], ".", "");
}

// With PONY on "1243" the result is "POYN", or "YNPO" when the word is laid backwards, where digit
// d takes letter size - d instead of d - 1.
WFLShape WFLShapeDef::GenerateShape(const std::string& word) const {
  const bool backwards = RandomSet::singleInRange(0, 1) == 1;
  const int cells = width * height;
  WFLShape shape(width, height);
  shape.grid =
      grid.substr(cells * RandomSet::singleInRange(0, int(grid.size()) / cells - 1), cells);
  for (char& cell : shape.grid)
    if (cell != WFLShape::kNoCell) cell = word.at(backwards ? size - (cell - '0') : cell - '1');
  return shape;
}

// ---- combinations ----

WFLComb::WFLComb(std::string_view text) {
  // "3+3|3a,3arr|3b,3b" gives two words of length 3, a size of 6 and two directives. Lengths above
  // 10 throw, as the count array ends there.
  const std::vector<std::string> fields = Split(text, "|");
  for (const std::string& piece : Split(fields.at(0), "+")) {
    const int length = Json(piece).Int();
    ++wordLengthCounts.at(length);
    size += length;
  }
  buildDirectives.assign(fields.begin() + 1, fields.end());
}

// Counts list entries, so a word listed twice counts twice here. CreateLevel removes all copies of
// a drawn word and can therefore still run out.
bool WFLComb::CanSupport(const WFCategory& category) const {
  for (int length = 0; length < std::ssize(wordLengthCounts); ++length) {
    const auto list = category.words.find(length);
    if (wordLengthCounts[length] > (list == category.words.end() ? 0 : std::ssize(list->second)))
      return false;
  }
  return true;
}

// HFlip, VFlip and Rot are virtual, so passing a whole level here moves its answer paths along
// with its letters.
static void Transform(WFLShape& shape, std::string_view letters) {
  for (const char letter : letters) {
    if (letter == 'h') shape.HFlip();
    if (letter == 'v') shape.VFlip();
    if (letter == 'r') shape.Rot();
  }
}

std::optional<WordFillLevel> WFLComb::CreateLevel(
    const WFCategory& category, const std::map<std::string, WFLShapeDef>& shapeDefs) const {
  WordFillLevel level(size);
  auto unused = category.words;
  // In the token "3arr" the first digit is the word length, "3a" the shape id and "rr" two quarter
  // turns. Tokens must keep their order, because each shape goes onto the first cell that is still
  // blank.
  for (const std::string& token : Split(Random().Pick(buildDirectives), ",")) {
    std::vector<std::string>& words = unused[token[0] - '0'];
    if (words.empty()) return {};
    const std::string word = Random().Pick(words);
    std::erase(words, word);
    WFLShape shape = shapeDefs.at(token.substr(0, 2)).GenerateShape(word);
    Transform(shape, token.substr(2));
    level.AddShape(shape);
    level.answers.push_back(word);
  }
  constexpr std::string_view kMirrors[] = {"", "h", "v"};
  Transform(level, kMirrors[RandomSet::singleInRange(0, 2)]);
  // Only a square board gets quarter turns. Others get "hv", a half turn, which leaves the number
  // of columns and rows as it was.
  if (level.width == level.height)
    Transform(level, std::string(RandomSet::singleInRange(0, 3), 'r'));
  else if (RandomSet::singleInRange(0, 1) == 1)
    Transform(level, "hv");
  return level;
}

}  // namespace KVQ::Minigames::WordFill
