// How the driver's `solve` plays Word Arrows: a move is a shot. It keeps a finger down and lifts it
// when the arrow would meet a new word and nothing on its way.

#include "engine/play/Driver.h"
#include "minigames/arrows/ArrowWheelDisc.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/ArrowWheelUIController.h"
#include "minigames/arrows/WordBow.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::ArrowWheel {

static bool TakesShots() {
  return !IsHeld() && ArrowWheelGameManager::Instance()->IsPlaying();
}

static bool IsGoodMoment(const ArrowWheelLogic& field) {
  constexpr float kMargin = 7;  // degrees
  const SceneObject& wheel = *field.Wheel->object();
  const float speed = -360 * field.Wheel->WheelSpin->rotationsPerSecond;
  const float way = wheel.position().y - field.WheelRadius - field.ArrowMoldkit->anchored().y;
  const float arrival = wheel.rotation() - speed * way / field.FlyingArrowSpeed;
  const int region = ArrowWheelLogic::RegionAt(arrival + kMargin);
  if (region != ArrowWheelLogic::RegionAt(arrival - kMargin) ||
      region == ArrowWheelLogic::badRegionIndex || std::ranges::count(field.RegionsHit, region))
    return false;
  // The wheel turns this far while the tip is among the shafts.
  const float swept =
      speed * (field.ArrowMoldkit->height() - field.ArrowHeadLength) / field.FlyingArrowSpeed;
  return std::ranges::none_of(field.StuckArrowsContainer->children(), [&](SceneObject* stuck) {
    const float halfway = arrival + swept / 2 + stuck->rotation();
    return std::abs(std::remainder(halfway, 360.f)) < swept / 2 + kMargin;
  });
}

static bool Shoot(Driver& driver, const ArrowWheelLogic& field) {
  constexpr int kPatience = 1200;  // frames, more than two slow turns
  driver.Press(field.bow->object()->worldPosition());
  int frames = 0;
  while (TakesShots() && !IsGoodMoment(field) && ++frames < kPatience) driver.host().Frame();
  driver.Release();
  driver.Wait(0.45);
  return frames < kPatience;
}

static DriverAnswer Solve(Driver& driver, int moves) {
  for (int step = 0; step < 10 && !TakesShots(); ++step) driver.Wait(0.1);
  if (!TakesShots()) return DriverAnswer::Error("no arrow can be fired");
  for (; moves > 0 && TakesShots(); --moves)
    if (!Shoot(driver, *ArrowWheelLogic::Instance())) return DriverAnswer::Error("no clear shot");
  return DriverAnswer::Ok();
}

static const DriverSolver solver({.name = "ArrowWheel",
                                  .present = [] { return ArrowWheelLogic::Instance() != nullptr; },
                                  .solve = Solve});

}  // namespace KVQ::Minigames::ArrowWheel
