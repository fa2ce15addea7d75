#pragma once
// Coins that appear as one heap, spread out into rows, hop one after another and fly to a target,
// such as the coin counter. Screens use it through GridCoinCollectAnimationInstantiator, which adds
// the counter that grows.

#include "common/coins/AnimatedCoin.h"
#include "engine/ui/layout/ChildLayout.h"

#include <vector>

class PlayerCoinAddedBalance;

// When the panel of added coins counts a coin.
enum class BalanceCountOptions { OnDeposit, OnJump };
ENUM_NAMES(BalanceCountOptions, OnDeposit, OnJump)

class GridCoinCollectAnimation : public CollectAnimation {
 public:
  bool playOnEnable = true;  // by itself, with all coins
  int coinsPerRow = 10;
  LayoutAlign verticalAlignment = LayoutAlign::MiddleCentre;
  float horizontalSpacing = 52, verticalSpacing = 52;  // by how much neighbours overlap
  float jumpInterval = 0.1f, jumpDuration = 0.33f, flyToBalanceDuration = 0.25f;  // seconds
  SceneObject* AnimatedCoinMoldkitOverride = nullptr;  // none: the game's own coin
  Ref<SceneObject> collectTarget;                      // none: this object
  Ref<PlayerCoinAddedBalance> playerCoinAddedBalance;
  BalanceCountOptions whenToCount = BalanceCountOptions::OnDeposit;

  // With each coin that lands, and once for a play that has none to show or is broken off. So who
  // waits for the first coin never waits in vain. Always false.
  Event<bool> OnCoinDepositSpecialAction;

  void Play(int coinsCount);  // at most maxCoins; below 0: all of them
  void Reset();
  bool isAnimating() const { return isAnimating_; }  // Nothing calls this yet.
  int maxCoins() const { return maxCoins_; }         // Nothing calls this yet.
  void SetMaxCoins(int coins);                       // before the first play
  void EnableCoinExpansion(bool enable) { coinExpansionEnabled_ = enable; }  // off: stays a heap

  int GetRowForCoin(int coin) const { return coin / std::max(coinsPerRow, 1); }
  int GetNumberOfRowsForCoinCount(int coins) const {
    return coins > 0 ? GetRowForCoin(coins - 1) + 1 : 0;
  }

  void OnSparkle() override;
  void OnCoinDeposited() override;
  void OnEnabled() override {
    if (playOnEnable) Play(-1);
  }
  void OnDisabled() override;

 private:
  static const bool described_;

  void Initialize();
  Grid* MakeGrid(SceneObject* object, int columns, LayoutAlign align) const;
  void SetGridsEnabled(bool state);
  float coinsHorizontalSpacing() const;
  void SetCoinsHorizontalSpacing(float spacing);
  float coinsVerticalSpacing() const;
  void SetCoinsVerticalSpacing(float spacing);

  void Show();
  void Hop();
  void Fly();
  void FinishedAnimation() { isAnimating_ = false; }
  bool AllowSound();

  int maxCoins_ = 10, numberOfCoinsToShow_ = 0;
  bool coinExpansionEnabled_ = true;
  bool initialized_ = false, isAnimating_ = false;
  Ref<Grid> rowsGrid_;
  std::vector<Ref<Grid>> childGrids_;
  std::vector<Ref<AnimatedCoin>> coins_;
  Vec2 coinSize_{130, 127};
  double soundTimer_ = 0;  // when the next one may be heard, in real time
};
