#pragma once
// The base of every component that has a say in how its object, or what is below it, is drawn:
// graphics, fades, masks and canvases. `DrawOrder` asks them in tree order.

#include "engine/scene/Component.h"

// What an object hands down to those below it.
struct DrawState {
  float alpha = 1;
  bool blocksInput = true;  // a pointer stops here instead of reaching what lies behind
  bool visible = true;
  bool maskBelow = false;  // children show only inside the object's rectangle
  int order = 0;           // of the canvas around
  int clip = -1;           // the innermost mask, as DrawOrder counts them; -1: none
};

class Seen : public Component {
 public:
  // Something changed that shows: the picture is recorded again. Setters say so by themselves.
  static void Redraw() { ++changes_, ++sizeChanges_; }
  static unsigned changes() { return changes_; }
  // Leaves out what only looks different: layouts need not care.
  static unsigned sizeChanges() { return sizeChanges_; }

  // ---- asked by DrawOrder ----
  virtual void Apply(DrawState& state) const { (void)state; }
  virtual Graphic* graphic() { return nullptr; }

  // Overrides call these.
  void OnEnabled() override { Redraw(); }
  void OnDisabled() override { Redraw(); }

 protected:
  // For setters: the same value again costs nothing.
  template <class V, class New>
  void Change(V& field, const New& value) {
    if (field == value) return;
    field = value;
    Redraw();
  }
  // The same for a colour and whatever else has no say in sizes.
  template <class V, class New>
  void ChangeLook(V& field, const New& value) {
    if (field == value) return;
    field = value;
    ++changes_;
  }

 private:
  static inline unsigned changes_ = 0, sizeChanges_ = 0;
};
