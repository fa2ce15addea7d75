#pragma once
// The popups above the store.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

class WGStoreWindow : public KVQWindow {};

class GameStoreWindowManager : public OverlayWindowManager<GameStoreWindowManager, WGStoreWindow> {
};
