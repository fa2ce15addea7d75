/*
 * Holds a level's columns and carries out what happens to them between design and play: reading
 * and writing as Json, dealing letters, refilling emptied columns and drawing new layouts.
 * CreateRandom draws heights, covers and pets but no letters, so InitializeLetterData has to
 * follow; Refilled later builds a separate record from the columns left and the design. Dealing
 * and refilling share one scheme: draw a full set of letters, ask the WordBook whether the usable
 * ones form a word, and otherwise draw the set again, up to a fixed number of attempts.
 */
#include "games/rescue/levels/PWQLevelData.h"

#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelKeys.h"

#include <algorithm>
#include <numeric>

namespace Pawlexa {

// ---- the record ----

PWQLevelData::PWQLevelData(const Json& map, const LevelBounds& bounds) {
  level = map[LevelKeys::LEVEL_ID_KEY].Int();
  petsExtra = map[LevelKeys::PETS_SPARE_KEY].Int();
  totalInitialPets = map[LevelKeys::TOTAL_INITIAL_PETS].Int();
  for (const Json& column : map[LevelKeys::COL_KEY])
    colData.push_back(std::make_shared<ColData>(int(colData.size()), column));
  if (totalInitialPets < 1)
    totalInitialPets = int(std::ranges::count(colData, true, &ColData::initialPet));
  crateChance = float(map[LevelKeys::CRATE_CHANCE_KEY].Double(bounds.tileChanceCrate));
  spiderWebChance = float(map[LevelKeys::SPIDER_CHANCE_KEY].Double(bounds.tileChanceSpiderweb));
  balloonChance = float(map[LevelKeys::BALLOON_CHANCE_KEY].Double(bounds.tileChanceBalloon));
  butterflyAmount = map[LevelKeys::BUTTERFLY_AMOUNT].Int();
}

// Goes through Json so that the copy gets column objects of its own instead of sharing the
// pointers. The empty bounds are no loss, since the dictionary holds the chances. A new field is
// saved and copied only when both the dictionary and the constructor handle it.
PWQLevelData::PWQLevelData(const PWQLevelData& other)
    : PWQLevelData(other.ToSerializableDictionary(), {}) {}

Json PWQLevelData::ToSerializableDictionary() const {
  Json columns = Json::EmptyArray();
  for (const auto& column : colData) columns.Add(column->ToSerializableDictionary());
  Json map;
  map.Set(LevelKeys::LEVEL_ID_KEY, level)
      .Set(LevelKeys::PETS_SPARE_KEY, petsExtra)
      .Set(LevelKeys::TOTAL_INITIAL_PETS, totalInitialPets)
      .Set(LevelKeys::COL_KEY, columns)
      .Set(LevelKeys::CRATE_CHANCE_KEY, crateChance)
      .Set(LevelKeys::SPIDER_CHANCE_KEY, spiderWebChance)
      .Set(LevelKeys::BALLOON_CHANCE_KEY, balloonChance)
      .Set(LevelKeys::BUTTERFLY_AMOUNT, butterflyAmount);
  return map;
}

std::string PWQLevelData::ToJSON() const {
  return ToSerializableDictionary().Write();
}

void PWQLevelData::AddColumn(std::shared_ptr<ColData> column) {
  const int place = std::clamp(column->Id, 0, int(colData.size()));
  colData.insert(colData.begin() + place, std::move(column));
}

void PWQLevelData::RenumberColumns() {
  int id = 0;
  for (const auto& column : colData) column->Id = id++;
}

int PWQLevelData::TallestColumn() const {
  int tallest = 0;
  for (const auto& column : colData) tallest = std::max(tallest, column->maxHeight);
  return tallest;
}

std::map<char, int> PWQLevelData::GetAllLettersCounter() const {
  std::map<char, int> counter;
  for (const auto& column : colData)
    for (const char letter : column->letterData) ++counter[letter];
  return counter;
}

LetterCounts PWQLevelData::CharCount(bool includeSpiderWebTiles) const {
  std::string letters;
  for (const auto& column : colData)
    for (int row = 0; row < std::ssize(column->letterData); ++row)
      if (includeSpiderWebTiles ? !column->IsTileCrate(row) : column->IsTileUsable(row))
        letters += column->letterData[row];
  return CountLetters(letters);
}

std::vector<TilePlace> PWQLevelData::Neighbours(const std::vector<TilePlace>& tiles) const {
  std::vector<TilePlace> found;
  for (const auto [column, row] : tiles) {
    for (const TilePlace next : {TilePlace{column - 1, row}, TilePlace{column + 1, row},
                                 TilePlace{column, row + 1}, TilePlace{column, row - 1}}) {
      // The column has to be checked before it serves as an index in the row check. Tiles of the
      // input that touch each other are found too: {0,0} and {0,1} each come up as the other's
      // neighbour.
      if (next.column < 0 || next.column >= std::ssize(colData)) continue;
      if (next.row < 0 || next.row >= std::ssize(colData[next.column]->letterData)) continue;
      if (std::ranges::find(found, next) == found.end()) found.push_back(next);
    }
  }
  return found;
}

// ---- letters ----

static constexpr int kMostDraws = 101;

// Draws again while the tally has the letter three times; a board too large for that gets a fourth.
static char Spread(char letter, std::map<char, int>& tally, bool easy, const LetterCounts& counts) {
  for (int redraws = 0; redraws < 200 && tally[letter] >= 3; ++redraws)
    letter = LetterGetter::Draw(easy, counts);
  ++tally[letter];
  return letter;
}

void PWQLevelData::InitializeLetterData(bool useEasyLetters, const WordBook& words) {
  std::vector<TilePlace> open;
  for (int id = 0; id < std::ssize(colData); ++id) {
    ColData& column = *colData[id];
    column.letterData = column.Design();
    for (int row = 0; row < std::ssize(column.letterData); ++row)
      if (!IsBoardLetter(column.letterData[row]) && !column.IsTileCrate(row))
        open.push_back({id, row});
  }
  if (open.empty()) return;

  for (int attempt = 0; attempt < kMostDraws; ++attempt) {
    // `drawn` takes in letters under webs and is handed to the next draws; `usable` leaves them
    // out, as a word must be there before any web is cleared. After 101 attempts the last deal
    // stays.
    LetterCounts drawn{}, usable{};
    std::map<char, int> tally;
    for (const auto [id, row] : open) {
      const char letter =
          Spread(LetterGetter::Draw(useEasyLetters, drawn), tally, useEasyLetters, drawn);
      colData[id]->ModifyTileLetter(row, letter);
      ++drawn[letter - 'a'];
      if (!colData[id]->IsTileSpiderweb(row)) ++usable[letter - 'a'];
    }
    if (words.TryFormWord(usable)) return;
  }
}

void PWQLevelData::AddExtraLetters(std::string& list, int needed, const LetterCounts& counts,
                                   int pets, bool useEasyLetters) const {
  std::map<char, int> tally = GetAllLettersCounter();
  for (; needed > 0; --needed) {
    // The share is taken anew for each letter, with those just added. With 7 vowels among 30
    // letters and 4 pets it is 7 / 34, about 0.21, so a vowel is drawn; two vowels later it is 9 /
    // 36 = 0.25, and the normal draw takes over.
    const auto vowel = useEasyLetters ? LetterGetter::getEasyVowel : LetterGetter::getVowel;
    const char drawn = GivePercentageOfCurrentVowels(list, pets) < 0.25f
                           ? vowel()
                           : LetterGetter::Draw(useEasyLetters, counts);
    list += Spread(drawn, tally, useEasyLetters, counts);
  }
  Random().Shuffle(list);
}

float PWQLevelData::GivePercentageOfCurrentVowels(std::string_view pending, int pets) const {
  std::string all(pending);
  for (const auto& column : colData) all += column->letterData;
  const auto vowels = std::ranges::count_if(all, LetterGetter::IsVowel);
  const auto total = std::ssize(all) + pets;
  // An empty board without pets has 0 of 0 and gives 1, which avoids the division and asks for no
  // extra vowel.
  return vowels < total ? float(vowels) / float(total) : 1;
}

PWQLevelData PWQLevelData::Refilled(const PWQLevelData& design, int pets, bool useEasyLetters,
                                    const WordBook& words) const {
  PWQLevelData filled;
  std::vector<ColData*> empty;
  int needed = 0;
  for (const auto& column : colData) {
    ColData& copy = *filled.colData.emplace_back(std::make_shared<ColData>(*column));
    if (!copy.letterData.empty()) continue;
    // This takes over the design's height and pet too, so both have to be set again afterwards. A
    // column whose id lies beyond the design keeps its own covers.
    if (copy.Id < std::ssize(design.colData)) copy = *design.colData[copy.Id];
    copy.maxHeight = column->maxHeight;
    copy.SetPet(false);
    empty.push_back(&copy);
    needed += copy.maxHeight;
  }
  for (int attempt = 0; attempt < kMostDraws; ++attempt) {
    std::string letters;
    // Letters are worked out from this record, not from `filled`, so those of a rejected attempt
    // do not count in the tally or the vowel share.
    AddExtraLetters(letters, needed, CharCount(true), pets, useEasyLetters);
    for (ColData* const column : empty) {
      column->letterData = letters.substr(0, column->maxHeight);
      letters.erase(0, column->maxHeight);
    }
    if (words.TryFormWord(filled.CharCount(false))) break;
  }
  return filled;
}

// ---- generated levels ----

std::vector<int> PWQLevelData::GetColumnHeights(int colQty, bool forcedSymmetry,
                                                const LevelBounds& bounds) {
  const auto anyHeight = [&] {
    return Random().FromTo(bounds.columnHeightMin, bounds.columnHeightMax);
  };
  std::vector<int> heights(colQty);
  if (!forcedSymmetry) {
    std::ranges::generate(heights, anyHeight);
    return heights;
  }
  const bool valley = Random().FloatFromTo(1, 100) <= 50;
  const int half = (colQty + 1) / 2;
  // The peak is high enough for the lowest column to keep columnHeightMin. With 5 columns, half is
  // 3; a minimum of 3 and a draw of 4 give a peak of 5, hence 5 4 3 4 5 as a valley or 3 4 5 4 3
  // as a hill.
  const int peak = std::max(anyHeight(), bounds.columnHeightMin + half - 1);
  for (int i = 0; i < colQty; ++i) {
    const int fromMiddle = std::abs(2 * i - (colQty - 1)) / 2;
    heights[i] = valley ? peak - half + 1 + fromMiddle : peak - fromMiddle;
  }
  return heights;
}

static void CoverTiles(ColData& column, const LevelBounds& bounds) {
  const auto weight = [](float percent) { return int(percent * 100); };
  const int plain = weight(bounds.tileChanceNormal), crate = weight(bounds.tileChanceCrate);
  for (int row = 0; row < column.maxHeight; ++row) {
    const int balloon = row == column.maxHeight - 1 ? 0 : weight(bounds.tileChanceBalloon);
    // One roll decides between plain, crate and balloon, so they exclude each other. Chances of
    // 80, 15 and 5 become 8000, 1500 and 500: 7999 is plain, 8000 a crate, 9500 a balloon. In the
    // top row the balloon weight is 0. The web has its own roll and may lie on any of them.
    const int roll = Random().Below(plain + crate + balloon);
    column.SetTileCrate(row, roll >= plain && roll < plain + crate);
    column.SetTileBalloon(row, roll >= plain + crate);
    column.SetTileSpiderweb(row, Random().Below(10000) < weight(bounds.tileChanceSpiderweb));
  }
}

static PWQLevelData DrawLayout(const LevelBounds& bounds) {
  PWQLevelData made;
  const int columns = Random().FromTo(bounds.levelColumnCountMin, bounds.levelColumnCountMax);
  made.totalInitialPets = Random().FromTo(bounds.petsInPlayMin, bounds.petsInPlayMax);
  made.petsExtra = Random().FromTo(bounds.additionalPetsMin, bounds.additionalPetsMax);
  made.crateChance = bounds.tileChanceCrate;
  made.spiderWebChance = bounds.tileChanceSpiderweb;
  made.balloonChance = bounds.tileChanceBalloon;
  const bool symmetric = Random().FloatFromTo(1, 100) <= bounds.forcedSymmetryPercentage;
  const std::vector<int> heights = PWQLevelData::GetColumnHeights(columns, symmetric, bounds);

  std::vector<int> turnForPet(columns);
  std::iota(turnForPet.begin(), turnForPet.end(), 0);
  Random().Shuffle(turnForPet);
  for (int id = 0; id < columns; ++id) {
    ColData column(id, Json().Set(LevelKeys::MAX_COL_HEIGHT, heights[id]));
    // The mirror column is already there, as ids go upwards; a middle column has no partner and is
    // covered by itself. The copy brings the partner's id and pet along, so both are set below.
    if (const int mirror = columns - 1 - id; symmetric && mirror < id)
      column = *made.colData[mirror];
    else
      CoverTiles(column, bounds);
    column.Id = id;
    // Columns whose shuffled number is below the total get a pet, so exactly that many do, or all
    // if there are fewer: 4 1 0 3 2 with 3 pets fills columns 1, 2 and 4.
    column.SetPet(turnForPet[id] < made.totalInitialPets);
    made.AddColumn(std::make_shared<ColData>(column));
  }
  return made;
}

static int UsableTiles(const PWQLevelData& level) {
  int usable = 0;
  for (const auto& column : level.colData)
    for (int row = 0; row < column->maxHeight; ++row) usable += column->IsTileUsable(row);
  return usable;
}

PWQLevelData PWQLevelData::CreateRandom(int levelId, const LevelBounds& bounds) {
  PWQLevelData made = DrawLayout(bounds);
  // Bounds that cannot be met must not hang the game.
  for (int tries = 1; tries < 1000 && UsableTiles(made) < bounds.minimumUsableTiles; ++tries)
    made = DrawLayout(bounds);
  made.level = levelId;
  return made;
}

}  // namespace Pawlexa
