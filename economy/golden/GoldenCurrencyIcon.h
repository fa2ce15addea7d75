#pragma once
// Gives the Image or the Particles on its object the picture of the running game's golden currency:
// apple, acorn or star. Templates that show the currency carry it, and write #currency in their
// texts (see Localization.h), so that one template serves every game.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

class GoldenCurrencyIcon : public Component {
 public:
  static SpriteRef OfThisGame();

  void OnCreated() override;
};
