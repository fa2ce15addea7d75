#include "features/daily/screens/WGDailyChallengeV2Popup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GiftRewards.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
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

using This = WGDailyChallengeV2Popup;
using Manager = WGDailyChallengeManager;
static const auto described =
    Describe<This, Component>("WGDailyChallengeV2Popup")
        .Required("CloseBtn", &This::CloseBtn)
        .Required("HelpBtn", &This::HelpBtn)
        .Required("mainScreenBtn", &This::mainScreenBtn)
        .Required("InfoPopup", &This::InfoPopup)
        .Required("zooTileRewardPopup", &This::zooTileRewardPopup)
        .Required("calendar", &This::calendar)
        .Required("zooArea", &This::zooArea)
        .Required("goalsArea", &This::goalsArea)
        .Required("weeklyProgressUI", &This::weeklyProgressUI)
        .Required("monthlyProgressUI", &This::monthlyProgressUI)
        .Function("CloseInfoPopup", &This::CloseInfoPopup)
        .Function("EnableScreenButton", &This::EnableScreenButton)
        .Function("DisableScreenButton", &This::DisableScreenButton)
        .Function("HandleTooltipReadyToShow", &This::HandleTooltipReadyToShow)
        .Function(Manager::DAILY_CHALLENGE_DATA_UPDATE, &This::OnRewardCollected);

// ---- opening and closing ----

void This::Open() {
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

void This::Queue(bool showNext) {
  MetaGame().ShowPanelryMonolith<This>(showNext);
}

void This::OnCreated() {
  CloseBtn->clicked.Add(this, &This::ClosePopup);
  HelpBtn->clicked.Add(this, &This::OpenDailyChallengeInfoPopup);
  mainScreenBtn->clicked.Add(this, &This::OnMainScreenButtonClicked);
  for (const std::string_view notice :
       {"EnableScreenButton", "DisableScreenButton", "HandleTooltipReadyToShow",
        Manager::DAILY_CHALLENGE_DATA_UPDATE.data()})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
}

void This::OnEnabled() {
  Manager& manager = *Manager::Instance();
  manager.LeaveChallenge();  // no way leads from here back onto its board
  manager.CheckAndHandleRollover();
  if (!manager.IsDataReady) manager.RequestServerUpdate();
  manager.OnWeeklyMonthlyRewardCollected.AddOnce(this, &This::OnRewardCollected);
  Input::TakeKeys(this, {this, &This::OnKey});

  zooArea->SetActive(!Manager::dcRevamp());
  goalsArea->SetActive(Manager::dcRevamp());
  OnRewardCollected();
  if (const ZooTile* const tile = newZooTile()) OpenZooTileRewardPopup(*tile);
}

void This::OnDisabled() {
  Input::LeaveKeys(this);
  if (Manager* const manager = Manager::Instance())
    manager->OnWeeklyMonthlyRewardCollected.Remove(this);
}

void This::StepAside() {
  KVQWindow::CloseWindow(object(), true, true);
}

void This::ClosePopup() {
  StepAside();
  if (SceneDictator::IsInGameScene()) Manager::Instance()->ReturnToLobby();
}

bool This::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (IsZooTileRewardPopupActive())
    zooTileRewardPopup->OnRewardCollected();
  else if (InfoPopup->active())
    CloseInfoPopup();
  else if (!Get<KVQWindow>()->leaving())
    ClosePopup();
  return true;
}

void This::OpenDailyChallengeInfoPopup() {
  calendar->OnCloseTooltip();
  InfoPopup->SetActive(true);
}

void This::CloseInfoPopup() {
  InfoPopup->SetActive(false);
}

// ---- rewards ----

static constexpr std::string_view kNewTile = "dc_new_zoo_tile";

const ZooTile* This::newZooTile() {
  return ZooTilePool::Monthly(Prefs::GetString(kNewTile));
}

void This::SetNewZooTile(const ZooTile* tile) {
  tile ? Prefs::SetString(kNewTile, tile->name) : Prefs::DeleteKey(kNewTile);
}

void This::OpenZooTileRewardPopup(const ZooTile& tile) {
  if (App::Game() == GameId::Groveline) {
    if (auto* const gift = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>())
      gift->Setup(GiftRewardSource::DailyChallenge, [] { SetNewZooTile(nullptr); });
    return;
  }
  SetNewZooTile(nullptr);
  zooTileRewardPopup->Setup(tile);
  zooTileRewardPopup->object()->SetActive(true);
}

bool This::IsZooTileRewardPopupActive() const {
  return zooTileRewardPopup->object()->activeInTree();
}

void This::OnRewardCollected() {
  if (!Manager::dcRevamp()) return;
  weeklyProgressUI->InitializeWeeklyProgress();
  monthlyProgressUI->InitializeMonthlyProgress();
}

// ---- what lies over the calendar for a moment ----

static Action onMainScreenBtnClicked;
static const ResetWith reset([] { onMainScreenBtnClicked = {}; });

void This::CatchNextTap(Action action) {
  onMainScreenBtnClicked = std::move(action);
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, onMainScreenBtnClicked ? "EnableScreenButton" : "DisableScreenButton");
}

void This::EnableScreenButton() {
  mainScreenBtn->object()->SetActive(true);
}

void This::DisableScreenButton() {
  mainScreenBtn->object()->SetActive(false);
}

void This::OnMainScreenButtonClicked() {
  onMainScreenBtnClicked();
}

void This::HandleTooltipReadyToShow() {
  if (!Manager::Instance()->IsTooltipReadyToShow()) return;
  const Action show(calendar.get(), &WGDailyChallengeCalendarDisplay::HandleTooltipShowing);
  if (IsZooTileRewardPopupActive())
    zooTileRewardPopup->OnZooTileRewardCollected = show;
  else
    show();
}
