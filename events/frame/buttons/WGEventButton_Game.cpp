/*
 * Shows in the level the event that Pick chooses anew at each redraw, with a badge, a short text,
 * tooltips and a flyout. Two buttons can stand side by side: both work out the same first event,
 * and the one marked runnerUp takes the next. They reach each other only by posts to the
 * NotificationCenter, which each button answers if its own pick is the event concerned. A rank-up
 * is first noted in a flag, then shown once the popups are queued and the flyout's window has its
 * turn.
 */
#include "events/frame/buttons/WGEventButton_Game.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "engine/draw/GreySprite.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/windows/WGGameSceneFlyoutProxy.h"

DESCRIBE(WGEventButton_Game, EventButtonBase) {
  FIELDS(runnerUp, rewardTooltip, messageTooltip, messageTooltipText, lbdRankupFlyout);
  FUNCTIONS(ShowWordHuntTooltip, ShowRankupFlyout, DoneQueuingAvailablePopups);
}

void WGEventButton_Game::OnCreated() {
  EventButtonBase::OnCreated();
  // These posts reach the methods by name, so the names here and under FUNCTIONS must change
  // together with the methods.
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"ShowRankupFlyout", "ShowWordHuntTooltip", "DoneQueuingAvailablePopups"});
}

WGEventButton_Game* WGEventButton_Game::For(const WGEventHandler* handler) {
  WGEventButton_Game* first = nullptr;
  for (WGEventButton_Game* const button : Scenes::FindAll<WGEventButton_Game>()) {
    // Buttons without an event are passed over, so a null handler matches none and gets the first
    // button, if that one shows an event.
    if (!button->currentEventHandler) continue;
    if (button->currentEventHandler.get() == handler) return button;
    if (!button->runnerUp) first = button;
  }
  return first;
}

SceneObject* WGEventButton_Game::AnchorFor(const WGEventHandler* handler) {
  const WGEventButton_Game* const button = For(handler);
  // Null while no button fits, so callers must check before they aim at it.
  return button ? button->event_button->object() : nullptr;
}

// ---- its look ----

// A countdown lies on the first button, where it should hide no event but its own.
static WGEventHandler* CountingDown(const WordGameEventsController& events, bool daily) {
  for (WGEventHandler* const handler : events.GetOrderedEventHandlers())
    if (handler->OccupiesButtonPosition() && handler->ShouldShowInDailyChallenge(daily))
      return handler;
  return nullptr;
}

WGEventHandler* WGEventButton_Game::Pick() const {
  if (!WordGameEventsController::EventsEnabled()) return nullptr;
  const WordGameEventsController& events = *WordGameEventsController::Instance();
  const bool daily = PlayerHooks::Get().playingDailyChallenge();
  // If the order is A, B and B is counting down, the first button shows B. The runner-up works out
  // B as well and passes it along, to get the next pick instead of the same one.
  WGEventHandler* first = CountingDown(events, daily);
  if (!first) first = events.GetGameSceneOrderedEventHandler(daily);
  return runnerUp ? events.GetGameSceneOrderedEventHandler(daily, first) : first;
}

Routine WGEventButton_Game::UpdateDisplayDelayed() {
  co_await Seconds(kDelay);
  // The timer was started for the event shown before. ShowText starts it again if the new one
  // wants it.
  CancelTimer("text");
  currentEventHandler = Pick();
  if (WGEventHandler* const handler = currentEventHandler) {
    Appear();
    state_.badge = handler->IsRewardReadyToCollect() ? "!" : "";
    look->Show(*handler);
    // Greying comes after look->Show, as it takes the sprite that is on the picture by then.
    if (!handler->CanEngageWithEvent())
      look->picture->SetSprite(GreySprite(look->picture->sprite()));
    ShowText();
  } else {
    state_.hidden = true;
  }
  NotificationCenter::DefaultCenter()->PostNotification(this, ON_WGEVENT_GAME_BUTTON_UPDATE);
  // The tooltip is up here, but the hunt is no longer this button's event. The post goes to all
  // the buttons, and the one that picks the hunt shows the message; if none does, it is just taken
  // down.
  if (!messageTooltip || !messageTooltip->active() || Shows("WordHunt")) co_return;
  messageTooltip->SetActive(false);  // the other button says it, which has the hunt now
  NotificationCenter::DefaultCenter()->PostNotification(this, "ShowWordHuntTooltip");
}

// A tag must not reach below the next button. A long text takes two lines; a name that cannot be
// broken is left to the picture.
static std::string TagText(WGEventHandler& handler) {
  constexpr size_t kRoom = 8;  // letters
  const std::string text = Replace(handler.GetGameButtonText(), "\n", " ");
  if (text.size() <= kRoom) return text;
  // "Word Hunt" has 9 letters, so it is broken at the last space within reach, index 4, into
  // "Word" and "Hunt". A space at index 8 still counts, as the first line then has just 8 letters.
  if (const size_t gap = text.rfind(' ', kRoom); gap != text.npos)
    return Concat(text.substr(0, gap), "\n", text.substr(gap + 1));
  return text == handler.GetEventDisplayName() ? "" : text;
}

void WGEventButton_Game::ShowText() {
  if (!currentEventHandler) return;
  const EventKind* const kind = EventKinds::Find(currentEventHandler->EventType());
  if (!kind || !kind->textInLevel) return;
  state_.note = TagText(*currentEventHandler);
  // Each call sets the timer for the next, so the text stays current until a redraw cancels it.
  // With 0 seconds it is written once for each redraw.
  if (kind->textSeconds > 0)
    After(kind->textSeconds, "text", {this, &WGEventButton_Game::ShowText});
}

void WGEventButton_Game::OnClick(bool isConnected) {
  WGEventHandler* const handler = currentEventHandler;
  if (!handler || !(handler->IsRewardReadyToCollect() || handler->OverrideEventButton()))
    return OpenEventsList();
  handler->OnGameButtonPressed(isConnected);
  if (rewardTooltip) rewardTooltip->SetActive(false);
  if (messageTooltip) messageTooltip->SetActive(false);
}

// ---- what it has to say ----

// Or will in a moment: the news itself may give the buttons other events.
bool WGEventButton_Game::Shows(std::string_view type) const {
  const WGEventHandler* const handler = Pick();
  return handler && handler->EventType() == type;
}

void WGEventButton_Game::ShowToolTip(std::string_view message) {
  if (!messageTooltip) return;
  messageTooltipText->SetText(message);
  messageTooltip->SetActive(true);
  // The routine of an earlier message would hide this one too soon: a message that comes 3 seconds
  // after another would be gone after 1.
  removeMessageTooltipStepline.Stop();
  removeMessageTooltipStepline = StartRoutine(RemoveFlyoutOnClick(messageTooltip, nullptr));
}

void WGEventButton_Game::ShowWordHuntTooltip() {
  if (Shows("WordHunt"))
    ShowToolTip(Localization::Localize("word_hunt_word_found", "You found a Word Hunt word!"));
}

void WGEventButton_Game::DoneQueuingAvailablePopups() {
  // The flag outlasts a call in which the leaderboard is not this button's event, so the flyout
  // can still come at a later one.
  if (!mustShowRankupFlyout || !lbdRankupFlyout || !Shows("Leaderboard")) return;
  mustShowRankupFlyout = false;
  if (auto* const turn = MetaGame().ShowPanelryMonolith<WGGameSceneFlyoutProxy>())
    turn->setCallback({this, [this, own = Ref(turn)] { showLeaderboardFlyout(own); }});
}

void WGEventButton_Game::showLeaderboardFlyout(Ref<WGGameSceneFlyoutProxy> turn) {
  lbdRankupFlyout->SetActive(true);
  if (WGEventHandler* const ranking = WordGameEventsController::HandlerOf("Leaderboard"))
    ranking->OnRankupFlyoutShown();
  StartRoutine(RemoveFlyoutOnClick(lbdRankupFlyout, turn));
}

// Or after it has been read: it lies over other buttons, and other windows wait for it.
Routine WGEventButton_Game::RemoveFlyoutOnClick(Ref<SceneObject> flyout,
                                                Ref<WGGameSceneFlyoutProxy> turn) {
  constexpr double kSecondsToRead = 4;
  // Without this frame, the press that brought up the flyout could also take it down at once.
  co_await NextFrame();
  co_await Until(
      [end = Time::now() + kSecondsToRead] { return Input::pressed() || Time::now() > end; });
  flyout->SetActive(false);
  // Closing the proxy ends the flyout's turn among the windows. A message tooltip has none and
  // passes null.
  if (turn) turn->Close();
}
