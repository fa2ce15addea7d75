/*
 * Draws a finished crossword as rows of copied cells in a grid, then reports its empty share and
 * the dropped words. Show clears the grid first, so a new layout replaces the one before.
 */
#include "words/levels/crossword/CrosswordDisplay.h"

#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "words/levels/crossword/CrosswordGenerator.h"

#include <cmath>

DESCRIBE(CrosswordDisplay, Component) {
  REQUIRED(cell, grid, emptyShare, droppedWords);
}

void CrosswordDisplay::Show(const CrosswordGenerator& generator) {
  const Crossword& board = generator.GetBoard();
  DestroyChildren(grid->object());
  grid->SetColumns(board.Width());
  for (int y = 0; y < board.Height(); ++y) {
    for (int x = 0; x < board.Width(); ++x) {
      std::string letter;
      AppendCodePoint(letter, board.At(x, y));
      // The template must not lie under the grid itself, or it would go with the old cells.
      SceneObject* const shown = SceneObject::Copy(cell.get(), grid->object());
      shown->SetActive(true);
      shown->GetBelow<Label>()->SetText(letter);
      Image* const image = shown->GetBelow<Image>();
      Color color = image->color();
      color.a = board.At(x, y) == Crossword::kEmpty ? 0.5f : 1;
      image->SetColor(color);
    }
  }

  // 100.0 keeps this from being a division of whole numbers. 12 empty cells of 35 give 34.2857,
  // which is rounded to 34.3.
  const double empty = 100.0 * board.CountFreeSpaces() / (board.Width() * board.Height());
  emptyShare->SetText(Concat(std::round(empty * 10) / 10, "% empty"));
  droppedWords->SetText(generator.droppedWords().empty()
                            ? "no dropped words"
                            : "dropped words: " + Join(generator.droppedWords(), " "));
}
