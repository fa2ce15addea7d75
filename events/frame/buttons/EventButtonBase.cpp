#include "events/frame/buttons/EventButtonBase.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/stage/StagePlace.h"

DESCRIBE(EventButtonBase, EntrySource) {
  REQUIRED(event_button, look);
  FIELDS(opposingButton);
  Function("OnGameEventControllerUpdate", &EventButtonBase::UpdateDisplay);
  Function("OnGameEventHandlerProgress", &EventButtonBase::UpdateDisplay);
  Function("OnGameEventDataReceived", &EventButtonBase::UpdateDisplay);
  Function("OnLocalize", &EventButtonBase::UpdateDisplay);
}

void EventButtonBase::OnCreated() {
  // Only the feed tells when the last event has gone.
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress", "OnGameEventDataReceived",
             "OnLocalize"});
  event_button->OnConnectionClick.Add(this, &EventButtonBase::OnClick);
  Every(1, "end", {this, &EventButtonBase::LookAtTheClock});
}

// The feed may keep an event beyond its end, for a prize to be collected.
void EventButtonBase::LookAtTheClock() {
  const bool ended = currentEventHandler && currentEventHandler->GetTimeLeft() <= TimeSpan();
  if (!std::exchange(ended_, ended) && ended) UpdateDisplay();
}

void EventButtonBase::UpdateDisplay() {
  if (running()) StartRoutine(ShowAnew());
}

// All at once: the place would tell the old event's progress for a moment longer.
Routine EventButtonBase::ShowAnew() {
  co_await UpdateDisplayDelayed();
  if (auto* const place = object()->GetAbove<StagePlace>()) place->Refresh();
}

void EventButtonBase::Appear() {
  state_ = {};
  if (opposingButton) opposingButton->SetActive(false);
}

void EventButtonBase::OpenEventsList() {
  MetaGame().ShowWindow("WGEventsListPopup");
}
