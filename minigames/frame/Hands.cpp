/*
 * Passes each action of a solver to the driver and then looks whether the game's object is still
 * there and active, throwing Driver::GameGone out of the call if not.
 */
#include "minigames/frame/Hands.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/play/Driver.h"
#include "minigames/frame/hud/MinigamePause.h"

namespace KVQ::Minigames {

void Hands::Look() const {
  if (!game_ || !game_->object()->activeInTree()) throw Driver::GameGone();
}

void Hands::Touch(const std::vector<Vec2>& places) {
  driver_.Touch(places);
  Look();
}

bool Hands::Tap(const std::string& name) {
  const bool done = driver_.Run("tap " + name).ok;
  Look();
  return done;
}

void Hands::Press(Vec2 place) {
  driver_.Press(place);
  Look();
}

void Hands::Release() {
  driver_.Release();
  Look();
}

void Hands::Frame() {
  driver_.host().Frame();
  Look();
}

void Hands::Wait(double seconds) {
  driver_.Wait(seconds);
  Look();
}

void Hands::Idle() {
  driver_.Idle();
  Look();
}

void Hands::AwaitScene() {
  while (MetaGame().IsLoadingScene()) Wait(0.1);
}

// Gives up after 60 waits of 0.1, about 6 seconds. The condition is asked once more after the
// loop, so it must bear repeated calls.
bool Hands::Await(const Callback<bool()>& condition) {
  constexpr int kSteps = 60;
  for (int step = 0; step < kSteps && !condition() && !IsHeld(); ++step) Wait(0.1);
  return condition() && !IsHeld();
}

}  // namespace KVQ::Minigames
