#pragma once
// What the two settings windows have in common: the social account with its bonus, sharing, and the
// language.

#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "ui/windows/Popup.h"

class SocialSettings : public Popup {
 public:
  Ref<PanelryNetworkedButton> Button_FbConnect, Button_FbShare;
  Ref<SceneObject> FbConnectRewardGroup;
  Ref<Label> FbConnectRewardAmount;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // optional
  Ref<Button> languageButton;                           // optional

  void SetFacebookButtons();
  void OnClick_FbConnect(bool online);
  void OnClick_FbShare(bool online);
  void OnClick_Languages();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowBonus(const Decimal& amount);
  void ShowInternetRequired();
};
