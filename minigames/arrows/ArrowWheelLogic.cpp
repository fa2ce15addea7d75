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

using This = ArrowWheelLogic;
static const auto described = Describe<This, Component>("ArrowWheelLogic")
                                  .Required("Wheel", &This::Wheel)
                                  .Required("bow", &This::bow)
                                  .Required("ArrowMoldkit", &This::ArrowMoldkit)
                                  .Required("FlyingArrowsContainer", &This::FlyingArrowsContainer)
                                  .Required("StuckArrowsContainer", &This::StuckArrowsContainer)
                                  .Field("WheelRadius", &This::WheelRadius)
                                  .Field("ArrowHeadLength", &This::ArrowHeadLength)
                                  .Field("FlyingArrowSpeed", &This::FlyingArrowSpeed);

static ArrowWheelGameManager& Game() {
  return *ArrowWheelGameManager::Instance();
}

static MinigameAudioController& Audio() {
  return *MinigameAudioController::Instance();
}

void This::InitKestrelSingleton() {
  distanceHit = WheelRadius - ArrowHeadLength;
  usualStep = Time::fixedStep();
  Time::SetFixedStep(1 / 240.f);  // several to a frame, or the wheel would stutter
}

void This::OnDestroyed() {
  if (usualStep > 0) Time::SetFixedStep(usualStep);
}

int This::RegionAt(float wheelAngle) {
  const int region = int(std::floor((double(wheelAngle) + 36) / 72)) % 5;
  return region < 0 ? region + 5 : region;
}

float This::SpeedMultiplier() const {
  return Wheel->SpeedMultiplier();
}

void This::Setup(const std::vector<std::string>& words, float secondsPerRotation) {
  RegionsHit.clear();
  ClearStuckArrows();
  ClearFlyingArrows();
  Wheel->Setup(words, secondsPerRotation);
  Wheel->object()->SetSize({2 * WheelRadius, 2 * WheelRadius});
}

void This::ClearStuckArrows() {
  for (SceneObject* const arrow : std::vector(StuckArrowsContainer->children())) arrow->Destroy();
}

void This::ClearFlyingArrows() {
  for (SceneObject* const arrow : std::vector(FlyingArrowsContainer->children())) arrow->Destroy();
}

// ---- a shot ----

void This::FireArrow() {
  bow->OnFire();
  SceneObject* const arrow = SceneObject::Copy(ArrowMoldkit, FlyingArrowsContainer);
  arrow->Get<FlyingArrow>()->SetSpeed(FlyingArrowSpeed);
}

void This::OnUpdate() {
  if (Input::KeyPressed("Space") && Game().IsPlaying() && !IsHeld()) FireArrow();
}

void This::OnFixedStep() {
  if (IsHeld()) return;
  for (SceneObject* const arrow : std::vector(FlyingArrowsContainer->children()))
    if (Game().IsPlaying()) CheckCollision(arrow->Get<FlyingArrow>());
}

void This::CheckCollision(FlyingArrow* arrow) {
  const Vec2 hub = Wheel->object()->position();
  if (arrow->hit || hub.y - arrow->object()->position().y > WheelRadius) return;
  arrow->ClearRigidBody();
  Wheel->PlaySound();
  Wheel->Quiver();
  arrow->object()->SetPosition({hub.x, hub.y - distanceHit});
  arrow->object()->SetParent(StuckArrowsContainer);
  arrow->SetNormalColliderActive(false);
  StartRoutine(DelayActiveCollider(arrow));
  HandleHitRegion(RegionAt(Wheel->object()->rotation()));
}

Routine This::DelayActiveCollider(Ref<FlyingArrow> arrow) {
  co_await SecondsOfPlay(1);
  if (!arrow) co_return;
  arrow->object()->SetTag(FlyingArrow::kStuck);
  arrow->SetNormalColliderActive(true);
}

// ---- what comes of it ----

void This::HandleHitRegion(int regionIndex) {
  if (!Game().IsPlaying() || std::ranges::count(RegionsHit, regionIndex)) return;
  if (regionIndex == badRegionIndex) return HandleFailure(true);
  RegionsHit.push_back(regionIndex);
  Audio().PlayGameSpecificSound("CorrectWord", 0, 0.9f);
  ArrowWheelUIController::Instance()->ShowCheck();
  Wheel->IncreSpeed();
  if (RegionsHit.size() == WordRegionRanges.size() - 1) HandleLevelComplete();
}

void This::HandleHitArrow() {
  if (!Game().IsPlaying()) return;
  Audio().PlayGameSpecificSound("ArrowHitArrow", 0, 1.f);
  HandleFailure(false);
}

void This::HandleFailure(bool hitBadRegion) {
  if (!hitBadRegion) return Game().HandleSoftFailure();
  Game().HandleFailure();
  Audio().PlayGameSpecificSound("WrongWord", 0, 1.f);
  ArrowWheelUIController::Instance()->ShowX();
  ClearFlyingArrows();
}

void This::HandleLevelComplete() {
  Game().HandleLevelComplete();
  ClearFlyingArrows();
}

}  // namespace KVQ::Minigames::ArrowWheel
