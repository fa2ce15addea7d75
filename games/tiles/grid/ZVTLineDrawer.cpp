/*
 * Builds the path of tile indexes from the touches that the grid passes on, and keeps highlights,
 * preview and line in step with it. TryAdd and CutTo make each step of a path, and Forget drops it
 * whole. A dragged path grows in DoDrag, a tapped one in DoPointerUp, and both finish in EndDrag.
 * From there the preview's text and the tiles go to the controller together, or the word just
 * fades.
 */
#include "games/tiles/grid/ZVTLineDrawer.h"

#include "engine/ui/graphics/Line.h"
#include "games/tiles/grid/ZVTLetterTile.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTLineDrawer, Component) {
  REQUIRED(textPreview);
}

// The sound climbs with the word.
static void PlayNoteOf(size_t length) {
  // The clamp covers both ends: a path cut down to nothing plays TileTouch1, and twelve letters
  // play TileTouch10.
  PlaySound(Concat("TileTouch", std::clamp<size_t>(length, 1, 10)));
}

static ZVTUIGrid& Tiles() {
  return *ZVTUIGrid::Instance();
}

void ZVTLineDrawer::OnStart() {
  lineRenderer = Get<Line>();
  ZVTMainController::Instance()->OnWordSubmitted.Add(this, &ZVTLineDrawer::OnWordSubmitted);
}

// ---- touches ----

void ZVTLineDrawer::DoPointerDown(Vec2 mousePos) {
  if (isDragging) return;
  downOnIndex = -1;
  const int tile = Tiles().IsInRectofAnyTile(mousePos);
  if (tile < 0) return;
  // Only an empty path starts on the press. The tile is remembered so that lifting the finger from
  // it does not take it off again.
  if (currentIndexes.empty()) TryAdd(downOnIndex = tile);
  ShowPreview(false);
}

// A moving finger takes no tile by its corner, so that it gets through to the diagonal neighbour.
void ZVTLineDrawer::DoDrag(Vec2 mousePos) {
  const int tile = Tiles().IsInRectofAnyTile(mousePos);
  if (tile < 0 || !Tiles().tiles[tile]->Contains(mousePos)) return;
  const size_t length = currentIndexes.size();
  // Going back one tile undoes the last: with 4, 5, 9 chosen, a drag onto 5 leaves 4, 5.
  length >= 2 && currentIndexes[length - 2] == tile ? CutTo(length - 1) : TryAdd(tile);
  ShowPreview(false);
}

void ZVTLineDrawer::DoPointerUp(Vec2 mousePos) {
  const int tile = Tiles().IsInRectofAnyTile(mousePos);
  if (isDragging || tile < 0) return;
  const auto place =
      static_cast<size_t>(std::ranges::find(currentIndexes, tile) - currentIndexes.begin());
  // With 4, 5, 9 chosen, a tap on 5 cuts back to 4, 5, and a tap on 9 takes 9 off unless this same
  // press began the path with it. A tile outside the path is added if it is a neighbour of 9.
  if (place == currentIndexes.size())
    TryAdd(tile);
  else if (place + 1 < currentIndexes.size())
    CutTo(place + 1);
  else if (tile != downOnIndex)
    CutTo(place);
  ShowPreview(true);
}

void ZVTLineDrawer::EndDrag(bool checkAnswer) {
  // Cleared ahead of the early return, or later presses would be ignored as if the drag went on.
  isDragging = false;
  if (currentIndexes.empty() || textPreview->IsInvisibleOrFading()) return;
  // Collected before Forget empties the indexes. The preview's text can wait, because Forget does
  // not touch it.
  const TilePath path = Tiles().GetTiles(currentIndexes);
  Forget();
  if (checkAnswer)
    ZVTMainController::Instance()->CheckAnswer(textPreview->GetText(), path);
  else
    textPreview->FadeOut();
}

// ---- the path ----

bool ZVTLineDrawer::ValidTile(int index) const {
  return currentIndexes.empty() || Tiles().ValidNeighbors(index, currentIndexes.back());
}

void ZVTLineDrawer::TryAdd(int index) {
  // A tile counts as its own neighbour, so the count is what keeps the last tile from being added
  // twice.
  if (std::ranges::count(currentIndexes, index) || !ValidTile(index)) return;
  PlayNoteOf(currentIndexes.size() + 1);
  Tiles().HighlightLetter(index, true);
  currentIndexes.push_back(index);
  textPreview->SetIndexes(currentIndexes);
  DrawLine();
}

void ZVTLineDrawer::CutTo(size_t length) {
  for (; currentIndexes.size() > length; currentIndexes.pop_back())
    Tiles().HighlightLetter(currentIndexes.back(), false);
  PlayNoteOf(length);
  textPreview->SetIndexes(currentIndexes);
  DrawLine();
}

void ZVTLineDrawer::Forget() {
  currentIndexes.clear();
  Tiles().UnhighlightAllLetters();
  DrawLine();
}

void ZVTLineDrawer::ShowPreview(bool withButtons) {
  textPreview->SetActive(!currentIndexes.empty(), withButtons);
  if (!currentIndexes.empty()) textPreview->FadeIn();
}

// ---- the line ----

// A Catmull-Rom curve through two or more points.
static std::vector<Vec2> Smoothed(std::vector<Vec2> points) {
  const size_t segments = points.size() - 1, samples = (points.size() + 2) * 8;
  // The curve needs a point beyond each end, so the neighbour is mirrored there: (0,0) and (10,0)
  // gain (20,0) and (-10,0). Afterwards the path's own points start at index 1.
  points.push_back(points[segments] * 2 - points[segments - 1]);
  points.insert(points.begin(), points[0] * 2 - points[1]);
  std::vector<Vec2> curve;
  for (size_t i = 1; i <= samples; ++i) {
    const float along = float(i * segments) / float(samples);
    // Three points give 2 segments and 40 samples. At the last one along is 2, so the cap keeps
    // segment at 1 and t becomes 1, which lands exactly on the last point.
    const size_t segment = std::min(static_cast<size_t>(along), segments - 1);
    const float t = along - float(segment);
    const Vec2 a = points[segment], b = points[segment + 1], c = points[segment + 2],
               d = points[segment + 3];
    curve.push_back(
        b + ((c - a) + (a * 2 - b * 5 + c * 4 - d) * t + (d - a + (b - c) * 3) * t * t) * t / 2);
  }
  return curve;
}

void ZVTLineDrawer::BuildPoints() {
  points.clear();
  for (const int index : currentIndexes) points.push_back(Tiles().letterPositions[index]);
}

void ZVTLineDrawer::DrawLine() {
  BuildPoints();
  if (points.size() < 2) return lineRenderer->Clear();
  std::vector<Vec2> positions = Smoothed(points);
  // The curve is worked out in world coordinates, while the line takes points relative to
  // centerPoint.
  for (Vec2& position : positions) position = Tiles().centerPoint->FromWorld(position);
  lineRenderer->SetPoints(std::move(positions));
}

}  // namespace KVQ::Tilewhirl
