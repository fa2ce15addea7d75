#pragma once
// Tells what stars are good for. All of it stands in its template. It is for a menu button of the
// type STARS, which no screen has so far.

#include "engine/scene/Component.h"

class WGStarsInfoPopup : public Component {};
