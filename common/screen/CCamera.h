#pragma once
// Nothing uses this yet. Fits the camera on its object to the screen: the whole design area stays
// in sight, within limits of width, height and shape, and more is seen around it where the screen
// has room. The object takes the size of what is seen.

#include "engine/scene/Component.h"

class CCamera : public Component {
 public:
  bool landscape = false;
  // Of the design area.
  float minWidth = 1080, minHeight = 1920, maxWidth = 1080, maxHeight = 1920;
  Event<> onScreenSizeChanged;  // after every fit

  // Half of the design area, from its centre.
  float width() const { return width_; }
  float height() const { return height_; }
  Vec2 seen() const { return seen_; }  // all that is seen

  void UpdateCamera();

  void OnCreated() override { UpdateCamera(); }
  void OnUpdate() override;

 private:
  float width_ = 0, height_ = 0;
  Vec2 seen_, screen_;
};
