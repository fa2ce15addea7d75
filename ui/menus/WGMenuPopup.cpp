#include "ui/menus/WGMenuPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/DailyChallengeShortcut.h"
#include "ui/menus/settings/WGSettingsMiniPopup.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGMenuPopup, Component) {
  REQUIRED(bannerText, homeButton, settingsButton, helpButton, storeButton, removeAdsButton,
           quitButton, buttonOrder, rowContainers);
  FIELDS(libraryButton, difficultyButton, bookRewardsButton, categoriesButton, widthTwoIcons,
         widthThreeIcons, maxButtonPerRow, homeInLobby, ChallengeGroup);
  Function("OnDailyChallengeDataUpdate", &WGMenuPopup::UpdateChallengeUI);
}

static constexpr std::pair<Ref<Button> WGMenuPopup::*, std::string_view> kMenuEntries[] = {
    {&WGMenuPopup::libraryButton, "Library"},
    {&WGMenuPopup::difficultyButton, "WGDifficultySettingPopup"},
    {&WGMenuPopup::bookRewardsButton, "BookRewards"},
    {&WGMenuPopup::categoriesButton, "Categories"},
    {&WGMenuPopup::helpButton, "WGHelpMenuPopup"},
    {&WGMenuPopup::storeButton, "WGStoreProxy"},
    {&WGMenuPopup::removeAdsButton, "WGAdsControlPopup"},
};

void WGMenuPopup::OnCreated() {
  homeButton->clicked.Add(this, &WGMenuPopup::OnClick_Home);
  quitButton->clicked.Add(this, &WGMenuPopup::OnClick_Quit);
  settingsButton->clicked.Add(this, &WGMenuPopup::OnClickSettingsButton);
  for (const auto& [button, door] : kMenuEntries)
    if (this->*button) (this->*button)->clicked.Add(this, [this, door = door] { Go(door); });
  if (ChallengeGroup)
    ChallengeGroup->challenge_Button->OnConnectionClick.Add(this,
                                                            [this](bool) { OnClick_Challenge(); });
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDailyChallengeDataUpdate");
}

void WGMenuPopup::OnEnabled() {
  const std::string banner = SceneDictator::IsInGameScene()
                                 ? Localization::Localize("paused_upper", PAUSED_MENU_BANNER_TEXT)
                                 : Localization::Localize("menu_upper", HOME_MENU_BANNER_TEXT);
  bannerText->SetText(Format(App::getGameEcon()->titleFormat(), banner));
  ShowEntries();
  ArrangeRows();
  UpdateChallengeUI();
}

// ---- what it shows ----

void WGMenuPopup::ShowEntries() {
  const bool inGame = SceneDictator::IsInGameScene();
  homeButton->object()->SetActive(inGame || homeInLobby);
  quitButton->object()->SetActive(!inGame);
  for (const auto& [button, door] : kMenuEntries)
    if (this->*button) (this->*button)->object()->SetActive(Doors::Offers(door, Visit::Menu));
}

// What does not fit into the other rows goes into the last one.
void WGMenuPopup::ArrangeRows() {
  std::vector<int> counts(rowContainers.size());
  int placed = 0;
  for (const Ref<Button>& button : buttonOrder) {
    if (!button || !button->object()->active()) continue;
    const size_t row =
        std::min(static_cast<size_t>(placed++ / maxButtonPerRow), rowContainers.size() - 1);
    button->object()->SetParent(rowContainers[row], false);
    button->object()->MoveToFront();
    ++counts[row];
  }
  for (size_t row = 0; row < counts.size(); ++row) {
    SceneObject& container = *rowContainers[row];
    container.SetSize({counts[row] < 3 ? widthTwoIcons : widthThreeIcons, container.height()});
    container.SetActive(counts[row] > 0);
  }
}

// ---- where its entries lead ----

// For tracking: where the player came from.
static void NoteOrigin(std::string_view door) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  const bool inGame = SceneDictator::IsInGameScene();
  const bool inChallenge = PlayerHooks::Get().playingDailyChallenge();
  auto& point = AmplitudePluginHelper::lastFeatureAccessPoint;
  if (door == "Library")
    point = inChallenge ? library_dcpause_library_button
            : inGame    ? library_gameplaypause_library_button
                        : library_lobbymenu_library_button;
  if (door == "BookRewards")
    point = inChallenge ? chapters_dcpause_chapters_button
            : inGame    ? chapters_gameplaypause_chapters_button
                        : chapters_lobbymenu_chapters_button;
  if (door == "Categories")
    point = inGame ? categories_pause_categories_button : categories_settings_categories_button;
  if (door == "WGStoreProxy")
    PurchasePoint::current =
        inGame ? TrackerPurchasePoints::Pause_Store : TrackerPurchasePoints::Settings_Store;
}

void WGMenuPopup::Go(std::string_view door) {
  NoteOrigin(door);
  if (door == "Library") return Doors::Open(door, {.from = Visit::Menu});  // above the menu
  Doors::Leave(this, door, Visit::Menu);
}

void WGMenuPopup::OnClickSettingsButton() {
  Visit{.showNext = true, .back = WayBack(this)}.Show<WGSettingsMiniPopup>();
  Close();
}

void WGMenuPopup::OnClick_Home() {
  if (SceneDictator::IsInGameScene()) MetaGame().OnClickHome();
  Close();
}

void WGMenuPopup::OnClick_Quit() {
  App::Quit();
}

void WGMenuPopup::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- the daily challenge ----

void WGMenuPopup::UpdateChallengeUI() {
  if (!ChallengeGroup) return;
  const DailyChallengeNow now = DailyChallengeHooks::Get().now();
  const bool supported = MetaGame().DailyChallengeSupported();
  ChallengeGroup->Show(now, supported && now.due && now.dataReady);
}

void WGMenuPopup::OnClick_Challenge() {
  constexpr float kPatience = 10;  // seconds; a request that was refused has no answer
  const DailyChallengeHooks& challenge = DailyChallengeHooks::Get();
  if (challenge.now().open == DailyChallengeNow::None) return UpdateChallengeUI();
  if (inRequest || !challenge.refresh.answered()) return;
  inRequest = true;
  ChallengeGroup->challenge_Button->WaitingStatus(true);
  After(kPatience, "challenge", {this, &WGMenuPopup::OnComplete});
  challenge.refresh({this, [this](bool) { OnComplete(); }});
}

void WGMenuPopup::OnComplete() {
  if (!inRequest) return;
  StopWaiting();
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  const auto open = DailyChallengeHooks::Get().now().open;
  if (open != DailyChallengeNow::None)
    AmplitudePluginHelper::lastFeatureAccessPoint = open == DailyChallengeNow::Morning
                                                        ? dc_gameplaypause_morningdcready_banner
                                                        : dc_gameplaypause_eveningdcready_banner;
  MetaGame().ShowWindow("WGDailyChallengeV2Popup");
  Close();
}

void WGMenuPopup::StopWaiting() {
  inRequest = false;
  CancelTimer("challenge");
  ChallengeGroup->challenge_Button->WaitingStatus(false);
}

void WGMenuPopup::OnDisabled() {
  if (inRequest) StopWaiting();
}
