#pragma once
// While the scene of a raid or attack lies above the game, windows open here, in front of it.

#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowManager.h"

class RaidAttackWindow : public KVQWindow {};
class RaidAttackWindowManager : public KVQWindowManager<RaidAttackWindowManager, RaidAttackWindow> {
};
