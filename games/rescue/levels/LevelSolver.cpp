#include "games/rescue/levels/LevelSolver.h"

#include "games/rescue/levels/LetterGetter.h"

#include <algorithm>
#include <utility>

namespace Pawlexa {

using Move = LevelSolver::Move;

namespace {

// A level whose columns may be changed without touching the one that it was made from.
PWQLevelData Scratch(const PWQLevelData& level) {
  PWQLevelData scratch;
  for (const auto& column : level.colData)
    scratch.colData.push_back(std::make_shared<ColData>(*column));
  return scratch;
}

struct Turn {
  int rescued = 0;
  bool escaped = false;
};

// Everything that follows from a word and is not left to chance.
Turn Submit(PWQLevelData& level, Move gone) {
  for (const TilePlace next : level.Neighbours(gone)) {
    ColData& column = *level.colData[next.column];
    if (column.IsTileSpiderweb(next.row))
      column.SetTileSpiderweb(next.row, false);
    else if (column.IsTileCrate(next.row))
      gone.push_back(next);
  }
  std::ranges::sort(gone, std::greater(), &TilePlace::row);
  for (const auto [column, row] : gone) level.colData[column]->RemoveTile(row);

  Turn turn;
  for (const auto& column : level.colData) {
    if (column->letterData.empty()) turn.rescued += std::exchange(column->initialPet, false);
    for (int flying = column->FlyingBalloons(); flying > 0; --flying) {
      turn.escaped |= column->initialPet;
      column->RemoveTile(int(column->letterData.size()) - 1);
    }
  }
  return turn;
}

int PetsOn(const PWQLevelData& level) {
  return int(std::ranges::count(level.colData, true, &ColData::initialPet));
}

bool Refills(const PWQLevelData& level) {
  return std::ranges::any_of(level.colData,
                             [](const auto& column) { return column->letterData.empty(); });
}

bool AddPet(PWQLevelData& level) {
  ColData* tallest = nullptr;
  for (const auto& column : level.colData)
    if (!column->initialPet && (!tallest || column->letterData.size() > tallest->letterData.size()))
      tallest = column.get();
  if (tallest) tallest->SetPet(true);
  return tallest;
}

// How much a tile stands in a pet's way.
int Burden(const ColData& column, int row) {
  const bool awkward = std::string_view("qzxjvk").find(column.letterData[row]) != std::string::npos;
  return 10 + 8 * column.IsTileBalloon(row) + 6 * column.IsTileCrate(row) +
         8 * column.IsTileSpiderweb(row) + 6 * awkward;
}

int WeightUnderPets(const PWQLevelData& level) {
  int weight = 0;
  for (const auto& column : level.colData)
    for (int row = 0; column->initialPet && row < std::ssize(column->letterData); ++row)
      weight += Burden(*column, row);
  return weight;
}

int Worth(const PWQLevelData& level) {
  int worth = -WeightUnderPets(level), vowels = 0, others = 0;
  for (const auto& column : level.colData) {
    if (column->letterData.empty()) vowels += 1, others += 2;  // to be refilled
    for (int row = 0; row < std::ssize(column->letterData); ++row) {
      if (!column->IsTileUsable(row))
        worth -= 2;
      else
        ++(LetterGetter::IsVowel(column->letterData[row]) ? vowels : others);
    }
  }
  return worth + 14 * std::min(vowels, 3) + 4 * std::min(others, 5);
}

// The usable tiles of each letter, the ones to be rid of first. With `keepLids`, a tile that holds
// a balloon down under a pet comes last.
std::array<Move, 26> TilesByLetter(const PWQLevelData& level, bool keepLids) {
  const auto urge = [&](TilePlace tile) {
    const ColData& column = *level.colData[tile.column];
    int urge = -int(column.letterData.size());
    if (column.initialPet) urge += 4 * Burden(column, tile.row);
    if (column.initialPet && keepLids && column.IsTileBalloon(tile.row - 1)) urge -= 200;
    for (const auto [id, row] : level.Neighbours({tile}))
      if (!level.colData[id]->IsTileUsable(row)) urge += level.colData[id]->initialPet ? 30 : 4;
    return urge;
  };
  std::array<Move, 26> tiles;
  for (const auto& column : level.colData)
    for (int row = 0; row < std::ssize(column->letterData); ++row)
      if (column->IsTileUsable(row) && IsBoardLetter(column->letterData[row]))
        tiles[column->letterData[row] - 'a'].push_back({column->Id, row});
  for (Move& ofLetter : tiles) std::ranges::stable_sort(ofLetter, std::greater(), urge);
  return tiles;
}

}  // namespace

Move LevelSolver::BestMove(const PWQLevelData& level, int petsMissing) const {
  const std::array choices = {TilesByLetter(level, false), TilesByLetter(level, true)};
  PWQLevelData after = Scratch(level);
  Move best;
  int bestWorth = 0;
  for (const std::string_view word : words_.AllFrom(level.CharCount(false))) {
    if (word.size() > longestWord_ && !best.empty()) break;
    Move tried;
    for (const auto& tiles : choices) {
      Move move;
      LetterCounts taken{};
      for (const char letter : word) move.push_back(tiles[letter - 'A'][taken[letter - 'A']++]);
      if (move == std::exchange(tried, move)) continue;

      for (size_t i = 0; i < level.colData.size(); ++i) *after.colData[i] = *level.colData[i];
      const Turn turn = Submit(after, move);
      if (turn.rescued >= petsMissing) return move;
      int worth = Worth(after) + 40 * turn.rescued - 10000 * turn.escaped;
      if (!best.empty() && worth <= bestWorth) continue;
      if (!words_.TryFormWord(after.CharCount(false))) worth -= Refills(after) ? 30 : 5000;
      if (!best.empty() && worth <= bestWorth) continue;
      best = move;
      bestWorth = worth;
    }
  }
  return best;
}

LevelSolver::Spelling LevelSolver::Spell(const PWQLevelData& level, std::string_view upperCase,
                                         const Move& selected) const {
  std::array<Move, 26> tiles = TilesByLetter(level, true);
  for (Move& ofLetter : tiles)
    std::ranges::stable_partition(ofLetter, [&](TilePlace tile) {
      return std::ranges::find(selected, tile) != selected.end();
    });
  Spelling spelling;
  PWQLevelData after;
  for (const char letter : upperCase) {
    Move& left = tiles[letter - 'A'];
    const auto keepsPets = [&](TilePlace tile) {
      Move move = spelling.tiles;
      move.push_back(tile);
      after = Scratch(level);
      return !Submit(after, move).escaped;
    };
    const auto next = std::ranges::find_if(left, keepsPets);
    if (next == left.end()) return {};
    spelling.tiles.push_back(*next);
    left.erase(next);
  }
  if (!Refills(after) && !words_.HasWord(after.CharCount(false), {})) return {};
  spelling.relief = WeightUnderPets(level) - WeightUnderPets(after);
  return spelling;
}

Move LevelSolver::HintedMove(const PWQLevelData& level, int /*petsMissing*/) const {
  const auto word = words_.TryWordHint({}, level.CharCount(false), [&](std::string_view candidate) {
    return Spell(level, candidate).relief;
  });
  return word ? Spell(level, *word).tiles : Move();
}

LevelSolver::Outcome LevelSolver::Play(const PWQLevelData& design, bool easyLetters, int* words,
                                       Choice choose) const {
  PWQLevelData level = Scratch(design);
  level.InitializeLetterData(easyLetters, words_);
  int missing = design.petsRequired();
  for (int turns = 0; turns < 300; ++turns) {
    const Move move = (this->*choose)(level, missing);
    if (move.empty()) return Outcome::NoMoreWords;
    if (words) *words = turns + 1;
    const Turn turn = Submit(level, move);
    missing -= turn.rescued;
    if (missing <= 0) return Outcome::Won;
    if (turn.escaped) return Outcome::PetEscaped;
    if (Refills(level)) level = level.Refilled(design, PetsOn(level), easyLetters, words_);
    while (PetsOn(level) < std::min(design.totalInitialPets, missing) && AddPet(level)) continue;
  }
  return Outcome::Endless;
}

}  // namespace Pawlexa
