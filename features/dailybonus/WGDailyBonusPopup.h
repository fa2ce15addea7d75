#pragma once
// The three boxes of the daily bonus, and after a pick the wait for the next. It draws what its
// manager holds, gives way to the gift popup for a picked box, and comes back after it.

#include "engine/data/DateTime.h"
#include "engine/ui/Sprites.h"
#include "ui/windows/Popup.h"

struct DailyBonusRevealedRewardInfo;

class WGDailyBonusPopup : public Popup {
 public:
  Ref<SceneObject> rewardsParent;  // of the boxes, each a picture and a button
  SpriteRef defaultBoxSp, openBoxSp;
  Ref<Label> pickARewardText;
  Ref<SceneObject> pickAnotherGroup;                         // shown after a pick
  Ref<SceneObject> loadingVideoAnimation, watchVideoSprite;  // the faces of the next
  Ref<PanelryNetworkedButton> pickAnotherButton;
  Ref<Button> buttonContinue, closeButton;
  Ref<Label> timerText;
  Ref<SceneObject> timerGroup;
  Color rewardDisabledColor{1, 1, 1, 0.5f};  // of the open box
  Ref<Button> rewardButton1, rewardButton2, rewardButton3;

  TimeSpan currentTimeUntilNextBonus() const;
  virtual void UpdateDailyBonusUI();
  void ClosePopup() { Close(); }

  void OnCreated() override { Init_v2(); }
  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  virtual void Init_v2();
  virtual Routine CheckState();
  virtual void OnEnable_v2();
  virtual void OnCoinsAnimFinished_v2();  // for games that pay a pick in this window
  virtual void OnClick_PickAnotherButton(bool connected);
  virtual void UpdateReward(const DailyBonusRevealedRewardInfo* info);
  virtual void OnClick_ContinueButton() { OnClick_CloseButton(); }
  virtual void OnClick_CloseButton() { ClosePopup(); }
  virtual void ShowPickAnotherGroup(bool showPickAnotherButton);
  virtual void ShowFtuxPickGroup();
  virtual void ShowFtuxRewardGroup();
  virtual void HidePickAnotherGroup();
  virtual void ShowPickRewardText();
  virtual void OnRewardButtonClick(SceneObject* box);

  Ref<SceneObject> rewardBtn;  // tapped last

 private:
  void Say(const std::string& text);
  void AllowPicking(bool allowed);
  void OnRewardedVideoLoaded(bool success);
  bool OnKey(const KeyPress& press);

  Ref<Image> currentRevealedReward;
};
