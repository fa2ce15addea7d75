#pragma once
// Lays out what a store sells. Cards, which are the children that grow, share their lines as evenly
// as they can; anything else has a line to itself and keeps its size.

#include "engine/ui/layout/ChildLayout.h"

class PackFlow : public ChildLayout {
 public:
  void SetVerticalSpacing(float spacing) { Change(spacing_, Vec2{spacing_.x, spacing}); }

  bool Arrange() override;
  std::optional<Vec2> wantedSize() const override;

 private:
  static const bool described_;
  struct Line {
    std::vector<SceneObject*> children;
    bool ofCards = false;
    float height = 0;
  };
  std::vector<Line> Lines() const;

  Vec2 spacing_{24, 32};
};
