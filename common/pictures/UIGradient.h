#pragma once
// An image shaded from one colour to another at any angle. UIGradientSpinner on the same object
// lets the shade go round.

#include "engine/ui/graphics/Image.h"

class UIGradient : public Image {
 public:
  const Color& color1() const { return m_color1_; }  // above, at angle 0
  void SetColor1(const Color& color) { ChangeShape(m_color1_, color); }
  const Color& color2() const { return m_color2_; }
  void SetColor2(const Color& color) { ChangeShape(m_color2_, color); }
  float angle() const { return m_angle_; }  // degrees; at 90 the first colour is on the right
  void SetAngle(float degrees) { ChangeShape(m_angle_, degrees); }

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  static const bool described_;

  Color m_color1_, m_color2_;
  float m_angle_ = 0;
  bool m_ignoreRatio_ = true;  // off: the angle is that on the screen, whatever the image's shape
};

// Nothing uses this yet.
class UIGradientSpinner : public Component {
 public:
  float angleIncrement = 10;  // degrees a step

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine Spin();
};
