#pragma once
// The manager of flyouts: small panels that come and go beside the popups, in a queue of their own,
// so neither waits for the other. Usually reached through MetaGameBehavior::ShowPanelryFlyOut.

#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowManager.h"

class WGFlyoutWindow : public KVQWindow {};

class WGFlyoutManager : public KVQWindowManager<WGFlyoutManager, WGFlyoutWindow> {
 public:
  bool isInFront() const override { return true; }
};
