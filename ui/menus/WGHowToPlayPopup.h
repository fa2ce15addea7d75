#pragma once
// How the game is played, on a few pages to turn. Other games bring their own pages and derive from
// it.

#include "ui/windows/Popup.h"

class PanelryPageDisplay;

class WGHowToPlayPopup : public Popup {
 public:
  Ref<PanelryPageDisplay> pageDisplay;

  void OpenToPageIndex(int index);  // also before the window is seen
  void CloseWindow() { Close(); }

  void OnStart() override { OpenToPageIndex(page_); }

 private:
  int page_ = 0;
};
