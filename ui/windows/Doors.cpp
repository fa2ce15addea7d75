#include "ui/windows/Doors.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/KVQWindow.h"

#include <map>
#include <utility>

namespace {
struct Entry {
  Door::Open open;
  Door::Shows shows;
};
}  // namespace

static std::map<std::string_view, Entry>& Entries() {
  static auto& entries = *new std::map<std::string_view, Entry>;
  return entries;
}

Door::Door(std::string_view name, Open open, Shows shows) {
  Entries()[name] = {open, shows};
}

bool Doors::Offers(std::string_view door, Visit::From from) {
  const auto entry = Entries().find(door);
  if (entry == Entries().end()) return Type::Find(door) != nullptr;
  return !entry->second.shows || entry->second.shows({.from = from});
}

void Doors::Open(std::string_view door, const Visit& visit) {
  if (const auto entry = Entries().find(door); entry != Entries().end())
    return entry->second.open(visit);
  visit.Show(door);
}

void Doors::Leave(const Component* popup, std::string_view door, Visit::From from) {
  Open(door, {.from = from, .showNext = true, .back = WayBack(popup)});
  KVQWindow::CloseWindow(popup->object());
}

static const Door menu("Menu", [](const Visit&) { MetaGame().OpenPauseMenu(); });

static Component* ShowWindow(std::string_view window, bool showNext, const Action& onClose) {
  Component* const shown = MetaGame().ShowWindow(window, showNext);
  KVQWindow* const own = shown ? shown->Get<KVQWindow>() : nullptr;
  if (own && onClose) own->Action_OnClose = onClose;
  return shown;
}

Component* Visit::Show(std::string_view window) const {
  return ShowWindow(window, showNext, back);
}

Action WayBack(const Component* popup) {
  KVQWindow* const window = popup->Get<KVQWindow>();
  const Action then = window ? std::exchange(window->Action_OnClose, {}) : Action();
  return [type = Type::OfComponent(*popup).name(), then] { ShowWindow(type, true, then); };
}
