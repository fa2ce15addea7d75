#pragma once
// The end of a daily level: its stars and what it pays. With fewer than three it also shows how far
// the player got, and offers another try for coins. Going on pays the reward and leads to the
// calendar.

#include "features/daily/DailyChallengeReward.h"
#include "ui/windows/Popup.h"

#include <vector>

class DailyChallengeProgressUI;
class DailyChallengeStarGroup;

class WGDailyChallengeLevelComplete : public Popup {
 public:
  Ref<SceneObject> graphic_sun, graphic_moon;

  // ---- with fewer than three stars ----
  Ref<SceneObject> lessStarsGroup, progress;  // progress: the fill of its line
  Ref<Label> description, retryUnlockAmount;
  Ref<DailyChallengeStarGroup> starGroup;
  SceneObject* starMoldkit = nullptr;
  Ref<Button> button_continue_less_stars, button_retry_less_stars;

  // ---- with the rewards ----
  Ref<SceneObject> fullStarsGroup, starsGroup, regularReward;
  std::vector<Ref<SceneObject>> dcStars;  // one shows for each that was earned
  Ref<Label> coinReward, appleReward;
  Ref<Button> button_continue_completed;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<CurrencyCollectAnimationInstantiator> goldenCurrencyAnimControl;

  // ---- the golden gala, and the golden multiplier ----
  Ref<SceneObject> goldenGalaReward, goldenGalaOverlay;  // the overlay: its offer
  Ref<Label> galaCoinReward, galaAppleReward;
  Ref<Button> button_gala_rewards;
  Ref<SceneObject> goldenMultiplierGroup;
  Ref<Label> goldenMultiplierBonusApples;

  // ---- when revamped ----
  Ref<SceneObject> goalsGroup;
  Ref<DailyChallengeProgressUI> weeklyProgressUI, monthlyProgressUI;
  Ref<Particles> weekStarParticles, monthStarParticles;
  float starPunchDuration = 0.3f;

  void GrantCompleteReward();
  void OnRetryButtonClicked();
  void OnGalaRewardsClicked();
  void OnRewardCollected();
  static void ShowDailyChallengePopup();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UpdateUIForDay();
  void ShowProgress();
  void SetupGalaRewards();
  void UpdateOffers();
  void SetupGoldenMultiplierUI();
  void SetButtons(bool interactable);
  Routine Appear();
  float AnimateGoals();
  void AnimateGoal(DailyChallengeProgressUI& bar, Particles& stars, int gained);
  // Each flies an amount that is paid already, and ends at the balance `after`.
  Routine FlyCoins(Decimal amount, Decimal after, SceneObject* from);
  Routine FlyGolden(int amount, int after, SceneObject* from);
  Action Landing();
  Routine ShowRewards(DailyChallengeReward gala);
  void OnGoldenCurrencyAnimFinished();

  DailyChallengeReward reward_;
  Decimal retryCost;  // as it is shown
  int stars_ = 0;
  bool ready_ = false;  // for the player's choice, which is made once
  bool landed_ = false;
};
