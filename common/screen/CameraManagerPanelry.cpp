/*
 * Remembers which canvases were visible, hides them and later restores them. Take a snapshot
 * first: the other two calls work on the latest one and do nothing when there is none.
 */
#include "common/screen/CameraManagerPanelry.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"

#include <utility>
#include <vector>

DESCRIBE(CameraOperatorPanelry, Component) {}

bool CameraOperatorPanelry::IsCameraActive() const {
  return MyCanvas()->visible();
}

void CameraOperatorPanelry::SetCameraState(bool on) {
  MyCanvas()->SetVisible(on);
}

Canvas* CameraOperatorPanelry::MyCanvas() const {
  // Adds a canvas where the object has none, so even asking for the state can change the object.
  return GetOrAdd<Canvas>();
}

using Snapshot = std::vector<std::pair<Ref<CameraOperatorPanelry>, bool>>;
static std::vector<Snapshot>& snapshots = PerWorld();

void CameraManagerPanelry::TakeCameraStateSnapshot() {
  Snapshot& snapshot = snapshots.emplace_back();
  for (CameraOperatorPanelry* one : Scenes::FindAll<CameraOperatorPanelry>(true))
    snapshot.emplace_back(one, one->IsCameraActive());
}

void CameraManagerPanelry::DisableSnapshottedCameras() {
  if (snapshots.empty()) return;
  for (const auto& [one, wasOn] : snapshots.back())
    if (one) one->SetCameraState(false);
}

void CameraManagerPanelry::RestoreCameraStateSnapshot() {
  if (snapshots.empty()) return;
  for (const auto& [one, wasOn] : snapshots.back())
    if (one) one->SetCameraState(wasOn);
  // Uncovers the snapshot of the overlay beneath, so each one taken needs its own restore.
  snapshots.pop_back();
}
