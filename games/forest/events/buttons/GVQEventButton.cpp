/*
 * Fills the lobby's event card in one of two modes, chosen anew at each display update. Once
 * events may be displayed, the base class does the work; until then the feed's records are turned
 * into handlers, and the usable ones are shown locked, one at a time. A looping timer steps
 * through either set, and both arrows share its index and restart it. The preview list outlives
 * single updates, so its handlers are refreshed or dropped rather than built again.
 */
#include "games/forest/events/buttons/GVQEventButton.h"

#include "app/App.h"
#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "games/forest/ForestHooks.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>

DESCRIBE(GVQEventButton, WGEventButton) {}
static const InPlaceOf<WGEventButton, GVQEventButton> card(Groveline::kForestGame);

static int UnlockForest() {
  return App::getGameEcon()->events_unlockLevel;
}

void GVQEventButton::OnCreated() {
  WGEventButton::OnCreated();
  const SceneObject* const preview =
      SceneObject::Copy(Resources::Template("games/forest/events/sneakPreview"), object());
  iconLocked = preview->Find("Padlock")->Get<Image>();
  lockedLabel = preview->Find("Padlock/Unlock/Label")->Get<Label>();
  sneakPreviewTooltip = preview->Find("Tooltip")->Get<FadeGroup>();
  buttonContentCanvasGroup = event_button->object()->GetOrAdd<FadeGroup>();
  // The loop only calls StepByItself, which decides whether there is anything to step to.
  eventDisplayLoop =
      Sequence(this).Wait(4.8f).SetLoops(-1).OnLoop(this, &GVQEventButton::StepByItself);
}

// ---- from event to event ----

void GVQEventButton::StepByItself() {
  // With fewer than two previews a step would fade the card out and bring the same event back.
  if (state_.hidden || (isInSneakPreviewMode && sneakPreviewLockedEventList.size() < 2)) return;
  SceneObject* const content = buttonContentCanvasGroup->object();
  // The content changes while it is fully transparent, and the short wait gives the new one time
  // to be filled in before it fades back.
  Sequence(this)
      .Append(Tween::Alpha(content, 0, 0.2f))
      .Call(this, &GVQEventButton::NextEvent)
      .Wait(0.1f)
      .Append(Tween::Alpha(content, 1, 0.2f));
}

void GVQEventButton::PrevEvent() {
  // Restarting gives the event just chosen its full 4.8 seconds; without it a tap late in the
  // cycle would be followed by an automatic step almost at once.
  eventDisplayLoop.Restart();
  isInSneakPreviewMode ? StepPreview(-1) : WGEventButton::PrevEvent();
}

void GVQEventButton::NextEvent() {
  eventDisplayLoop.Restart();
  isInSneakPreviewMode ? StepPreview(1) : WGEventButton::NextEvent();
}

void GVQEventButton::StepPreview(int by) {
  const auto count = static_cast<int>(sneakPreviewLockedEventList.size());
  // Adding count keeps the index from going negative: with three previews, stepping back from 0
  // gives (0 - 1 + 3) % 3 = 2. The list must not be empty here.
  CurrentEventIndex = (CurrentEventIndex + by + count) % count;
  UpdateDisplay();
}

// ---- events that are still locked ----

Routine GVQEventButton::UpdateDisplayDelayed() {
  if (MetaGame().isEventsDisplayable()) {
    isInSneakPreviewMode = false;
    iconLocked->object()->SetActive(false);
    co_await WGEventButton::UpdateDisplayDelayed();
    co_return;
  }
  co_await Seconds(kDelay);
  // Things may have changed during the wait, so the conditions are asked again. From here the card
  // is hidden first, and only ShowPreview brings it back.
  if (WordGameEventsController::EventsEnabled()) co_return;
  Hide();
  const GameEventsManager* const feed = GameEventsManager::Instance();
  if (!feed || !MetaGame().supportsEvents() || MetaGame().isEventsDisplayable()) co_return;
  if (!TrueTime::IsKnown()) co_return;  // the feed tells of its runs once it is
  std::erase_if(sneakPreviewLockedEventList,
                [](const auto& kept) { return kept->myEvent->IsOver(); });
  // The loop runs over a copy, so a change to the feed's list while handlers are being made can't
  // upset it.
  for (const EventRecord& record : std::vector(feed->eventList)) ConsiderForPreview(record);
  isInSneakPreviewMode = !sneakPreviewLockedEventList.empty();
  if (isInSneakPreviewMode) ShowPreview();
}

void GVQEventButton::ConsiderForPreview(const EventRecord& record) {
  // A type that once failed the test below stays out for as long as this card lives, which spares
  // making a handler for it at every update.
  if (std::ranges::count(eventsToSkipProcessing, record->type) > 0) return;
  if (record->IsOver() || record->minPlayerLevel > UnlockForest()) return;
  for (WGEventHandler* const kept : sneakPreviewLockedEventList)
    if (kept->EventType() == record->type) return kept->Refresh(record);

  WGEventHandler* const handler =
      WordGameEventsController::ForceInitNewHandlerForEvent(record, object());
  if (handler && handler->IsEventValid() && handler->UnlockLevel() <= UnlockForest())
    sneakPreviewLockedEventList.emplace_back(handler);
  else
    eventsToSkipProcessing.push_back(record->type);
  if (handler) handler->Dispose();
}

void GVQEventButton::ShowPreview() {
  const auto count = static_cast<int>(sneakPreviewLockedEventList.size());
  Appear();
  if (eventsCointainer) eventsCointainer->SetActive(true);
  iconLocked->object()->SetActive(true);
  lockedLabel->SetText(
      Format(Localization::Localize("gvq_events_unlock", "Unlock at Forest {0}"), UnlockForest()));
  if (eventsCounter)
    eventsCounter->SetText(Format(Localization::Localize("events_x_upper", "EVENTS ({0})"), count));
  for (Button* const arrow : {LeftButton.get(), RightButton.get()})
    if (arrow) arrow->object()->SetActive(count > 1);
  // The list may have shrunk since the last step: index 2 with two previews left shows the first
  // one.
  currentEventHandler = sneakPreviewLockedEventList[CurrentEventIndex % count];
  SetButtonContent(*currentEventHandler);
}

void GVQEventButton::OnClick(bool isConnected) {
  if (!isInSneakPreviewMode) return WGEventButton::OnClick(isConnected);
  // The fade of an earlier tap must go first, or it would hide the tooltip before the new 3.5
  // seconds are over.
  sneakTooltipTween.Kill();
  sneakPreviewTooltip->object()->SetActive(true);
  sneakPreviewTooltip->SetAlpha(1);
  sneakTooltipTween = Tween::Alpha(sneakPreviewTooltip->object(), 0, 0.2f).SetDelay(3.5f);
}
