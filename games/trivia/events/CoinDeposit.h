#pragma once
// Coins that have been paid fly from their counter to a button, while nothing can be touched. Start
// it on the window: the lock goes with that.

#include "engine/scene/Routine.h"

class CurrencyCollectAnimationInstantiator;
class SceneObject;

Routine CoinDeposit(CurrencyCollectAnimationInstantiator* counter, int coins, SceneObject* to,
                    Action then);
