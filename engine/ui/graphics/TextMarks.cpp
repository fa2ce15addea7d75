/*
 * Draws the selection rectangles in translucent white, then the caret as a thin bar centred on its
 * x: at x = 10 it covers 8 to 12.
 */
#include "engine/ui/graphics/TextMarks.h"

#include "engine/draw/Shapes.h"

void TextMarks::Build(Mesh& mesh, const Rect&) {
  constexpr float kCaretWidth = 4, kRadius = 2;
  constexpr Color kSelection{1, 1, 1, 0.3f};
  for (const Rect& place : selection_) {
    Shapes::AddRoundedRect(mesh, place, kRadius, kSelection);
  }
  if (caret_.h <= 0) return;
  const Rect bar{caret_.x - kCaretWidth / 2, caret_.y, kCaretWidth, caret_.h};
  Shapes::AddRoundedRect(mesh, bar, kRadius);
}
