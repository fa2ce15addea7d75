/*
 * Builds the cells of a level and converts between screen places and grid positions. GenerateBoard
 * fills the cell list that GamePlay owns, row by row, and RecalculateGridLayout then works out the
 * size of a square and the place of the first cell. ToGrid and FromGrid undo each other using
 * those same values, so they fit the board as it was last laid out. Cells and hollows share one
 * numbering, which the layout relies on.
 */
#include "games/blocks/board/GameBoardGenerator.h"

#include "common/Extensions.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"

namespace Tessarock {

DESCRIBE(GameBoardGenerator, Component) {
  REQUIRED(BoardContent, gridBackgroundImage, blocksContainer, hollows, hollowMoldkit, sparks);
  FIELDS(gridSpacing, gridPadding, gridBgPadding, blockColorA, blockColorB);
}

void GameBoardGenerator::GenerateBoard(PlayerGridLayout& gridLayout) {
  using enum GridLayout::NodeType;
  // Hollows are looked up by cell id later, so leftovers of an earlier board would shift that
  // numbering.
  DestroyChildren(blocksContainer);
  DestroyChildren(hollows);
  TotalRows = gridLayout.rowCount();
  TotalColumns = gridLayout.columnCount;
  auto& cells = GamePlay::Instance()->cellGrid;
  cells.clear();

  for (int cellIndex = 0; cellIndex < int(gridLayout.gridData.size()); ++cellIndex) {
    // With 8 columns, index 13 is row 1, column 5. CellAt in GamePlay computes the reverse.
    const int row = cellIndex / TotalColumns, column = cellIndex % TotalColumns;
    // The cell gets the address of this entry, not a copy, so the layout's list must not be moved
    // or resized while the cells stand. A missing entry makes at() throw.
    BlockData& block = gridLayout.gridBlockData.at(size_t(cellIndex));
    GridCell* const cell = GenerateNewGridCell(row, column);
    cell->Initialize(cellIndex, row, column, !gridLayout.IsFlagSetOnGridDataNode(cellIndex, Void),
                     cellIndex % 2 == 0 ? blockColorA : blockColorB,
                     gridLayout.GetOrAddExtraGridCellData(cellIndex, true), &block);
    // A stone wins over a fill colour when the layout holds both.
    if (gridLayout.IsFlagSetOnGridDataNode(cellIndex, Stone)) {
      cell->AddBlockStone();
    } else if (cell->isOn && block.fillColorType != BlockColorType::None) {
      cell->AddBlockColorFill(block.fillColorType);
    }
    cells.push_back(cell);
    // Cells that are off get a hollow too, though a hidden one, to keep the numbering in step.
    SceneObject::Copy(hollowMoldkit, hollows)->SetActive(cell->isOn);
  }
  RecalculateGridLayout();
  for (GridCell* const cell : cells) cell->RefreshVisualState();  // loops need their neighbours
}

GridCell* GameBoardGenerator::GenerateNewGridCell(int rowIndex, int columnIndex) {
  SceneObject* const cell =
      SceneObject::Copy(GameReferenceData::Instance()->emptyGridCellTemplate, blocksContainer);
  cell->SetName(Concat("Cell-", rowIndex, "-", columnIndex));
  return cell->Get<GridCell>();
}

void GameBoardGenerator::RecalculateGridLayout() {
  const GamePlay* const game = GamePlay::Instance();
  // A resize can come before there is a board. Leaving early also avoids dividing by zero columns.
  if (!game || game->cellGrid.empty()) return;
  const Vec2 room = blocksContainer->size() - Vec2{float(gridPadding.at(0) + gridPadding.at(1)),
                                                   float(gridPadding.at(2) + gridPadding.at(3))};
  // The gaps lie between cells, one fewer than there are cells: a length of 395 with spacing 5 and
  // 8 cells gives (395 - 35) / 8 = 45. The smaller share of both directions keeps cells square.
  const auto share = [this](float length, int cells) {
    return (length - gridSpacing * float(cells - 1)) / float(cells);
  };
  blockWidth = blockHeight = std::min(share(room.x, TotalColumns), share(room.y, TotalRows));

  // The bounds start inside out, so that the first cell that is on sets them all.
  int left = TotalColumns, right = 0, top = TotalRows, bottom = 0;
  for (const GridCell* const cell : game->cellGrid) {
    if (!cell->isOn) continue;
    left = std::min(left, cell->columnId);
    right = std::max(right, cell->columnId);
    top = std::min(top, cell->rowId);
    bottom = std::max(bottom, cell->rowId);
  }
  const float step = blockWidth + gridSpacing;
  // Centres the part that is on. If columns 2 to 5 are on and a step is 50, the start is -175,
  // which puts column 2 at -75 and column 5 at 75. Rows count downwards while y grows upwards,
  // hence the opposite sign below.
  startPosx = -float(left + right) / 2 * step;
  startPosy = float(top + bottom) / 2 * step;

  for (const GridCell* const cell : game->cellGrid) {
    for (SceneObject* const square : {cell->object(), hollows->child(size_t(cell->cellId))}) {
      square->SetAnchored(
          {startPosx + float(cell->columnId) * step, startPosy - float(cell->rowId) * step});
      square->SetSize({blockWidth, blockHeight});
    }
  }
  gridBackgroundImage->object()->SetSize(room + gridBgPadding * 2);
}

Vec2 GameBoardGenerator::ToGrid(Vec2 place) const {
  const Vec2 own = blocksContainer->FromWorld(place) - blocksContainer->rect().centre();
  return Vec2{own.x - startPosx, startPosy - own.y} / (blockWidth + gridSpacing);
}

Vec2 GameBoardGenerator::FromGrid(Vec2 columnRow) const {
  const Vec2 way = columnRow * (blockWidth + gridSpacing);
  return blocksContainer->ToWorld(blocksContainer->rect().centre() +
                                  Vec2{startPosx + way.x, startPosy - way.y});
}

void GameBoardGenerator::Sparkle(const GridCell& cell) {
  // One particle object serves all cells, so it has to move before it bursts.
  sparks->object()->SetWorldPosition(cell.object()->worldPosition());
  sparks->Burst(sparks->burst);
}

}  // namespace Tessarock
