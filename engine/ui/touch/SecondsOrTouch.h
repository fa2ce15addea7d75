#pragma once
// Time to look at what was won. Who touches the screen need not wait for its end.
//
//   co_await SecondsOrTouch(1.5f);

#include "engine/scene/Routine.h"

Routine SecondsOrTouch(float seconds);
