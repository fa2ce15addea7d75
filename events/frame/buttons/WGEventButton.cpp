/*
 * Draws the lobby's card for one event at a time, with one more position behind the last event for
 * the list of all. The arrows move CurrentEventIndex and ask for a redraw; UpdateDisplayDelayed
 * then checks the index against the events of that moment, picks currentEventHandler and fills the
 * card by SetButtonContent or ShowAllEvents. OnClick goes by showingAllEventsButton first and by
 * the handler after it. The component at the end writes to labels of its own and shares no state
 * with the card.
 */
#include "events/frame/buttons/WGEventButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "common/Ordinal.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutItem.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

#include <algorithm>

namespace {
// Never hidden or locked by level: the card around it comes and goes with the events.
class UnlockableUIEvents : public WGUnlockableUIElement {};
}  // namespace

DESCRIBE(UnlockableUIEvents, WGUnlockableUIElement) {}
DESCRIBE(WGEventButton, EventButtonBase) {
  // event_text is used without a check. A template may lack the other four, so they are tested
  // before use.
  REQUIRED(event_text);
  FIELDS(LeftButton, RightButton, eventsCointainer, eventsCounter);
}

static const StagePart card(kAllGames, StagePart::Cards, 20, "events/frame/lobbyCard",
                            [] { return MetaGame().supportsEvents(); });

void WGEventButton::OnCreated() {
  EventButtonBase::OnCreated();
  if (!LeftButton || !RightButton) return;
  LeftButton->clicked.Add(this, &WGEventButton::PrevEvent);
  RightButton->clicked.Add(this, &WGEventButton::NextEvent);
}

// While the network is asked for a tap, the card stays at what was tapped.
void WGEventButton::Step(int by) {
  if (!event_button->interactable()) return;
  const int events = WordGameEventsController::Instance()->GetCurrentEventsCount(),
            positions = events + 1;
  // Adding positions keeps the remainder from going negative on a step back. With 3 events there
  // are 4 positions: one back from 0 is (0 - 1 + 4) % 4 = 3, the list of all, and one on from 3 is
  // 0.
  CurrentEventIndex = (CurrentEventIndex + by + positions) % positions;
  showingAllEventsButton = CurrentEventIndex == events;
  UpdateDisplay();
}

Routine WGEventButton::UpdateDisplayDelayed() {
  // Not as the lobby opens: the card beside it would jump aside.
  if (std::exchange(drawn_, true)) co_await Seconds(kDelay);
  if (!WordGameEventsController::EventsEnabled()) {
    CurrentEventIndex = 0;  // the next event is shown, whatever was before
    co_return Hide();
  }
  // With 2 events, index 2 is the list of all. If a third has begun since, the same index means
  // that event; if only one is left, the index is cut to 1, which is the list again.
  const int events = WordGameEventsController::Instance()->GetCurrentEventsCount();
  // What was the place behind the last event may be an event's by now.
  CurrentEventIndex = std::min(CurrentEventIndex, events);
  showingAllEventsButton = CurrentEventIndex == events;
  if (LeftButton && RightButton) {
    LeftButton->object()->SetActive(events > 1);
    RightButton->object()->SetActive(events > 1);
  }
  if (!showingAllEventsButton)
    currentEventHandler =
        WordGameEventsController::Instance()->GetOrderedEventHandlersByIndex(CurrentEventIndex);

  Appear();
  if (eventsCointainer) eventsCointainer->SetActive(true);
  if (eventsCounter)
    eventsCounter->SetText(
        Format(Localization::Localize("events_x_upper", "EVENTS ({0})"), events));
  // Without a handler the card falls back to the list. The flag must be set before the next line,
  // which would otherwise dereference null, and it lets a tap open the list too.
  if (!currentEventHandler) showingAllEventsButton = true;
  showingAllEventsButton ? ShowAllEvents() : SetButtonContent(*currentEventHandler);
}

void WGEventButton::Hide() {
  state_.hidden = true;
  if (eventsCointainer) eventsCointainer->SetActive(false);
}

void WGEventButton::ShowAllEvents() {
  look->object()->SetActive(false);
  event_text->SetSize(44);
  event_text->SetText(Localization::Localize("view_all_events_upper", "VIEW ALL EVENTS"));
}

// The card fits its text itself.
static std::string WithoutSize(std::string text) {
  constexpr std::string_view kEnd = "</size>";
  // "<size=40>Word Hunt</size>" becomes "Word Hunt". A text that lacks either tag is returned as
  // it is.
  if (!text.starts_with("<size=") || !text.ends_with(kEnd)) return text;
  text.resize(text.size() - kEnd.size());
  return text.substr(text.find('>') + 1);
}

void WGEventButton::SetButtonContent(WGEventHandler& handler) {
  look->object()->SetActive(true);
  look->Show(handler);
  state_.badge = handler.IsRewardReadyToCollect() ? "!" : "";

  // There is room for two lines, or for one and the bar; the bar takes over an ending that says
  // the same as it does.
  std::string text = WithoutSize(handler.GetMainMenuButtonText());
  const std::optional<EventProgress> bar = handler.GetProgressBar();
  if (bar) text = Replace(text, " / ", "/");  // as the bar writes it
  // With the bar at "3/10", a text of just "3/10" gives way to the event's name. "Word Hunt 3/10"
  // loses its last 4 + 1 letters and becomes "Word Hunt"; breaks in what is left turn into spaces,
  // so it takes one line.
  if (bar && text == bar->text)
    text = handler.GetEventDisplayName();
  else if (bar && (text.ends_with("\n" + bar->text) || text.ends_with(" " + bar->text)))
    text = Replace(text.substr(0, text.size() - bar->text.size() - 1), "\n", " ");
  // A text that still has a break needs both lines, so the bar is left out. Both fields are
  // written either way, or the bar of the event shown before would stay.
  const bool showsBar = bar && !Contains(text, "\n");
  state_.progress = showsBar ? std::optional(bar->value) : std::nullopt;
  state_.progressText = showsBar ? bar->text : "";
  event_text->SetSize(MetaGame().GetCurrentLanguage() == "en" ? 48 : 40);
  event_text->SetText(text);
}

void WGEventButton::OnClick(bool isConnected) {
  if (showingAllEventsButton) {
    OpenEventsList();
    AmplitudePluginHelper::lastFeatureAccessPoint =
        AmplitudePluginHelper::FeatureAccessPoints::lobby_event_button;
    return;
  }
  WGEventHandler* const handler = currentEventHandler;
  // The event may have gone since the card was drawn; then the tap only redraws it.
  if (!handler || !handler->IsOnShow()) return UpdateDisplay();
  EventHooks::Get().lobbyButtonPressed.Run();
  handler->OnMainMenuButtonPressed(isConnected);
}

// ---- the custom text ----

DESCRIBE(WGEventButton_CustomEventText, Component) {
  REQUIRED(customEventText, textSuffix, suffixGroup, plusText);
}

void WGEventButton_CustomEventText::ResetUI() {
  for (SceneObject* const child : suffixGroup->children()) child->SetActive(false);
}

// ShowRank switches the suffix and the plus itself, while ShowCentred leaves the suffix group as
// ResetUI made it, with its children hidden.
void WGEventButton_CustomEventText::Setup(std::string_view eventName) {
  ResetUI();
  WGEventHandler* const handler = WordGameEventsController::HandlerOf(eventName);
  if (handler && eventName == "Leaderboard")
    ShowRank(handler->GetCurrentRankText());
  else if (handler && eventName == "LightningWords")
    ShowCentred(handler->GetMainMenuButtonText());
  else if (CompanyDevices::CompanyDevice())
    Log::Error(eventName, ": Event Custom Text is Not Implemented!");
  object()->SetActive(true);
}

void WGEventButton_CustomEventText::ShowRank(const std::string& rankText) {
  const bool beyond = Contains(rankText, "+"), oneDigit = rankText.size() == 1;
  // "100+" gives rank 100 with the plus shown and no ordinal; "7" gives rank 7 with its ordinal, a
  // second space before the digit and a height of 55.
  const int rank = Json(Replace(rankText, "+", "")).Int();
  if (!beyond) textSuffix->SetText(Ordinal::AddOrdinal(rank));
  textSuffix->object()->SetActive(!beyond);
  plusText->SetActive(beyond);
  SceneObject& text = *customEventText->object();
  if (oneDigit) text.SetSize({text.width(), 55});
  customEventText->SetText(Concat(Localization::Localize("leaderboard_upper", "LEADERBOARD"),
                                  oneDigit ? "  " : " ", rank));
}

void WGEventButton_CustomEventText::ShowCentred(const std::string& words) {
  customEventText->SetText(words);
  customEventText->SetAlign(TextAlign::Center);
  customEventText->SetVertical(TextAnchor::Middle);
  customEventText->SetWrap(true);
  SceneObject& text = *customEventText->object();
  // The label leaves the layout first, so that the position and width set below are its own.
  text.GetOrAdd<LayoutItem>()->SetIgnore(true);
  text.SetPosition({0, text.position().y});
  text.SetSize({500, text.height()});
}
