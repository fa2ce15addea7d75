#pragma once
// What all word boards share: the lines of answers and the arithmetic that fits their cells into
// the safe area. Features that put something on a line (a chest, a collectable tile) ask here which
// lines are free.

#include "engine/scene/Component.h"

#include <vector>

class LineWord;

class WordRegionBase : public Component {
 public:
  std::vector<Ref<LineWord>> lines;  // in board order; features speak of them by index
  const std::vector<Ref<LineWord>>& getLines() const { return lines; }  // Nothing calls this yet.

  // Lines that something lies on, and all others. An index may be taken twice.
  std::vector<int> getUnavailableLineIndices() const;
  std::vector<int> getAvailableLineIndices() const;
  std::vector<LineWord*> getAvailableLineWords() const;

  // The word just submitted picked up what lay on its line. Cleared at each word and hint, set by
  // the feature in OnPreprocessPlayerTurn.
  bool isMovingObjectCollected = false;

  // ---- layout; lengths in units of the safe area ----
  Ref<SceneObject> safeAreaWithinParent;  // what the board has to fit into, around its middle
  Rect getSafeAreaRect() const;           // seen from there
  float largestCell = 1000;               // few short words need not fill the whole board
  float rowAir = 0;        // at least this between two rows, in cells; else as between two letters
  float columnAir = 0.4f;  // between two columns, in cells
  int numWords = 0;
  int numCol = 1;
  int numRow = 1;            // lines in a column
  int maxCellInWidth = 0;    // letters side by side: the widest line of each column
  float cellSize = 0;        // side of a cell
  float startFirstColX = 0;  // left edge of the first column
  bool hasLongLine = false;  // the width of the only column decided the size

  void RecalculateCellSize();
  // Lays the board out again when the safe area has changed.
  virtual void ScaleToFit();
  virtual void SetLinesPosition();
  // Nothing calls this yet. For boards that are laid out once, when their screen has found its
  // size.
  Routine ScaleToPositionAndFitLate();

  static float gap();  // between two cells, in cells

 protected:
  bool SafeAreaChanged();  // since the last call

 private:
  float RowGap() const { return std::max(gap(), rowAir); }
  void PlaceColumns(Vec2 area);
  void PlaceOneColumn(Vec2 area);

  Vec2 previousSafeArea;
};
