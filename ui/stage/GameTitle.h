#pragma once
// The name of the game in the lobby, in tiles that arrive one after another.

#include "engine/scene/Component.h"

class GameTitle : public Component {
 public:
  SceneObject* tile = nullptr;  // template, with the letter in its first Label
  float step = 112;             // from one tile to the next
  float unevenness = 14;        // every other tile stands so much higher

  void OnCreated() override;
};
