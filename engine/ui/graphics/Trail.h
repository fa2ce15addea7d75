#pragma once
// A fading ribbon behind an object that moves. It narrows towards its end and stays on the screen
// where the object has been.

#include "engine/ui/graphics/Graphic.h"

#include <vector>

class Trail : public Graphic {
 public:
  float width() const { return width_; }
  void SetWidth(float width) { ChangeLook(width_, width); }
  void Clear();  // before the object jumps elsewhere

  void OnLateUpdate() override;
  void OnDisabled() override;

 protected:
  Matrix place() const override { return {}; }
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  static const bool described_;
  struct Place {
    Vec2 at;  // on the screen
    double time;
  };

  float width_ = 20, seconds_ = 0.4f;  // until a piece of it is gone
  Color colorEnd_{1, 1, 1, 0};         // besides `color`
  std::vector<Place> places_;          // the oldest first
};
