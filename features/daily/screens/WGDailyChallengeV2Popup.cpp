/*
 * Hosts the calendar with its goals or zoo area, and is the way into a challenge. Opening it
 * leaves the board, handles a rollover and asks for data if there is none, and then draws the bars
 * and presents a waiting reward. Notifications and the manager's event redraw it while it lives.
 * Retry is shared with the window at a level's end: it checks the price, chooses the challenge and
 * plays it. Several things can lie over the calendar, and the back key closes them before the
 * window itself.
 */
#include "features/daily/screens/WGDailyChallengeV2Popup.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GiftRewards.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/DailyChallengeProgressUI.h"
#include "features/daily/screens/WGDailyChallengeCalendarDisplay.h"
#include "features/daily/zoo/WGZooTileRewardPopup.h"
#include "features/daily/zoo/ZooTile.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGDailyChallengeV2Popup, Component) {
  REQUIRED(CloseBtn, HelpBtn, mainScreenBtn, InfoPopup, zooTileRewardPopup, calendar, zooArea,
           goalsArea, weeklyProgressUI, monthlyProgressUI);
  FUNCTIONS(CloseInfoPopup, EnableScreenButton, DisableScreenButton, HandleTooltipReadyToShow);
  // Registered under the notification's own name, so that an update of the data redraws the bars.
  Function(WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE,
           &WGDailyChallengeV2Popup::OnRewardCollected);
}

// ---- opening and closing ----

void WGDailyChallengeV2Popup::Open() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  const bool morning = WGDailyChallengeManagerHelper::MorningChallengeAvailableNow();
  if (SceneDictator::IsInGameScene())
    AmplitudePluginHelper::lastFeatureAccessPoint =
        morning ? dc_gameplaypause_morningdcready_banner : dc_gameplaypause_eveningdcready_banner;
  else
    AmplitudePluginHelper::lastFeatureAccessPoint =
        morning ? dc_lobbymenu_morning_button : dc_lobbymenu_evening_button;
  Queue(false);
}

void WGDailyChallengeV2Popup::Queue(bool showNext) {
  MetaGame().ShowPanelryMonolith<WGDailyChallengeV2Popup>(showNext);
}

// If the price cannot be met, nothing is chosen or played, and `back` is left with the store for
// when it closes. If Play fails after that check, the calendar comes up instead.
void WGDailyChallengeV2Popup::Retry(int day, bool morning, const Decimal& price,
                                    TrackerPurchasePoints point, Action back) {
  if (!WGStoreProxy::Affords({price}, point,
                             {.starterPackFirst = true, .onClose = std::move(back)}))
    return;
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  manager.Choose(day, morning);
  if (!manager.Play(price)) Queue(false);
}

void WGDailyChallengeV2Popup::OnCreated() {
  CloseBtn->clicked.Add(this, &WGDailyChallengeV2Popup::ClosePopup);
  HelpBtn->clicked.Add(this, &WGDailyChallengeV2Popup::OpenDailyChallengeInfoPopup);
  mainScreenBtn->clicked.Add(this, &WGDailyChallengeV2Popup::OnMainScreenButtonClicked);
  // These names must match the functions registered in DESCRIBE above, or a notification would
  // find nothing to call.
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"EnableScreenButton", "DisableScreenButton", "HandleTooltipReadyToShow",
             WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE});
}

void WGDailyChallengeV2Popup::OnEnabled() {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  manager.LeaveChallenge();  // no way leads from here back onto its board
  // The rollover comes before the bars are drawn further down, so they do not start from the day
  // or month before.
  manager.CheckAndHandleRollover();
  if (!manager.IsDataReady) manager.RequestServerUpdate();
  manager.OnWeeklyMonthlyRewardCollected.AddOnce(this, &WGDailyChallengeV2Popup::OnRewardCollected);
  Input::TakeKeys(this, {this, &WGDailyChallengeV2Popup::OnKey});

  zooArea->SetActive(!WGDailyChallengeManager::dcRevamp());
  goalsArea->SetActive(WGDailyChallengeManager::dcRevamp());
  OnRewardCollected();
  // Last, so that the reward opens over a calendar that is already set up.
  if (const ZooTile* const tile = newZooTile()) OpenZooTileRewardPopup(*tile);
}

void WGDailyChallengeV2Popup::OnDisabled() {
  Input::LeaveKeys(this);
  if (WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance())
    manager->OnWeeklyMonthlyRewardCollected.Remove(this);
}

void WGDailyChallengeV2Popup::StepAside() {
  KVQWindow::CloseWindow(object(), true, true);
}

void WGDailyChallengeV2Popup::ClosePopup() {
  StepAside();
  // Opening this popup has left the challenge, so in the game scene there is no board to return to
  // and closing leads to the lobby.
  if (SceneDictator::IsInGameScene()) WGDailyChallengeManager::Instance()->ReturnToLobby();
}

// Closes one layer for each press: the tile reward, then the info, then the window unless it is
// leaving already. Back counts as handled in every case, so it goes no further.
bool WGDailyChallengeV2Popup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (IsZooTileRewardPopupActive())
    zooTileRewardPopup->OnRewardCollected();
  else if (InfoPopup->active())
    CloseInfoPopup();
  else if (!Get<KVQWindow>()->leaving())
    ClosePopup();
  return true;
}

void WGDailyChallengeV2Popup::OpenDailyChallengeInfoPopup() {
  calendar->OnCloseTooltip();
  InfoPopup->SetActive(true);
}

// ---- rewards ----

static constexpr std::string_view kNewTile = "dc_new_zoo_tile";

// The tile is kept by name in the preferences, so it can wait there until this popup next opens.
const ZooTile* WGDailyChallengeV2Popup::newZooTile() {
  return ZooTilePool::Monthly(Prefs::GetString(kNewTile));
}

// Null forgets the waiting tile.
void WGDailyChallengeV2Popup::SetNewZooTile(const ZooTile* tile) {
  tile ? Prefs::SetString(kNewTile, tile->name) : Prefs::DeleteKey(kNewTile);
}

void WGDailyChallengeV2Popup::OpenZooTileRewardPopup(const ZooTile& tile) {
  if (MetaGame().DailyChallengeRevamped()) {
    // Here the tile is forgotten in the gift's callback. If the flyout does not come up, it stays
    // noted and is tried again at the next opening.
    if (auto* const gift = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>())
      gift->Setup(GiftRewardSource::DailyChallenge, [] { SetNewZooTile(nullptr); });
    return;
  }
  // Forgotten before it is shown, so it is presented once even if the popup is left early.
  SetNewZooTile(nullptr);
  zooTileRewardPopup->Setup(tile);
  zooTileRewardPopup->object()->SetActive(true);
}

bool WGDailyChallengeV2Popup::IsZooTileRewardPopupActive() const {
  return zooTileRewardPopup->object()->activeInTree();
}

void WGDailyChallengeV2Popup::OnRewardCollected() {
  if (!WGDailyChallengeManager::dcRevamp()) return;
  weeklyProgressUI->InitializeWeeklyProgress();
  monthlyProgressUI->InitializeMonthlyProgress();
}

// ---- what lies over the calendar for a moment ----

static Action& onMainScreenBtnClicked = PerWorld();

// Lays a button over the screen that runs the action when tapped. An empty action takes the button
// away again.
void WGDailyChallengeV2Popup::CatchNextTap(Action action) {
  onMainScreenBtnClicked = std::move(action);
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, onMainScreenBtnClicked ? "EnableScreenButton" : "DisableScreenButton");
}

void WGDailyChallengeV2Popup::EnableScreenButton() {
  mainScreenBtn->object()->SetActive(true);
}

void WGDailyChallengeV2Popup::DisableScreenButton() {
  mainScreenBtn->object()->SetActive(false);
}

// The tap does not clear the action, so whoever set it must call CatchNextTap with an empty one to
// free the screen.
void WGDailyChallengeV2Popup::OnMainScreenButtonClicked() {
  onMainScreenBtnClicked();
}

void WGDailyChallengeV2Popup::HandleTooltipReadyToShow() {
  if (!WGDailyChallengeManager::Instance()->IsTooltipReadyToShow()) return;
  const Action show(calendar.get(), &WGDailyChallengeCalendarDisplay::HandleTooltipShowing);
  // A tile reward lies on top, so the tooltip waits until that has been collected.
  if (IsZooTileRewardPopupActive())
    zooTileRewardPopup->OnZooTileRewardCollected = show;
  else
    show();
}
