/*
 * Pays coins and spins for each completed restaurant, in two stages. OnForestUpdated and
 * OnLevelComplete note which row is owed, and ShowRewardCollection offers it in a popup. PayReward
 * then hands it over, from the popup's button or from its closing. Offering and paying both ask
 * IsRewardReadyToCollect first.
 */
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "events/frame/LiveEvent.h"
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

DESCRIBE(RestaurantMasterProgress) {
  Field("eventId", &Described::eventId).Mark("run");
  FIELDS(eventTimestamp, unpaidLevel);
}

// Here a player whom the level check does not let in counts as completed. ActivelyPlayingGameMode
// and the main menu button follow from that.
bool RestaurantMasterEventHandler::EventCompleted() {
  return !GameEcon::IsEnabledAndLevelMet(PlayerLevel(), econ.unlockPlayerLevel);
}

// ---- the prize ----

int RestaurantMasterEventHandler::GetSpinReward(bool showNextLevel) {
  return AmountOf(LDQEventRewardType::Spins, showNextLevel).ToInt();
}

// Asks with false, as the popup does when it collects, so that the amounts shown and paid agree.
WonPrize RestaurantMasterEventHandler::Prize() {
  WonPrize prize{.source = "Restaurant Master Event", .sources = {{"spins", ""}}};
  prize.Add("credits", GetCoinReward(false));
  prize.Add("spins", GetSpinReward(false));
  return prize;
}

// A fully grown restaurant owes its prize before the level changes. On the last level there is no
// next one to pay for.
void RestaurantMasterEventHandler::OnForestUpdated() {
  const LDQRestaurantManager& restaurant = *LDQRestaurantManager::Instance();
  if (restaurant.IsAtMaxGrowth() && !restaurant.IsAtLastLevel() && ActivelyPlayingGameMode())
    OwePrize(RowInHand());
}

void RestaurantMasterEventHandler::OnLevelComplete(int) {
  if (IsEventExpired()) return;
  // The level has risen by now, hence the minus one. At level 6 the grown restaurant owed row 7;
  // at level 7 RowInHand gives 8, and 8 - 1 is row 7 again.
  OwePrize(RowInHand() - 1);
  ShowRewardCollection();
}

void RestaurantMasterEventHandler::ShowRewardCollection() {
  // An offer that is still open is not doubled. With no window manager the prize just stays owed,
  // and OnGameSceneBegan tries again.
  if (!IsRewardReadyToCollect() || offer_ || !WGWindowManager::Instance()) return;
  offer_ = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>();
  if (offer_) offer_->SetupCollect();
}

bool RestaurantMasterEventHandler::PayReward() {
  // Collecting pays and closing the popup calls this again, so the check has to come before any
  // payment.
  if (!IsRewardReadyToCollect()) return false;
  PayWhatItOwes();
  // Both balances are announced after the payment, so that listeners read the new amounts.
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
  return true;
}

// ---- what it shows ----

void RestaurantMasterEventHandler::OnMainMenuButtonPressed(bool connected) {
  if (!EventCompleted()) OnGameButtonPressed(connected);
}

void RestaurantMasterEventHandler::OnGameButtonPressed(bool) {
  // A waiting prize goes before the plain view.
  if (IsRewardReadyToCollect()) return ShowRewardCollection();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<RestaurantMasterPopup>())
    popup->SetupView();
}

std::string RestaurantMasterEventHandler::GetHackPanelEventData() {
  return Format("Econ knob data:\nPlayer unlock level: {0}\nPlayer Stats\nPlayer Level: {1}",
                econ.unlockPlayerLevel, PlayerLevel());
}
