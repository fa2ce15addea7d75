#include "games/trivia/events/QZREventButtonLobby.h"

#include "app/InPlaceOf.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

using This = QZREventButtonLobby;
using Round = QZRMainController;

static const auto described =
    Describe<This, QuizEventButton>("QZREventButtonLobby")
        .Field("categorySelectPopupEventBar", &This::categorySelectPopupEventBar)
        .Field("progressFill", &This::progressFill)
        .Field("progressText", &This::progressText);
static const InPlaceOf<WGEventButton, This> card(kTrivia);

static void OfferAgain() {
  if (Round::Instance() && !Round::getCurrentGame()) Round::Instance()->Init();
}

static const Step listClosed(kTrivia, EventHooks::Get().listDismissed, 0, OfferAgain);

// An event that ends while its window is open tells nobody that the window has closed.
static Routine OfferAgainAtTheLatest(Ref<SceneObject> selection) {
  while (selection) co_await NextFrame();
  const WGWindowManager& windows = *WGWindowManager::Instance();
  while (!Round::getCurrentGame() && !windows.ShowingWindow<QZRCategorySelection>()) {
    if (!windows.HasQueuedWindows() && !WGFlyoutManager::Instance()->HasQueuedWindows())
      co_return OfferAgain();
    co_await Seconds(0.1);
  }
}

Routine This::UpdateDisplayDelayed() {
  co_await QuizEventButton::UpdateDisplayDelayed();
  if (!progressFill || !progressText) co_return;
  progressFill->object()->parent()->SetActive(state_.progress.has_value());
  progressFill->SetFill(state_.progress.value_or(0));
  progressText->SetText(state_.progressText);
}

void This::OnClick(bool connected) {
  if (!categorySelectPopupEventBar) return WGEventButton::OnClick(connected);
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
  handler->OnMyPopupWasClosed_action = [before = handler->OnMyPopupWasClosed_action] {
    before();
    OfferAgain();
  };
  LeaveSelection();
}

void This::LeaveSelection() {
  WGWindowManager& windows = *WGWindowManager::Instance();
  Round::Instance()->StartRoutine(OfferAgainAtTheLatest(windows.CurrentWindow()));
  windows.CloseCurrentWindow();
}
