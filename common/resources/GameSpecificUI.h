#pragma once
// The templates of the coin counter and its animations that a game uses while it wears no theme.
// Each game may have its own, in the template "UI/GameSpecificUI" of its folder.

#include "engine/scene/Component.h"

class GameSpecificUI : public Component {
 public:
  static GameSpecificUI* currentGame();  // none, with a warning, when the game has no such file

  SceneObject* statViewMoldkit = nullptr;
  SceneObject* gridCoinCollectAnimation = nullptr;
  SceneObject* animatedCoin = nullptr;
  SceneObject* coinsGainedAnimContents = nullptr;

  // These two ask the theme first.
  SceneObject* AnimatedCoin() const;
  SceneObject* CoinsGainedAnimContents() const;
};
