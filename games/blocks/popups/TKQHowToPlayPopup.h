#pragma once
// The rules of the block puzzle on three pages. Before the first level only one of them shows, as
// the board itself teaches the rest.

#include "ui/menus/WGHowToPlayPopup.h"

namespace Tessarock {

class TKQHowToPlayPopup : public WGHowToPlayPopup {
 public:
  Ref<Button> closeButton, backButton, forwardButton;
  Ref<Label> forwardButtonText;
  Ref<SceneObject> forwardButtonArrow;
  std::vector<Ref<SceneObject>> pages;  // the second tells of turning
  bool onlyFirstPage = false;           // to be set before the window is seen

  void OnCreated() override;

 private:
  void ProcessPages();
  void OpenPage(int index);
  void SetForwardButtonText(int index);
  void OnBackwardPressed() { OpenPage(std::max(0, currentIndex - 1)); }
  void OnForwardPressed();
  void OnClosePressed() { CloseWindow(); }

  int currentIndex = 0;
  std::vector<Ref<SceneObject>> processedPages;
};

}  // namespace Tessarock
