#pragma once
// Tells what stars are good for. All of it stands in its template.

#include "engine/scene/Component.h"

class WGStarsInfoPopup : public Component {};
