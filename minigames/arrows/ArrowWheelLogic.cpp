/*
 * Carries a shot from the bow to its result. FireArrow puts a copy of the arrow into
 * FlyingArrowsContainer, each fixed step looks whether one has reached the rim, and CheckCollision
 * moves it to StuckArrowsContainer and hands the word at the bottom to HandleHitRegion. An arrow
 * that breaks on another comes in through HandleHitArrow. RegionsHit holds the words found so far;
 * Setup empties it, or the new set would start with words already hit.
 */
#include "minigames/arrows/ArrowWheelLogic.h"

#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"
#include "minigames/arrows/ArrowWheelDisc.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelUIController.h"
#include "minigames/arrows/FlyingArrow.h"
#include "minigames/arrows/WordBow.h"
#include "minigames/frame/services/MinigameAudioController.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(ArrowWheelLogic, Component) {
  REQUIRED(Wheel, bow, ArrowMoldkit, FlyingArrowsContainer, StuckArrowsContainer);
  FIELDS(WheelRadius, ArrowHeadLength, FlyingArrowSpeed);
}

static ArrowWheelGameManager& Game() {
  return *ArrowWheelGameManager::Instance();
}

void ArrowWheelLogic::InitKestrelSingleton() {
  distanceHit = WheelRadius - ArrowHeadLength;
  usualStep = Time::fixedStep();
  Time::SetFixedStep(1 / 240.f);  // several to a frame, or the wheel would stutter
}

// The fixed step is global, so the old one is put back here; 0 means that it was never changed.
void ArrowWheelLogic::OnDestroyed() {
  if (usualStep > 0) Time::SetFixedStep(usualStep);
}

int ArrowWheelLogic::RegionAt(float wheelAngle) {
  // Each word fills 72 degrees around its middle, hence the 36. At 80 degrees, 116 / 72 gives 1;
  // at -80, -44 / 72 is floored to -1, which the next line turns into 4.
  const int region = int(std::floor((double(wheelAngle) + 36) / 72)) % 5;
  return region < 0 ? region + 5 : region;
}

float ArrowWheelLogic::SpeedMultiplier() const {
  return Wheel->SpeedMultiplier();
}

void ArrowWheelLogic::Setup(const std::vector<std::string>& words, float secondsPerRotation) {
  RegionsHit.clear();
  ClearStuckArrows();
  ClearFlyingArrows();
  Wheel->Setup(words, secondsPerRotation);
  Wheel->object()->SetSize({2 * WheelRadius, 2 * WheelRadius});
}

void ArrowWheelLogic::ClearStuckArrows() {
  for (SceneObject* const arrow : std::vector(StuckArrowsContainer->children())) arrow->Destroy();
}

void ArrowWheelLogic::ClearFlyingArrows() {
  for (SceneObject* const arrow : std::vector(FlyingArrowsContainer->children())) arrow->Destroy();
}

// ---- a shot ----

void ArrowWheelLogic::FireArrow() {
  bow->OnFire();
  SceneObject* const arrow = SceneObject::Copy(ArrowMoldkit, FlyingArrowsContainer);
  arrow->Get<FlyingArrow>()->SetSpeed(FlyingArrowSpeed);
}

void ArrowWheelLogic::OnUpdate() {
  if (Input::KeyPressed("Space") && Game().IsPlaying() && !IsHeld()) FireArrow();
}

void ArrowWheelLogic::OnFixedStep() {
  if (IsHeld()) return;
  // The children are copied first, as a hit moves an arrow to another parent. IsPlaying is asked
  // for each one, since the arrow before it may have ended the round.
  for (SceneObject* const arrow : std::vector(FlyingArrowsContainer->children()))
    if (Game().IsPlaying()) CheckCollision(arrow->Get<FlyingArrow>());
}

void ArrowWheelLogic::CheckCollision(FlyingArrow* arrow) {
  const Vec2 hub = Wheel->object()->position();
  if (arrow->hit || hub.y - arrow->object()->position().y > WheelRadius) return;
  arrow->ClearRigidBody();
  Wheel->PlaySound();
  Wheel->Quiver();
  arrow->object()->SetPosition({hub.x, hub.y - distanceHit});
  arrow->object()->SetParent(StuckArrowsContainer);
  // Collider and tag stay away for a second of play; until then a quick next shot does not break
  // on this arrow.
  arrow->SetNormalColliderActive(false);
  StartRoutine(DelayActiveCollider(arrow));
  HandleHitRegion(RegionAt(Wheel->object()->rotation()));
}

Routine ArrowWheelLogic::DelayActiveCollider(Ref<FlyingArrow> arrow) {
  co_await SecondsOfPlay(1);
  if (!arrow) co_return;
  arrow->object()->SetTag(FlyingArrow::kStuck);
  arrow->SetNormalColliderActive(true);
}

// ---- what comes of it ----

void ArrowWheelLogic::HandleHitRegion(int regionIndex) {
  if (!Game().IsPlaying() || std::ranges::count(RegionsHit, regionIndex)) return;
  if (regionIndex == badRegionIndex) return HandleFailure(true);
  RegionsHit.push_back(regionIndex);
  Audio().PlayGameSpecificSound("CorrectWord", 0, 0.9f);
  ArrowWheelUIController::Instance()->ShowCheck();
  Wheel->IncreSpeed();
  // Five places less the odd one: the fourth good word completes the level.
  if (RegionsHit.size() == WordRegionRanges.size() - 1) HandleLevelComplete();
}

void ArrowWheelLogic::HandleHitArrow() {
  if (!Game().IsPlaying()) return;
  Audio().PlayGameSpecificSound("ArrowHitArrow", 0, 1.f);
  HandleFailure(false);
}

void ArrowWheelLogic::HandleFailure(bool hitBadRegion) {
  // A broken arrow costs a heart while more than one is left, and the others fly on. The odd word
  // goes straight to the game's HandleFailure, whatever the hearts.
  if (!hitBadRegion) return Game().HandleSoftFailure();
  Game().HandleFailure();
  Audio().PlayGameSpecificSound("WrongWord", 0, 1.f);
  ArrowWheelUIController::Instance()->ShowX();
  ClearFlyingArrows();
}

void ArrowWheelLogic::HandleLevelComplete() {
  Game().HandleLevelComplete();
  ClearFlyingArrows();
}

}  // namespace KVQ::Minigames::ArrowWheel
