#pragma once
// One step of the tutorial: it dims the screen, lifts the control that the step is about above the
// shade, and shows that step's message. The template binds each message's button to one of the
// three ways to end a step.

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/Popup.h"

#include <string>

namespace Larderlux {

class LDQSwiperActionTrigger;

class LDQFTUXPlayDemoPopup : public Popup {
 public:
  Ref<SceneObject> RestaurantWelcomeMessage, StarInfoMessage, NameAvatarMessage,
      FinalRestaurantStepMessage, SlotSpinMessage, AttackMessage, ShieldMessage, RaidMessage,
      AutoSpinMessage, WatchAdMessage, BetMultiplierMessage, ExtraShieldMessage,
      IncreaseRechargeableSpinMessage, RevengeMessage, KeepBuildingMessage, OutOfSpinsMessage;
  Ref<SceneObject> starArrow, WatchAdMessageArrow, extraShieldArrow, revengeArrow;
  Ref<Label> extraShieldTxt, revengeText;
  Ref<SceneObject> raidPopup, headChefPopup;  // the two pages about raids
  Ref<Button> raidOkBtn;
  Ref<SceneObject> swipePromptHand;
  Ref<Trail> swipePromptTrail;
  Ref<LDQSwiperActionTrigger> restaurantSwiperFTUX, gameSceneSwiperFTUX;
  Ref<SceneObject> targetButtonObjectHolder;  // is lifted when a step has no control

  void OnSequencyFTUXUsed();
  // Nothing calls this yet.
  void OnNonSequencyFTUXUsed();                      // leaves the step unmarked
  void OnclickShowMessage(const std::string& name);  // of the step that follows
  void OnClick_UseHint() { Close(); }                // only closes

  void OnCreated() override;
  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisabled() override;

 private:
  bool SetupButton();  // false without the step's screen
  bool SetupInRestaurant();
  bool SetupAtSlot();
  bool SetupInAttack();
  void SetPosition();
  void SwipePrompt();
  void SwipeAway();

  Ref<SceneObject> targetButtonObject, targetExtraButtonTransform;
  Vec2 swipePromptHandLocalPos;
  Ref<Component> screen_;  // when it goes, so does the step
  Ref<SceneObject> message_;
  Ref<SceneObject> anchor_;  // at whose height the message stands; none: as it is laid out
  Ref<SceneObject> arrow_, aim_;
  bool shaded_ = false;
};

// On the button of a message: it ends the step, and that one follows.
class LDQFTUXNextStep : public Component {
 public:
  std::string step;

  void Go();
};

}  // namespace Larderlux
