#pragma once
// The popups that may be due when the player arrives in the lobby or a game, or returns to the app.
// Each feature registers its own with its place in the order, queues it when it is due, and may end
// the list. The driver's command `order StartPopups` shows who comes when.
//
//   static const StartPopup results(kAllGames, 35, [](Arrival&) {
//     if (TournamentsManager* const tournaments = TournamentsManager::Instance())
//       tournaments->ShowTournamentResults();
//   });
//
// He came to play. So a StartPopup is only what concerns him: who raided him, what he has won, his
// daily bonus, a lesson. All else is a StartRequest, of which he meets one between coming to the
// app and leaving it: the one that has waited longest. It must stay due until it was shown.

#include "app/Plugs.h"

struct Arrival {
  bool fromMinimize = false;  // the player comes back to the app, not to a screen
  bool inGame = false;        // the game scene is active

  void EndList() { ended = true; }  // later popups have to wait for the next arrival
  bool ended = false;
};

class StartPopups {
 public:
  using Show = void (*)(Arrival& arrival);

  // False when one of them ended the list.
  static bool Run(Arrival arrival);
  // For a window that leads on to a request, or an event that has one: whether it may come now. The
  // one that the player meets is then taken, so ask last.
  static bool TakeRequest();
  // Events open their windows in a level to introduce themselves, one a day; the others wait on the
  // lobby's card. Whether it is this one's day: ask last, and note only then that it was shown.
  static bool MayIntroduce(std::string_view event);
  // Who has waited longest has the lowest number.
  static int LastIntroduced(std::string_view event);

  // The player goes on to a level from this window, which need not greet him there again.
  static void LeadOnFrom(std::string_view window);
  static bool HasLedHere(std::string_view window);  // true once

 private:
  friend struct StartPopup;
  struct Entry {
    Show show;
    bool isRequest;
  };
  static Plugs<Entry>& Registered();
};

struct StartPopup {
  StartPopup(Games games, int order, StartPopups::Show show,
             std::source_location from = std::source_location::current())
      : StartPopup(games, order, show, false, from) {}

 protected:
  StartPopup(Games games, int order, StartPopups::Show show, bool isRequest,
             std::source_location from) {
    StartPopups::Registered().Add({games, order, {}, from}, {show, isRequest});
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
