/*
 * Finds registered doors by name and runs their open function; a name without an entry is taken
 * for a window type and shown. Leave and WayBack let one window give way to another. The way back
 * travels in the visit and becomes the new window's Action_OnClose, which shows the first window
 * again and hands it the close action it had.
 */
#include "ui/windows/Doors.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/KVQWindow.h"

#include <utility>

namespace {
struct Entry {
  Door::Open open;
  Door::Shows shows;
};
}  // namespace

static Lasting<Plugs<Entry>> AllDoors("door");

Door::Door(Games games, std::string_view name, Open open, Shows shows, std::source_location from) {
  AllDoors().Add({games, 0, std::string(name), from}, {open, shows});
}

bool Doors::Offers(std::string_view door, Visit::From from) {
  const Entry* const entry = AllDoors().Find(door);
  if (!entry) return Type::Find(door) != nullptr;
  return !entry->shows || entry->shows({.from = from});
}

void Doors::Open(std::string_view door, const Visit& visit) {
  if (const Entry* const entry = AllDoors().Find(door)) return entry->open(visit);
  visit.Show(door);
}

void Doors::Leave(const Component* popup, std::string_view door, Visit::From from) {
  // WayBack takes the close action out of the window here; otherwise the close below would run it
  // now, not after the return.
  Open(door, {.from = from, .showNext = true, .back = WayBack(popup)});
  KVQWindow::CloseWindow(popup->object());
}

static const Door menu(kAllGames, "Menu", [](const Visit&) { MetaGame().OpenPauseMenu(); });

static Component* ShowWindow(std::string_view window, bool showNext, const Action& onClose) {
  Component* const shown = MetaGame().ShowWindow(window, showNext);
  KVQWindow* const own = shown ? shown->Get<KVQWindow>() : nullptr;
  // Without a way back the window keeps whatever close action it has.
  if (!own || !onClose) return shown;
  own->Action_OnClose = [onClose] {
    // Without a manager the window has gone with its scene, and there is nothing to go back to.
    if (WindowRoutes::Windows().Find()) onClose();
  };
  return shown;
}

Component* Visit::Show(std::string_view window) const {
  return ShowWindow(window, showNext, back);
}

Action WayBack(const Component* popup) {
  KVQWindow* const window = popup->Get<KVQWindow>();
  const Action then = window ? std::exchange(window->Action_OnClose, {}) : Action();
  // By this name it was shown: a game may have put another type into its template.
  return [name = popup->object()->name(), then] { ShowWindow(name, true, then); };
}
