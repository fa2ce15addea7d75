#pragma once
// Pages side by side, one of which is seen: a swipe turns them. Each child of the content is a page
// and keeps its size; a Mask on the pager hides the others.

#include "engine/ui/layout/Layout.h"
#include "engine/ui/touch/FingerSpeed.h"
#include "engine/ui/touch/Pointer.h"

class Pager : public Layout, public DragHandler {
 public:
  Ref<SceneObject> content;
  // Its first child is the mark of one page; there will be one for each, and that of the page in
  // sight is bright.
  Ref<SceneObject> dots;
  Event<int> changed;  // as soon as it is clear which page comes

  int page() const { return page_; }  // from 0
  int pageCount() const;
  void SetPage(int page, bool slide = true);

  bool Arrange() override;
  bool WantsDrag(const Pointer& pointer) const override;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) override;
  void OnDragEnd(const Pointer& pointer) override;

 private:
  static const bool described_;

  std::vector<SceneObject*> Pages() const;
  void Slide();
  void ShowDots(int pages) const;

  int page_ = 0;
  float shown_ = 0;      // between the pages while they move
  bool placed_ = false;  // the first page appears without a slide
  float dragFrom_ = 0, shownFrom_ = 0;
  FingerSpeed finger_;
};
