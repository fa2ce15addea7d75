/*
 * Puts a column of small event buttons into the forest screen and decides which button an event
 * gets and where it stands. One table, kKnown, answers both: a row's position gives the order, its
 * member pointer the button to use. The base class asks for these through Compare and
 * GetButtonMoldkit. Three notifications lead to a redraw, while a timer asks the feed for news.
 */
#include "games/forest/events/buttons/GVQEventIconListPanel.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"
#include "games/forest/ForestHooks.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(GVQMiniEventButton, EventColumnButton) {
  REQUIRED(buttonLabel);
}
DESCRIBE(GVQEventIconListPanel, EventColumn) {
  REQUIRED(buttonAttackMadness, buttonRaidMadness, buttonForestMaster, buttonLightningLevels,
           buttonWildWord, buttonIslandParadise, buttonWordHunt);
  // These names have to match those given to AddObserver in OnCreated, since a notification finds
  // its method by name. All three redraw the whole column.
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
  // The position in this table is the sort order, so moving a row moves the button. Two types may
  // share one button: HotNSpicy stands third and IslandParadiseSymbol seventh, both with
  // buttonIslandParadise.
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

// ---- a button ----

void GVQMiniEventButton::Initialize(WGEventHandler& handler) {
  EventColumnButton::Initialize(handler);
  Refresh();
}

void GVQMiniEventButton::Refresh() {
  // Without a handler, as before Initialize, there is no text to ask for.
  if (!eventHandler) return;
  const std::string text = eventHandler->GetGameButtonText();
  buttonLabel->SetText(text);
  // Between levels "0", "0/0" and "0:00" say nothing.
  buttonLabel->object()->parent()->SetActive(text.find_first_not_of("0/:") != std::string::npos);
}

// ---- their order ----

int GVQEventSort::GetSortOrder(std::string_view eventId) {
  // Counting starts at 1, so ForestMaster gets 4. Types outside the table get 999 and come after
  // the known ones.
  for (int order = 1; const auto& known : kKnown) {
    if (known.type == eventId) return order;
    ++order;
  }
  return 999;
}

int GVQEventSort::Compare(const WGEventHandler& a, const WGEventHandler& b) {
  // The difference is cut down to a sign: RaidMadness against an unknown type is 2 - 999, which
  // becomes -1. Two unknown types compare as equal.
  return std::clamp(GetSortOrder(a.EventType()) - GetSortOrder(b.EventType()), -1, 1);
}

// ---- the column ----

void GVQEventIconListPanel::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this,
      {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress", "OnGameEventDataReceived"});
}

void GVQEventIconListPanel::OnUpdate() {
  // The time adds up over frames, so the first request goes out after a full interval, not at
  // once. Setting it to zero drops what ran over, and one long frame causes one request.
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
  // A type without a row has no button of its own, and the caller gets null.
  return nullptr;
}

}  // namespace Groveline
