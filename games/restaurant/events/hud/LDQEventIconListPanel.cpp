#include "games/restaurant/events/hud/LDQEventIconListPanel.h"

#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>
#include <set>

namespace Larderlux {

DESCRIBE(LDQEventButton, Component) {
  REQUIRED(canvasGroup, notifBadgeIcon, eventButton);
}
DESCRIBE(LDQEventIconListPanel, Component) {
  REQUIRED(buttonParentContainer, buttonAttackMadness, buttonRaidMadness, buttonHotSpicySymbols,
           buttonRestaurantMaster);
}

// A button slides in once, not at each visit to the slot screen.
static std::set<std::string>& isButtonTypeShown = PerWorld();

// ---- a button ----

void LDQEventButton::OnCreated() {
  eventButton->OnConnectionClick.Add(this, &LDQEventButton::OnButtonClick);
}

std::string LDQEventButton::EventType() const {
  return eventHandler ? eventHandler->EventType() : "";
}

void LDQEventButton::Initialize(WGEventHandler& handler) {
  eventHandler = &handler;
  object()->GetBelow<EventLook>()->Show(handler);
  notifBadgeIcon->SetActive(handler.IsRewardReadyToCollect());
}

void LDQEventButton::OnButtonClick(bool isConnected) {
  if (eventHandler && eventHandler->IsOnShow()) eventHandler->OnMainMenuButtonPressed(isConnected);
}

// What moves is the face: the column keeps the button's place meanwhile.
void LDQEventButton::ShowIntroAnimation() {
  SceneObject* const face = canvasGroup->object();
  const float home = face->anchored().x;
  Tween::AnchoredX(face, home, 1).From(home + 500).SetEase(Ease::kOutBack);
  Tween::Alpha(face, 1, 1).From(0);
}

// ---- their order ----

static int Rank(const WGEventHandler& handler) {
  constexpr std::string_view kOrder[] = {"AttackMadness", "RaidMadness", "HotNSpicy",
                                         "RestaurantMaster"};
  return static_cast<int>(std::ranges::find(kOrder, handler.EventType()) - std::begin(kOrder));
}

int LDQEventSort::Compare(const WGEventHandler& a, const WGEventHandler& b) {
  return std::clamp(Rank(a) - Rank(b), -1, 1);
}

// ---- the column ----

LDQEventButton* LDQEventIconListPanel::GetButtonMoldkit(std::string_view eventId) const {
  if (eventId == "AttackMadness") return buttonAttackMadness;
  if (eventId == "RaidMadness") return buttonRaidMadness;
  if (eventId == "HotNSpicy") return buttonHotSpicySymbols;
  return eventId == "RestaurantMaster" ? buttonRestaurantMaster.get() : nullptr;
}

void LDQEventIconListPanel::UpdateDisplay() {
  const bool enabled = WordGameEventsController::EventsEnabled();
  buttonParentContainer->SetActive(enabled);
  WordGameEventsController::Handlers running;
  if (enabled) running = WordGameEventsController::Instance()->GetOrderedEventHandlers();
  std::ranges::stable_sort(running, [](const WGEventHandler* a, const WGEventHandler* b) {
    return LDQEventSort::Compare(*a, *b) < 0;
  });
  for (WGEventHandler* const handler : running) ShowButton(*handler);

  std::erase_if(buttonList, [&](const auto& entry) {
    const auto& [type, button] = entry;
    if (std::ranges::count(running, type, &WGEventHandler::EventType) > 0) return false;
    button->OnEventEnded();
    isButtonTypeShown.erase(type);
    return true;
  });
}

void LDQEventIconListPanel::ShowButton(WGEventHandler& handler) {
  const std::string type = handler.EventType();
  const LDQEventButton* const moldkit = GetButtonMoldkit(type);
  if (!moldkit) return;
  Ref<LDQEventButton>& button = buttonList[type];
  if (!button) {
    button = SceneObject::Copy(moldkit->object(), buttonParentContainer)->Get<LDQEventButton>();
    button->object()->SetActive(true);
    if (isButtonTypeShown.insert(type).second) button->ShowIntroAnimation();
  }
  button->Initialize(handler);  // a new run has a new handler
}

}  // namespace Larderlux
