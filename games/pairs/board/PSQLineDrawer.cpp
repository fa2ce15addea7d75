/*
 * Gives the same path to each Line, converted to that Line's own coordinates, since the Lines may
 * be placed differently; an empty path wipes them.
 */
#include "games/pairs/board/PSQLineDrawer.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Line.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQLineDrawer, Component) {}

void PSQLineDrawer::DrawPath(const std::vector<Vec2>& path) {
  for (Line* const lineRenderer : object()->GetAllBelow<Line>()) {
    lineRenderer->Clear();
    for (const Vec2 place : path) lineRenderer->AddPoint(lineRenderer->object()->FromWorld(place));
  }
}

}  // namespace KVQ::Pairsnap
