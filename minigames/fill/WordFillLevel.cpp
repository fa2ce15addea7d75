/*
 * Holds the letters of a board and, for each answer, the set of cells it covers, and keeps both in
 * step when the board is mirrored or turned. AddShape fills a blank board one shape at a time and
 * records a path for each. The overrides first change the grid and then send the stored indexes
 * through PathMod. Trace goes the other way and finds an order of those cells that spells the
 * answer.
 */
#include "minigames/fill/WordFillLevel.h"

#include "app/support/PrettyPrint.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

#include <algorithm>

namespace KVQ::Minigames::WordFill {

// ---- a shape ----

void WFLShape::HFlip() {
  // Goes only to half the width, as a full pass would swap everything back. The middle column of
  // an odd width stays in place.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width / 2; ++x) std::swap(At(x, y), At(width - 1 - x, y));
}

void WFLShape::VFlip() {
  for (int y = 0; y < height / 2; ++y)
    for (int x = 0; x < width; ++x) std::swap(At(x, y), At(x, height - 1 - y));
}

// Width and height are swapped before copying, so At already writes by the new width. On a 3 by 2
// shape the corner (0,0) lands on (1,0) of a 2 by 3 one.
void WFLShape::Rot() {
  const WFLShape before = *this;
  std::swap(width, height);
  for (int y = 0; y < before.height; ++y)
    for (int x = 0; x < before.width; ++x) At(before.height - 1 - y, x) = before.At(x, y);
}

std::vector<std::string> WFLShape::Rows() const {
  std::vector<std::string> rows;
  for (int y = 0; y < height; ++y) rows.push_back(grid.substr(y * width, width));
  return rows;
}

std::string WFLShape::GridText() const {
  std::string text = "grid:";
  for (int i = 0; i < width * height; ++i) text += Concat(i % width ? "" : "\n", grid[i], "  ");
  return text;
}

void WFLShape::DebugPrint() const {
  Log::Info(GridText());
}

// ---- a board ----

static WFLShape BlankBoard(int cellCount) {
  // Gives 3 by 2, 3 by 3, 3 by 4 and 4 by 4 for 6, 9, 12 and 16 cells. Any other count gets 4 by
  // 5, so 20 is the only other one that fits.
  if (cellCount == 6 || cellCount == 9 || cellCount == 12) return {3, cellCount / 3};
  return {4, cellCount == 16 ? 4 : 5};
}

WordFillLevel::WordFillLevel(int cellCount) : WFLShape(BlankBoard(cellCount)) {}

void WordFillLevel::AddShape(const WFLShape& shape) {
  // The anchor is used as a column, so the shape's top row must hold a cell. With a board 3 wide
  // and the first blank at 2, the shape "-T" over "NA" has anchor 1 and puts T on 2, N on 4 and A
  // on 5.
  const int first = int(grid.find(kBlank)), anchor = int(shape.grid.find_first_not_of(kNoCell));
  std::set<int>& path = answerPaths.emplace_back();
  for (int y = 0; y < shape.height; ++y)
    for (int x = 0; x < shape.width; ++x) {
      if (shape.At(x, y) == kNoCell) continue;
      const int index = first + x - anchor + y * width;
      grid.at(index) = shape.At(x, y);
      path.insert(index);
    }
}

void WordFillLevel::HFlip() {
  WFLShape::HFlip();
  PathMod(kHFlip);
}

void WordFillLevel::VFlip() {
  WFLShape::VFlip();
  PathMod(kVFlip);
}

void WordFillLevel::Rot() {
  WFLShape::Rot();
  // PathRot needs the width and height from after the turn, so the grid has to be turned first.
  PathMod(kRot);
}

void WordFillLevel::PathMod(int kind) {
  for (std::set<int>& path : answerPaths)
    for (const int index : std::exchange(path, {})) {
      if (kind == kHFlip) path.insert(PathHFlip(index));
      if (kind == kVFlip) path.insert(PathVFlip(index));
      if (kind == kRot) path.insert(PathRot(index));
    }
}

std::vector<int> WordFillLevel::Trace(size_t answer) const {
  std::vector<int> trace;
  TraceOn(answer, trace);
  return trace;
}

// Tries the cells depth first and takes back a choice that leads nowhere, which matters when a
// letter occurs twice. If no order fits, the trace ends as empty as it began.
bool WordFillLevel::TraceOn(size_t answer, std::vector<int>& trace) const {
  const std::string& word = answers[answer];
  if (trace.size() == word.size()) return true;
  const auto steps = [this](int a, int b) {
    // Compares columns and rows, not indexes: on a board 3 wide, cells 2 and 3 are neighbours by
    // index but lie 3 steps apart.
    return std::abs(a % width - b % width) + std::abs(a / width - b / width);
  };
  for (const int cell : answerPaths[answer]) {
    if (grid[cell] != word[trace.size()] || std::ranges::count(trace, cell) > 0) continue;
    if (!trace.empty() && steps(trace.back(), cell) != 1) continue;
    trace.push_back(cell);
    if (TraceOn(answer, trace)) return true;
    trace.pop_back();
  }
  return false;
}

void WordFillLevel::DebugPrintLevel() const {
  Log::Info("answers: ", PrettyPrint::printJSON(JsonList(answers)), "\n\n", GridText());
}

// Relies on the default of 6 cells for a board 3 wide and 2 high. The paths are written in
// spelling order, but the sets sort them. Together they cover each cell once, so the board can be
// completed.
WordFillFtuxLevel::WordFillFtuxLevel(int level) {
  if (level == 0) {
    grid = "ERTDNA";
    answers = {"RED", "TAN"};
    answerPaths = {{1, 0, 3}, {2, 5, 4}};
  } else {
    grid = "LHEWON";
    answers = {"OWL", "HEN"};
    answerPaths = {{4, 3, 0}, {1, 2, 5}};
  }
}

}  // namespace KVQ::Minigames::WordFill
