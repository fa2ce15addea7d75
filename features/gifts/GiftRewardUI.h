#pragma once
// The opened gift box: its rewards turn over together, a page for each tap, and fly to their
// counters one after another. All is paid by then. A game with other rewards overrides
// CreateRewardReveals.

#include "engine/scene/Component.h"
#include "features/gifts/GiftReward.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

struct GiftRewardUIParams {
  GiftReward Reward;
  Decimal StartBalance, EndBalance;  // of its currency, or the pet's cards
};

struct GiftRewardRevealInfo {
  Ref<SceneObject> rewardObject;
  Action rewardAction;  // when it comes into view
};

class GiftRewardUI : public Component {
 public:
  Ref<Label> tapToOpen;  // its parent leaves with the last reward
  Ref<Button> tapArea;
  Ref<SceneObject> upperLayout;
  int maxRevealedRewards = 4;  // on one page
  SceneObject *coinRewardMoldkit = nullptr, *foodRewardMoldkit = nullptr,
              *petCardRewardMoldkit = nullptr, *petCoinsRewardMoldkit = nullptr,
              *diceRollMoldkit = nullptr, *goldenRewardMoldkit = nullptr;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> foodAnim, diceAnim, goldenAnim;

  static std::string TapToOpenText(size_t count);

  virtual void Setup(const std::vector<GiftRewardUIParams>& params, Action onAllRewardsRevealed);
  void OnClick_RevealReward();

  std::vector<GiftRewardRevealInfo> rewardsToReveal;

 protected:
  virtual std::vector<GiftRewardRevealInfo> CreateRewardReveals(
      const std::vector<GiftRewardUIParams>& params);
  SceneObject* AddItem(const SceneObject* moldkit);  // to the layout, unseen so far
  void PlayCoins(const GiftRewardUIParams& params, const SceneObject& from);

  bool waitingForCollectAnim = false;

 private:
  GiftRewardRevealInfo CoinReveal(const SceneObject* moldkit, const GiftRewardUIParams& params);
  GiftRewardRevealInfo CurrencyReveal(const SceneObject* moldkit,
                                      CurrencyCollectAnimationInstantiator* anim,
                                      const GiftRewardUIParams& params);
  GiftRewardRevealInfo CardReveal(const GiftRewardUIParams& params);
  Action Waiting();  // for an animation, which calls this at its end
  void FinishSetup();
  std::vector<GiftRewardRevealInfo> TakePage();
  Routine RevealPage(std::vector<GiftRewardRevealInfo> page);
  void Show(const std::vector<GiftRewardRevealInfo>& page);
  void Conclude();

  std::vector<Ref<SceneObject>> revealedRewardObjects;
  std::vector<std::string> readyPets_;  // by a card of this gift
  bool hasCards_ = false;
  Action onAllRewardsRevealed_;
};
