/*
 * LightningPopupBase decides what a window shows and when its prize can be collected, and asks its
 * subclasses for the texts through pure virtual methods. Placeholders in those texts are filled by
 * the base, so each override has to keep to the numbering given beside its declaration.
 */
#pragma once
// The windows of the two lightning events. They differ in their words, and need the network to
// collect.

#include "events/frame/goal/GoalPopup.h"

class LightningHandlerBase;

class LightningPopupBase : public GoalPopup {
 public:
  void OnEnabled() override;

 protected:
  virtual std::string GetCoinRewardDescription() = 0;
  virtual std::string GetBonusSlotsRewardDescription() = 0;
  virtual std::string GetBonusWheelRewardDescription() = 0;  // {0} coins, {1} golden currency
  virtual std::string GetCongratsDescription() = 0;          // {0} the goal
  virtual std::string GetEventProgressText() = 0;

  void OnClick_CollectButton(bool connected) override;
  // OnEnabled tests the result for null and closes the window, before the views rely on it.
  LightningHandlerBase* handler() const;

 private:
  void ShowEventIncompleteUI();
  void ShowEventCompletedUI();
};

class WGLightningLevelsPopup : public LightningPopupBase {
 protected:
  std::string GetEventEndsText() override;
  std::string GetCoinRewardDescription() override;
  std::string GetBonusSlotsRewardDescription() override;
  std::string GetBonusWheelRewardDescription() override;
  std::string GetCongratsDescription() override;
  std::string GetEventProgressText() override;
  // Of the two windows only this one replaces the play button's action.
  void OnClick_PlayButton() override;
};

class WGLightningWordsPopup : public LightningPopupBase {
 protected:
  std::string GetEventEndsText() override;
  std::string GetCoinRewardDescription() override;
  std::string GetBonusSlotsRewardDescription() override;
  std::string GetBonusWheelRewardDescription() override;
  std::string GetCongratsDescription() override;
  std::string GetEventProgressText() override;
};
