/*
 * Ties a sale to the run of its event. Buy writes the run's id into the purchase and gives
 * Checkout a check that first requests the events anew and then looks for the run among them.
 * WasInAnotherRun compares the same id when a purchase is reported.
 */
#include "events/frame/offer/EventSale.h"

#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"

#include <algorithm>

static constexpr std::string_view kRun = "run";

// A purchase that carries no run gives false.
bool EventSale::WasInAnotherRun(const PurchaseModel& purchase, int run) {
  return purchase.extras.Has(kRun) && purchase.extras[kRun].Int() != run;
}

// Where no answer comes, the run is as it was known.
static bool Runs(int run) {
  return std::ranges::any_of(
      GameEventsManager::Instance()->eventList,
      [run](const EventRecord& record) { return record->id == run && !record->IsOver(); });
}

Checkout::Check EventSale::WhileItRuns(const WGEventHandler* event) {
  // The id is copied, so the check does not need the handler to live until the answer.
  return [run = event ? event->myEvent->id : 0](const Callback<void(bool)>& told) {
    GameEventsManager::Instance()->RequestAtOnce([run, told](bool) { told(Runs(run)); });
  };
}

void EventSale::Buy(const WGEventHandler& event, Object* asker, PurchaseModel purchase,
                    Checkout::Then then, Checkout::Messages messages) {
  purchase.extras.Set(kRun, event.myEvent->id);
  Checkout::Buy(asker, std::move(purchase), std::move(then), messages, WhileItRuns(&event));
}
