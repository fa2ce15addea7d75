/*
 * Fills one row of the event list from its handler and keeps it current. InitWithEventHandler has
 * to come first: it sets the handler, the click and the timer that the other methods rely on. Each
 * second Refresh renews the time or removes the row, and a click passes through OpenEvent to the
 * handler.
 */
#include "events/frame/list/EventListItem.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/WGEventsListPopup.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(EventListItem, Component) {
  REQUIRED(titleText, clock, timerText, button, contentLoader, look, buttonBase, rewardReadyBase);
  FIELDS(viewEventButtonText);
}

void EventListItem::InitWithEventHandler(WGEventHandler& handler) {
  // Stored first, since SetTimerText below reads it.
  myHandler = &handler;
  button->OnConnectionClick.Set(this, &EventListItem::OpenEvent);
  Every(1, "refresh", {this, &EventListItem::Refresh});
  look->Show(handler);
  titleText->SetText(Format(MetaGame().GetTitleFormat(), handler.GetEventDisplayName()));
  if (viewEventButtonText) viewEventButtonText->SetText(handler.EventContentItemButtonText());
  if (handler.IsRewardReadyToCollect()) buttonBase->SetSprite(rewardReadyBase);
  SetTimerText(handler.GetTimeEnd());
  handler.LoadEventListItemContent(*contentLoader);
}

void EventListItem::SetTimerText(DateTime timeEnd) {
  std::string text = myHandler->GetCustomizedEventListItemTimerText();
  // The handler's own text comes first; DateTime::Latest() stands for no end and gives "-".
  if (text.empty())
    text = timeEnd == DateTime::Latest() ? "-" : TimeLeft::Full(myHandler->GetTimeLeft());
  timerText->SetText(text);
  // A "-" hides clock and time alike, whether it was set above or came from the handler.
  for (SceneObject* const part : {clock.get(), timerText->object()}) part->SetActive(text != "-");
}

void EventListItem::Refresh() {
  if (!myHandler || !myHandler->IsOnShow()) return object()->Destroy();
  SetTimerText(myHandler->GetTimeEnd());
}

void EventListItem::OpenEvent(bool connected) {
  // The first click marks the row as opened, so a double click opens the event once.
  if (!myHandler || std::exchange(opened_, true)) return;
  // Set before the event opens, so that its window can lead back to the list when it closes.
  myHandler->OnMyPopupWasClosed_action = [] {
    MetaGame().ShowPanelryMonolith<WGEventsListPopup>();
  };
  if (SceneDictator::IsInGameScene())
    myHandler->OnGameButtonPressed(connected);
  else
    myHandler->OnMainMenuButtonPressed(connected);
}
