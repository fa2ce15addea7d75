/*
 * Runs an event's window from opening to closing. OnEnabled finds the handler and keeps it; from
 * then on the clock and the progress notification both lead to Refresh, which closes the window or
 * updates the time and raises refreshed. Closing goes through KVQWindow, and OnDisabled then
 * decides what the handler hears. A held window or a busy collector puts off the closing that
 * Refresh would do.
 */
#include "events/frame/kit/EventWindow.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "economy/purchases/Checkout.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

DESCRIBE(EventWindow, Component) {
  FIELDS(type, closesAtEnd, paysReward, showsName, showsLook, showsTime, title, timeLeft,
         closeButton, look, collector, playButton);
  FUNCTIONS(Close);
  Function("OnGameEventHandlerProgress", &EventWindow::Refresh);
}
DESCRIBE(EventPopup, Component) {
  FUNCTIONS(Close);
}

void EventWindow::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnGameEventHandlerProgress");
  if (closeButton) closeButton->clicked.Add(this, &EventWindow::OnClickClose);
  if (playButton) playButton->clicked.Add(this, &EventWindow::Play);
}

void EventWindow::OnEnabled() {
  // Reset because the window may come back after stepping aside, and its next closing must reach
  // the handler.
  steppedAside_ = false;
  handler_ = WordGameEventsController::HandlerOf(type);
  if (handler_ && paysReward) handler_->OfferIn(object());
  if (handler_ && look && showsLook) look->Show(*handler_);
  if (handler_ && title && showsName) ShowTitle(handler_->GetEventDisplayName());
  if (Label* const label = playButton ? playButton->object()->GetBelow<Label>(true) : nullptr)
    label->SetText(SceneDictator::IsInGameScene()
                       ? Localization::Localize("continue_upper", "CONTINUE")
                       : Format(Localization::Localize("level_#_upper", "LEVEL {0}"),
                                MetaGame().PlayerLevel()));
  After(0, "appeared", {this, &EventWindow::Refresh});  // when its neighbours are ready, too
  Every(1, "clock", {this, &EventWindow::Refresh});
}

// Outside a run handler_ may be unset or left from an earlier opening, so the type is looked up
// afresh.
WGEventHandler* EventWindow::handler() const {
  return running() ? handler_.get() : WordGameEventsController::HandlerOf(type);
}

bool EventWindow::busy() const {
  return held_ || (collector && collector->busy());
}

void EventWindow::ShowTitle(std::string_view text) {
  title->SetText(Format(MetaGame().GetTitleFormat(), text));
}

void EventWindow::Refresh() {
  if (!running()) return;
  // Without a type there is no handler to ask, so such a window goes straight to refreshed.
  if (!type.empty()) {
    const bool ended = !handler_ || (closesAtEnd && handler_->GetTimeLeft() <= TimeSpan());
    // `ended` hides the clock, `over` also closes. Without a handler both are true, so no reward
    // can keep the window open.
    const bool over = ended && !(handler_ && paysReward && handler_->IsRewardReadyToCollect());
    // While busy, closing is only put off: the next tick of the clock tries again.
    if (over && !busy()) return Close();
    if (ended && timeLeft) timeLeft->object()->parent()->SetActive(false);  // it would stand at 0
    if (!handler_) return;
    if (timeLeft && showsTime) timeLeft->SetText(TimeLeft::EndsIn(handler_->GetTimeLeft()));
  }
  refreshed();
}

void EventWindow::Hold(bool held) {
  held_ = held;
  // The earlier key handler goes first, so that repeated calls do not pile them up.
  Input::LeaveKeys(this);
  if (!held) return;
  Input::TakeKeys(this, [this](const KeyPress& press) {
    if (press.key != "Back") return false;
    OnClickClose();
    return true;
  });
}

void EventWindow::OnClickClose() {
  if (!held_ || Checkout::IsWaitingIn(object())) Close();
}

void EventWindow::Close() {
  KVQWindow::CloseWindow(object());
}

void EventWindow::StepAside() {
  steppedAside_ = true;
  Close();
}

void EventWindow::Play() {
  // Cleared before Close, so that the action, which EventListItem sets to show the list, is gone
  // when the closing reaches the handler.
  if (handler_) handler_->OnMyPopupWasClosed_action = nullptr;  // no way back to the list
  Close();
  if (SceneDictator::IsInGameScene()) return;
  StartPopups::LeadOnFrom(name());
  toLevel ? toLevel() : MetaGame().PlayGame();
}

void EventWindow::OnDisabled() {
  CancelTimers();
  // Otherwise the hold and its key handler would outlast the window and still be there at the next
  // opening.
  Hold(false);
  if (!handler_ || steppedAside_) return;
  // When the window is disabled without having been closed, the handler hears of no closing, and
  // the way back is dropped so that it cannot run later.
  if (KVQWindow::WasClosed(this))
    handler_->OnMyEventPopupClosed();
  else
    handler_->OnMyPopupWasClosed_action = nullptr;
}
