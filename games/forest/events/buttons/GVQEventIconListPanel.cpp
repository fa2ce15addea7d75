#include "games/forest/events/buttons/GVQEventIconListPanel.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventLook.h"
#include "games/forest/ForestHooks.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>
#include <set>

namespace Groveline {

DESCRIBE(GVQMiniEventButton, Component) {
  REQUIRED(canvasGroup, notifBadgeIcon, buttonLabel);
}
DESCRIBE(GVQEventIconListPanel, Component) {
  REQUIRED(buttonParentContainer, buttonAttackMadness, buttonRaidMadness, buttonForestMaster,
           buttonLightningLevels, buttonWildWord, buttonIslandParadise, buttonWordHunt);
  Function("OnGameEventControllerUpdate", &GVQEventIconListPanel::UpdateDisplay);
  Function("OnGameEventHandlerProgress", &GVQEventIconListPanel::UpdateDisplay);
  Function("OnGameEventDataReceived", &GVQEventIconListPanel::UpdateDisplay);
}

static const Step placed(kForestGame, ForestHooks::Get().eventButtonsPlace, 10,
                         [](SceneObject& place) {
                           SceneObject::Copy(Resources::Template("games/forest/events/list"),
                                             &place);
                         });

// In their order on the screen.
static constexpr struct {
  std::string_view type;
  Ref<GVQMiniEventButton> GVQEventIconListPanel::*moldkit;
} kKnown[] = {{"AttackMadness", &GVQEventIconListPanel::buttonAttackMadness},
              {"RaidMadness", &GVQEventIconListPanel::buttonRaidMadness},
              {"HotNSpicy", &GVQEventIconListPanel::buttonIslandParadise},
              {"ForestMaster", &GVQEventIconListPanel::buttonForestMaster},
              {"LightningLevels", &GVQEventIconListPanel::buttonLightningLevels},
              {"WildWordWeekend", &GVQEventIconListPanel::buttonWildWord},
              {"IslandParadiseSymbol", &GVQEventIconListPanel::buttonIslandParadise},
              {"WordHunt", &GVQEventIconListPanel::buttonWordHunt}};

// A button slides in once, not at each visit to the forest.
static std::set<std::string>& isButtonTypeShown = PerWorld();

// ---- a button ----

void GVQMiniEventButton::OnCreated() {
  eventButton = Get<PanelryNetworkedButton>();
  if (eventButton) eventButton->OnConnectionClick.Add(this, &GVQMiniEventButton::OnButtonClick);
}

std::string GVQMiniEventButton::EventType() const {
  return eventHandler ? eventHandler->EventType() : "";
}

void GVQMiniEventButton::Initialize(WGEventHandler& handler) {
  eventHandler = &handler;
  object()->GetBelow<EventLook>()->Show(handler);
}

void GVQMiniEventButton::Refresh() {
  if (!eventHandler) return;
  const std::string text = eventHandler->GetGameButtonText();
  buttonLabel->SetText(text);
  // Between levels "0", "0/0" and "0:00" say nothing.
  buttonLabel->object()->parent()->SetActive(text.find_first_not_of("0/:") != std::string::npos);
  notifBadgeIcon->object()->SetActive(eventHandler->IsRewardReadyToCollect());
}

void GVQMiniEventButton::OnButtonClick(bool isConnected) {
  if (!eventHandler || !eventHandler->IsOnShow()) return OnEventEnded();
  eventHandler->OnMainMenuButtonPressed(isConnected);
}

void GVQMiniEventButton::ShowIntroAnimation() {
  SceneObject* const face = canvasGroup->object();
  const float home = face->anchored().x;
  Tween::AnchoredX(face, home, 1).From(home - 500).SetEase(Ease::kOutBack);
  Tween::Alpha(face, 1, 1).From(0);
}

// ---- their order ----

int GVQEventSort::GetSortOrder(std::string_view eventId) {
  for (int order = 1; const auto& known : kKnown) {
    if (known.type == eventId) return order;
    ++order;
  }
  return 999;
}

int GVQEventSort::Compare(const WGEventHandler& a, const WGEventHandler& b) {
  return std::clamp(GetSortOrder(a.EventType()) - GetSortOrder(b.EventType()), -1, 1);
}

// ---- the column ----

void GVQEventIconListPanel::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this,
      {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress", "OnGameEventDataReceived"});
}

void GVQEventIconListPanel::OnUpdate() {
  refreshTimer += Time::delta();
  if (refreshTimer < REFRESH_INTERVAL) return;
  refreshTimer = 0;
  Refresh();
}

void GVQEventIconListPanel::Refresh() {
  if (auto* const feed = GameEventsManager::Instance()) feed->CheckAndRequestServerEvents();
}

GVQMiniEventButton* GVQEventIconListPanel::GetButtonMoldkit(std::string_view eventId) const {
  for (const auto& known : kKnown)
    if (known.type == eventId) return this->*known.moldkit;
  return nullptr;
}

void GVQEventIconListPanel::UpdateDisplay() {
  const bool enabled = WordGameEventsController::EventsEnabled();
  buttonParentContainer->SetActive(enabled);
  if (!enabled) return;
  auto running = WordGameEventsController::Instance()->GetOrderedEventHandlers();
  std::ranges::stable_sort(running, [](const WGEventHandler* a, const WGEventHandler* b) {
    return GVQEventSort::Compare(*a, *b) < 0;
  });
  for (WGEventHandler* const handler : running) ShowButton(*handler);

  std::erase_if(buttonList, [&](const auto& entry) {
    const auto& [type, button] = entry;
    if (button && std::ranges::count(running, type, &WGEventHandler::EventType) > 0) return false;
    if (button) button->OnEventEnded();
    isButtonTypeShown.erase(type);
    return true;
  });
}

void GVQEventIconListPanel::ShowButton(WGEventHandler& handler) {
  const std::string type = handler.EventType();
  const GVQMiniEventButton* const moldkit = GetButtonMoldkit(type);
  if (!moldkit) return;
  Ref<GVQMiniEventButton>& button = buttonList[type];
  if (!button) {
    button = SceneObject::Copy(moldkit->object(), buttonParentContainer)->Get<GVQMiniEventButton>();
    button->object()->SetActive(true);
    if (isButtonTypeShown.insert(type).second) button->ShowIntroAnimation();
  }
  button->Initialize(handler);  // a new run has a new handler
  button->Refresh();
}

}  // namespace Groveline
