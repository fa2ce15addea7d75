#pragma once
// A sprite without its colours, for what is locked or not yet won. A tint cannot do that: it only
// darkens. Made on the spot, so keep it, and use it for small pictures.

#include "engine/draw/Sprite.h"

// The sprite itself when there is no Renderer.
SpriteRef GreySprite(const SpriteRef& sprite);
