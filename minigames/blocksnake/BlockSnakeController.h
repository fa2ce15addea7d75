#pragma once
// The snake: a head that climbs and follows the finger, and segments on ropes behind it, which are
// its lives. Fruit adds one; pressing against a hedge or a wrong word loses one after the other.

#include "engine/physics/Physics.h"
#include "engine/scene/Component.h"

#include <array>

struct Contact;
class TravellingCamera;

namespace KVQ::Minigames::SnackBlock {

class BlockSnakeBlock;

class BlockSnakeController : public Component {
 public:
  Ref<TravellingCamera> blockSnakeCamera;
  Ref<SceneObject> tailparent;
  Ref<SceneObject> lawn;  // repeats every four rows, and is moved along in such steps
  SceneObject *tailMoldkit = nullptr, *tailDeathParticles = nullptr, *passParticles = nullptr;
  int startingLifes = 3;
  float snakeRadius = 0.3f, cameraYOffset = -3;
  std::vector<Ref<SceneObject>> myTails;

  Vec2 place() const { return place_; }  // in rows, from the start
  int livesRemaining() const { return int(myTails.size()); }
  int LivesUsed() const { return _livesUsed; }
  float liveDeductionInterval();

  void Init(bool reset);
  void AddTail();
  void BeginContinue();
  void HandleHorizInput(float screenDragAmount);  // a share of the screen's width

  void OnStart() override;
  void OnFixedStep() override;
  void OnLateUpdate() override;

 private:
  using Hits = std::array<RayHit, 10>;

  Vec2 DesiredXMovementVector(float xInput);
  Vec2 DesiredYMovementVector();
  bool ForwardCollision();
  std::span<const RayHit> Cast(Vec2 way, Hits& hits) const;
  void TurnTowards(Vec2 move) const;
  void CalcuateTailStuff();
  void LoseTail();
  void PassRow(const BlockSnakeBlock& block);
  void OnWordBlockCollision();
  void OnTouched(const Contact& contact);
  void Tie(SceneObject* tail, const SceneObject* to, float rows) const;
  void Burst(const SceneObject* effect, SceneObject* at) const;
  void Follow() const;
  Routine Continue();
  bool OnKey(const KeyPress& press);

  Vec2 place_;
  float speed = 0.02f, cachedSpeed = 0;  // seconds a row; 0 stands still
  float _liveDeductionInterval = -1, removeTailProgress = 0;
  float xInputThisFrame = 0;
  float climb_ = 0, unstepped_ = 0;  // rows in the last step; seconds since
  int _livesUsed = 0;
  bool resetting = false, owedRow_ = false;
  Ref<BlockSnakeBlock> currentForwardCollisionBlock;
  Hits hitStuff{}, hitStuffVert{};
};

}  // namespace KVQ::Minigames::SnackBlock
