#pragma once
// The lobby entry and the three windows around a daily question. A game derives from each and says
// what their buttons do; the README names their templates.

#include "engine/ui/Sprites.h"
#include "ui/stage/WGUnlockableUIElement.h"
#include "ui/windows/Popup.h"

// Marked while today's question waits; after it, it takes no taps and shows the time until the
// next.
class DailyQuestionEntry : public WGUnlockableUIElement {
 public:
  Ref<SceneObject> indicatorBadge;

  EntryState State() const override;

 protected:
  virtual bool IsEligible() const = 0;
  void UpdateButton() override;
  void SetNewState(UiLockedState) override { UpdateButton(); }
};

class DailyQuestionPopup : public Component {
 public:
  Ref<Button> playButton, closeButton;

  void OnCreated() override;

 protected:
  virtual void Play() = 0;
};

class DailyQuestionIncorrectPopup : public Component {
 public:
  Ref<Button> okButton;

  void OnCreated() override;

 protected:
  virtual void Complete() = 0;
};

class DailyQuestionRewardPopup : public Popup {
 public:
  Ref<Label> description;
  Ref<SceneObject> rewardGroup;
  Ref<Label> rewardValue;
  Ref<Image> rewardImg;
  SpriteRef coinSp, gemSp;
  Ref<Button> collectButton;
  Ref<SceneObject> bonusQuestionGroup;
  Ref<Button> bonusQuestionButton;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> gemAnim;

 protected:
  void ShowReward(std::string_view text, int amount, bool gems, Action onCollect);
  void PlayGain(int amount, bool gems, Action then);  // of what has just been paid
  void OfferBonus(std::string_view text, Action onAccept);
};
