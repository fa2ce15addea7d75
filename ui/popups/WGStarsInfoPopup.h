#pragma once
// Tells what the stars of a daily challenge are good for. All of it stands in its template.

#include "engine/scene/Component.h"

class WGStarsInfoPopup : public Component {};
