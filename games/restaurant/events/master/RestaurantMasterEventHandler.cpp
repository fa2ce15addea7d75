#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/events/master/RestaurantMasterPopup.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "ui/windows/WGWindowManager.h"

using namespace Larderlux;

DESCRIBE(RestaurantMasterEventHandler, WGEventHandler) {}
static const LiveEvent<RestaurantMasterEventHandler> master(
    kRestaurantGame, {.type = RestaurantMasterEventHandler::RESTAURANT_MASTER_EVENT_ID,
                      .trackingName = RestaurantMasterEventHandler::EVENT_TRACKING_ID,
                      .name = LocalizedText("restaurant_master_upper", "RESTAURANT MASTER"),
                      .picture = "games/restaurant/events/master",
                      .color = "#2bb8a3"});

static constexpr std::string_view kLastLevel = "evt_resmas_last_level";

RestaurantMasterEcon RestaurantMasterEcon::Of(const GameEventV2& event) {
  RestaurantMasterEcon econ{RestaurantMasterEconDataHelper::ParseCSV()};
  EventData::Economy(event).Read("unlock_lvl", econ.unlockPlayerLevel);
  return econ;
}

DESCRIBE(RestaurantMasterProgress) {
  Field("eventId", &Described::eventId).Mark("run");
  FIELDS(eventTimestamp, unpaidLevel);
}

// ---- a run ----

void RestaurantMasterEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetupEvent();
  After(0, "prize",
        {this, &RestaurantMasterEventHandler::ShowRewardCollection});  // of a game that was killed
}

void RestaurantMasterEventHandler::SetupEvent() {
  econ = RestaurantMasterEcon::Of(*myEvent);
  progressData.LoadFor(*myEvent);
  if (IsEventExpired()) return HandOverWhatItOwes(), MarkEventRewarded();
  progressData.SaveToJSON();
}

void RestaurantMasterEventHandler::MarkEventRewarded() {
  progressData.unpaidLevel = 0;
  progressData.SaveToJSON();
}

// ---- how it stands ----

int RestaurantMasterEventHandler::UnlockLevel() {
  return std::max(App::getGameEcon()->events_unlockLevel, econ.unlockPlayerLevel);
}

bool RestaurantMasterEventHandler::IsEventValid() {
  return !econ.rewardData.rewardList.empty() &&
         GameEcon::IsEnabledAndLevelMet(App::Player()->level(), UnlockLevel());
}

bool RestaurantMasterEventHandler::EventCompleted() {
  return !GameEcon::IsEnabledAndLevelMet(App::Player()->level(), econ.unlockPlayerLevel);
}

// ---- the prize ----

int RestaurantMasterEventHandler::PrizeLevel(bool next) const {
  if (next) return App::Player()->level() + 1;
  return progressData.unpaidLevel > 0 ? progressData.unpaidLevel : App::Player()->level();
}

Decimal RestaurantMasterEventHandler::GetCoinReward(bool showNextLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Coins, PrizeLevel(showNextLevel));
}

int RestaurantMasterEventHandler::GetSpinReward(bool showNextLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Spins, PrizeLevel(showNextLevel)).ToInt();
}

bool RestaurantMasterEventHandler::IsRewardReadyToCollect() {
  return progressData.unpaidLevel > 0 && progressData.unpaidLevel <= App::Player()->level();
}

static std::string OnceFor(int level) {
  return Concat("restaurant master ", level);
}

// Each pays once, though he may build it on two devices, and move on from it in a later run.
void RestaurantMasterEventHandler::OwePrize(int level) {
  if (Prefs::GetInt(kLastLevel) == level || Winnings::Knows(OnceFor(level))) return;
  PayReward();  // of the restaurant before, if it was never seen
  progressData.unpaidLevel = level;
  progressData.SaveToJSON();
  Prefs::SetInt(kLastLevel, level);
}

void RestaurantMasterEventHandler::OnForestUpdated() {
  const LDQRestaurantManager& restaurant = *LDQRestaurantManager::Instance();
  if (restaurant.IsAtMaxGrowth() && !restaurant.IsAtLastLevel() && ActivelyPlayingGameMode())
    OwePrize(App::Player()->level() + 1);
}

void RestaurantMasterEventHandler::OnLevelComplete(int) {
  if (IsEventExpired()) return;
  OwePrize(App::Player()->level());
  ShowRewardCollection();
}

void RestaurantMasterEventHandler::ShowRewardCollection() {
  if (!IsRewardReadyToCollect() || offer_ || !WGWindowManager::Instance()) return;
  offer_ = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>();
  if (offer_) offer_->SetupCollect();
}

WonPrize RestaurantMasterEventHandler::Owes() {
  WonPrize prize{.source = "Restaurant Master Event", .sources = {{"spins", ""}}};
  if (progressData.unpaidLevel == 0) return prize;
  prize.Add("credits", GetCoinReward(false));
  prize.Add("spins", GetSpinReward(false));
  prize.once = OnceFor(progressData.unpaidLevel);
  return prize;
}

bool RestaurantMasterEventHandler::PayReward() {
  if (!IsRewardReadyToCollect()) return false;
  Winnings::Pay(Owes());
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
  MarkEventRewarded();
  return true;
}

// ---- what it shows ----

void RestaurantMasterEventHandler::OnMainMenuButtonPressed(bool connected) {
  if (!EventCompleted()) OnGameButtonPressed(connected);
}

void RestaurantMasterEventHandler::OnGameButtonPressed(bool) {
  if (IsRewardReadyToCollect()) return ShowRewardCollection();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>())
    popup->SetupView();
}

std::string RestaurantMasterEventHandler::GetHackPanelEventData() {
  return Format("Econ knob data:\nPlayer unlock level: {0}\nPlayer Stats\nPlayer Level: {1}",
                econ.unlockPlayerLevel, App::Player()->level());
}
