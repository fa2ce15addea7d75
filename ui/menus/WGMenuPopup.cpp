/*
 * Adds a banner, rows of buttons, a store and the daily challenge to the feature menu. OnEnabled()
 * runs the base class first, then switches buttons on or off, and arranges the rows after that,
 * because ArrangeRows() skips inactive buttons. A click on the challenge asks for fresh data and
 * waits for the answer or a timer, whichever comes first; inRequest marks that wait and is shared
 * by the click, OnComplete() and OnDisabled().
 */
#include "ui/menus/WGMenuPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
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
#include "ui/windows/Doors.h"

DESCRIBE(WGMenuPopup, WGFeatureMenu) {
  REQUIRED(bannerText, storeButton, removeAdsButton, quitButton, buttonOrder, rowContainers);
  FIELDS(widthTwoIcons, widthThreeIcons, maxButtonPerRow, homeInLobby, ChallengeGroup);
  // The name under which the notification observed in OnCreated() finds the method.
  Function("OnDailyChallengeDataUpdate", &WGMenuPopup::UpdateChallengeUI);
}

static constexpr std::string_view kAdControl = "WGAdsControlPopup";

void WGMenuPopup::OnCreated() {
  quitButton->clicked.Add(this, &App::Quit);
  storeButton->clicked.Add(this, &WGMenuPopup::OnClickStore);
  removeAdsButton->clicked.Add(this, [this] { Leave(kAdControl); });
  if (ChallengeGroup)
    ChallengeGroup->challenge_Button->OnConnectionClick.Add(this,
                                                            [this](bool) { OnClick_Challenge(); });
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDailyChallengeDataUpdate");
}

void WGMenuPopup::OnEnabled() {
  // May call AddWay() for a single entry, which puts its button into buttonOrder in time for
  // ArrangeRows().
  WGFeatureMenu::OnEnabled();
  const bool inGame = SceneDictator::IsInGameScene();
  const std::string banner = inGame
                                 ? Localization::Localize("paused_upper", PAUSED_MENU_BANNER_TEXT)
                                 : Localization::Localize("menu_upper", HOME_MENU_BANNER_TEXT);
  bannerText->SetText(Format(App::getGameEcon()->titleFormat(), banner));
  homeButton->object()->SetActive(inGame || homeInLobby);
  quitButton->object()->SetActive(!inGame);
  removeAdsButton->object()->SetActive(Doors::Offers(kAdControl, Visit::Menu));
  ArrangeRows();
  UpdateChallengeUI();
}

// The challenge and ad control have buttons of their own here. Other games are offered with the
// daily bonus.
void WGMenuPopup::SetupItem(FeatureMenuEntry::Place place) {
  using enum FeatureMenuEntry::Place;
  if (place != DailyChallenge && place != AdControl && place != MoreGames)
    WGFeatureMenu::SetupItem(place);
}

void WGMenuPopup::AddWay(SceneObject* entry) {
  entry->SetParent(rowContainers.front(), false);
  buttonOrder.emplace_back(entry->Get<Button>());
}

// What does not fit into the other rows goes into the last one.
void WGMenuPopup::ArrangeRows() {
  std::vector<int> counts(rowContainers.size());
  int placed = 0;
  for (const Ref<Button>& button : buttonOrder) {
    if (!button || !button->object()->active()) continue;
    // Integer division gives the row: with 3 per row and two rows, buttons 0 to 2 get row 0, 3 to
    // 5 get row 1, and button 6 would get row 2 but is held at 1.
    const size_t row =
        std::min(static_cast<size_t>(placed++ / maxButtonPerRow), rowContainers.size() - 1);
    button->object()->SetParent(rowContainers[row], false);
    // Done for one button after the other, so the order in a row follows buttonOrder rather than
    // where they stood before.
    button->object()->MoveToFront();
    ++counts[row];
  }
  for (size_t row = 0; row < counts.size(); ++row) {
    SceneObject& container = *rowContainers[row];
    // At the default widths, a row of two buttons is 774 wide, and one of three or more is 920.
    container.SetSize({counts[row] < 3 ? widthTwoIcons : widthThreeIcons, container.height()});
    container.SetActive(counts[row] > 0);
  }
}

void WGMenuPopup::OnClickHome() {
  // Outside a level the menu just closes, and OnNonHomeCloseAction stays in place for
  // OnDisabled(); the base class would drop it.
  SceneDictator::IsInGameScene() ? WGFeatureMenu::OnClickHome() : Close();
}

void WGMenuPopup::OnClickStore() {
  PurchasePoint::current = SceneDictator::IsInGameScene() ? TrackerPurchasePoints::Pause_Store
                                                          : TrackerPurchasePoints::Settings_Store;
  Leave("WGStoreProxy");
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
  if (!challenge.refresh.answered()) return;
  ChallengeGroup->challenge_Button->AskOn();
  // A further click during the wait tells the button again, but starts no second timer or refresh.
  if (std::exchange(inRequest, true)) return;
  // Started before the refresh, so that an answer that comes at once finds the timer to cancel.
  After(kPatience, "challenge", {this, &WGMenuPopup::OnComplete});
  challenge.refresh({this, [this](bool) { OnComplete(); }});
}

void WGMenuPopup::OnComplete() {
  // Answer and timer both end up here, and the later one finds inRequest false. StopWaiting()
  // clears the wait before it reports, so the wait is over even when the answer is no longer
  // wanted.
  if (!inRequest || !StopWaiting()) return;
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  const auto open = DailyChallengeHooks::Get().now().open;
  if (open != DailyChallengeNow::None)
    AmplitudePluginHelper::lastFeatureAccessPoint = open == DailyChallengeNow::Morning
                                                        ? dc_gameplaypause_morningdcready_banner
                                                        : dc_gameplaypause_eveningdcready_banner;
  MetaGame().ShowWindow("WGDailyChallengeV2Popup");
  Close();
}

bool WGMenuPopup::StopWaiting() {
  inRequest = false;
  CancelTimer("challenge");
  return ChallengeGroup->challenge_Button->IsAnswerWanted();
}

void WGMenuPopup::OnDisabled() {
  WGFeatureMenu::OnDisabled();
  // Ends the wait together with the menu, so a late answer doesn't open the challenge over
  // whatever comes next.
  if (inRequest) StopWaiting();
}
