// How the driver's `solve` plays Word Arrows: a move is a shot. It keeps a finger down and lifts it
// when the arrow would meet a new word and nothing on its way.

#include "engine/play/Driver.h"
#include "minigames/arrows/ArrowWheelDisc.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/WordBow.h"
#include "minigames/frame/Hands.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::ArrowWheel {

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

DriverAnswer ArrowWheelGameManager::Solve(Hands& hands, int moves) {
  constexpr int kPatience = 1200;  // frames, more than two slow turns
  constexpr int kMostShots = 200;  // the store's sheet may lie over the bow
  const ArrowWheelLogic& field = *ArrowWheelLogic::Instance();
  for (moves = std::min(moves, kMostShots); moves > 0 && TakesMoves(); --moves) {
    hands.Press(field.bow->object()->worldPosition());
    int frames = 0;
    for (; TakesMoves() && !IsGoodMoment(field) && frames < kPatience; ++frames) hands.Frame();
    hands.Release();
    hands.Wait(0.45);
    if (frames == kPatience) return DriverAnswer::Error("no clear shot");
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::ArrowWheel
