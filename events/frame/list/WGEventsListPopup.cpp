/*
 * Shows one row for each event handler that the controller lists, and sizes the card to fit them.
 * OnEnabled throws away the old rows and copies new ones from the template; after that
 * OnLateUpdate compares the number of children with rowsShown_ and has FitToRows run again when
 * they differ. The close button and the rows' buttons both end in OnClose, which records in
 * leftForEvent_ whether the player went on to an event. OnDisabled reads that flag to decide
 * whether the list was dismissed. A static menu entry opens the window.
 */
#include "events/frame/list/WGEventsListPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/list/EventListItem.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

DESCRIBE(WGEventsListPopup, Component) {
  REQUIRED(titleText, buttonsParent, closeButton, card, emptyNote, emptyText);
  FIELDS(displayEventQuantity);
}

// Built during static initialisation, so the controller is looked up only when the lambda runs. A
// game without events gets no item.
static const FeatureMenuEntry entry(kAllGames, FeatureMenuEntry::Events, [](WGFeatureMenu& menu) {
  const WordGameEventsController* const events = WordGameEventsController::Instance();
  if (!events || !MetaGame().supportsEvents()) return;
  const bool unlocked = WordGameEventsController::eventsDisplayable();
  const int running = events->GetCurrentEventsCount();
  const auto open = [&menu] {
    MetaGame().ShowPanelryMonolith<WGEventsListPopup>();
    menu.Close();
  };
  // With three events running the item reads "EVENTS 3"; while locked, or with none running, the
  // number is left out.
  menu.getNewItem()->Setup(
      {.onClickAction = {&menu, open},
       .enabled = unlocked,
       .itemSprite = "pictures/party-popper",
       .featureNameText = Format("{0} {1}", Localization::Localize("events_upper", "EVENTS"),
                                 unlocked && running > 0 ? ToText(running) : ""),
       .featureUnlockLevel = App::getGameEcon()->events_unlockLevel});
});

void WGEventsListPopup::OnCreated() {
  closeButton->clicked.Add(this, [this] { OnClose(false); });
}

// The flag is cleared at each enabling, or a list that came back after an event's window would not
// report a later dismissal.
void WGEventsListPopup::OnEnabled() {
  leftForEvent_ = false;
  const WordGameEventsController* const events = WordGameEventsController::Instance();
  const auto* const moldkit = MoldkitLoader::LoadMoldkit<EventListItem>("Events");
  // Leaves before FitToRows, which uses the controller unchecked. On a first enabling rowsShown_
  // is still -1, which keeps OnLateUpdate from calling it too.
  if (!events || !moldkit) return KVQWindow::CloseWindow(object());

  // Walks a copy, so that the loop stays valid should Destroy change the parent's list of
  // children.
  for (SceneObject* const old : std::vector(buttonsParent->children())) old->Destroy();
  for (WGEventHandler* const handler : events->GetOrderedEventHandlers()) {
    auto* const row = SceneObject::Copy(moldkit->object(), buttonsParent)->Get<EventListItem>();
    row->object()->SetName(handler->EventType());
    Guard::Run(row, [&] { row->InitWithEventHandler(*handler); });
    row->button->OnConnectionClick.Add(this, [this](bool) { OnClose(true); });
  }
  FitToRows();
}

// Catches rows that come or go after the list was built, without their having to report it. A
// negative count means that nothing was fitted yet.
void WGEventsListPopup::OnLateUpdate() {
  if (rowsShown_ >= 0 && rowsShown_ != std::ssize(buttonsParent->children())) FitToRows();
}

static std::string WhyEmpty() {
  const auto* const feed = GameEventsManager::Instance();
  return feed && feed->isUpToDate()
             ? Localization::Localize("events_none_running",
                                      "No event is running right now. Come back soon!")
             : Localization::Localize("events_not_loaded",
                                      "Events can't be loaded right now. Check your connection!");
}

// Three rows want 3 * 316 + 120 = 1068. No rows count as one, 436, which leaves room for the note.
// On a safe height of 1500 the card stops at 1310, so four rows (1384) have to scroll.
void WGEventsListPopup::FitToRows() {
  constexpr float kRowPitch = 316, kAroundRows = 120, kAroundCard = 190;
  rowsShown_ = static_cast<int>(buttonsParent->children().size());
  titleText->SetText(displayEventQuantity
                         ? Format(Localization::Localize("events_x_upper", "EVENTS ({0})"),
                                  WordGameEventsController::Instance()->GetCurrentEventsCount())
                         : Localization::Localize("active_events_upper", "ACTIVE EVENTS"));
  emptyNote->SetActive(rowsShown_ == 0);
  emptyText->SetText(WhyEmpty());
  const float wanted = std::max(rowsShown_, 1) * kRowPitch + kAroundRows;
  card->SetSize({card->width(), std::min(wanted, Screen::safe().h - kAroundCard)});
}

void WGEventsListPopup::OnClose(bool eventClicked) {
  // Once true it stays true: a tap on the close button after one on a row does not turn the exit
  // into a dismissal.
  leftForEvent_ = leftForEvent_ || eventClicked;
  KVQWindow::CloseWindow(object());
}

// Here, so that the back key counts as well.
void WGEventsListPopup::OnDisabled() {
  // Being disabled is not enough, as the list may only be giving way to another window.
  if (!leftForEvent_ && KVQWindow::WasClosed(this)) EventHooks::Get().listDismissed.Run();
}
