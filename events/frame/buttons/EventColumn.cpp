/*
 * Keeps a column of buttons in step with the running events. Each update fetches the handlers to
 * show, sorts them by the game's own comparison, makes or refreshes a button for each type that
 * has a template, and then removes those whose event is gone. Which types have already slid in is
 * remembered outside the column, so it outlives a single visit to the screen.
 */
#include "events/frame/buttons/EventColumn.h"

#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>
#include <set>

DESCRIBE(EventColumnButton, Component) {
  REQUIRED(canvasGroup, notifBadgeIcon);
  FIELDS(slidesFrom);
}
DESCRIBE(EventColumn, Component) {
  REQUIRED(buttonParentContainer);
}

// A button slides in once, not at each visit to the screen.
static std::set<std::string>& isButtonTypeShown = PerWorld();

// ---- a button ----

void EventColumnButton::OnCreated() {
  object()->GetBelow<PanelryNetworkedButton>(true)->OnConnectionClick.Add(
      this, &EventColumnButton::OnButtonClick);
}

std::string EventColumnButton::EventType() const {
  return eventHandler ? eventHandler->EventType() : "";
}

void EventColumnButton::Initialize(WGEventHandler& handler) {
  eventHandler = &handler;
  object()->GetBelow<EventLook>()->Show(handler);
  notifBadgeIcon->SetActive(handler.IsRewardReadyToCollect());
}

// The event may have ended since the last update, so this is checked again at the click, and a
// stale button goes away instead of opening anything.
void EventColumnButton::OnButtonClick(bool isConnected) {
  if (!eventHandler || !eventHandler->IsOnShow()) return OnEventEnded();
  eventHandler->OnMainMenuButtonPressed(isConnected);
}

void EventColumnButton::ShowIntroAnimation() {
  SceneObject* const face = canvasGroup->object();
  // The resting place is read before the tween moves the face. With home at 20 and slidesFrom at
  // 500, it starts at 520 and returns to 20.
  const float home = face->anchored().x;
  Tween::AnchoredX(face, home, 1).From(home + slidesFrom).SetEase(Ease::kOutBack);
  Tween::Alpha(face, 1, 1).From(0);
}

// ---- the column ----

void EventColumn::UpdateDisplay() {
  const bool enabled = WordGameEventsController::EventsEnabled();
  buttonParentContainer->SetActive(enabled);
  if (!enabled) return;
  auto running = WordGameEventsController::Instance()->GetOrderedEventHandlers();
  // Events that the game ranks as equal keep the weight order they came in.
  std::ranges::stable_sort(running, [this](const WGEventHandler* a, const WGEventHandler* b) {
    return compare_(*a, *b) < 0;
  });
  for (WGEventHandler* const handler : running) ShowButton(*handler);

  std::erase_if(buttonList, [&](const auto& entry) {
    const auto& [type, button] = entry;
    if (button && std::ranges::count(running, type, &WGEventHandler::EventType) > 0) return false;
    if (button) button->OnEventEnded();
    // Forgetting the type lets its next run slide in again.
    isButtonTypeShown.erase(type);
    return true;
  });
}

void EventColumn::ShowButton(WGEventHandler& handler) {
  const std::string type = handler.EventType();
  const EventColumnButton* const moldkit = GetButtonMoldkit(type);
  // This must come before the lookup in buttonList, which would otherwise add an empty entry for a
  // type without a template.
  if (!moldkit) return;
  Ref<EventColumnButton>& button = buttonList[type];
  if (!button) {
    button = SceneObject::Copy(moldkit->object(), buttonParentContainer)->Get<EventColumnButton>();
    button->object()->SetActive(true);
    if (isButtonTypeShown.insert(type).second) button->ShowIntroAnimation();
  }
  button->Initialize(handler);  // a new run has a new handler
}
