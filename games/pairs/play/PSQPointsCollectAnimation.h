#pragma once
// What flies over the picture-pair board: a star from each cell of a line into the level's counter,
// the mark of a chest that was won, and the burst of a bomb.

#include "app/KestrelSingleton.h"
#include "common/coins/AnimatedCoin.h"

class TweenCoinsText;

namespace KVQ::Pairsnap {

class PSQGridTile;

// Hands what an AnimatedCoin reports to a component that is something else already.
class CoinLanding : public CollectAnimation {
 public:
  Action landed;

  void OnSparkle() override {}
  void OnCoinDeposited() override { landed(); }
};

class PSQPointsCollectAnimation : public KestrelSingleton<PSQPointsCollectAnimation> {
 public:
  static constexpr int INITIAL_POINTS_GO = 6;

  Ref<SceneObject> pointsParent, CollectTarget;
  SceneObject *pointSprite = nullptr, *chestReward = nullptr, *explosion = nullptr;  // templates
  Ref<TweenCoinsText> pointsText;
  float flyToDuration = 0.25f;  // seconds for a world unit

  void Init();
  void Play(const std::vector<Vec2>& path);  // places on the screen
  void ShowRewardCollected(const PSQGridTile* tile);
  void ShowExplosion(const PSQGridTile* tile) { ShowOver(explosion, tile); }
  void OnCoinDeposited();

 private:
  void GrowPool(int count);
  AnimatedCoin* TakePoint();
  SceneObject* ShowOver(const SceneObject* moldkit, const PSQGridTile* tile);

  std::vector<Ref<AnimatedCoin>> pool_;  // those that are inactive are free
};

}  // namespace KVQ::Pairsnap
