#pragma once
// Shows one of several pages, with a row of dots and two arrows to turn them. With more pages than
// `maxPageDots` a number takes the place of the dots; then the owner paints the page himself, from
// PageIndexChanged.

#include "engine/scene/Component.h"

#include <vector>

class PanelryPageDisplay : public Component {
 public:
  int maxPageDots = 4;
  SceneObject* pageDotMoldkit = nullptr;  // a button
  Ref<SceneObject> dotGridTransform;      // parent of the dots
  Ref<SceneObject> dotControlGroup;       // the row of arrows and dots
  Ref<Button> button_left, button_right;
  std::vector<Ref<SceneObject>> pages;
  Ref<Label> pageNumbering;     // "03/12"; without it there are always dots
  bool refreshOnEnable = true;  // begins again at the first page
  bool hideControls = false;    // while there is only one page
  Event<int> PageIndexChanged;

  int currentPageIndex() const { return currentPageIndex_; }
  int NumPages() const;  // as many as there are page objects, unless set
  void SetNumPages(int pages) { numPages_ = pages; }

  void Load(const std::vector<SceneObject*>& newPages);
  void PageLeft() { SetPage(currentPageIndex_ - 1); }
  void PageRight() { SetPage(currentPageIndex_ + 1); }
  void SetToPage(int index, bool force = false) { SetPage(index, force); }
  // `force`: also when that page shows already.
  virtual void SetPage(int index, bool force = false);

  void OnCreated() override;
  void OnEnabled() override {
    if (refreshOnEnable) SetPage(0, true);
  }

 private:
  bool numbered() const { return pageNumbering && NumPages() > maxPageDots; }
  void CreatePageDots();

  int numPages_ = -1;
  int currentPageIndex_ = 0;
  std::vector<Ref<Button>> pageDots_;  // as many as were ever needed
};
