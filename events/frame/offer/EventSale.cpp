#include "events/frame/offer/EventSale.h"

#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"

#include <algorithm>

// Where no answer comes, the run is as it was known.
static bool Runs(int run) {
  return std::ranges::any_of(
      GameEventsManager::Instance()->eventList,
      [run](const EventRecord& record) { return record->id == run && !record->IsOver(); });
}

void EventSale::Buy(const WGEventHandler& event, Object* asker, PurchaseModel purchase,
                    Checkout::Then then, Checkout::Messages messages) {
  const auto check = [run = event.myEvent->id](const Callback<void(bool)>& told) {
    GameEventsManager::Instance()->RequestAtOnce([run, told](bool) { told(Runs(run)); });
  };
  Checkout::Buy(asker, std::move(purchase), std::move(then), messages, check);
}
