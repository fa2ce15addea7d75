#pragma once
// Tells how golden apples are won and what they are good for. All of it stands in its template.

#include "engine/scene/Component.h"

class WGGoldenApplesInfoPopup : public Component {};
