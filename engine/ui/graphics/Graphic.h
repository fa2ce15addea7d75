#pragma once
// Something that shows in its object's rectangle. Derived classes write triangles in `Build`; they
// are kept until a setter or a new size voids them, so a graphic at rest costs nothing.

#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Seen.h"

class DrawList;

class Graphic : public Seen, public Tintable {
 public:
  const Color& color() const { return color_; }  // tints what it shows
  void SetColor(const Color& color) { ChangeLook(color_, color); }
  Color tint() const override { return color_; }
  void SetTint(const Color& color) override { SetColor(color); }

  // Whether a pointer can hit it.
  bool touch() const { return touch_; }
  void SetTouch(bool touch) { touch_ = touch; }
  // In own coordinates. The whole rectangle unless a derived class knows better.
  virtual bool Contains(Vec2 own) const;

  // The size at which it looks natural, for rows and FitContent; zero when it has no wish.
  // `maxWidth` 0: no limit.
  virtual Vec2 wantedSize(float maxWidth = 0) const;

  // ---- called by DrawOrder ----
  virtual void Draw(DrawList& list, float alpha);
  Graphic* graphic() final { return this; }

 protected:
  // The triangles have to be built again.
  void Rebuild() {
    built_ = false;
    Redraw();
  }
  template <class V, class New>
  void ChangeShape(V& field, const New& value) {
    if (field == value) return;
    field = value;
    Rebuild();
  }

  virtual void Build(Mesh& mesh, const Rect& rect) = 0;
  virtual TextureRef texture() const { return nullptr; }
  // From the mesh to the screen: with the object, unless what was drawn stays where it is.
  virtual Matrix place() const;

  Color color_;
  bool touch_ = false;

 private:
  static const bool described_;

  Mesh mesh_;
  Rect builtFor_;
  bool built_ = false;
};
