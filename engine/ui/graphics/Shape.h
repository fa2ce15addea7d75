#pragma once
// A rounded rectangle, a circle or a ring drawn in code: crisp at any size, without a picture.

#include "engine/data/Names.h"
#include "engine/ui/Surface.h"

enum class ShapeForm : uint8_t { Round, Circle, Ring };
ENUM_NAMES(ShapeForm, Round, Circle, Ring)

class Shape : public Surface {
 public:
  ShapeForm form() const { return form_; }
  void SetForm(ShapeForm form) { ChangeShape(form_, form); }                  // For tests.
  float radius() const { return radius_; }                                    // For tests.
  void SetRadius(float radius) { ChangeShape(radius_, radius); }              // For tests.
  void SetThickness(float thickness) { ChangeShape(thickness_, thickness); }  // For tests.

  // Circles and rings are touched inside their outer edge.
  bool Contains(Vec2 own) const override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  static const bool described_;

  ShapeForm form_ = ShapeForm::Round;
  float radius_ = 48;    // of a round one's corners; held to half its height
  float thickness_ = 8;  // of a ring
};
