/*
 * Decides what the button shows: one event, picked by its index, or a page for all of them. It
 * waits a frame, hides if there is nothing to show, and otherwise fills in the content and the
 * arrows.
 */
#include "events/frame/buttons/QuizEventButton.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"

DESCRIBE(QuizEventButton, WGEventButton) {}

std::string QuizEventButton::Header() const {
  return Localization::Localize("active_events_upper", "ACTIVE EVENTS");
}

Routine QuizEventButton::UpdateDisplayDelayed() {
  co_await NextFrame();  // after a change of language, the handlers have to hear of it first
  if (!WordGameEventsController::EventsEnabled()) co_return Hide();
  const int events = WordGameEventsController::Instance()->GetCurrentEventsCount();
  if (events == 1) showingAllEventsButton = false;  // no arrow would lead away from it
  if (showingAllEventsButton) {
    // One past the last event: with 3 events, 0 to 2 are the events and 3 is the page for all.
    CurrentEventIndex = events;
  } else {
    // Events may have gone since the last look: index 2 with only 2 left starts again at 0.
    if (CurrentEventIndex >= events) CurrentEventIndex = 0;
    currentEventHandler =
        WordGameEventsController::Instance()->GetOrderedEventHandlersByIndex(CurrentEventIndex);
  }

  Appear();
  if (eventsCointainer) eventsCointainer->SetActive(true);
  if (eventsCounter) eventsCounter->SetText(Header());
  if (LeftButton && RightButton) {
    LeftButton->object()->SetActive(events > 1);
    RightButton->object()->SetActive(events > 1);
  }
  showingAllEventsButton ? ShowAllEvents() : SetButtonContent(*currentEventHandler);
}
