#include "events/points/master/MasterEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "events/frame/kit/EventData.h"

MasterEcon::MasterEcon(const Json& eventData)
    : rewardData(RestaurantMasterEconDataHelper::ParseCSV()) {
  EventData(eventData)["economy"].Read("unlock_lvl", unlockPlayerLevel);
}

// ---- a run ----

void MasterEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetupEvent();
  After(0, "prize", {this, &MasterEventHandler::OfferPrize});  // of a game that was killed
}

void MasterEventHandler::SetupEvent() {
  econ = MasterEcon(myEvent->eventData);
  Record().LoadFor(*myEvent);
  if (IsEventExpired()) return HandOverWhatItOwes(), MarkEventRewarded();
  Record().SaveToJSON();
}

void MasterEventHandler::MarkEventRewarded() {
  UnpaidRow() = 0;
  Record().SaveToJSON();
}

int MasterEventHandler::PlayerLevel() {
  return MetaGame().PlayerStructureLevel();
}

int MasterEventHandler::UnlockLevel() {
  return std::max(App::getGameEcon()->events_unlockLevel, econ.unlockPlayerLevel);
}

bool MasterEventHandler::IsEventValid() {
  return !econ.rewardData.rewardList.empty() &&
         GameEcon::IsEnabledAndLevelMet(PlayerLevel(), UnlockLevel());
}

// ---- the prize ----

int MasterEventHandler::Row(bool inHand) {
  if (inHand) return RowInHand();
  return UnpaidRow() > 0 ? UnpaidRow() : RowInHand() - 1;
}

Decimal MasterEventHandler::AmountOf(LDQEventRewardType type, bool inHand) {
  return econ.rewardData.AmountOf(type, Row(inHand));
}

WonPrize MasterEventHandler::Owes() {
  if (UnpaidRow() == 0) return {};
  WonPrize prize = Prize();
  prize.once = OnceFor(UnpaidRow());
  return prize;
}

// Each pays once, though he may build it on two devices, and move on from it in a later run.
bool MasterEventHandler::IsHad(int row) {
  return Prefs::GetInt(lastRow_) == row || Winnings::Knows(OnceFor(row));
}

void MasterEventHandler::OwePrize(int row) {
  if (IsHad(row)) return;
  HandOverWhatItOwes();  // for the one before, if he has not taken it
  UnpaidRow() = row;
  Record().SaveToJSON();
  Prefs::SetInt(lastRow_, row);
}
