#pragma once
// Asks for one to five stars, a section at a time. Five lead to the store's review and to coins;
// fewer to the question what is wrong, and from there to the support desk or a small gift. Every
// answer goes to WGReviewManager, also closing without one.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class GridCoinCollectAnimationInstantiator;

class WGReviewPopup : public Component {
 public:
  Ref<Label> titleBannerText;
  Ref<Button> closeButton;

  // ---- how many stars? ----
  Ref<SceneObject> reviewSection;
  std::vector<Ref<Toggle>> stars;
  Ref<Button> submitButton;

  // ---- five: tell the store, too ----
  Ref<SceneObject> shareSection;
  Ref<Button> shareButton;
  std::vector<Ref<SceneObject>> yourStars;
  Ref<Label> shareRewardText;
  Ref<SceneObject> thanksSection;
  Ref<Button> collectButton;
  Ref<Label> thanksRewardText, thanksRatingText;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<Label> rateRewardText_rate,
      rateRewardText_thanks;  // of the scratch cards, which pay in cents

  // ---- fewer: what is wrong? ----
  Ref<SceneObject> feedbackTypeSection;
  Ref<Label> feedbackText;
  Ref<SceneObject> feedbackLessAdsSection, feedbackBonusCoinsSection, feedbackGiveSuggestionSection;
  Ref<Button> feedbackLessAdsButton, feedbackMoreCoinsButton, feedbackOtherSuggestions;
  Ref<SceneObject> feedbackSuggestionOnlyParent;  // where there is no gift to offer
  Ref<Button> feedbackGiveButton, feedbackDeclineButton;
  Ref<SceneObject> noAdsGift, freeTrialGift;
  Ref<Button> noAdsButton, freeTrialButton;
  Ref<Label> noAdsText, freeTrialDurationText;
  Ref<SceneObject> f_thanksSection;
  Ref<Button> continueButton, thanksFeedbackCloseButton;
  Ref<Label> thanksFeedbackText;

  int CurrentStarRating() const { return currentStarRating + 1; }  // 0: none
  void SetCurrentStarRating(int index);                            // of the last star; -1: none

  // From the visit to the store on, for the game may well be ended there.
  static void Owe(std::string_view thing);

  void OnEnabled() override;
  void OnStart() override;

 protected:
  virtual std::string_view Reward() const { return "credits"; }  // a name of Rewards
  virtual void OnClick_Collect();
  void Close();

  Decimal rateReward;

 private:
  void OnClick_Star(int index);
  void OnClick_Submit();
  void OnClick_Submit_v1();
  void OnClick_Share();
  void CollectOnce();
  void OnClick_Feedback();
  void OnClickTooManyAds();
  void OnClickNotEnoughCoins();
  void OnClickOtherSuggestion();
  bool OnKey(const KeyPress& press);

  void SetupReview();
  void SetupShare();
  void SetupFeedback();
  void SetupFeedback_v1();
  void SetupThanks(bool fromRating);
  Routine WaitShowThanks(Ref<SceneObject> section);
  void ShowOnly(SceneObject* section);  // none: only the picture
  void SetTitle(const std::string& title) const;
  void Answer(int rating, bool forceTracking);

  int currentStarRating = -1;
  bool answered_ = false;
};
