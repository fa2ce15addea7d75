#pragma once
// Small components that adapt their object to the shape of the screen.

#include "engine/scene/Component.h"

// Nothing uses this yet. Scales it between two sizes, by the screen's width over its height.
class ScaleBasedOnAspectRatio : public Component {
 public:
  float aspectRatioMin = 1, aspectRatioMax = 1.33f;
  float scaleToAtMin = 1, scaleToAtMax = 1.2f;
  bool onlyUpdateOnce = false;

  void OnUpdate() override;
};

// Nothing uses this yet. Picks one of five layouts when it starts.
class BasedOnResolution : public Component {
 public:
  void OnStart() override { Modify(); }

 protected:
  virtual void Modify();
  virtual void Apply17x10() = 0;
  virtual void Apply16x9() = 0;
  virtual void Apply16x10() = 0;
  virtual void Apply3x2() = 0;
  virtual void Apply4x3() = 0;
};

// Nothing uses this yet. Asks the row or column around it for the height of the canvas above.
class SetPreferredHeight : public Component {
 public:
  bool matchCanvasHeight = false;
  float heightOffset = 0;

  void UpdateUI();

  void OnStart() override { UpdateUI(); }
  void OnResized() override { UpdateUI(); }
};

// Nothing uses this yet.
class PanelryDimensionChangeDetector : public Component {
 public:
  Event<> OnDimensionChange;  // the object has another size

  void OnResized() override { OnDimensionChange(); }
};
