#pragma once
// A window without anything to see: it lets a panel that lives in the game scene take its turn
// among the popups. Its turn has come when the callback runs; the next popup waits for Close.

#include "ui/windows/Popup.h"

class WGGameSceneFlyoutProxy : public Popup {
 public:
  void setCallback(Action onShow) { onShowCallback_ = std::move(onShow); }

  void OnEnabled() override { onShowCallback_(); }

 private:
  Action onShowCallback_;
};
