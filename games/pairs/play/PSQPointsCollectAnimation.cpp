/*
 * Flies pooled stars from the matched cells to the counter and shows short-lived marks over single
 * tiles. Init has to run before Play, as it fills the pool and connects CoinLanding, through which
 * a landing star reaches OnCoinDeposited. The points themselves are kept by the gameplay
 * controller and only read here.
 */
#include "games/pairs/play/PSQPointsCollectAnimation.h"

#include "common/meters/TweenCoinsText.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/audio/Play.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQPointsCollectAnimation, Component) {
  REQUIRED(pointsParent, CollectTarget, pointSprite, chestReward, explosion, pointsText);
  FIELDS(flyToDuration);
}

static Decimal Points() {
  return Decimal(PSQGameplayController::Instance()->CurrentPoints());
}

void PSQPointsCollectAnimation::Init() {
  pointsText->Set(Points());
  GetOrAdd<CoinLanding>()->landed = {this, &PSQPointsCollectAnimation::OnCoinDeposited};
  GrowPool(INITIAL_POINTS_GO);
}

void PSQPointsCollectAnimation::GrowPool(int count) {
  while (count-- > 0) {
    SceneObject* const point = SceneObject::Copy(pointSprite, pointsParent);
    point->SetActive(false);
    pool_.push_back(point->Get<AnimatedCoin>());
  }
}

AnimatedCoin* PSQPointsCollectAnimation::TakePoint() {
  size_t free = 0;
  while (free < pool_.size() && pool_[free]->object()->active()) ++free;
  // With no star free the pool doubles, from 6 to 12 for instance, and free then points at the
  // first new one. Doubling needs a pool that is not empty.
  if (free == pool_.size()) GrowPool(int(pool_.size()));
  pool_[free]->object()->SetActive(true);
  return pool_[free];
}

void PSQPointsCollectAnimation::Play(const std::vector<Vec2>& path) {
  constexpr float kRest = 0.25f;  // on the line, before they leave together
  const Vec2 target = CollectTarget->worldPosition();
  std::vector<Ref<AnimatedCoin>> currentPoints;
  Sequence sequence(this);
  for (const Vec2 place : path) {
    AnimatedCoin* const point = currentPoints.emplace_back(TakePoint());
    point->Reset(Get<CoinLanding>());
    point->object()->SetWorldPosition(place);
    // Stars fly at the same average speed, so near ones land first: at 0.25 seconds a unit, 3
    // units take 0.75 seconds.
    const float seconds = place.DistanceTo(target) / kWorldUnit * flyToDuration;
    point->PlaySparkle(kRest + seconds * 0.33f);
    sequence.Insert(kRest, Tween::MoveWorld(point->object(), target, seconds)
                               .SetEase(Ease::kInQuad)
                               .OnComplete(point, &AnimatedCoin::HideCoin));
  }
  // The stars stay active until the whole sequence is over, so TakePoint can't hand one out again
  // in flight.
  sequence.OnComplete(this, [currentPoints] {
    for (const auto& point : currentPoints) point->object()->SetActive(false);
  });
}

void PSQPointsCollectAnimation::OnCoinDeposited() {
  pointsText->CountUp(Points(), 0.3f);
  // Stars land in quick succession; the last pulse is stopped so that two don't scale the target
  // at once.
  Tween::KillAll(CollectTarget);
  Tween::Scale(CollectTarget, 1, 0.2f).From(1.3f);
}

SceneObject* PSQPointsCollectAnimation::ShowOver(const SceneObject* moldkit,
                                                 const PSQGridTile* tile) {
  SceneObject* const shown = SceneObject::Copy(moldkit, pointsParent);
  shown->SetWorldPosition(PSQBoardController::Instance()->GetWordPosition(tile));
  shown->DestroyAfter(2);
  return shown;
}

void PSQPointsCollectAnimation::ShowRewardCollected(const PSQGridTile* tile) {
  // The fade ends at 1.5 + 0.5 = 2 seconds, just when ShowOver has the copy destroyed.
  Tween::Alpha(ShowOver(chestReward, tile), 0, 0.5f).SetDelay(1.5f);
  PlaySound("PairsFound");
}

}  // namespace KVQ::Pairsnap
