#pragma once
// The window of Island Paradise: what flowers are worth, and how far it is to the next reward. A
// reward that is reached comes forward and opens its own window, after which this one comes back.

#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventWindow.h"

class IslandParadiseEventHandler;

class IslandParadiseProgressPopup : public EventPopup {
 public:
  Ref<Slider> progressBar;
  Ref<Label> progressText, rewardAmountText, collectAmountText, collectAmountText2, buttonText,
      timerText;
  Ref<Label> rewardAmountText1, rewardAmountText2, rewardAmountText3;  // points, by symbols
  Ref<SceneObject> rewardGroup, collectTextSymbol, centerTransform;
  Ref<Image> rewardIconImage;
  Ref<Button> playButton, okButton;
  SpriteRef iconCoins, iconGold, iconFood;

  void OnMainButtonClicked();
  void SetTimer();
  std::string GetTimerText() const;
  void ShowProgress();
  void TryShowRewardFlow();
  void PlayRewardSequence(Action onComplete);
  void ShowRewardCollection();
  void SetProgressBar(float points, int required);
  void SetProgressText(int points, int required);
  void ShowRewardGroup() { rewardGroup->SetActive(true); }
  void HideRewardGroup() { rewardGroup->SetActive(false); }

  void OnStart() override;

 private:
  IslandParadiseEventHandler* handler() const;
  void ShowNextReward(IslandParadiseEventHandler& event);
  void ShowCompleted();
};
