#pragma once
// The hands with which the driver's `solve` plays a mini-game. Time goes by with each of their
// moves, and a link may take the game away meanwhile: then the solving ends inside that call, and
// nothing that is gone is touched.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"

class Driver;

namespace KVQ::Minigames {

class Hands {
 public:
  struct GameGone {};  // thrown by all that follow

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
