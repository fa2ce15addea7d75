#include "ui/menus/MenuScreens.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/KVQWindow.h"

#include <map>
#include <utility>

namespace {
struct Entry {
  MenuScreens::Open open;
  MenuScreens::Shows shows;
};
}  // namespace

static std::map<MenuScreen, Entry>& Entries() {
  static auto& entries = *new std::map<MenuScreen, Entry>;
  return entries;
}

MenuScreenEntry::MenuScreenEntry(MenuScreen screen, MenuScreens::Open open,
                                 MenuScreens::Shows shows) {
  Entries()[screen] = {open, shows};
}

bool MenuScreens::Offers(MenuScreen screen, Visit::From from) {
  const auto entry = Entries().find(screen);
  return entry != Entries().end() && (!entry->second.shows || entry->second.shows({.from = from}));
}

void MenuScreens::Go(MenuScreen screen, const Visit& visit) {
  if (const auto entry = Entries().find(screen); entry != Entries().end())
    entry->second.open(visit);
}

void MenuScreens::Leave(const Component* popup, MenuScreen screen, Visit::From from) {
  if (screen == MenuScreen::Support || screen == MenuScreen::Library)
    return Go(screen, {.from = from});
  Go(screen, {.from = from, .showNext = true, .back = WayBack(popup)});
  KVQWindow::CloseWindow(popup->object());
}

static Component* Open(std::string_view window, bool showNext, const Action& onClose) {
  Component* const shown = MetaGame().ShowWindow(window, showNext);
  KVQWindow* const own = shown ? shown->Get<KVQWindow>() : nullptr;
  if (own && onClose) own->Action_OnClose = onClose;
  return shown;
}

Component* Visit::Show(std::string_view window) const {
  return Open(window, showNext, back);
}

Action WayBack(const Component* popup) {
  KVQWindow* const window = popup->Get<KVQWindow>();
  const Action then = window ? std::exchange(window->Action_OnClose, {}) : Action();
  return [type = Type::OfComponent(*popup).name(), then] { Open(type, true, then); };
}
