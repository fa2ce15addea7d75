#pragma once
// The menu of the lobby, and the pause menu of a level. It shows the entries that there are for
// this player, in rows of three; each screen it opens comes back to it.

#include "engine/scene/Component.h"
#include "ui/windows/Doors.h"

#include <vector>

class Button;
class DailyChallengeShortcut;
class Label;

class WGMenuPopup : public Component {
 public:
  static constexpr std::string_view HOME_MENU_BANNER_TEXT = "MENU";
  static constexpr std::string_view PAUSED_MENU_BANNER_TEXT = "PAUSED";

  Ref<Label> bannerText;
  Ref<Button> homeButton, settingsButton, quitButton;
  Ref<Button> libraryButton, difficultyButton, bookRewardsButton, categoriesButton, helpButton,
      storeButton, removeAdsButton;
  std::vector<Ref<Button>> buttonOrder;
  std::vector<Ref<SceneObject>> rowContainers;
  float widthTwoIcons = 774,
        widthThreeIcons = 920;  // of a row with up to two entries, and of others
  int maxButtonPerRow = 3;
  bool homeInLobby = false;                    // shown there, too
  Ref<DailyChallengeShortcut> ChallengeGroup;  // optional

  void UpdateChallengeUI();

  void OnClick_Home();
  void OnClick_Quit();
  void OnClickSettingsButton();
  void OnClick_Challenge();
  void Close();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowEntries();
  void ArrangeRows();
  void Go(std::string_view door);
  void OnComplete();
  void StopWaiting();

  bool inRequest = false;  // for fresh data of the daily challenge
};
