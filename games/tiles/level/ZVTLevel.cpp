/*
 * Builds a level from a layout or from JSON, keeps the bookkeeping between tiles and answers, and
 * writes the level back. The grid is filled first, because the paths in `words` point into it;
 * AddWord then counts each path on its tiles. In play ReleaseTilesOf takes those counts back when
 * an answer is found, and RemoveIfDispensable can let a tile go before its count reaches zero. The
 * answers stay in `words` after release, so the id and the serialized form do not change during
 * play.
 */
#include "games/tiles/level/ZVTLevel.h"

#include "engine/data/Text.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

template <class List, class Item>
static bool Has(const List& list, const Item& item) {
  return std::ranges::find(list, item) != list.end();
}

ZVTLevel::ZVTLevel(const Rows<int>& layout)
    : width(static_cast<int>(layout.at(0).size())), height(static_cast<int>(layout.size())) {
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) AddTile(Tile(x, y, layout[y][x] > 0));
}

ZVTLevel::ZVTLevel(const Rows<char>& layout)
    : width(static_cast<int>(layout.at(0).size())), height(static_cast<int>(layout.size())) {
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) AddTile(Tile(x, y, layout[y][x]));
}

void ZVTLevel::AddTile(const Tile& tile) {
  grid.push_back(tile);
  lettersCount += tile.isValid;
}

// Length decides before the alphabet, so "CAT" comes before "ACTS", though the map in `words` has
// them the other way round.
int ZVTLevel::CompareWords(std::string_view x, std::string_view y) {
  if (x.size() != y.size()) return x.size() < y.size() ? -1 : 1;
  return x.compare(y);
}

std::vector<std::string> ZVTLevel::SortedWords() const {
  std::vector<std::string> sorted;
  for (const auto& [word, paths] : words) sorted.push_back(word);
  std::ranges::sort(sorted, [](const auto& x, const auto& y) { return CompareWords(x, y) < 0; });
  return sorted;
}

// ---- tiles ----

TilePath ZVTLevel::ValidTiles() {
  TilePath valid;
  for (Tile& tile : grid)
    if (tile.isValid) valid.push_back(&tile);
  return valid;
}

// Cuts the three by three block off at the edges, so the corner (0, 0) yields at most four tiles.
// The place itself is among them unless it is marked as visited.
TilePath ZVTLevel::GetNeighbors(int x, int y) {
  TilePath free;
  free.reserve(9);
  for (int row = std::max(y - 1, 0); row <= std::min(y + 1, height - 1); ++row)
    for (int column = std::max(x - 1, 0); column <= std::min(x + 1, width - 1); ++column)
      if (Tile* const tile = GetTile(column, row); tile->isValid && !tile->visited)
        free.push_back(tile);
  return free;
}

// ---- play ----

void ZVTLevel::ReleaseTilesOf(const std::string& answer) {
  for (const TilePath& path : words.at(answer)) {
    for (Tile* const tile : path) {
      // Mirrors AddWord: a tile on two paths of the answer was counted twice and is taken off
      // twice. Release an answer once only, or the tiles it shares with open answers would seem
      // free too early.
      --tile->fwords;
      std::erase(tile->words, answer);
    }
  }
}

// If CAT can go through either of two A tiles, the first A may leave, because C-A-T is still whole
// through the second. C and T are then tried and stay, since no path avoids them, and the second A
// stays because the other path is broken. Nothing is changed until every word of the tile has
// proved to have another way.
bool ZVTLevel::RemoveIfDispensable(Tile& tile, TilePath& removed) {
  if (tile.removedRepeated || tile.words.empty()) return false;
  TilePath onBrokenPaths;
  for (const std::string& word : tile.words) {
    bool hasAnotherWay = false;
    for (const TilePath& path : words.at(word)) {
      if (!Has(path, &tile)) {
        // Looking at removedRepeated is enough: the word is still open, so its paths hold up the
        // count of all their tiles.
        hasAnotherWay |= std::ranges::none_of(path, &Tile::removedRepeated);
        continue;
      }
      for (Tile* const other : path)
        if (other != &tile && !Has(onBrokenPaths, other)) onBrokenPaths.push_back(other);
    }
    if (!hasAnotherWay) return false;
  }
  // The mark must be set before the recursion, which then sees the paths through this tile as
  // broken and cannot come back to it. fwords stays as it is, because ReleaseTilesOf later goes
  // over broken paths too.
  tile.removedRepeated = true;
  removed.push_back(&tile);
  for (Tile* const other : onBrokenPaths) RemoveIfDispensable(*other, removed);
  return true;
}

// The letters are sorted and the answers come in map order, so the id says nothing of places: a
// mirrored level has the same one.
std::string ZVTLevel::GetUniqueId() const {
  std::vector<char> letters;
  for (const Tile& tile : grid)
    if (tile.isValid) letters.push_back(tile.letter);
  std::ranges::sort(letters);
  std::vector<std::string> answers;
  for (const auto& [word, paths] : words) answers.push_back(word);
  return Format("[{0}][{1}]", Join(letters, ","), Join(answers, ","));
}

// ---- building ----

void ZVTLevel::AddWord(const std::string& word, const TilePath& path) {
  words[word].push_back(path);
  for (Tile* const tile : path) {
    ++tile->fwords;
    // The count rises with each path, but the word is listed once however many paths it has here.
    if (!Has(tile->words, word)) tile->words.push_back(word);
  }
}

void ZVTLevel::AddLetters(const std::function<char()>& randomLetter) {
  // While a level is built, HasLeft means that no word uses the tile; before the first AddWord
  // this gives a letter to the whole shape.
  for (Tile& tile : grid)
    if (tile.isValid && tile.HasLeft()) tile.letter = randomLetter();
}

// The letters stay, so words can be laid over the same tiles again.
void ZVTLevel::ClearLevelGen() {
  words.clear();
  for (Tile& tile : grid) {
    tile.fwords = 0;
    tile.visited = tile.removedRepeated = false;
    tile.words.clear();
  }
}

bool ZVTLevel::IsValidLevel() const {
  return std::ranges::none_of(grid,
                              [](const Tile& tile) { return tile.isValid && tile.HasLeft(); });
}

// ---- as text ----

void ZVTLevel::Deserialize(const Json& serialized) {
  chapter = serialized["c"].Int(chapter);
  level = serialized["lvl"].Int(level);
  width = serialized["width"].Int(width);
  height = serialized["height"].Int(height);
  // The old paths point into the old grid, so both go together. The new grid must be complete
  // before the first AddWord, since growing it could move the tiles.
  words.clear();
  grid.clear();
  lettersCount = 0;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      AddTile(Tile(x, y, serialized["grid"][grid.size()].Text().at(0)));

  for (const auto& [word, paths] : serialized["words"].Members()) {
    for (const Json& places : paths) {
      TilePath path;
      // A path such as "0,1|1,1|2,1" becomes three tiles of the second row, in the order of the
      // letters. Malformed numbers throw.
      for (const std::string& place : Split(places.Text(), "|")) {
        const std::vector<std::string> xy = Split(place, ",");
        path.push_back(GetTile(std::stoi(xy.at(0)), std::stoi(xy.at(1))));
      }
      AddWord(word, path);
    }
  }
}

Json ZVTLevel::Serialize() const {
  Json cells = Json::EmptyArray(), answers = Json::EmptyObject();
  // A valid tile without a letter would also be written as the invalid mark and read back as
  // outside the shape, so give out the letters first. Counts and removals are not written: the
  // result is the level unplayed.
  for (const Tile& tile : grid)
    cells.Add(std::string(1, tile.isValid ? tile.letter : Tile::InvalidChar));
  for (const auto& [word, paths] : words) {
    for (const TilePath& path : paths) {
      std::vector<std::string> places;
      for (const Tile* const tile : path) places.push_back(tile->SerializePos());
      answers.Edit(word).Add(Join(places, "|"));
    }
  }
  return Json()
      .Set("c", chapter)
      .Set("lvl", level)
      .Set("width", width)
      .Set("height", height)
      .Set("grid", cells)
      .Set("words", answers);
}

std::string ZVTLevel::GridToString(bool wordsCounter) const {
  std::string text;
  for (const Tile& tile : grid) {
    const std::string counter = tile.isValid ? ToText(tile.fwords) : "_";
    text += Format("|_{0}_", wordsCounter ? counter : ToText(tile.letter));
    if (tile.x == width - 1) text += "|\n";
  }
  return text;
}

}  // namespace KVQ::Tilewhirl
