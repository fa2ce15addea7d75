#pragma once
// The menu of lobby and level: an entry for each feature that there is for this player, what has no
// room on the screen behind it, and the ways to settings, help, saved progress and home. It is
// built anew each time it opens. Features put their entries into it from their own folders:
//
//   static const FeatureMenuEntry pets(kAllGames, FeatureMenuEntry::Pets, [](WGFeatureMenu& menu) {
//     menu.getNewItem()->Setup({.onClickAction = {&menu, [&menu] { ...; menu.Close(); }},
//                               .enabled = LXQPetsManager::IsFeatureUnlocked(), ...});
//   });
//
// Games with other entries derive from it.

#include "app/Plugs.h"
#include "ui/windows/Popup.h"

#include <string_view>

class FeatureMenuItem;
class WGFeatureMenu;

struct FeatureMenuEntry {
  // With room between them for what else there may be.
  enum Place {
    DailyChallenge = 10,
    Events = 20,
    Leagues = 30,
    Pets = 40,
    Categories = 50,
    BookRewards = 60,
    Difficulty = 70,
    AdControl = 80,
    MoreGames = 90,
    Tournaments = 100,
  };
  using Add = void (*)(WGFeatureMenu& menu);  // adds nothing when it is not for this player

  FeatureMenuEntry(Games games, Place place, Add add,
                   std::source_location from = std::source_location::current());
};

class WGFeatureMenu : public Popup {
 public:
  Ref<SceneObject> menuItemParent;
  Ref<Button> closeButton, homeButton, settingsButton, helpButton;
  Ref<Button> restoreButton;  // optional
  Ref<Label> homeButtonText;  // optional
  float highestList = 900;    // longer ones scroll
  // Runs when the menu is gone, unless the player went home. A detour only delays it.
  Action OnNonHomeCloseAction;

  // ---- for entries ----
  FeatureMenuItem* getNewItem();
  // Offline it tells so, and the menu makes way for that message; the entry then does nothing more.
  bool HasNoInternet();

  virtual void OnClickHome();
  void OnClickSettings();
  void OnClickHelp();
  void OnClickRestore();

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  virtual void SetupMenuItems();
  virtual void SetupItem(FeatureMenuEntry::Place place);  // those of one feature
  virtual void AddWay(SceneObject* entry);                // to settings and help
  void Leave(std::string_view door);                      // and come back

 private:
  void SetupOverflow();
  void FitList();
  Action Reopen();
};
