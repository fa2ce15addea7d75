/*
 * Keeps a panel's buttons in step with the running events. Notifications, enabling and start all
 * lead to UpdateDisplay, which first settles who owns which slot, then retires buttons that lost
 * theirs, and last makes or refreshes the others. btnPlacementOrder holds the event type of each
 * slot and is saved in the preferences, which is how panels on different screens agree; btnList
 * holds this panel's own buttons under the same indices. Once events are switched off, the panel
 * hides itself after a pause.
 */
#include "events/frame/panel/EventButtonPanel.h"

#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

DESCRIBE(EventButtonPanel, Component) {
  REQUIRED(rootContainer);
  FIELDS(layout, displayContext, rootCanvasGroup, slot, dontAnimateIntro, onEnableDelay);
  // These names have to match the ones that OnStart observes.
  Function("OnGameEventControllerUpdate", &EventButtonPanel::UpdateDisplay);
  Function("OnGameEventHandlerProgress", &EventButtonPanel::UpdateDisplay);
  Function("OnGameEventDataReceived", &EventButtonPanel::UpdateDisplay);
  Function("OnMyProfileUpdate", &EventButtonPanel::UpdateDisplay);
}

// The member pointer picks which of the kind's template paths is used. An unknown type or an empty
// path gives null.
static SceneObject* TemplateOf(std::string_view type, std::string_view EventKind::*path) {
  const EventKind* const kind = EventKinds::Find(type);
  return kind && !(kind->*path).empty() ? Resources::Template(kind->*path) : nullptr;
}

SceneObject* EventMoldkitsConfig::GetEventButtonMoldkit(std::string_view eventId) {
  return TemplateOf(eventId, &EventKind::panelButton);
}

SceneObject* EventMoldkitsConfig::GetEventProgressMoldkit(std::string_view eventId) {
  return TemplateOf(eventId, &EventKind::panelProgress);
}

SceneObject* EventButtonPanel::GetMoldkit(std::string_view eventId) const {
  return layout == LayoutType::EventProgress ? EventMoldkitsConfig::GetEventProgressMoldkit(eventId)
                                             : EventMoldkitsConfig::GetEventButtonMoldkit(eventId);
}

void EventButtonPanel::OnCreated() {
  // Empty slots are saved as well, so an event that stood alone in the second slot returns there
  // and not to the first.
  for (const Json& type : Prefs::GetJson(BUTTON_ORDER_PREFKEY))
    if (std::ssize(btnPlacementOrder) < MAX_EVENT_DISPLAY) btnPlacementOrder.push_back(type.Text());
}

void EventButtonPanel::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnGameEventControllerUpdate", "OnGameEventHandlerProgress", "OnGameEventDataReceived",
             "OnMyProfileUpdate"});
  if (Event<>* const levelStands = WGWindowManager::LevelStands()())
    levelStands->AddOnce(this, &EventButtonPanel::UpdateDisplay);
  UpdateDisplay();
}

// ---- slots ----

int EventButtonPanel::GetSlotIndexForEvent(std::string_view eventId) const {
  const auto found = std::ranges::find(btnPlacementOrder, eventId);
  return found == btnPlacementOrder.end() ? -1
                                          : static_cast<int>(found - btnPlacementOrder.begin());
}

// An index past the end reads as empty, so IsSlotAvailable counts a slot that was not yet stored
// as free.
std::string EventButtonPanel::GetEventIdForSlotIndex(int slotIndex) const {
  return slotIndex >= 0 && slotIndex < std::ssize(btnPlacementOrder) ? btnPlacementOrder[slotIndex]
                                                                     : "";
}

// Grows the list as needed. The index must not be negative, or at() throws.
void EventButtonPanel::SetEventIdForSlotIndex(int slotIndex, std::string_view eventId) {
  if (slotIndex >= std::ssize(btnPlacementOrder)) btnPlacementOrder.resize(slotIndex + 1);
  btnPlacementOrder.at(slotIndex) = eventId;
}

bool EventButtonPanel::IsSlotAvailable(int slotIndex) const {
  return slotIndex < MAX_EVENT_DISPLAY && GetEventIdForSlotIndex(slotIndex).empty();
}

// Not const, as it first stretches the list to its full two entries.
int EventButtonPanel::GetEmptySlotIndex() {
  if (std::ssize(btnPlacementOrder) < MAX_EVENT_DISPLAY)
    btnPlacementOrder.resize(MAX_EVENT_DISPLAY);
  for (int index = 0; index < MAX_EVENT_DISPLAY; ++index)
    if (IsSlotAvailable(index)) return index;
  return -1;
}

// Frees the slots of events that are gone, then gives free ones to newcomers, and moves nobody.
// From "a", "b" with b and c running, a's slot is emptied and c takes it, giving "c", "b".
void EventButtonPanel::ResyncEventSlotStatus() {
  WordGameEventsController::Handlers handlers =
      WordGameEventsController::Instance()->GetOrderedEventHandlers();
  // A template for either layout is enough. Going by this panel's layout alone would make panels
  // of different layouts disagree about the shared order.
  std::erase_if(handlers, [](const WGEventHandler* handler) {  // no panel could show these
    return !EventMoldkitsConfig::GetEventButtonMoldkit(handler->EventType()) &&
           !EventMoldkitsConfig::GetEventProgressMoldkit(handler->EventType());
  });
  for (std::string& type : btnPlacementOrder)
    if (std::ranges::count(handlers, type, &WGEventHandler::EventType) == 0) type.clear();
  for (const WGEventHandler* const handler : handlers) {
    if (GetSlotIndexForEvent(handler->EventType()) >= 0) continue;
    // With both slots taken the event gets none, and is tried again at the next update.
    if (const int free = GetEmptySlotIndex(); free >= 0)
      SetEventIdForSlotIndex(free, handler->EventType());
  }

  Json order = Json::EmptyArray();
  for (const std::string& type : btnPlacementOrder) order.Add(type.empty() ? Json() : Json(type));
  // This runs at every update of every panel, so it writes only when the order has changed.
  if (order != Prefs::GetJson(BUTTON_ORDER_PREFKEY)) Prefs::SetJson(BUTTON_ORDER_PREFKEY, order);
}

// ---- buttons ----

WGEventButtonV2* EventButtonPanel::GetEventButton(std::string_view eventId) const {
  for (WGEventButtonV2* const button : btnList)
    if (button && button->EventType() == eventId) return button;
  return nullptr;
}

WGEventButtonV2* EventButtonPanel::GetEventButton(int slotIndex) const {
  return slotIndex >= 0 && slotIndex < std::ssize(btnList) ? btnList[slotIndex].get() : nullptr;
}

void EventButtonPanel::UpdateDisplay() {
  constexpr float kTimeToSlideOut = 3;
  // Only the very first call is put off; the delayed call then finds isInitialized set and goes
  // through.
  if (!std::exchange(isInitialized, true) && onEnableDelay > 0) {
    Tween::Delay(this, onEnableDelay, {this, &EventButtonPanel::UpdateDisplay}).InRealTime();
    return;
  }
  const bool enabled = WordGameEventsController::EventsEnabled();
  // A panel that is still visible carries on, so that its buttons can be retired before it hides.
  if (!enabled && !rootContainer->active()) return;

  // Stops a hiding that is still pending, which would otherwise blank a panel whose events have
  // come back.
  panelOuttroTween.Kill();
  rootContainer->SetActive(true);
  // The slots come first, because RetireButtons and the loop below both go by them.
  ResyncEventSlotStatus();
  RetireButtons();
  for (WGEventHandler* const handler :
       WordGameEventsController::Instance()->GetOrderedEventHandlers()) {
    const int index = GetSlotIndexForEvent(handler->EventType());
    // Passes over events without a slot, and those whose slot this screen has no place for.
    if (index < 0 || index >= std::ssize(slot) || !Wants(*handler)) continue;
    WGEventButtonV2* button = GetEventButton(handler->EventType());
    if (!button) button = MakeButton(*handler, index);
    if (button && displayContext != DisplayContext::EventPointGainAnimation) button->Refresh();
  }

  if (enabled) return;
  const Action hide(this, [this] { rootContainer->SetActive(false); });
  // btnList keeps its length when buttons retire, so a panel that ever had one waits three seconds
  // and only one that never did hides at once.
  if (btnList.empty()) return hide();
  panelOuttroTween = Tween::Delay(this, kTimeToSlideOut, hide).InRealTime();
}

// Also that of a run whose successor has taken its slot.
void EventButtonPanel::RetireButtons() {
  // The entry is emptied before OnEventEnded runs, so GetEventButton no longer finds the old
  // button and a new one can be made in its place.
  for (Ref<WGEventButtonV2>& button : btnList)
    if (button && (!button->eventHandler || GetSlotIndexForEvent(button->EventType()) < 0))
      std::exchange(button, nullptr)->OnEventEnded();
}

// A plain button is wanted for any event with a slot. A progress button needs the handler's
// consent for this context, and during a daily challenge its consent to that as well.
bool EventButtonPanel::Wants(WGEventHandler& handler) const {
  if (layout != LayoutType::EventProgress) return true;
  return handler.ShowEventUI(layout, displayContext) &&
         (handler.ShouldShowInDailyChallenge(true) || !PlayerHooks::Get().playingDailyChallenge());
}

WGEventButtonV2* EventButtonPanel::MakeButton(WGEventHandler& handler, int slotIndex) {
  const SceneObject* const moldkit = GetMoldkit(handler.EventType());
  if (!moldkit) return nullptr;
  // Checked on the template before copying, so no object without a button component is left in the
  // slot.
  if (!moldkit->Get<WGEventButtonV2>()) {
    Log::Error("Event Button for '", handler.EventType(),
               "' not instantiated for unexpected reasons");
    return nullptr;
  }
  auto* const button = SceneObject::Copy(moldkit, slot[slotIndex])->Get<WGEventButtonV2>();
  if (slotIndex >= std::ssize(btnList)) btnList.resize(slotIndex + 1);
  // Entered in the list before Initialize, so that an update set off from there would find this
  // button and not make a second.
  btnList[slotIndex] = button;
  button->Initialize(handler);
  if (!dontAnimateIntro) button->ShowIntroAnimation();
  return button;
}
