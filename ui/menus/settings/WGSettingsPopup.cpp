/*
 * Fills one window for two uses, telling them apart by whether a game scene is running: this
 * decides the title, Home or Quit, and the place of Button_HowToPlay. OnCreated wires the clicks,
 * while OnEnabled sets everything that can differ from one opening to the next. kSettingsEntries
 * pairs buttons with doors and serves both, so that what a button opens and whether it is offered
 * go by the same name. The challenge part is also refreshed by its own notice.
 */
#include "ui/menus/settings/WGSettingsPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "platform/DeviceIdPlugin.h"
#include "ui/menus/DailyChallengeShortcut.h"
#include "ui/windows/Doors.h"

DESCRIBE(WGSettingsPopup, SocialSettings) {
  REQUIRED(titleText, version_info, supportId_text, Button_NoAds, Button_Home, Button_Help,
           Button_Quit, ChallengeGroup);
  FIELDS(Button_HowToPlay, adsOn, adsOff, topGrid, midGrid);
  Function("OnDailyChallengeDataUpdate", &WGSettingsPopup::UpdateChallengeUI);
}

// An entry added here gets its click and its visibility without further code. Its button may be
// unset, as Button_HowToPlay is optional; both loops check for that.
static constexpr std::pair<Ref<Button> WGSettingsPopup::*, std::string_view> kSettingsEntries[] = {
    {&WGSettingsPopup::Button_NoAds, "WGAdsControlPopup"},
    {&WGSettingsPopup::Button_Help, "Support"},
    {&WGSettingsPopup::Button_HowToPlay, "WGHowToPlayPopup"},
};

void WGSettingsPopup::OnCreated() {
  SocialSettings::OnCreated();
  Button_Home->clicked.Add(this, &WGSettingsPopup::OnClick_Home);
  Button_Quit->clicked.Add(this, &WGSettingsPopup::OnClick_Quit);
  for (const auto& [button, door] : kSettingsEntries)
    if (this->*button)
      (this->*button)->clicked.Add(this, [this, door = door] {
        // This window stays open beneath Support, whereas the other doors are entered by leaving
        // it.
        if (door == "Support") return Doors::Open(door, {.from = Visit::Settings});  // above
        Doors::Leave(this, door, Visit::Settings);
      });
  // The connection flag is dropped, so the challenge is handled the same way offline.
  ChallengeGroup->challenge_Button->OnConnectionClick.Add(this,
                                                          [this](bool) { OnClick_Challenge(); });
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDailyChallengeDataUpdate");
}

void WGSettingsPopup::OnEnabled() {
  SocialSettings::OnEnabled();
  const bool inGame = SceneDictator::IsInGameScene();
  titleText->SetText(Format(App::getGameEcon()->titleFormat(),
                            inGame ? Localization::Localize("paused_upper", "PAUSED")
                                   : Localization::Localize("settings_upper", "SETTINGS")));
  Button_Home->object()->SetActive(inGame);
  Button_Quit->object()->SetActive(!inGame);
  // Asked at every opening, since what a door offers may have changed.
  for (const auto& [button, door] : kSettingsEntries)
    if (this->*button) (this->*button)->object()->SetActive(Doors::Offers(door, Visit::Settings));
  if (Button_HowToPlay) Button_HowToPlay->object()->SetParent(inGame ? midGrid : topGrid, false);

  // Either cooldown alone is enough to show the button as off.
  const bool adsPaused = AdsManager::isInVideoCooldown() || AdsManager::isInPurchaseCooldown();
  if (adsOn) adsOn->SetActive(!adsPaused);
  if (adsOff) adsOff->SetActive(adsPaused);
  version_info->SetText(DeviceIdPlugin::GetClientVersion());
  supportId_text->SetText(App::Player()->support);

  UpdateChallengeUI();
  const auto* const ads = AdsUIController::Instance();
  // Half the height of the banner: 100 moves the panel to 50, and without a controller it stands
  // at 0. The position is set, not added to, so opening the window repeatedly does not shift it
  // further.
  ChallengeGroup->object()->parent()->SetPosition({0, ads ? ads->GetBannerAdHeight() / 2 : 0});
}

void WGSettingsPopup::OnClick_Home() {
  MetaGame().OnClickHome();
  Close();
}

void WGSettingsPopup::OnClick_Quit() {
  App::Quit();
}

// ---- the daily challenge ----

void WGSettingsPopup::UpdateChallengeUI() {
  const DailyChallengeNow now = DailyChallengeHooks::Get().now();
  ChallengeGroup->Show(now, now.due);
}

void WGSettingsPopup::OnClick_Challenge() {
  // The challenge may have gone since it was shown; then the display is brought up to date and the
  // window stays open.
  if (DailyChallengeHooks::Get().now().open == DailyChallengeNow::None) return UpdateChallengeUI();
  MetaGame().ShowWindow("WGDailyChallengeV2Popup");
  Close();
}
