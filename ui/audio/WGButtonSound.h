#pragma once
// Beside a Button: the game's usual button sound is heard at each click, whoever listens to it. All
// shared buttons carry it; one that has a sound of its own says <WGButtonSound enabled="false"/>.
// WGAudioController plays it.

#include "engine/scene/Component.h"

class WGButtonSound : public Component {};
