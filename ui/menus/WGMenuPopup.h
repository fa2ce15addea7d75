#pragma once
// The menu of the lobby, and the pause menu of a level, of games that don't choose the usual
// feature menu: the same entries, above rows of three ways that each come back to it.

#include "ui/menus/WGFeatureMenu.h"

#include <vector>

class DailyChallengeShortcut;

class WGMenuPopup : public WGFeatureMenu {
 public:
  static constexpr std::string_view HOME_MENU_BANNER_TEXT = "MENU";
  static constexpr std::string_view PAUSED_MENU_BANNER_TEXT = "PAUSED";

  Ref<Label> bannerText;
  Ref<Button> storeButton, removeAdsButton, quitButton;
  std::vector<Ref<Button>> buttonOrder;
  std::vector<Ref<SceneObject>> rowContainers;
  float widthTwoIcons = 774,
        widthThreeIcons = 920;  // of a row with up to two entries, and of others
  int maxButtonPerRow = 3;
  bool homeInLobby = false;                    // shown there, too
  Ref<DailyChallengeShortcut> ChallengeGroup;  // optional

  void UpdateChallengeUI();

  void OnClickHome() override;
  void OnClickStore();
  void OnClick_Challenge();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  void SetupItem(FeatureMenuEntry::Place place) override;
  void AddWay(SceneObject* entry) override;

 private:
  void ArrangeRows();
  void OnComplete();
  bool StopWaiting();  // whether he still waits, too

  bool inRequest = false;  // for fresh data of the daily challenge
};
