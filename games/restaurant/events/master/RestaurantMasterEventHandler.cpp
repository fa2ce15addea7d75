#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/events/master/RestaurantMasterPopup.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/windows/WGWindowManager.h"

using namespace Larderlux;
using This = RestaurantMasterEventHandler;

static const auto described = Describe<This, WGEventHandler>("RestaurantMasterEventHandler");
static const LiveEvent<This> master(kRestaurantGame, {.type = This::RESTAURANT_MASTER_EVENT_ID,
                                                      .trackingName = This::EVENT_TRACKING_ID,
                                                      .picture = "games/restaurant/events/master",
                                                      .color = "#2bb8a3"});
static constexpr std::string_view kProgressKey = "evt_resmas_prg";

RestaurantMasterEcon RestaurantMasterEcon::Of(const GameEventV2& event) {
  RestaurantMasterEcon econ{RestaurantMasterEconDataHelper::ParseCSV()};
  EventData::Economy(event).Read("unlock_lvl", econ.unlockPlayerLevel);
  return econ;
}

void RestaurantMasterProgress::LoadFromJSON() {
  const Json saved = ReadKey(kProgressKey);
  eventId = saved["eventId"].Int();
  eventTimestamp = saved["eventTimestamp"].Int();
  unpaidLevel = saved["unpaidLevel"].Int();
}

void RestaurantMasterProgress::SaveToJSON() {
  WriteKey(kProgressKey, Json()
                             .Set("eventId", eventId)
                             .Set("eventTimestamp", eventTimestamp)
                             .Set("unpaidLevel", unpaidLevel));
}

void RestaurantMasterProgress::Delete() {
  DeleteKey(kProgressKey);
}

// ---- a run ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  Instance = this;
  SetupEvent();
  After(0, "prize", {this, &This::ShowRewardCollection});  // of a game that was killed
}

void This::OnDataUpdated(const EventRecord& record) {
  if (record->type == RESTAURANT_MASTER_EVENT_ID) SetupEvent();
}

void This::SetupEvent() {
  econ = RestaurantMasterEcon::Of(*myEvent);
  progressData.LoadFromJSON();
  if (IsEventExpired() || progressData.eventId != myEvent->id) ResetEventProgress();
  if (IsEventExpired()) return;
  progressData.eventId = myEvent->id;
  progressData.SaveToJSON();
}

void This::ResetEventProgress() {
  PayReward();
  progressData.Delete();
  progressData = {};
}

void This::Dispose() {
  if (Instance == this) Instance = nullptr;
}

// ---- how it stands ----

int This::UnlockLevel() {
  return std::max(App::getGameEcon()->events_unlockLevel, econ.unlockPlayerLevel);
}

bool This::IsEventValid() {
  return !econ.rewardData.rewardList.empty() &&
         GameEcon::IsEnabledAndLevelMet(App::Player()->level(), UnlockLevel());
}

bool This::IsEventExpired() const {
  return DateTimeCheat::UtcNow() >= std::min(myEvent->timeExpire, myEvent->timeEnd);
}

bool This::EventCompleted() {
  return !GameEcon::IsEnabledAndLevelMet(App::Player()->level(), econ.unlockPlayerLevel);
}

bool This::ActivelyPlayingGameMode() {
  return progressData.eventId == myEvent->id && !IsEventExpired() && !EventCompleted();
}

// ---- the prize ----

int This::PrizeLevel(bool next) const {
  if (next) return App::Player()->level() + 1;
  return progressData.unpaidLevel > 0 ? progressData.unpaidLevel : App::Player()->level();
}

Decimal This::GetCoinReward(bool showNextLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Coins, PrizeLevel(showNextLevel));
}

int This::GetSpinReward(bool showNextLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Spins, PrizeLevel(showNextLevel)).ToInt();
}

void This::OnLevelComplete(int) {
  if (IsEventExpired()) return;
  PayReward();  // of the restaurant before, if it was never seen
  progressData.unpaidLevel = App::Player()->level();
  progressData.SaveToJSON();
  ShowRewardCollection();
}

void This::ShowRewardCollection() {
  if (!IsRewardReadyToCollect() || offer_ || !WGWindowManager::Instance()) return;
  offer_ = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>(false);
  if (offer_) offer_->SetupCollect();
}

bool This::PayReward() {
  if (!IsRewardReadyToCollect()) return false;
  CurrencyController::CreditBalance(GetCoinReward(false), "Restaurant Master Event");
  LDQManager::GiveSpins(GetSpinReward(false), {});
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
  progressData.unpaidLevel = 0;
  progressData.SaveToJSON();
  return true;
}

// ---- what it shows ----

void This::OnMainMenuButtonPressed(bool connected) {
  if (!EventCompleted()) OnGameButtonPressed(connected);
}

void This::OnGameButtonPressed(bool) {
  if (IsRewardReadyToCollect()) return ShowRewardCollection();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>(false))
    popup->SetupView();
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("restaurant_master_upper", "RESTAURANT MASTER");
}

std::string This::GetHackPanelEventData() {
  return Format("Econ knob data:\nPlayer unlock level: {0}\nPlayer Stats\nPlayer Level: {1}",
                econ.unlockPlayerLevel, App::Player()->level());
}
