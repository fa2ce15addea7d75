#pragma once
// The screens to which menu, settings and buttons on windows lead. A feature registers its own from
// its own folder; until then nothing that leads there shows:
//
//   static const MenuScreenEntry help(MenuScreen::Help,
//                                     [](const Visit& visit) { visit.Show<WGHelpMenuPopup>(); });

#include "engine/scene/Callback.h"
#include "engine/scene/Type.h"

#include <string_view>

enum class MenuScreen {
  Help,
  HowToPlay,
  Support,  // the questions that the support desk has answers for
  Store,
  AdsControl,
  Difficulty,
  Library,
  BookRewards,
  Categories,
  Invite,
};

// How a player comes to such a screen.
struct Visit {
  enum From { Menu, Settings, Button };
  From from = Button;
  bool showNext = false;  // before other windows that wait
  Action back;  // to where the player came from; whoever opens the screen runs it at its end

  // Opens a window that leads back when it closes. None, with an error in the log, without it.
  template <class T>
  T* Show() const {
    return dynamic_cast<T*>(Show(TypeName<T>()));
  }
  Component* Show(std::string_view window) const;
};

class MenuScreens {
 public:
  using Open = void (*)(const Visit& visit);
  using Shows = bool (*)(const Visit& visit);

  static bool Offers(MenuScreen screen, Visit::From from);
  static void Go(MenuScreen screen, const Visit& visit);
  // From a window, which gives way to the screen and comes back after it. Some screens open above
  // the window instead, and it stays.
  static void Leave(const Component* popup, MenuScreen screen, Visit::From from);
};

struct MenuScreenEntry {
  // Without `shows` players may always go there.
  MenuScreenEntry(MenuScreen screen, MenuScreens::Open open, MenuScreens::Shows shows = nullptr);
};

// For a window that gives way to another one for a while: takes over what was to happen when it
// closes, and gives the action that brings it back and does that afterwards. Open the other window
// with it, then close this one.
Action WayBack(const Component* popup);
