#pragma once
// While the scene of a raid or attack lies above the game, windows open here, in front of it.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

class RaidAttackWindow : public KVQWindow {};
class RaidAttackWindowManager
    : public OverlayWindowManager<RaidAttackWindowManager, RaidAttackWindow> {};
