#pragma once
// A window onto content that is larger than it. The finger moves the content, which glides on and
// springs back at its edges. Inside another scroll view each takes the direction that is its own.
// It does not cut the content: that is what a Mask is for.

#include "engine/ui/layout/Layout.h"
#include "engine/ui/touch/FingerSpeed.h"
#include "engine/ui/touch/Pointer.h"

class ScrollView : public Layout, public DragHandler, public ScrollHandler {
 public:
  Ref<SceneObject> content;  // below the view
  bool horizontal = false, vertical = true;
  bool elastic = true;  // off: stops dead at the edges
  bool inertia = true;
  // The part of a scroll bar that moves: within its parent it shows which part of the content is
  // seen, and it is gone when all of it is.
  Ref<SceneObject> bar;
  Event<Vec2> scrolled;  // gets `position()`, once in a frame where it changed

  // How far the content has moved from its beginning, leftwards and upwards, in design units.
  Vec2 offset() const;
  void SetOffset(Vec2 offset);  // at most as far as the content reaches now
  Vec2 maxOffset() const;
  // The same from 0 to 1; x from the left end, y from the bottom, so {0, 1} is the beginning. Set
  // after the content changed, it counts with what is new.
  Vec2 position() const;
  void SetPosition(Vec2 position);

  // Moves until the object, which is below the content, is in the middle or as near as possible.
  void ScrollTo(const SceneObject* object, float seconds = 0);
  void GlideTo(Vec2 offset, float seconds);
  void Stop();

  // ---- called by the engine ----
  void OnUpdate() override;
  void OnLateUpdate() override;
  bool Arrange() override;
  bool WantsDrag(const Pointer& pointer) const override;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) override;
  void OnDragEnd(const Pointer& pointer) override;
  bool OnPointerScroll(const Pointer& pointer) override;

 protected:
  void Forget() override {}

 private:
  static const bool described_;

  bool SizesChanged() const;
  Vec2 FromBelow(const SceneObject* below, Vec2 place) const;
  Vec2 OffsetOfContent() const;
  void Place(Vec2 offset);
  Vec2 Limited(Vec2 offset) const;
  Vec2 Stretched(Vec2 offset) const;
  void Glide(float seconds);
  void ShowBar();

  Vec2 offset_;
  Vec2 viewSize_, contentSize_;  // that the offset belongs to
  Vec2 announced_;
  Vec2 speed_;
  bool dragging_ = false;
  Vec2 dragFrom_, offsetFrom_;
  FingerSpeed finger_;
  int64_t flickedIn_ = -1;  // that frame
};
