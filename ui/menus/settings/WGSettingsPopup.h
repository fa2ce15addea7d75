#pragma once
// The settings: in the lobby a screen of its own, in a level the pause screen. Whatever it opens
// comes back to it.

#include "ui/menus/settings/SocialSettings.h"

class DailyChallengeShortcut;

class WGSettingsPopup : public SocialSettings {
 public:
  Ref<Label> titleText, version_info, supportId_text;
  Ref<Button> Button_NoAds, Button_Home, Button_Help, Button_HowToPlay, Button_Quit;
  Ref<SceneObject> adsOn, adsOff;              // the looks of Button_NoAds
  Ref<SceneObject> topGrid, midGrid;           // Button_HowToPlay stands in one of them
  Ref<DailyChallengeShortcut> ChallengeGroup;  // on the panel that makes room for a banner

  void UpdateChallengeUI();

  void OnClick_Home();
  void OnClick_Quit();
  void OnClick_Challenge();

  void OnCreated() override;
  void OnEnabled() override;
};
