#pragma once
// The tiles of the level on the screen, on a plate of their shape and as large as their room
// allows. It hands every touch to the line drawer, and takes tiles off after each word.

#include "app/KestrelSingleton.h"
#include "engine/ui/touch/Pointer.h"
#include "games/tiles/level/ZVTLevel.h"

class PanelryFadeCanvasGroup;

namespace KVQ::Tilewhirl {

class ZVTLetterTile;

class ZVTUIGrid : public KestrelSingleton<ZVTUIGrid>, public PressHandler, public DragHandler {
 public:
  SceneObject* letterTile = nullptr;
  Ref<SceneObject> centerPoint;  // parent of the tiles
  Vec2 cellSize;                 // from middle to middle
  Ref<PanelryFadeCanvasGroup> myFader;
  // Layers of the plate. The one child of each lies under a single tile, and is copied for all.
  std::vector<Ref<SceneObject>> plate;
  float largestScale = 1;

  std::vector<Ref<ZVTLetterTile>> tiles;  // row by row; a path names them by index
  std::vector<Vec2> letterPositions;      // on the screen
  bool levelLoaded = false;

  void LoadLevel(ZVTLevel& level);
  void EnableGrid();
  void Save(ZVTLevel& level) const;
  void Clear();

  int IsInRectofAnyTile(Vec2 mousePos) const;  // the index; -1: none that is still there
  bool ValidNeighbors(int indexA, int indexB) const;
  TilePath GetTiles(const std::vector<int>& indexes) const;
  ZVTLetterTile* TileAt(int x, int y) const;
  bool IsInReach() const;  // enabled, and no window covers its middle

  void HighlightLetter(int i, bool state);
  void UnhighlightAllLetters();
  void AddHint(int x, int y);  // Nothing calls this yet.
  void ClearHints();           // Nothing calls this yet.

  void OnStart() override;
  void OnResized() override;
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnDragBegin(const Pointer&) override;
  void OnDrag(const Pointer& pointer) override;
  void OnDragEnd(const Pointer&) override;

 private:
  void InitKestrelSingleton() override;
  void CalculatePosition(ZVTLevel& level);
  void RecalculatePanPositions();
  Routine SetLettersPositions();
  void BuildPlate(ZVTLevel& level);
  void OnWordSubmited(const std::string&);

  Ref<FadeGroup> canvasGroup;
  std::vector<Vec2> letterLocalPositions;
};

}  // namespace KVQ::Tilewhirl
