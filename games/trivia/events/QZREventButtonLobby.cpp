/*
 * Shows the current quiz event on a button that serves in two places, told apart by
 * categorySelectPopupEventBar. As a lobby card it leaves clicks to WGEventButton. As the bar on
 * the category selection it opens the event first and then closes the selection. From there a
 * routine on the main controller calls OfferUnlessPlaying once no quiz runs and no other window
 * waits.
 */
#include "games/trivia/events/QZREventButtonLobby.h"

#include "app/InPlaceOf.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WGEventHandler.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

DESCRIBE(QZREventButtonLobby, QuizEventButton) {
  FIELDS(categorySelectPopupEventBar, progressFill, progressText);
}
static const InPlaceOf<WGEventButton, QZREventButtonLobby> eventButtonLobbyCard(kTrivia);

static void OfferUnlessPlaying() {
  if (QZRMainController::Instance() && !QZRMainController::getCurrentGame())
    QZRMainController::Instance()->Init();
}

static const Step listClosed(kTrivia, EventHooks::Get().listDismissed, 0, OfferUnlessPlaying);

// An event that ends while its window is open tells nobody that the window has closed.
static Routine OfferAgainAtTheLatest(Ref<SceneObject> selection) {
  while (selection) co_await NextFrame();
  const WGWindowManager& windows = *WGWindowManager::Instance();
  while (!QZRMainController::getCurrentGame() && !windows.ShowingWindow<QZRCategorySelection>()) {
    // Queued windows and flyouts get their turn first. The loop ends without an offer as soon as a
    // quiz runs or the selection is back.
    if (!windows.HasQueuedWindows() && !WGFlyoutManager::Instance()->HasQueuedWindows())
      co_return OfferUnlessPlaying();
    co_await Seconds(0.1);
  }
}

Routine QZREventButtonLobby::UpdateDisplayDelayed() {
  co_await QuizEventButton::UpdateDisplayDelayed();
  if (!progressFill || !progressText) co_return;
  progressFill->object()->parent()->SetActive(state_.progress.has_value());
  progressFill->SetFill(state_.progress.value_or(0));
  progressText->SetText(state_.progressText);
}

void QZREventButtonLobby::OnClick(bool connected) {
  if (!categorySelectPopupEventBar) return WGEventButton::OnClick(connected);
  // A click while the selection is already leaving is dropped, or it would open the event again
  // and close a second window.
  if (!WGWindowManager::Instance()->ShowingWindow<QZRCategorySelection>() ||
      WGWindowManager::Instance()->CurrentWindow()->Get<KVQWindow>()->leaving())
    return;
  if (showingAllEventsButton) {
    WGEventButton::OnClick(connected);
    return LeaveSelection();
  }
  WGEventHandler* const handler = currentEventHandler;
  if (!handler || !handler->IsOnShow()) return UpdateDisplay();
  handler->OnGameButtonPressed(connected);
  // Set after the press, so that an action which the press itself puts there is wrapped too and
  // still runs first.
  handler->OnMyPopupWasClosed_action = [before = handler->OnMyPopupWasClosed_action] {
    before();
    OfferUnlessPlaying();
  };
  LeaveSelection();
}

void QZREventButtonLobby::LeaveSelection() {
  WGWindowManager& windows = *WGWindowManager::Instance();
  // The routine belongs to the controller because this bar goes with its window, and it needs that
  // window before the close.
  QZRMainController::Instance()->StartRoutine(OfferAgainAtTheLatest(windows.CurrentWindow()));
  windows.CloseCurrentWindow();
}
