/*
 * Lays out the level's tiles and their plate, finds the tile under a finger, and updates the tiles
 * after each submitted word. LoadLevel comes first; touches get through only once EnableGrid has
 * run. The tiles, both lists of positions and the preview's tileStrings follow the order of
 * ValidTiles, so one index means the same tile in all of them. Touches go on to the line drawer,
 * which calls back here for hits, neighbours and highlights.
 */
#include "games/tiles/grid/ZVTUIGrid.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Graphic.h"
#include "games/tiles/grid/ZVTLetterTile.h"
#include "games/tiles/grid/ZVTLineDrawer.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/level/ZVTLevelProgress.h"
#include "games/tiles/play/ZVTMainController.h"
#include "ui/audio/Play.h"
#include "ui/themes/PanelryFadeCanvasGroup.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

using Status = ZVTLetterTile::Status;
DESCRIBE(ZVTUIGrid, Component) {
  REQUIRED(letterTile, centerPoint, cellSize, myFader);
  FIELDS(plate, largestScale);
}

static constexpr float kRim = 25;  // of the plate, beyond the cells

// ---- building ----

void ZVTUIGrid::InitKestrelSingleton() {
  canvasGroup = GetOrAdd<FadeGroup>();
  // Stays off until EnableGrid, so that no touch arrives before the tiles are there.
  canvasGroup->SetTakesInput(false);
  canvasGroup->SetBlocksInput(false);
}

void ZVTUIGrid::OnStart() {
  ZVTMainController::Instance()->OnWordSubmitted.Add(this, &ZVTUIGrid::OnWordSubmited);
}

void ZVTUIGrid::LoadLevel(ZVTLevel& level) {
  // Must precede BuildPlate, which places its bars by letterLocalPositions.
  CalculatePosition(level);
  BuildPlate(level);
  const std::vector<std::string>& saved = level.progress().gridTiles;
  std::vector<std::string> letters;
  for (Tile* const tile : level.ValidTiles()) {
    auto* const shown = SceneObject::Copy(letterTile, centerPoint)->Get<ZVTLetterTile>();
    shown->object()->SetName(Concat("Tile", tile->x, tile->y));
    shown->SetLetter(letters.emplace_back(1, tile->letter));
    shown->tile = tile;
    // The tile is not in the list yet, so the size of the list is its own index. With three saved
    // entries the first three tiles are restored and the others start fresh. shown->tile has to be
    // set by now, because Deserialize writes into it.
    if (tiles.size() < saved.size()) shown->Deserialize(saved[tiles.size()]);
    tiles.push_back(shown);
  }
  StartRoutine(SetLettersPositions());
  ZVTTextPreview::Instance()->tileStrings = letters;
  levelLoaded = true;
}

void ZVTUIGrid::EnableGrid() {
  canvasGroup->SetTakesInput(true);
  canvasGroup->SetBlocksInput(true);
  myFader->Execute();
  // Tiles pop up one after another, 0.025 s apart, so the tile at index 20 starts after half a
  // second. The child is scaled, not the tile itself.
  for (size_t i = 0; i < tiles.size(); ++i)
    Tween::Scale(tiles[i]->object()->child(0), 1, 0.25f)
        .From(0.f)
        .SetDelay(0.025f * static_cast<float>(i))
        .SetEase(Ease::kOutBack);
}

void ZVTUIGrid::CalculatePosition(ZVTLevel& level) {
  const TilePath valid = level.ValidTiles();
  // Needs at least one valid tile, as minmax has no result for an empty range.
  const auto [left, right] = std::ranges::minmax(valid, {}, &Tile::x);
  const auto [top, bottom] = std::ranges::minmax(valid, {}, &Tile::y);
  const Vec2 span{cellSize.x * float(right->x - left->x), cellSize.y * float(bottom->y - top->y)};
  // The span runs between the middles of the outermost tiles, so one more cell and the rim on both
  // sides are added. Four columns of 100 span 300 and need 450; in a room of 900 they could be
  // doubled, unless largestScale is lower.
  const Vec2 needed = span + cellSize + Vec2{kRim, kRim} * 2, room = object()->size();
  centerPoint->SetScale(std::min({largestScale, room.x / needed.x, room.y / needed.y}));

  letterLocalPositions.clear();
  letterPositions.clear();
  for (const Tile* const tile : valid) {
    // Centres the tiles on centerPoint: four columns of 100 lie at -150, -50, 50 and 150. Rows are
    // counted downwards but y grows upwards, hence the opposite sign.
    letterLocalPositions.push_back({cellSize.x * float(tile->x - left->x) - span.x / 2,
                                    span.y / 2 - cellSize.y * float(tile->y - top->y)});
    // Depends on the scale set above, so the scale must be settled first.
    letterPositions.push_back(centerPoint->ToWorld(letterLocalPositions.back()));
  }
}

Routine ZVTUIGrid::SetLettersPositions() {
  co_await EndOfFrame();
  // The positions are read only after the wait, so a recalculation later in the same frame still
  // counts.
  for (size_t i = 0; i < tiles.size(); ++i) {
    tiles[i]->object()->SetPosition(letterLocalPositions[i]);
    tiles[i]->UpdateTile();
  }
}

// A rounded bar under each run of tiles, across and down: together they have straight edges. A gap
// with tiles on all four sides is covered as well.
void ZVTUIGrid::BuildPlate(ZVTLevel& level) {
  const TilePath valid = level.ValidTiles();
  const auto isCovered = [&](int x, int y) {
    bool left = false, right = false, above = false, below = false;
    for (const Tile* const tile : valid) {
      // The comparisons include the place itself, so a tile always counts as covered. For a gap,
      // the tiles on its four sides may lie any distance away.
      left |= tile->y == y && tile->x <= x;
      right |= tile->y == y && tile->x >= x;
      above |= tile->x == x && tile->y <= y;
      below |= tile->x == x && tile->y >= y;
    }
    return left && right && above && below;
  };
  const auto placeOf = [&](int x, int y) {
    return letterLocalPositions[0] +
           Vec2{cellSize.x * float(x - valid[0]->x), cellSize.y * float(valid[0]->y - y)};
  };
  for (const Tile* const tile : valid) {
    for (const auto& [dx, dy] : {std::pair(1, 0), std::pair(0, 1)}) {
      // A tile with a covered place before it belongs to a bar already begun, so no run is laid
      // twice. Of tiles at x 2, 3 and 4 in a row, only the one at 2 starts a bar across, with n =
      // 2.
      if (isCovered(tile->x - dx, tile->y - dy)) continue;
      int n = 0;
      while (isCovered(tile->x + (n + 1) * dx, tile->y + (n + 1) * dy)) ++n;
      const Vec2 first = placeOf(tile->x, tile->y);
      const Vec2 last = placeOf(tile->x + n * dx, tile->y + n * dy);
      for (SceneObject* const layer : plate) {
        SceneObject* const bar = SceneObject::Copy(layer->child(0), layer);
        // The copied child fits one tile, so it grows by the distance between the first and last
        // middles: two cells of 100 make it 200 wider. The other axis gains nothing.
        bar->SetSize(bar->size() + Vec2{last.x - first.x, first.y - last.y});
        bar->SetPosition((first + last) / 2);
        bar->SetActive(true);
      }
    }
  }
}

void ZVTUIGrid::OnResized() {
  if (levelLoaded)
    After(0.1f, "RecalculatePanPositions", {this, &ZVTUIGrid::RecalculatePanPositions});
}

void ZVTUIGrid::RecalculatePanPositions() {
  ZVTLevel* const level = ZVTMainController::Instance()->CurrentLevel();
  if (!level || !object()->activeInTree()) return;
  // Local positions depend on the tiles and cellSize alone, so a resize changes just the scale and
  // letterPositions. That is why the plate is not built again.
  CalculatePosition(*level);
  StartRoutine(SetLettersPositions());
}

void ZVTUIGrid::Save(ZVTLevel& level) const {
  level.progress().ResetGridTiles();
  // Written in the order of tiles, because LoadLevel matches the entries to tiles by index alone.
  for (const ZVTLetterTile* const tile : tiles) level.progress().SaveGridTile(tile->Serialize());
}

void ZVTUIGrid::Clear() {
  tiles.clear();
  letterPositions.clear();
}

// ---- finding tiles ----

int ZVTUIGrid::IsInRectofAnyTile(Vec2 mousePos) const {
  // Tiles taken off are passed over, and where rectangles overlap the lowest index wins.
  for (size_t i = 0; i < tiles.size(); ++i)
    if (tiles[i]->status != Status::REMOVED && tiles[i]->bgRect->worldRect().Contains(mousePos))
      return static_cast<int>(i);
  return -1;
}

bool ZVTUIGrid::ValidNeighbors(int indexA, int indexB) const {
  const ZVTLetterTile *const a = tiles[indexA], *const b = tiles[indexB];
  // The checks cover missing entries, not bad indexes: both must lie within the list.
  return a && b && a->tile && b->tile && a->tile->IsNeighbor(*b->tile);
}

TilePath ZVTUIGrid::GetTiles(const std::vector<int>& indexes) const {
  TilePath path;
  for (const int index : indexes) path.push_back(tiles[index]->tile);
  return path;
}

ZVTLetterTile* ZVTUIGrid::TileAt(int x, int y) const {
  for (ZVTLetterTile* const shown : tiles)
    if (shown->tile->x == x && shown->tile->y == y) return shown;
  return nullptr;
}

bool ZVTUIGrid::IsInReach() const {
  const Graphic* const hit = Screen::Hit(centerPoint->worldPosition());
  // Anything else on top at that point, or no hit at all, gives false.
  return hit && hit->object() == object();
}

// ---- looks ----

void ZVTUIGrid::HighlightLetter(int i, bool state) {
  tiles[i]->SetHighlight(state);
}

void ZVTUIGrid::UnhighlightAllLetters() {
  for (ZVTLetterTile* const tile : tiles) tile->SetHighlight(false);
}

void ZVTUIGrid::AddHint(int x, int y) {
  if (ZVTLetterTile* const tile = TileAt(x, y)) tile->SetStatus(Status::HINT);
}

void ZVTUIGrid::ClearHints() {
  for (ZVTLetterTile* const tile : tiles) {
    if (tile->status != Status::HINT) continue;
    tile->SetStatus(Status::DEFAULT);
    tile->SetHighlight(false);
  }
}

void ZVTUIGrid::OnWordSubmited(const std::string&) {
  int leaving = 0;
  for (ZVTLetterTile* const shown : tiles) {
    // The status check keeps tiles that have gone from leaving again with every later word. Delays
    // count only the leaving tiles: the third starts after 0.12 s.
    if (shown->tile->HasLeft() && shown->status != Status::REMOVED)
      shown->Leave(0.06f * static_cast<float>(leaving++));
    // Tiles that stay are updated too, since the word may have closed one of the answers through
    // them and so cost them a dot.
    shown->UpdateTile();
  }
  if (leaving > 0) PlaySound("TileLeaves");
}

// ---- touches ----

void ZVTUIGrid::OnPointerDown(const Pointer& pointer) {
  ZVTLineDrawer::Instance()->DoPointerDown(pointer.position);
}

void ZVTUIGrid::OnPointerUp(const Pointer& pointer) {
  ZVTLineDrawer::Instance()->DoPointerUp(pointer.position);
}

void ZVTUIGrid::OnDragBegin(const Pointer&) {
  // From here to the end of the drag the drawer ignores presses and releases, and DoDrag alone
  // adds tiles.
  ZVTLineDrawer::Instance()->BeginDrag();
}

void ZVTUIGrid::OnDrag(const Pointer& pointer) {
  ZVTLineDrawer::Instance()->DoDrag(pointer.position);
}

void ZVTUIGrid::OnDragEnd(const Pointer&) {
  ZVTLineDrawer::Instance()->EndDrag(true);
}

}  // namespace KVQ::Tilewhirl
