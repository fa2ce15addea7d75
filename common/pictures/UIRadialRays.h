#pragma once
// Nothing uses this yet. Light drawn in code: a sunburst with a soft glow in its middle, and a
// single ray.

#include "engine/ui/graphics/Graphic.h"

class UIRadialRays : public Graphic {
 public:
  const TextureRef& picture() const { return m_Texture_; }  // none: plain light
  void SetPicture(TextureRef picture) { ChangeShape(m_Texture_, picture); }
  float rotation() const { return rotation_; }  // degrees
  void SetRotation(float degrees) { ChangeShape(rotation_, degrees); }

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return m_Texture_; }

 private:
  static const bool described_;

  Color innerColor_, outerColor_, innerGlowColor_{1, 1, 1, 0.75f};
  int rayCount_ = 16;
  float rotation_ = 0;
  float innerGlowRadius_ = 0.75f;  // a part of the rays' length
  TextureRef m_Texture_;
};

// Nothing uses this yet. Widens from the bottom of its rectangle to the top.
class BasicRay : public Graphic {
 public:
  const TextureRef& picture() const { return m_Texture_; }
  void SetPicture(TextureRef picture) { ChangeShape(m_Texture_, picture); }

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return m_Texture_; }

 private:
  static const bool described_;

  Color innerColor_{1, 0.92f, 0.54f, 1}, outerColor_{1, 0.92f, 0.54f, 0.25f};
  float shrinkSource_ = 0.5f;  // 0: as wide below as above; 1: begins in a point
  TextureRef m_Texture_;
};
