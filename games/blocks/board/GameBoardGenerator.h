#pragma once
// Turns a level's layout into cells on the screen, as large as its container lets them be, with
// the part that can be played on in the middle. It also knows which cell lies under a place.

#include "app/KestrelSingleton.h"
#include "games/blocks/board/GridLayout.h"

namespace Tessarock {

class GridCell;

class GameBoardGenerator : public KestrelSingleton<GameBoardGenerator> {
 public:
  int TotalRows = 0, TotalColumns = 0;
  float gridSpacing = 5;
  std::vector<int> gridPadding{0, 0, 0, 0};  // left, right, top, bottom
  Ref<SceneObject> BoardContent;             // all of the board, for spotlights
  Ref<Image> gridBackgroundImage;
  Vec2 gridBgPadding;
  Ref<SceneObject> blocksContainer;
  Color blockColorA, blockColorB;
  // Behind the cells, a hollow for each: together they carve the board's outline into the wood.
  Ref<SceneObject> hollows;
  SceneObject* hollowMoldkit = nullptr;
  Ref<Particles> sparks;

  void GenerateBoard(PlayerGridLayout& gridLayout);  // which has to outlive the cells
  GridCell* GenerateNewGridCell(int rowIndex, int columnIndex);
  void RecalculateGridLayout();
  float BlockWidth() const { return blockWidth; }  // Nothing calls this yet.
  float BlockHeight() const { return blockHeight; }

  // A place on the screen as column and row, with fractions and also beyond the board; whole
  // numbers are the middles of cells.
  Vec2 ToGrid(Vec2 place) const;
  Vec2 FromGrid(Vec2 columnRow) const;
  void Sparkle(const GridCell& cell);

  void OnResized() override { RecalculateGridLayout(); }

 private:
  float blockWidth = 0, blockHeight = 0;
  float startPosx = 0, startPosy = 0;  // the middle of the first cell
};

}  // namespace Tessarock
