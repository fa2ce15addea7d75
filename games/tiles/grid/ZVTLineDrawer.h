#pragma once
// The path that the player chooses over the tiles, and the line through it. A dragged path is
// submitted when the finger lifts; one that is tapped together waits for the preview's buttons.

#include "app/KestrelSingleton.h"

#include <string>
#include <vector>

namespace KVQ::Tilewhirl {

class ZVTTextPreview;

class ZVTLineDrawer : public KestrelSingleton<ZVTLineDrawer> {
 public:
  Ref<ZVTTextPreview> textPreview;
  std::vector<int> currentIndexes;  // tiles of the grid, in the order chosen

  void DoPointerDown(Vec2 mousePos);
  void DoPointerUp(Vec2 mousePos);
  void BeginDrag() { isDragging = true; }
  void DoDrag(Vec2 mousePos);
  void EndDrag(bool checkAnswer);
  bool IsDragging() const { return isDragging; }  // Nothing calls this yet.
  bool ValidTile(int index) const;                // lies beside the end of the path

  void OnStart() override;

 private:
  void TryAdd(int index);
  void CutTo(size_t length);
  void Forget();
  void OnWordSubmitted(const std::string&) { Forget(); }  // a hint may have taken its tiles off
  void ShowPreview(bool withButtons);
  void BuildPoints();
  void DrawLine();

  Ref<Line> lineRenderer;
  std::vector<Vec2> points;  // the middles of the path's tiles, on the screen
  bool isDragging = false;
  int downOnIndex = -1;  // the tile on which this press began a path
};

}  // namespace KVQ::Tilewhirl
