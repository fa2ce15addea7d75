/*
 * Plays the tray out in advance on sets of bits instead of the real board. Making a Planner copies
 * the board into a Future and lists an Option for each slot, distinct heading and place that fits
 * now. Plan chains these options piece by piece, lets After clear lines and score each step, and
 * answers with the first move of the best chain. PlanBlunder looks one step ahead and takes the
 * lowest score. Each call makes a new Planner, so nothing is carried over between moves.
 */
#include "games/blocks/board/MovePlanner.h"

#include "games/blocks/board/GamePlay.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"

#include <bitset>

namespace Tessarock {
namespace {

// A bit for each cell. Rows are one longer than any board's, so no shift wraps around an edge.
constexpr int kStride = 11;
using Bits = std::bitset<128>;

// Row 2, column 3 is bit 25. A position past 127 makes set throw.
Bits BitOf(int row, int column) {
  return Bits().set(size_t(row * kStride + column));
}

struct Option {
  PlannedMove move;
  Bits cells;
  bool wantedColor;
};

// The board after some pieces of the tray.
struct Future {
  // A stone that needs more than one break is in both stones and wholeStones; wholeStones is what
  // lets it outlast a cleared line.
  Bits filled, dots, stones, wholeStones, wantedColor;
  unsigned usedSlots = 0;
  // Only gained adds up from move to move. Worth is gained plus the promise of the latest board,
  // worked out anew each time.
  float gained = 0, worth = 0;
  std::optional<PlannedMove> first;
};

class Planner {
 public:
  Planner() {
    ReadBoard();
    for (int slot = 0; slot < BlockShapeSpawner::kSlots; ++slot)
      if (ShapeInfo* const piece = BlockShapeSpawner::Instance()->spawnedShapes[size_t(slot)])
        AddOptions(slot, *piece);
  }

  // Only the best few futures of each step are followed further.
  std::optional<PlannedMove> Plan() const {
    constexpr size_t kFollowed = 16;
    // Starts with the board as it is and no first move, so a tray that fits nowhere gives an empty
    // answer.
    std::vector<Future> best{now_};
    while (true) {
      std::vector<Future> next;
      for (const Future& future : best)
        for (const Option& option : options_)
          if (!(future.usedSlots >> option.move.slot & 1) && (future.filled & option.cells).none())
            next.push_back(After(future, option));
      // Each round uses one more slot, so the rounds come to an end. The front is the best because
      // the copy below sorts from high to low.
      if (next.empty()) return best.front().first;
      // The partial sort fills only the room it is given, so best must have its size beforehand.
      best.resize(std::min(kFollowed, next.size()));
      std::ranges::partial_sort_copy(next, best, std::greater(), &Future::worth, &Future::worth);
    }
  }

  std::optional<PlannedMove> PlanBlunder() const {
    const auto worst = std::ranges::min_element(
        options_, {}, [this](const Option& option) { return After(now_, option).worth; });
    return worst == options_.end() ? std::nullopt : std::optional(worst->move);
  }

 private:
  struct Line {
    Bits cells;
    bool wanted = false;
  };

  bool Wants(Goal::GoalType type, BlockColorType color = BlockColorType::None) const {
    // A goal that is already met no longer counts. Row and column goals are asked for without a
    // colour and match goals that have none.
    return std::ranges::any_of(game_.currentLevel->goals, [&](const Goal& goal) {
      return goal.goalType == type && goal.goalColorValue == color && goal.left() > 0;
    });
  }

  void ReadBoard() {
    using enum Goal::GoalType;
    const GridLayout& layout = game_.currentLevel->gridLayout;
    const auto rows = size_t(layout.rowCount());
    lines_.assign(rows, {{}, Wants(ClearRows)});
    lines_.resize(rows + size_t(layout.columnCount), {{}, Wants(ClearColumns)});
    for (const GridCell* const cell : game_.cellGrid) {
      // Cells that are off belong to no line, so a line is full once its remaining cells are
      // filled.
      if (!cell->isOn) continue;
      const Bits bit = BitOf(cell->rowId, cell->columnId);
      board_ |= bit;
      lines_[size_t(cell->rowId)].cells |= bit;
      lines_[rows + size_t(cell->columnId)].cells |= bit;
      if (cell->isFilled()) now_.filled |= bit;
      if (cell->hasDot()) now_.dots |= bit;
      if (cell->blockData->breaksRequired > 0) now_.stones |= bit;
      if (cell->blockData->breaksRequired > 1) now_.wholeStones |= bit;
      if (Wants(RemoveBlocks, cell->blockData->fillColorType)) now_.wantedColor |= bit;
    }
    // A line without cells would pass for full in After, and Promise would divide by its zero
    // count.
    std::erase_if(lines_, [](const Line& line) { return line.cells.none(); });
  }

  // Headings that give the same shape again are left out; gifts cannot be turned.
  void AddOptions(int slot, ShapeInfo& piece) {
    // This turns the tray's own piece, not a copy, so the heading must be put back before leaving.
    const int held = piece.RotationHeading();
    std::vector<Bits> shapes;
    for (int turns = 0; turns < (piece.shapeId >= 0 ? 4 : 1); ++turns) {
      // The held heading is tried first, so it is the one kept when a later turn gives the same
      // shape.
      piece.SetRotation((held + turns) % 4);
      Bits shape;
      for (const ShapeBlock& block : piece.ShapeBlocks)
        shape |= BitOf(block.rowIDOrientated, block.columnIDOrientated);
      if (std::ranges::count(shapes, shape) > 0) continue;
      shapes.push_back(shape);
      // Reads the piece's present heading, so it has to run before the next turn.
      AddPlaces(slot, piece);
    }
    piece.SetRotation(held);
  }

  void AddPlaces(int slot, const ShapeInfo& piece) {
    Cells cells;
    for (const GridCell* const anchor : game_.cellGrid) {
      if (!game_.CheckShapeCanPlace(*anchor, &piece, cells)) continue;
      Bits bits;
      for (const GridCell* const cell : cells) bits |= BitOf(cell->rowId, cell->columnId);
      // The anchor lies under the first block, while a move names the corner of the box. With the
      // first block in row 0, column 1 of the box and the anchor at row 4, column 5, the move says
      // row 4, column 4.
      options_.push_back(
          {{slot, piece.RotationHeading(), anchor->rowId - piece.FirstBlock().rowIDOrientated,
            anchor->columnId - piece.FirstBlock().columnIDOrientated},
           bits,
           Wants(Goal::GoalType::RemoveBlocks, piece.colorData.blockColor)});
    }
  }

  Future After(Future future, const Option& option) const {
    if (!future.first) future.first = option.move;
    future.usedSlots |= 1u << option.move.slot;
    future.filled |= option.cells;
    if (option.wantedColor) future.wantedColor |= option.cells;
    // Fullness is judged on the board before clearing. Otherwise a row cleared first would take
    // the crossing cell from a full column, and the column would not count.
    const Bits filled = future.filled;
    for (const Line& line : lines_) {
      if ((line.cells & ~filled).any()) continue;
      // An unwanted line with two dots brings 4 + 48 = 52. A dot where two full lines cross is
      // paid once, since the first line removes it.
      future.gained += (line.wanted ? 16.f : 4.f) + 24 * Count(line.cells & future.dots) +
                       24 * Count(line.cells & future.stones) +
                       2 * Count(line.cells & future.wantedColor);
      // A whole stone stays filled and stays a stone, but loses its whole mark below, so the next
      // line through it, even in this same move, removes it.
      const Bits stays = ~line.cells | future.wholeStones;
      future.filled &= stays;
      future.stones &= stays;
      for (Bits* const gone : {&future.wholeStones, &future.dots, &future.wantedColor})
        *gone &= ~line.cells;
    }
    future.worth = future.gained + Promise(future);
    return future;
  }

  // Free room in one piece is good, and so are lines that are nearly full and worth clearing. One
  // with dots or stones must outweigh the short lines at a board's edge, which are easier to fill.
  float Promise(const Future& future) const {
    const Bits free = board_ & ~future.filled;
    // The free cells moved one step each way; a free cell outside this set has no free neighbour.
    const Bits beside = free << 1 | free >> 1 | free << kStride | free >> kStride;
    // The last term counts the borders between free and other cells along rows and columns. A lone
    // free cell has four, so it gives 0.5 - 5 - 3.2 = -7.7.
    float promise = 0.5f * Count(free) - 5 * Count(free & ~beside) -
                    0.8f * (Count(free ^ free << 1) + Count(free ^ free << kStride));
    for (const Line& line : lines_) {
      const float full = Count(line.cells & future.filled) / Count(line.cells);
      const bool serves = (line.cells & (future.dots | future.stones)).any();
      // Squaring favours one nearly full line over several half full ones: half full gives 0.25 of
      // the weight, nine tenths gives 0.81.
      promise += full * full * ((serves ? 20.f : 1.f) + (line.wanted ? 6.f : 0.f));
    }
    return promise;
  }

  static float Count(const Bits& bits) { return float(bits.count()); }

  // A game must exist when a Planner is made.
  const GamePlay& game_ = *GamePlay::Instance();
  Bits board_;
  std::vector<Line> lines_;
  std::vector<Option> options_;
  Future now_;
};

}  // namespace

std::optional<PlannedMove> PlanMove() {
  return Planner().Plan();
}

std::optional<PlannedMove> PlanBlunder() {
  return Planner().PlanBlunder();
}

}  // namespace Tessarock
