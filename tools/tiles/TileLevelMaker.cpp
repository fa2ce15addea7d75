/*
 * Builds the levels of a word game, in which neighbouring tiles spell words, as JSON records. The
 * first levels come from fixed letter grids; for the others PlanOf sets the size and the number of
 * answers, ShapeOf picks a layout, and Try lays words, searches the grid for all it spells and
 * chooses the answers, until FromPlan has enough candidates to take the best from. Make then plays
 * the record through and remembers its words. Since lastAsked_ and shapeUses_ carry over, a level
 * depends on those made before it, and levels need to be made in rising order.
 */
#include "tools/tiles/TileLevelMaker.h"

#include "engine/data/Text.h"
#include "games/tiles/level/ZVTSolver.h"
#include "games/tiles/level/ZVTTables.h"

#include <algorithm>
#include <stdexcept>

namespace KVQ::Tilewhirl {

static constexpr size_t kFirstGrids[] = {0, 1, 5};  // BUZZ, WORD, CARD
static constexpr size_t kMostAnswersOfATile = 8;    // as many as it has dots
static constexpr int kCandidates = 12, kPatience = 20000, kPlays = 20;

static std::string Sorted(std::string letters) {
  std::ranges::sort(letters);
  return letters;
}

TileLevelMaker::TileLevelMaker(const Words& common, const Words& unwanted, const Words& later)
    : later_(later.begin(), later.end()) {
  const std::set<std::string> all(common.begin(), common.end());
  for (const std::string& word : all) {
    // An S behind another word is no discovery.
    const bool plural =
        word.ends_with('S') && !word.ends_with("SS") &&
        (word.size() == kShortest || all.contains(word.substr(0, word.size() - 1)) ||
         !(word.ends_with("US") || word.ends_with("IS")));
    // CATS goes, GLASS stays for its double S, and BONUS stays unless BONU is a word too. What
    // goes is missing from both byLength_ and common_, so it is neither laid nor found as an
    // answer.
    if (plural) continue;
    byLength_[word.size()].push_back(word);
    common_.AddWord(word);
  }
  for (const std::string& word : unwanted) {
    unwanted_.AddWord(word);
    // The sorted letters reveal a grid whose tiles, taken together, make up an unwanted word even
    // if no path spells it.
    unwantedLetters_.insert(Sorted(word));
  }
}

// ---- the curve ----

// Grids grow with every wave of ten levels, which builds up to a large one; a small one follows.
// Once the largest have come, that one has half their size, for a rest, and the others go on
// growing until a month is over.
TileLevelMaker::Plan TileLevelMaker::PlanOf(int number) {
  constexpr std::pair<int, int> kTilesFrom[] = {{4, 5},   {5, 6},    {7, 7},   {11, 8},  {16, 9},
                                                {23, 10}, {31, 11},  {41, 12}, {51, 13}, {71, 14},
                                                {91, 15}, {111, 16}, {131, 17}};
  constexpr int kWave[] = {-2, -1, 0, 1, -1, 0, 1, 1, 2, 3};
  constexpr int kLarge = 17, kFirstLarge = 131, kLastLarger = 500;
  constexpr int kDeepWave[] = {-9, -1, 0, 1, -2, 0, 1, 1, 2, 3};
  constexpr int kDeepEnd[] = {-9, 0, 1, 2, -1, 2, 2, 3, 3, 3};
  int tiles = 0;
  for (const auto& [from, count] : kTilesFrom)
    if (number >= from) tiles = count;
  // Level 25 starts from 10 tiles, stands fifth in its wave at -1, and so gets 9 tiles and 8
  // answers.
  const int place = (number - 1) % 10;
  int wave = kWave[place];
  if (tiles == kLarge) {
    constexpr int kWay = kLastLarger - kFirstLarge;
    const int gone = std::min(number, kLastLarger) - kFirstLarge;
    const int ahead = place * kWay / 10;  // each place in its own time, so that no step is seen
    // gone runs from 0 to 369 and stays there after level 500. As ahead is below kWay, the wave
    // starts exactly at kDeepWave and ends at kDeepEnd. In sixth place, level 216 adds (2 * 85 +
    // 184) / 369 = 0 and level 226 adds (2 * 95 + 184) / 369 = 1. No end may lie below its start,
    // or the division would round the other way.
    wave = kDeepWave[place] + ((kDeepEnd[place] - kDeepWave[place]) * gone + ahead) / kWay;
  }
  tiles += number <= 10 ? 0 : number <= 20 ? wave / 2 : wave;
  const int answers = tiles - (number < 12 ? 2 : number < 150 || tiles < 12 ? 1 : 0);
  const bool isPageAndABit = answers > 12 && answers < 16;  // a few would be lost on a second page
  return {.tiles = tiles,
          .answers = !isPageAndABit ? answers
                     : answers < 15 ? 12
                                    : 16,
          .longest = number < 5   ? 4u
                     : number < 8 ? 5u
                     : tiles < 11 ? 6u
                                  : 7u};
}

// Of that size, the one that was seen least.
const Rows<int>& TileLevelMaker::ShapeOf(int tiles) {
  const Rows<int>* chosen = nullptr;
  // Ties go to the earlier layout. Uses are counted by the address of a layout, so the layouts
  // must stay in place.
  for (const Rows<int>& shape : ZVTTables::layouts)
    if (ZVTLevel(shape).lettersCount == tiles &&
        (!chosen || shapeUses_[&shape] < shapeUses_[chosen]))
      chosen = &shape;
  if (!chosen) throw std::runtime_error(Concat("no shape has ", tiles, " tiles"));
  ++shapeUses_[chosen];
  return *chosen;
}

// A long word is remembered for longer than a short one.
bool TileLevelMaker::IsFresh(const std::string& word, int number) const {
  const auto last = lastAsked_.find(word);
  // A word of four letters asked in level 10 is fresh again from level 31 on.
  const int rest = word.size() == 3 ? 8 : word.size() == 4 ? 20 : word.size() == 5 ? 60 : 300;
  return last == lastAsked_.end() || number - last->second > rest;
}

bool TileLevelMaker::IsEasyEnough(const std::string& word, int number) const {
  return number > 100 || !later_.contains(word);
}

// ---- searching ----

static void Grow(ZVTLevel& level, ZVTNode& node, const HashLetter& before,
                 std::map<std::string, std::vector<TilePath>>& spelled) {
  // Grid and word tree are walked in step, so a path ends as soon as no word goes on with its
  // letter.
  const HashLetter* const letter = before.GetNode(0, {&node.tile->letter, 1});
  if (!letter) return;
  node.isValidWord = letter->isValidWord;
  if (node.isValidWord) spelled[node.GetStringPath()].push_back(node.GetTilesPath());
  node.tile->visited = true;
  const TilePath next = level.GetNeighbors(*node.tile);
  // Room is made beforehand because grandchildren point to their parent here; growing would move
  // the children away from under them.
  node.children.reserve(next.size());
  for (Tile* const tile : next)
    Grow(level, node.children.emplace_back(tile, &node), *letter, spelled);
  node.tile->visited = false;
}

TileLevelMaker::Spelled TileLevelMaker::Search(ZVTLevel& level, const ZVTWords& words) {
  Spelled spelled;
  for (Tile* const tile : level.ValidTiles()) {
    ZVTNode start(tile, nullptr);
    Grow(level, start, words.root, spelled);
  }
  return spelled;
}

// ---- laying words ----

// Over tiles that have the letter, and up to `mostNew` that have none yet: at least one of those.
static bool FindRoom(ZVTLevel& level, std::string_view rest, size_t mostNew, TilePath& way,
                     StableRandom& random) {
  const auto isBlank = [](const Tile* tile) { return tile->letter == Tile::InvalidChar; };
  // Letters are written only by Lay, once the whole word fits, so a new tile in way still counts
  // as blank. Without one, the word would add nothing to the grid.
  const auto blanks = static_cast<size_t>(std::ranges::count_if(way, isBlank));
  if (rest.empty()) return blanks > 0;
  TilePath next = way.empty() ? level.ValidTiles() : level.GetNeighbors(*way.back());
  std::erase_if(next, [&](const Tile* tile) {
    return tile->letter != rest[0] && !(isBlank(tile) && blanks < mostNew);
  });
  random.Shuffle(next);
  for (Tile* const tile : next) {
    way.push_back(tile);
    tile->visited = true;
    const bool fits = FindRoom(level, rest.substr(1), mostNew, way, random);
    tile->visited = false;
    if (fits) return true;
    way.pop_back();
  }
  return false;
}

bool TileLevelMaker::Lay(ZVTLevel& level, const std::string& word, size_t mostNew) {
  TilePath way;
  if (!FindRoom(level, word, mostNew, way, random_)) return false;
  for (size_t i = 0; i < way.size(); ++i) way[i]->letter = word[i];
  level.AddWord(word, way);
  return true;
}

// The longest word first; each further one shares tiles with those before it.
bool TileLevelMaker::Fill(ZVTLevel& level, const Plan& plan, int number) {
  const std::string& first = random_.Pick(byLength_[plan.longest]);
  if (!IsEasyEnough(first, number) || !IsFresh(first, number)) return false;
  if (!Lay(level, first, first.size())) return false;
  // A failed try costs nothing but its turn, as Lay leaves the grid alone when it finds no room. A
  // word of 4 letters may bring 2 new tiles, longer ones 3, so at least two are shared.
  for (int tries = 0; tries < 300 && !level.IsValidLevel(); ++tries) {
    const int shortest = number > 10 ? 5 : 4;
    const auto length =
        static_cast<size_t>(random_.FromTo(shortest, std::min(static_cast<int>(plan.longest), 6)));
    const std::string& word = random_.Pick(byLength_[length]);
    if (IsEasyEnough(word, number) && IsFresh(word, number) && !level.words.contains(word))
      Lay(level, word, std::min<size_t>(length - 2, 3));
  }
  return level.IsValidLevel();
}

// ---- choosing ----

static bool HasRoomFor(const std::vector<TilePath>& paths) {
  return std::ranges::all_of(paths, [](const TilePath& path) {
    return std::ranges::all_of(
        path, [](const Tile* tile) { return tile->words.size() < kMostAnswersOfATile; });
  });
}

std::optional<TileLevelMaker::Candidate> TileLevelMaker::Try(const Rows<int>& shape,
                                                             const Plan& plan, int number) {
  ZVTLevel level(shape);
  if (!Fill(level, plan, number)) return {};
  std::string letters;
  for (const Tile* const tile : level.ValidTiles()) letters += tile->letter;
  if (unwantedLetters_.contains(Sorted(letters)) || !Search(level, unwanted_).empty()) return {};

  // The words that were laid, then the others: fresh before stale, and long before short.
  Spelled spelled = Search(level, common_);
  // Taken before the level is cleared below. Every laid word is in common_ as well, because the
  // constructor fills both, so spelled knows its paths.
  Words wanted = level.SortedWords();
  std::multimap<int, std::string> others;
  for (const auto& [word, paths] : spelled) {
    if (level.words.contains(word) || word.size() > plan.longest) continue;
    if (!IsEasyEnough(word, number)) continue;
    // A lower rank comes first. A draw of 5 puts six letters at -55, before five letters with a
    // draw of 0 at -50; a draw of 20 puts them at -40, behind. The 100 for stale words outweighs
    // all that.
    const int rank = random_.Below(30) - 10 * static_cast<int>(word.size());
    others.emplace(IsFresh(word, number) ? rank : rank + 100, word);
  }
  for (const auto& [rank, word] : others) wanted.push_back(word);

  // The laid words go and only chosen ones come back, each with all its paths and not just the one
  // it was laid on.
  level.ClearLevelGen();
  int flaws = 0;
  for (const std::string& word : wanted) {
    if (level.wordsCount() == plan.answers || !HasRoomFor(spelled[word])) {
      ++flaws;  // the player will find it and wonder that it has no line
      continue;
    }
    for (const TilePath& path : spelled[word]) level.AddWord(word, path);
    // One word left over and one stale word of four letters make 1 + 6 + 3 = 10; FromPlan takes
    // the candidate with the fewest.
    flaws += IsFresh(word, number) ? 0 : 6;
    // The free letters of the others nearly fill a short one, and leave nothing to find.
    flaws += word.size() == 3 ? 8 : word.size() == 4 ? 3 : 0;
  }
  if (level.wordsCount() < plan.answers || !level.IsValidLevel()) return {};
  return Candidate{level.Serialize(), flaws};
}

Json TileLevelMaker::FromPlan(const Plan& plan, int number) {
  // One shape serves all the tries, so a level counts as a single use of it.
  const Rows<int>& shape = ShapeOf(plan.tiles);
  std::optional<Candidate> best;
  for (int tries = 0, found = 0; tries < kPatience && found < kCandidates; ++tries) {
    const std::optional<Candidate> candidate = Try(shape, plan, number);
    if (!candidate) continue;
    ++found;
    if (!best || candidate->flaws < best->flaws) best = candidate;
  }
  if (!best) throw std::runtime_error(Concat("no grid was found for level ", number));
  return best->record;
}

Json TileLevelMaker::FromLetters(const Rows<char>& letters) const {
  ZVTLevel level(letters);
  for (const auto& [word, paths] : Search(level, common_))
    for (const TilePath& path : paths) level.AddWord(word, path);
  if (!level.IsValidLevel()) throw std::runtime_error("a first grid has a tile without a word");
  return level.Serialize();
}

Json TileLevelMaker::Make(int number) {
  Json record = number <= std::ssize(kFirstGrids)
                    ? FromLetters(ZVTTables::ftux[kFirstGrids[number - 1]])
                    : FromPlan(PlanOf(number), number);
  for (int play = 0; play < kPlays; ++play)
    if (!PlaysThrough(record, random_))
      throw std::runtime_error(Concat("level ", number, " has a dead end"));
  // Only once all plays have gone through. IsFresh takes the difference from this number, so a
  // level made out of order would find the words of later levels stale.
  for (const auto& [word, paths] : record["words"].Members()) lastAsked_[word] = number;
  // Both count from 0: level 25 gets c 2 and lvl 24.
  return record.Set("c", (number - 1) / 10).Set("lvl", number - 1);
}

}  // namespace KVQ::Tilewhirl
