/*
 * Tries the orders in which the words can be popped, by a search over sets of popped words. Each
 * state is a list of columns; its rows and columns are read as text and tested for ugly words and
 * for words that stand on foreign balloons, and each word that reads is popped to reach the next
 * state.
 */
#include "minigames/balloons/FairBlock.h"

#include "words/levels/Lists.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>
#include <set>

namespace KVQ::Minigames::WordBalloon {

namespace {

// Rows or columns of balloons. Each has a character of its own, which names its cell.
using Lines = std::vector<std::string>;
constexpr char kGap = ' ';

char NameOf(int cell) {
  // Cell 0 is '!'. The count wraps round to the gap at cell 255, so names are unique up to cell
  // 254.
  return static_cast<char>(kGap + 1 + cell);
}

// Short columns leave gaps, so that a row keeps its places: the columns AB and C give the rows AC
// and B with a gap.
Lines RowsOf(const Lines& columns) {
  Lines rows;
  for (size_t x = 0; x < columns.size(); ++x)
    for (size_t y = 0; y < columns[x].size(); ++y) {
      if (rows.size() <= y) rows.emplace_back(columns.size(), kGap);
      rows[y][x] = columns[x][y];
    }
  return rows;
}

class Popping {
 public:
  explicit Popping(const WordBalloonLevelData& level) : level_(level) {
    for (const WordSolutionData& word : level.gridSolutionData)
      for (std::string& name = balloons_.emplace_back(); const int cell : word.slotSequence)
        name += NameOf(cell);
  }

  // `popped` has a bit for each word that has gone from these columns.
  bool IsFair(const Lines& columns, unsigned popped) {
    // What is left depends on which words went, not on their order, so twelve words make at most
    // 4096 states. A state seen before was fair, or the search would have ended.
    if (!seen_.insert(popped).second) return true;
    Lines lines = RowsOf(columns), read;
    Append(lines, columns);
    for (const std::string& line : lines) {
      read.push_back(Read(line));
      const bool isNew = known_.insert(read.back()).second;
      if (isNew && Vocabulary::Of("en").LineOffends(read.back(), level_.requiredWords))
        return false;
    }
    for (size_t i = 0; i < balloons_.size(); ++i) {
      if (popped >> i & 1) continue;
      const std::string& word = level_.gridSolutionData[i].word;
      bool pops = false;
      for (size_t line = 0; line < lines.size(); ++line)
        for (size_t at = read[line].find(word); at != word.npos;
             at = read[line].find(word, at + 1)) {
          // The text reads as the word but on other balloons, so the word stands there a second
          // time.
          if (lines[line].compare(at, word.size(), balloons_[i]) != 0) return false;
          pops = true;
        }
      if (pops && !IsFair(Without(columns, balloons_[i]), popped | 1u << i)) return false;
    }
    return true;
  }

 private:
  std::string Read(std::string line) const {
    for (char& balloon : line)
      if (balloon != kGap)
        balloon = level_.gridData[static_cast<unsigned char>(balloon - NameOf(0))][0];
    return line;
  }

  static Lines Without(Lines columns, const std::string& balloons) {
    for (std::string& column : columns)
      std::erase_if(column, [&](char balloon) { return balloons.find(balloon) != balloons.npos; });
    // An emptied column closes up, so its neighbours meet and can form new lines.
    std::erase(columns, "");
    return columns;
  }

  const WordBalloonLevelData& level_;
  Lines balloons_;  // of each word
  std::set<unsigned> seen_;
  std::set<std::string> known_;  // lines that have been read
};

}  // namespace

bool IsFair(const WordBalloonLevelData& level) {
  Lines block(level.columnLimit);
  for (int cell = 0; cell < std::ssize(level.gridData); ++cell)
    if (!level.gridData[cell].empty()) block[cell % level.columnLimit] += NameOf(cell);
  return Popping(level).IsFair(block, 0);
}

}  // namespace KVQ::Minigames::WordBalloon
