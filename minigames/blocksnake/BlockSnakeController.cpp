/*
 * Moves the snake in fixed steps and settles what it meets. Each step goes sideways, then forward;
 * the forward cast leaves what blocks it in currentForwardCollisionBlock, and CalcuateTailStuff
 * turns that into a lost segment, a passed row or a failure. place_ holds the true position in
 * rows, while Follow shows head, tail and camera a little ahead of it between steps. After a
 * failure the component stays off until Init or BeginContinue turns it on.
 */
#include "minigames/blocksnake/BlockSnakeController.h"

#include "app/support/CompanyDevices.h"
#include "common/controls/InputEventsHandler.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TravellingCamera.h"
#include "engine/ui/touch/Input.h"
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"
#include "minigames/blocksnake/BlockSnakeManager.h"
#include "minigames/blocksnake/BlockSnakeUIController.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"

#include <numbers>

namespace KVQ::Minigames::SnackBlock {

DESCRIBE(BlockSnakeController, Component) {
  REQUIRED(blockSnakeCamera, tailparent, lawn, tailMoldkit, tailDeathParticles, passParticles);
  FIELDS(startingLifes, snakeRadius, cameraYOffset);
}

static constexpr float worldWidth = kTrackWidth, worldMax = worldWidth / 2, worldMin = -worldMax;

static void Play(std::string_view sound) {
  Audio().PlayGameSpecificSound(sound, 0, 1);
}

void BlockSnakeController::OnStart() {
  object()->SetSize(Vec2{2, 2} * snakeRadius * kUnit);
  Get<Collider>()->touched.Add(this, &BlockSnakeController::OnTouched);
  Game().GetUIController()->GetDragInput()->HandleDragAction.Add(
      this, &BlockSnakeController::HandleHorizInput);
  if (CompanyDevices::CompanyDevice()) Input::TakeKeys(this, {this, &BlockSnakeController::OnKey});
}

void BlockSnakeController::Init(bool reset) {
  SetEnabled(true);
  // A Continue still waiting would later overwrite the speed. Once stopped it never reaches its
  // own end, so resetting and owedRow_ are cleared by hand.
  StopAllRoutines();
  resetting = owedRow_ = false;
  place_ = {};
  xInputThisFrame = climb_ = 0;
  object()->SetRotation(0);
  // The head must be back at the start before segments are added, because AddTail hangs the first
  // one below the head's present position.
  Follow();

  // Read before myTails is cleared, since the lives are the segments. Without a reset the player
  // keeps as many as were left.
  const int wanted = reset ? startingLifes : livesRemaining();
  myTails.clear();
  // The loop runs over a copy, as destroying a segment changes the list of children.
  for (SceneObject* const tail : std::vector(tailparent->children())) tail->DestroyNow();
  while (livesRemaining() < wanted) AddTail();
  if (reset) _livesUsed = 0;
  removeTailProgress = liveDeductionInterval();
  speed = cachedSpeed = Game().getSpeedForLevel();
}

// The knobs of a first visit may still be on their way.
float BlockSnakeController::liveDeductionInterval() {
  if (_liveDeductionInterval > 0) return _liveDeductionInterval;
  static const Json none;
  const MinigameManager* const session = MinigameManager::Instance();
  const Json& knobs = session ? session->currentKnobsData : none;
  const float wanted = float((knobs.Has("econ") ? knobs["econ"] : knobs)["ctt"].Double());
  // Only a positive value from the knobs is stored. The 0.33 is returned without being kept, so
  // the next call looks again.
  return wanted > 0 ? _liveDeductionInterval = wanted : 0.33f;
}

// ---- moving ----

// Several drags may come between two steps. Of those under a pause only the last is kept.
void BlockSnakeController::HandleHorizInput(float screenDragAmount) {
  xInputThisFrame = screenDragAmount + (Game().IsPaused() ? 0 : xInputThisFrame);
}

void BlockSnakeController::OnFixedStep() {
  // Time is taken off under a pause too, because OnLateUpdate also adds it then.
  unstepped_ -= Time::fixedStep();
  if (Game().IsPaused()) return;
  // Takes back the shift that Follow gave the tail for display, so that the step starts from the
  // true positions.
  tailparent->SetPosition({});
  const Vec2 sideways = DesiredXMovementVector(std::exchange(xInputThisFrame, 0));
  place_ += sideways;
  const Vec2 forward = DesiredYMovementVector();  // from there: no cutting of corners
  place_ += forward;
  // Zero when something blocks the way, so Follow does not show the head inside it.
  climb_ = forward.y;
  TurnTowards(sideways + forward);
  object()->SetPosition(place_ * kUnit);
  CalcuateTailStuff();
}

// Takes way in rows and casts in world space. The result is a view into the caller's buffer, with
// room for ten hits, and holds only until the next cast into that buffer.
std::span<const RayHit> BlockSnakeController::Cast(Vec2 way, Hits& hits) const {
  const SceneObject* const garden = object()->parent();
  const size_t count =
      Physics::CastCircle(garden->ToWorld(place_ * kUnit), garden->ToWorld((place_ + way) * kUnit),
                          snakeRadius * kUnit, hits);
  return std::span(hits).first(count);
}

// The drag is a share of the visible width, turned into rows and kept inside the track. The cast
// spans the whole track, but a wall beyond the target changes nothing. Moving right with a radius
// of 0.3, a wall at 1.2 gives a bound of 1.2 - 0.31 = 0.89.
Vec2 BlockSnakeController::DesiredXMovementVector(float xInput) {
  if (xInput == 0) return {};
  const float side = xInput > 0 ? 1 : -1;
  const float drag = xInput * Screen::visible().w / kUnit;
  float x = std::clamp(place_.x + drag, worldMin + snakeRadius, worldMax - snakeRadius);
  for (const RayHit& hit : Cast({side * worldWidth, 0}, hitStuff)) {
    const auto* const block = hit.collider->Get<BlockSnakeBlock>();
    if (!block || !block->Hurts()) continue;
    constexpr float kGap = 0.01f;  // so that it slides along without catching on the next corner
    const float wall = object()->parent()->FromWorld(hit.point).x / kUnit;
    const float bound = wall - side * (snakeRadius + kGap);
    x = side > 0 ? std::min(x, bound) : std::max(x, bound);
    // The first block that hurts sets the bound, so the hits have to come nearest first.
    break;
  }
  return {x - place_.x, 0};
}

Vec2 BlockSnakeController::DesiredYMovementVector() {
  // The test for zero comes first because ForwardCollision divides by speed. At a step of 0.01 and
  // 0.425 seconds a row, a free step climbs about 0.0235 rows.
  if (speed == 0 || ForwardCollision()) return {};
  return {0, Time::fixedStep() / speed};
}

bool BlockSnakeController::ForwardCollision() {
  currentForwardCollisionBlock = nullptr;
  for (const RayHit& hit : Cast({0, Time::fixedStep() / speed}, hitStuffVert)) {
    auto* const block = hit.collider->Get<BlockSnakeBlock>();
    // A correct word stops the snake for this step as well, which is how CalcuateTailStuff learns
    // that the row was reached. Fruit does not block.
    if (!block || !(block->Hurts() || block->IsWord())) continue;
    currentForwardCollisionBlock = block;
    return true;
  }
  speed = cachedSpeed;
  return false;
}

void BlockSnakeController::TurnTowards(Vec2 move) const {
  // The added upward part keeps the head from lying flat: straight up gives (0, 5) and 0 degrees,
  // purely right gives (4, 1) and about -76.
  const Vec2 ahead = move.Normalised() * 4 + Vec2{0, 1};
  const float wanted = std::atan2(ahead.y, ahead.x) * 180 / std::numbers::pi_v<float> - 90;
  const float now = object()->rotation();
  // The remainder picks the shorter way round: from 170 to -170 it turns by 20, not by -340. At a
  // step of 0.01 the head covers 7 percent of the difference.
  object()->SetRotation(now + std::remainder(wanted - now, 360.f) * Time::fixedStep() * 7);
}

void BlockSnakeController::OnLateUpdate() {
  unstepped_ = std::clamp(unstepped_ + Time::delta(), 0.f, Time::fixedStep());
  if (!Game().IsPaused()) Follow();
}

// A frame holds now one step, now two. Shown as far ahead as the time left over, the climb is even.
void BlockSnakeController::Follow() const {
  constexpr float kLawnRows = 4;
  const Vec2 lead{0, climb_ * unstepped_ / Time::fixedStep()};
  object()->SetPosition((place_ + lead) * kUnit);
  tailparent->SetPosition(lead * kUnit);
  blockSnakeCamera->LookAt({0, (place_.y + lead.y + cameraYOffset) * kUnit});
  // The lawn jumps four rows at a time; at row 9 it stands at 12.
  lawn->SetPosition({0, std::ceil(place_.y / kLawnRows) * kLawnRows * kUnit});
}

// ---- what it runs into ----

void BlockSnakeController::CalcuateTailStuff() {
  if (resetting) return;
  const BlockSnakeBlock* const block = std::exchange(currentForwardCollisionBlock, nullptr);
  if (!block) {
    removeTailProgress = liveDeductionInterval();  // the first touch costs at once
    return;
  }
  if (!block->Hurts()) return PassRow(*block);
  // The progress starts out full, so the first step of contact costs a segment. LoseTail sets it
  // to 0, and at an interval of 0.33 the next goes about 33 steps later.
  removeTailProgress += Time::fixedStep();
  if (removeTailProgress < liveDeductionInterval() || myTails.empty()) return;

  LoseTail();
  // Ends the previous punch first, so that the new one starts from the block's proper scale and
  // the distortions do not add up.
  Tween::CompleteAll(block->object()->child(0));
  Tween::PunchScale(block->object()->child(0), {0.06f, -0.14f}, 0.25f, 2);
  // Each lost segment takes a letter off a wrong word, so one of three letters gives way after
  // three. A hedge never wears down.
  const bool wornDown = block->IsWord() && block->RemoveLastLetter();
  if (!myTails.empty()) {
    if (wornDown) PassRow(*block);
    return;
  }
  // A continue should not begin against the same hedge. A row worn down with the last segment
  // counts once the snake goes on, or the track would end one level short of its checkpoint.
  if (wornDown || !block->IsWord()) block->object()->parent()->SetActive(false);
  owedRow_ = wornDown;
  SetEnabled(false);
  Game().HandleFailed();
}

// The whole row is switched off, not just this block, so its other words cannot be hit afterwards.
void BlockSnakeController::PassRow(const BlockSnakeBlock& block) {
  Burst(passParticles, block.object());
  block.object()->parent()->SetActive(false);
  OnWordBlockCollision();
}

void BlockSnakeController::OnWordBlockCollision() {
  Play("CorrectWord");
  Game().HandleComplete();
  // Asked for after HandleComplete, since the speed depends on the player's level.
  speed = cachedSpeed = Game().getSpeedForLevel();
}

void BlockSnakeController::OnTouched(const Contact& contact) {
  if (!contact.other || !contact.other->trigger) return;
  const auto* const block = contact.other->object()->GetAbove<BlockSnakeBlock>();
  // Collisions are ignored while the component is off. The block is looked for upwards, so the
  // collider may sit on a child of it.
  if (!block || !enabled()) return;
  if (block->myType == SnakeGridSpaceType::foodSpace) {
    block->object()->SetActive(false);
    AddTail();
  } else if (block->IsWord() && !Game().hasFTUXCollided) {
    Game().DisableAvoidText();
  }
}

// ---- the tail ----

void BlockSnakeController::AddTail() {
  Play("AddTail");
  const float diameter = 2 * 0.75f * snakeRadius;
  const SceneObject* const before = myTails.empty() ? object() : myTails.back().get();
  SceneObject* const tail = SceneObject::Copy(tailMoldkit, tailparent);
  myTails.emplace_back(tail);
  tail->MoveToBack();
  tail->SetSize(Vec2{diameter, diameter} * kUnit);
  tail->SetPosition(before->position() - Vec2{0, diameter * kUnit});
  Tie(tail, object(), diameter * float(myTails.size()));
  if (before != object()) Tie(tail, before, diameter);
  Tween::Scale(tail->child(0), 1, 0.25f).From(0.f).SetEase(Ease::kOutBack);
}

void BlockSnakeController::Tie(SceneObject* tail, const SceneObject* to, float rows) const {
  Joint& rope = *tail->Add<Joint>();
  rope.kind = JointKind::Rope;
  rope.other = to->Get<Body>();
  rope.length = rows * kUnit;
}

// Needs at least one segment. The burst is made while the segment still exists, as it starts from
// there.
void BlockSnakeController::LoseTail() {
  removeTailProgress = 0;
  Burst(tailDeathParticles, myTails.back());
  myTails.back()->DestroyNow();
  myTails.pop_back();
  ++_livesUsed;
  Play("Collision");
}

void BlockSnakeController::Burst(const SceneObject* effect, SceneObject* at) const {
  SceneObject* const burst = SceneObject::Copy(effect, at);  // it is thrown as soon as it is there
  // Moved to the garden, or the burst would vanish together with the thing it came from.
  burst->SetParent(object()->parent());
  burst->DestroyAfter(1.5f);
}

void BlockSnakeController::BeginContinue() {
  SetEnabled(true);
  StopAllRoutines();
  StartRoutine(Continue());
}

// The snake stands and blinks, and may be steered meanwhile.
Routine BlockSnakeController::Continue() {
  constexpr float kStagger = 0.1f, kBlink = 0.9f, kRest = 3;
  resetting = true;
  removeTailProgress = liveDeductionInterval();
  for (int i = 0; i < startingLifes; ++i) AddTail();
  // Zero stops the climb alone; drags still move the snake sideways.
  speed = 0;
  float delay = 0;
  for (SceneObject* const tail : myTails) {
    Tween::Alpha(tail, 0, kBlink).SetDelay(delay).SetLoops(3).OnComplete([tail] {
      Tween::Alpha(tail, 1, 0.1f);
    });
    delay += kStagger;
  }
  // With three segments the blinks start at 0, 0.1 and 0.2 seconds, and the wait is 0.3 + 3 = 3.3.
  // Time under a pause does not count.
  for (float left = delay + kRest; left > 0; left -= Game().IsPaused() ? 0 : Time::delta())
    co_await NextFrame();
  speed = cachedSpeed = Game().getSpeedForLevel();
  resetting = false;
  if (std::exchange(owedRow_, false)) OnWordBlockCollision();
}

// Connected only where CompanyDevice() is true. T adds a segment, and with it a life.
bool BlockSnakeController::OnKey(const KeyPress& press) {
  if (press.key != "T" || Game().IsPaused()) return false;
  AddTail();
  return true;
}

}  // namespace KVQ::Minigames::SnackBlock
