#pragma once
// The board of crossword levels: answers lie on a grid, and two that cross share a cell. Everything
// else is as on the board with lines.

#include "words/board/WordRegion.h"

struct CrosswordLayout;

class WordRegionCrossword : public WordRegion {
 public:
  static constexpr float CELL_SIZE = 80;

  Kind kind() const override { return Kind::Crossword; }
  void ScaleToFit() override;
  void SetLinesPosition() override {}  // the grid places the cells
  void ApplyHintToLine(LineWord* line, Cell* cell) override;

  Ref<Grid> grid;
  int width = 1, height = 1;                // in cells
  SceneObject* emptyCellMoldkit = nullptr;  // where no letter lies

  void OnCreated() override;
  void OnResized() override { ScaleToFit(); }

 protected:
  Routine LoadStepline() override;

 private:
  CrosswordLayout ReadLayout();
  void PlaceCells(const CrosswordLayout& layout);
  void PlaceCell(Cell* cell);
  void PlaceEmptyCell(int column, int row);
};
