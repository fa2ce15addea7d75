#pragma once
// The panel of the level-complete popup for a level that ended a chapter. The reward is paid
// already (see ChapterReward); the player collects it here and sees the coins fly to their counter.
// After the last chapter of a book there is nothing to collect, and only what events add to see:
// the book display leads on.

#include "engine/scene/Component.h"

#include <vector>

class ChapterBonusDisplay;
class Decimal;
class GridCoinCollectAnimationInstantiator;
class LevelCompletePopup;

class WGChapterClearPopup : public Component {
 public:
  std::vector<Ref<Button>> collectButtons;
  Ref<FadeGroup> collectButtonCanvasGroup, normalRewardCanvasGroup;
  Ref<Label> collectText, coinRewardAmount;
  Ref<SceneObject> normalRewardCoin;  // where the coins start
  Ref<SceneObject> giftGroup;         // lies over the coins, where the reward is a gift
  Ref<SceneObject> bonusParent;       // for what a live event adds
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  // What stands where these two are about to come. A place closes when nothing comes there.
  Ref<SceneObject> rewardPlace, collectPlace;
  Ref<SceneObject> chapClearSystem;            // plays when it is switched on
  Ref<LevelCompletePopup> levelCompletePopup;  // sets this itself

  void Setup(bool shouldBeShowing, bool showRewards);
  void PlayStartAnims();
  void OnCollectClicked();
  void Close();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  bool ShowsReward() const;
  bool ShowsGift() const;
  void SetupRewards();
  void SetupBonus();
  void OpenBonus();
  void RefreshBonus();
  Routine Reveal();
  void Count(SceneObject* from, const Decimal& start, const Decimal& end, Action then);
  void CountBonus();
  void OpenGift();

  bool rewardsAvailable = false;
  Ref<ChapterBonusDisplay> bonus_;  // none while no event runs
};
