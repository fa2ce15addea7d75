#include "events/frame/buttons/EventButtonBase.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/stage/StagePlace.h"

using Base = EventButtonBase;
static const auto described = Describe<Base, EntrySource>("EventButtonBase")
                                  .Required("event_button", &Base::event_button)
                                  .Required("look", &Base::look)
                                  .Field("opposingButton", &Base::opposingButton)
                                  .Function("OnGameEventControllerUpdate", &Base::UpdateDisplay)
                                  .Function("OnGameEventHandlerProgress", &Base::UpdateDisplay)
                                  .Function("OnGameEventDataReceived", &Base::UpdateDisplay)
                                  .Function("OnLocalize", &Base::UpdateDisplay);

void Base::OnCreated() {
  // Only the feed tells when the last event has gone.
  for (const char* notice : {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress",
                             "OnGameEventDataReceived", "OnLocalize"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  event_button->OnConnectionClick.Add(this, &Base::OnClick);
  Every(1, "end", {this, &Base::LookAtTheClock});
}

// The feed may keep an event beyond its end, for a prize to be collected.
void Base::LookAtTheClock() {
  const bool ended = currentEventHandler && currentEventHandler->GetTimeLeft() <= TimeSpan();
  if (!std::exchange(ended_, ended) && ended) UpdateDisplay();
}

void Base::UpdateDisplay() {
  if (running()) StartRoutine(ShowAnew());
}

// All at once: the place would tell the old event's progress for a moment longer.
Routine Base::ShowAnew() {
  co_await UpdateDisplayDelayed();
  if (auto* const place = object()->GetAbove<StagePlace>()) place->Refresh();
}

void Base::Appear() {
  state_ = {};
  if (opposingButton) opposingButton->SetActive(false);
}

void Base::OpenEventsList() {
  MetaGame().ShowWindow("WGEventsListPopup", false);
}
