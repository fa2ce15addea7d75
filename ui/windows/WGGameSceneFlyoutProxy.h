#pragma once
// A window without anything to see: it lets a panel that lives in the game scene take its turn
// among the popups. Its turn has come when the callback runs; the next popup waits for Close.

#include "engine/scene/Component.h"

class WGGameSceneFlyoutProxy : public Component {
 public:
  void setCallback(Action onShow) { onShowCallback_ = std::move(onShow); }
  void Close();

  void OnEnabled() override { onShowCallback_(); }

 private:
  Action onShowCallback_;
};
