#pragma once
// The popups that may be due when the player arrives in the lobby or a game, or returns to the app.
// Each feature registers its own with its place in the order, queues it when it is due, and may end
// the list. The driver's command `order StartPopups` shows who comes when.
//
//   static const StartPopup prompt(kAllGames, 20, [](Arrival&) {
//     if (WGNotificationPromptManager::Instance()->ShouldShowNotif())
//       WGWindowManager::Instance()->ShowPanelryMonolith<WGPushNotificationPrompt>();
//   });
//
// What the game only asks of the player is a StartRequest, and comes after all that concerns him.
// Who has met enough windows since coming to the app is asked for nothing more until the next time:
// a request must stay due until it was seen.

#include "app/Plugs.h"

struct Arrival {
  bool fromMinimize = false;  // the player comes back to the app, not to a screen
  bool inGame = false;        // the game scene is active
  bool offerShown = false;    // set by offers: weaker ones then stay away

  void EndList() { ended = true; }  // later popups have to wait for the next arrival
  bool ended = false;
};

class StartPopups {
 public:
  using Show = void (*)(Arrival& arrival);

  // False when one of them ended the list.
  static bool Run(Arrival arrival);
  // The player goes on to a level from this window, which need not greet him there again.
  static void LeadOnFrom(std::string_view window);
  static bool HasLedHere(std::string_view window);  // true once

 private:
  friend struct StartPopup;
  struct Entry {
    Show show;
    bool canWait;
  };
  static Plugs<Entry>& Registered();
};

struct StartPopup {
  StartPopup(Games games, int order, StartPopups::Show show,
             std::source_location from = std::source_location::current())
      : StartPopup(games, order, show, false, from) {}

 protected:
  StartPopup(Games games, int order, StartPopups::Show show, bool canWait,
             std::source_location from) {
    StartPopups::Registered().Add({games, order, {}, from}, {show, canWait});
  }
};

struct StartRequest : StartPopup {
  StartRequest(Games games, int order, StartPopups::Show show,
               std::source_location from = std::source_location::current())
      : StartPopup(games, order, show, true, from) {}
};

// Tutorials of hints and of what else helps in a level; at most one of them shows at a time.
class HintTutorials {
 public:
  enum Answer {
    NotDue,  // the next one is asked
    Shown,
  };
  using Show = Answer (*)();

  static bool ShowNext();  // whether one was shown

 private:
  friend struct HintTutorial;
  static Plugs<Show>& Registered();
};

struct HintTutorial {
  HintTutorial(Games games, int order, HintTutorials::Show show,
               std::source_location from = std::source_location::current()) {
    HintTutorials::Registered().Add({games, order, {}, from}, show);
  }
};
