#include "events/frame/buttons/WGEventButton_Game.h"

#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "engine/draw/GreySprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/windows/WGGameSceneFlyoutProxy.h"
#include "ui/windows/WGWindowManager.h"

using This = WGEventButton_Game;
static const auto described =
    Describe<This, EventButtonBase>("WGEventButton_Game")
        .Field("runnerUp", &This::runnerUp)
        .Field("rewardTooltip", &This::rewardTooltip)
        .Field("messageTooltip", &This::messageTooltip)
        .Field("messageTooltipText", &This::messageTooltipText)
        .Field("lbdRankupFlyout", &This::lbdRankupFlyout)
        .Function("ShowWordHuntTooltip", &This::ShowWordHuntTooltip)
        .Function("ShowRankupFlyout", &This::ShowRankupFlyout)
        .Function("DoneQueuingAvailablePopups", &This::DoneQueuingAvailablePopups);

void This::OnCreated() {
  EventButtonBase::OnCreated();
  for (const char* notice :
       {"ShowRankupFlyout", "ShowWordHuntTooltip", "DoneQueuingAvailablePopups"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
}

This* This::For(const WGEventHandler* handler) {
  This* first = nullptr;
  for (This* const button : Scenes::FindAll<This>()) {
    if (!button->currentEventHandler) continue;
    if (button->currentEventHandler.get() == handler) return button;
    if (!button->runnerUp) first = button;
  }
  return first;
}

SceneObject* This::AnchorFor(const WGEventHandler* handler) {
  const This* const button = For(handler);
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

WGEventHandler* This::Pick() const {
  if (!WordGameEventsController::EventsEnabled()) return nullptr;
  const WordGameEventsController& events = *WordGameEventsController::Instance();
  const bool daily = PlayerHooks::Get().playingDailyChallenge();
  WGEventHandler* first = CountingDown(events, daily);
  if (!first) first = events.GetGameSceneOrderedEventHandler(daily);
  return runnerUp ? events.GetGameSceneOrderedEventHandler(daily, first) : first;
}

Routine This::UpdateDisplayDelayed() {
  co_await Seconds(kDelay);
  CancelTimer("text");
  currentEventHandler = Pick();
  if (WGEventHandler* const handler = currentEventHandler) {
    Appear();
    state_.badge = handler->IsRewardReadyToCollect() ? "!" : "";
    look->Show(*handler);
    if (!handler->CanEngageWithEvent())
      look->picture->SetSprite(GreySprite(look->picture->sprite()));
    ShowText();
  } else {
    state_.hidden = true;
  }
  NotificationCenter::DefaultCenter()->PostNotification(this, ON_WGEVENT_GAME_BUTTON_UPDATE);
}

// A tag must not reach below the next button. A long text takes two lines; a name that cannot be
// broken is left to the picture.
static std::string TagText(WGEventHandler& handler) {
  constexpr size_t kRoom = 8;  // letters
  const std::string text = Replace(handler.GetGameButtonText(), "\n", " ");
  if (text.size() <= kRoom) return text;
  if (const size_t gap = text.rfind(' ', kRoom); gap != text.npos)
    return Concat(text.substr(0, gap), "\n", text.substr(gap + 1));
  return text == handler.GetEventDisplayName() ? "" : text;
}

void This::ShowText() {
  if (!currentEventHandler) return;
  const EventKind* const kind = EventKinds::Find(currentEventHandler->EventType());
  if (!kind || !kind->textInLevel) return;
  state_.note = TagText(*currentEventHandler);
  if (kind->textSeconds > 0) After(kind->textSeconds, "text", {this, &This::ShowText});
}

void This::OnClick(bool isConnected) {
  WGEventHandler* const handler = currentEventHandler;
  if (!handler || !(handler->IsRewardReadyToCollect() || handler->OverrideEventButton()))
    return OpenEventsList();
  handler->OnGameButtonPressed(isConnected);
  if (rewardTooltip) rewardTooltip->SetActive(false);
  if (messageTooltip) messageTooltip->SetActive(false);
}

// ---- what it has to say ----

bool This::Shows(std::string_view type) const {
  // Just after the level has loaded, it has not looked yet.
  const WGEventHandler* const handler = currentEventHandler ? currentEventHandler.get() : Pick();
  return handler && handler->EventType() == type;
}

void This::ShowToolTip(std::string_view message) {
  if (!messageTooltip) return;
  messageTooltipText->SetText(message);
  messageTooltip->SetActive(true);
  removeMessageTooltipStepline.Stop();
  removeMessageTooltipStepline = StartRoutine(RemoveFlyoutOnClick(messageTooltip, nullptr));
}

void This::ShowWordHuntTooltip() {
  if (Shows("WordHunt"))
    ShowToolTip(Localization::Localize("word_hunt_word_found", "You found a Word Hunt word!"));
}

void This::DoneQueuingAvailablePopups() {
  WGWindowManager* const windows = WGWindowManager::Instance();
  if (!mustShowRankupFlyout || !lbdRankupFlyout || !windows || !Shows("Leaderboard")) return;
  mustShowRankupFlyout = false;
  if (auto* const turn = windows->ShowPanelryMonolith<WGGameSceneFlyoutProxy>())
    turn->setCallback({this, &This::showLeaderboardFlyout});
}

void This::showLeaderboardFlyout() {
  lbdRankupFlyout->SetActive(true);
  if (WGEventHandler* const ranking = WordGameEventsController::HandlerOf("Leaderboard"))
    ranking->OnRankupFlyoutShown();
  StartRoutine(RemoveFlyoutOnClick(
      lbdRankupFlyout, WGWindowManager::Instance()->GetWindow<WGGameSceneFlyoutProxy>()));
}

Routine This::RemoveFlyoutOnClick(Ref<SceneObject> flyout, Ref<WGGameSceneFlyoutProxy> turn) {
  co_await NextFrame();
  co_await Until([] { return Input::pressed(); });
  flyout->SetActive(false);
  if (turn) turn->Close();
}
