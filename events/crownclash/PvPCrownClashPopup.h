#pragma once
// The window of the crown clash: the race while it runs, and by itself the result once it is over.

#include "social/contests/ClashWindow.h"

class CurrencyCollectAnimationInstantiator;
class SocialPhoto;

class PvPCrownClashPopup : public ClashWindow {
 public:
  Ref<Label> coinRewardText, appleRewardText, playerNameText, opposingNameText;
  std::vector<Ref<Label>> infoAppleRewardText;
  Ref<CurrencyCollectAnimationInstantiator> appleCollector;
  Ref<SocialPhoto> facebookImage;
  Ref<SceneObject> playerCrown, opposingCrown;  // on the one who is ahead
  Ref<SceneObject> consolation;                 // for whoever has lost

  void SetUpWindow(bool fromGameButton);  // right after it is queued, and when the result is there
  void DisplayEvent();
  void DisplayCrownClashResult();
  void DisplayPlayerValues();
  void DisplayCurrentPrize();
  void UpdateTimerText();
  void CollectReward();
  void LoadGameplayScene() { Play(); }

  void OnStart() override;

 protected:
  AccessPoint AccessPointIn(bool gameScene) const override;
  void FillInfo() override;
  void CleanUI() override;

 private:
  void Crown(bool player, bool rival);

  bool collected_ = false;
};
