#pragma once
// The rules of the block puzzle on three pages: in the first level, and from the menus.

#include "ui/menus/WGHowToPlayPopup.h"

class Button;
class Label;

namespace Tessarock {

class TKQHowToPlayPopup : public WGHowToPlayPopup {
 public:
  Ref<Button> closeButton, backButton, forwardButton;
  Ref<Label> forwardButtonText;
  Ref<SceneObject> forwardButtonArrow;
  std::vector<Ref<SceneObject>> pages;  // the second tells of turning

  void OnCreated() override;

 private:
  void ProcessPages();
  void OpenPage(int index);
  void SetForwardButtonText(int index);
  void OnBackwardPressed();
  void OnForwardPressed();
  void OnClosePressed() { CloseWindow(); }

  int currentIndex = 0;
  std::vector<Ref<SceneObject>> processedPages;
};

}  // namespace Tessarock
