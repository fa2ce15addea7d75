#pragma once
// The hands with which the driver's `solve` plays a mini-game. The solving ends inside the call in
// which a game has gone, and also when its scene is only about to go.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"

class Driver;

namespace KVQ::Minigames {

class Hands {
 public:
  Hands(Driver& driver, Component& game) : driver_(driver), game_(&game) {}

  void Touch(const std::vector<Vec2>& places);  // presses at the first, and lets go at the last
  bool Tap(const std::string& name);
  void Press(Vec2 place);
  void Release();
  void Frame();
  void Wait(double seconds);
  void Idle();
  void AwaitScene();  // until the game is in full sight, or has gone
  // Waits some seconds for it. False when it does not come, or something holds the game.
  bool Await(const Callback<bool()>& condition);

 private:
  void Look() const;

  Driver& driver_;
  const Ref<Component> game_;
};

}  // namespace KVQ::Minigames
