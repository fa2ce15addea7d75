#pragma once
// Hides the screens below an overlay scene such as the store, and brings them back as they were.
// Each canvas that takes part carries a CameraOperatorPanelry. Snapshots are a stack, so overlays
// may open overlays.

#include "engine/scene/Component.h"

class CameraOperatorPanelry : public Component {
 public:
  bool IsCameraActive() const;  // whether its canvas shows
  void SetCameraState(bool on);
  Canvas* MyCanvas() const;
};

class CameraManagerPanelry {
 public:
  static void TakeCameraStateSnapshot();
  static void DisableSnapshottedCameras();  // those in the latest snapshot, which stays
  static void RestoreCameraStateSnapshot();
};
