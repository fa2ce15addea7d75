// Writes the five files of Word Fill. A tiling is a random walk over the whole board, cut into
// words; each piece is then named as a turned or mirrored shape of the shape file.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

#include <algorithm>
#include <map>
#include <set>

using namespace KVQ::Minigames;

using Cell = std::pair<int, int>;  // row, column: they sort as they are read
using Cells = std::set<Cell>;
using Walk = std::vector<Cell>;

static constexpr int kLevels = 600;
// Two limits for the tables below: a piece of more than eight cells would be a word that
// Categories never lists, and a combination is given at most twelve different tilings.
static constexpr size_t kLongestWord = 8, kTilings = 12;
static constexpr std::string_view kShapeNames =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
// The numbers of a combination must add up to width times height, as 3+4+5 does for the 12 cells
// of 3 by 4, because Directive cuts a walk over the whole board by them.
static constexpr struct {
  int width, height;
  std::string_view combinations;
} kBoards[] = {{3, 2, "3+3"},
               {3, 3, "4+5 3+6"},
               {3, 4, "4+4+4 3+4+5 5+7 6+6 4+8"},
               {4, 4, "5+5+6 3+4+4+5 4+5+7 3+6+7 4+6+6 3+5+8"},
               {4, 5, "5+5+5+5 4+5+5+6 3+4+6+7 4+4+5+7 3+4+4+4+5 3+4+5+8"}};

// ---- shapes ----

static Cells AtOrigin(const Cells& cells) {
  // The cells sort by row first, so the first one has the top row; the leftmost column may be in a
  // later row and has to be searched for. The set must not be empty.
  const int top = cells.begin()->first, left = std::ranges::min(cells, {}, &Cell::second).second;
  Cells moved;
  for (const auto& [row, column] : cells) moved.emplace(row - top, column - left);
  return moved;
}

// Letters are applied from left to right: "h" mirrors left and right, "r" is a quarter turn
// clockwise. So "hr" mirrors first and then turns.
static Cells Transformed(Cells cells, std::string_view letters) {
  for (const char letter : letters) {
    Cells next;
    for (const auto& [row, column] : cells)
      next.insert(letter == 'h' ? Cell{row, -column} : Cell{column, -row});
    // A turn or a mirror leaves columns at or below zero. Moving the cells back to the origin lets
    // two shapes be compared as plain sets.
    cells = AtOrigin(next);
  }
  return cells;
}

// Adds every way to go on from `walk` over all the cells.
static void AddWalks(const Cells& cells, Walk& walk, std::vector<Walk>& walks) {
  // Only one way round: the game itself reads half of its words backwards.
  if (walk.size() == cells.size() && walk.front() < walk.back()) walks.push_back(walk);
  // A depth-first search: a walk may start on any cell, then goes to an unused neighbour above,
  // below, left or right.
  for (const Cell& cell : cells) {
    const bool next =
        walk.empty() ||
        std::abs(cell.first - walk.back().first) + std::abs(cell.second - walk.back().second) == 1;
    if (!next || std::ranges::count(walk, cell) > 0) continue;
    walk.push_back(cell);
    AddWalks(cells, walk, walks);
    // Takes the cell back, so that the next neighbour is tried from the same walk.
    walk.pop_back();
  }
}

static std::vector<Walk> WalksOver(const Cells& cells) {
  std::vector<Walk> walks;
  Walk walk;
  AddWalks(cells, walk, walks);
  return walks;
}

// Gives pieces their names and remembers the shapes behind them. The first piece of a new shape
// sets the upright form; later ones are told as a turn or mirror of it.
class Shapes {
 public:
  // Empty when the names for that length have run out.
  std::string TokenOf(const Cells& piece) {
    std::vector<Cells>& known = byLength_[piece.size()];
    const Cells wanted = AtOrigin(piece);
    // If the lying line of three cells came first it is "3a", and a standing one then matches
    // after one turn and becomes "3ar". A symmetric shape fits several ways; the first in the list
    // wins.
    for (size_t i = 0; i < known.size(); ++i)
      for (const char* letters : {"", "r", "rr", "rrr", "h", "hr", "hrr", "hrrr"})
        if (Transformed(known[i], letters) == wanted)
          return Concat(piece.size(), kShapeNames[i], letters);
    if (known.size() == kShapeNames.size()) return "";
    known.push_back(wanted);
    // Ends after one more round: the shape just added matches without a letter.
    return TokenOf(piece);
  }

  Json File() const {
    Json file;
    for (const auto& [length, known] : byLength_)
      for (size_t i = 0; i < known.size(); ++i)
        file.Add(Concat(length, kShapeNames[i], Variants(known[i])));
    return file;
  }

 private:
  // Needs a shape at the origin, since width and height are read from its last column and row. The
  // corner (0,0), (1,0), (1,1) gives "|1-.23".
  static std::string Variants(const Cells& shape) {
    const int width = std::ranges::max(shape, {}, &Cell::second).second + 1;
    std::string variants;
    for (const Walk& walk : WalksOver(shape)) {
      std::vector<std::string> rows(shape.rbegin()->first + 1, std::string(width, '-'));
      // One digit tells the place in the walk, which holds up to nine cells.
      for (size_t i = 0; i < walk.size(); ++i) rows[walk[i].first][walk[i].second] = char('1' + i);
      variants += "|" + Join(rows, ".");
    }
    return variants;
  }

  // The place in the list picks the letter of the name, so shapes may be appended but not sorted
  // or removed once a token is given out.
  std::map<size_t, std::vector<Cells>> byLength_;
};

// ---- tilings ----

// The pieces in the order of their first cells, as the game places them; empty when one has no
// name.
static std::string Directive(const Walk& walk, const std::vector<std::string>& lengths,
                             Shapes& shapes) {
  // Sets of cells sort by their smallest cell, and no two pieces share one, so the set itself
  // brings the pieces into reading order.
  std::set<Cells> pieces;
  auto from = walk.begin();
  for (const std::string& length : lengths) {
    pieces.emplace(from, from + std::stoi(length));
    from += std::stoi(length);
  }
  std::vector<std::string> tokens;
  for (const Cells& piece : pieces)
    if (tokens.emplace_back(shapes.TokenOf(piece)).empty()) return "";
  return Join(tokens, ",");
}

static Json Configurations(Shapes& shapes) {
  // The fixed seed gives the same tilings on each run; another order of boards or combinations
  // would change them.
  StableRandom random(1);
  Json file;
  for (const auto& [width, height, combinations] : kBoards) {
    Cells board;
    for (int i = 0; i < width * height; ++i) board.emplace(i / width, i % width);
    const std::vector<Walk> walks = WalksOver(board);
    Json texts;
    for (const std::string& combination : Split(combinations, " ")) {
      std::vector<std::string> lengths = Split(combination, "+");
      std::set<std::string> directives;
      // The attempts are bounded because a small board may not have twelve different tilings.
      for (int attempt = 0; attempt < 200 && directives.size() < kTilings; ++attempt) {
        random.Shuffle(lengths);
        directives.insert(Directive(random.Pick(walks), lengths, shapes));
        // A tiling without a name must not count as one of the twelve.
        directives.erase("");
      }
      texts.Add(combination + "|" + Join(directives, "|"));
    }
    file.Set(ToText(width * height), texts);
  }
  return file;
}

// ---- levels and words ----

// Boards grow in waves of five levels, and the seconds for a cell shrink from five to three.
static std::string Levels() {
  constexpr int kSizes[] = {6, 9, 12, 16, 20}, kLargerFrom[] = {3, 8, 25, 75};
  constexpr int kWave[] = {-1, 0, 0, -1, 1};
  std::vector<std::string> pairs;
  for (int level = 0; level < kLevels; ++level) {
    // Counts the thresholds already reached: level 2 is in stage 0, level 3 in stage 1, level 75
    // in stage 4.
    const int stage = int(std::ranges::upper_bound(kLargerFrom, level) - kLargerFrom);
    // The wave starts at stage 2: level 8 steps back to 9 cells, level 9 goes ahead to 16. The
    // clamp holds the last stage at 20.
    const int size = kSizes[std::clamp(stage + (stage > 1 ? kWave[level % 5] : 0), 0, 4)];
    // Multiplies before it divides, so less than a second is lost. Level 0 gives "30.0,6", level
    // 599 gives "60.0,20".
    pairs.push_back(Concat(size * (5 * kLevels - 2 * level) / kLevels, ".0,", size));
  }
  return "[" + Join(pairs, ",") + "]";
}

static Json Categories(const std::string& table) {
  Json file;
  for (const Theme& theme : ReadThemes(table)) {
    Json row;
    row.Add(theme.name);
    // A length without words still takes its place in the row, since the place tells the length.
    for (size_t length = 3; length <= kLongestWord; ++length) {
      std::vector<std::string> words = theme.words;
      std::erase_if(words, [length](const std::string& word) { return word.size() != length; });
      row.Add(Join(words, "-"));
    }
    file.Add(row);
  }
  return file;
}

static Json ExtraWords(const std::string& lists) {
  Json file;
  for (const char* list : {"/asked.txt", "/accepted.txt"})
    for (const std::string& word : Split(Files::Read(lists + list).value_or(""), "\n"))
      if (word.size() >= 3 && word.size() <= kLongestWord) file.Add(ToLower(word));
  return file;
}

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  // Without a slash rfind gives npos, and npos + 1 is 0, so the folder is empty and the files go
  // to the working folder.
  const std::string levels = argv[3], folder = levels.substr(0, levels.rfind('/') + 1);
  // An empty result counts as a failure, so a missing theme table stops the chain below instead of
  // leaving an empty file.
  const auto write = [&](const char* name, const Json& file) {
    return !file.empty() && Files::Write(folder + name, file.Write());
  };
  Shapes shapes;
  // The order matters: Configurations fills `shapes`, and File then writes what was named. The
  // first failure skips the rest.
  const bool written =
      Files::MakeFolder(folder) &&
      write("word_fill_categories.json", Categories(Files::Read(argv[1]).value_or(""))) &&
      write("word_fill_words.json", ExtraWords(argv[2])) &&
      write("word_fill_configurations.json", Configurations(shapes)) &&
      write("shape_def.json", shapes.File()) && Files::Write(levels, Levels());
  return written ? 0 : 1;
}
