#pragma once
// The restaurant screen, a swipe away from the slot. Here coins build and repair the player's
// restaurant, and a finished one is celebrated and left for the next. It also opens the lessons
// that belong here, and invites a newcomer with nothing to buy back to the slot.

#include "app/KestrelSingleton.h"
#include "engine/scene/Routine.h"
#include "engine/scene/tweens/Tween.h"

namespace Larderlux {

class LDQFrontUIController;
class LDQRestaurantContent;
class LDQShortTermRestaurantProgress;

class LDQRestaurantUI : public KestrelSingleton<LDQRestaurantUI> {
 public:
  Ref<SceneObject> buyBtn, buyBtnSmall;  // what the tutorial lifts above its mask
  Ref<SceneObject> titleGB, bottomUI, buyHand, titleObject;
  Ref<LDQFrontUIController> frontUI;
  Ref<Image> playerAvatar;
  Ref<Label> playerName;
  Ref<LDQShortTermRestaurantProgress> ShortTermProgress;
  Ref<SceneObject> forestContentParent;
  // The small ones float over their object, within the rectangle of their parent.
  Ref<Button> buyButtonSmall, fixButtonSmall, buyButton, fixButton;
  Ref<Label> buildCostText, fixCostText;
  Ref<SceneObject> buyNotification, fixNotification;
  Ref<Label> buyNotificationNumberTxt, fixNotificationNumberTxt;
  Ref<Button> continueButton, freeCoinButton;
  Ref<Label> freeCoinAmountTxt;
  Ref<FadeGroup> titleGroup, growGroup, congratulationsGroup, continueGroup;
  Ref<FadeGroup> darkOverlay, bottomBackground;
  SceneObject* seedParticlesMoldkit = nullptr;
  Ref<Particles> congratParticleLeft, congratParticleRight;
  Ref<SceneObject> swipePromptHand;
  Ref<Trail> swipePromptTrail;
  Ref<FadeGroup> swipePromptMessage;

  LDQFrontUIController* FrontUI() const;

  // ---- what is shown ----
  void InitializeRestaurantLayout();
  void InitializeUI();
  // Unless skipped, the buy buttons answer again 2.5 seconds later.
  void UpdateForestInfo(bool animated, bool skipButtonStates);
  void UpdateFreeCoinUI();
  void ResetUIPositions();
  void ShowNamePopup();
  void HideNamePopup();
  void ShowshortTermProgressPopup();

  // ---- buttons ----
  void OnBuyButtonClicked();
  void OnFixButtonClicked();
  void OnContinueButtonClicked();
  void OnFreeCoinButtonClick();
  void OnChestButtonClicked() { InitializeUI(); }
  void OnAndroidBackButtonClicked();

  // ---- notices ----
  void OnPlayerDataUpdated();
  void OnLevelUp() { UpdateFreeCoinUI(); }
  void OnVideoResponse() { UpdateFreeCoinUI(); }
  void OnSwipeStart();
  void CountAffordable();  // the coins have changed

  // ---- building and moving on ----
  bool IsBuilding() const;  // or on its way to the next restaurant
  void PlayPlantingAnimation(const SceneObject* treeTransform);
  Sequence DoCompleteReataurantSequence();
  void UnlockNewRestaurant();
  void Hack_CompleteRestaurant();

  // ---- for newcomers ----
  Routine ShowWelcomeFTUXPopup();
  Routine ShowKeepBuildingFTUXPopup();
  void ShowStarInfoFTUX();
  void OnGameAction();
  bool CanSwipeUp() const;
  void SwipePrompt();
  void FinishSwipePrompt();
  void TrackAmplitudeInitialForestEntry();

  void OnStart() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
  void OfferBuying();
  void PointAtNext();
  void FloatOver(SceneObject* marker, Vec2 place, float below) const;
  void OfferFixing();
  void AllowBuying(bool allowed);
  bool CanPay() const;
  int DamageShown() const;
  void TellOfDamage();
  void Spent();
  void EndBuyingLesson();
  void EndOpening();
  Routine PointAtBuyButton();
  Tween SlideBottom(float y, float seconds);

  int currentHighlightedFixTreeId = -1;
  Ref<LDQRestaurantContent> restaurantContent;
  Tween SwipePromptTweener;
  bool isOnSwipePrompt = false;
  float noActionTimer = 0;     // seconds
  Ref<Component> chestPopup_;  // open, or waiting for its turn
  bool movingOn_ = false;      // from the tap until the next restaurant stands
  bool celebrating_ = false;   // the top bar has made room for it
  bool inOpening_ = false;
};

}  // namespace Larderlux
