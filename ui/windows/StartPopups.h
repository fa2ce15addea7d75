#pragma once
// The windows that may be due when the player arrives in the lobby or a game, or returns to the
// app. Each feature registers its own with its place in the order, queues it when it is due, and
// may end the list. The driver's command `order StartPopups` shows who comes when.
//
//   static const StartPopup results(kAllGames, 35, [](Arrival&) {
//     if (TournamentsManager* const tournaments = TournamentsManager::Instance())
//       tournaments->ShowTournamentResults();
//   });
//
// He came to play. So a StartPopup is only what concerns him: who raided him, what he has won or is
// owed, his daily bonus, a lesson. All else is a StartRequest, also a new feature that introduces
// itself. One of them at most comes in a day, once that has been read, and none on his first: the
// one that has waited longest, and none for four days after its last time: a pause of its own
// matters only when it is longer. A visit past midnight still belongs to the day before; it lasts
// until he has been away for half an hour, whether or not the phone has ended the game meanwhile.
//
// It says where it can show, if not in lobby and level alike. One for levels also says whether it
// will: the lobby, which is asked first, then leaves it the visit if it has waited longest.
//
// What is for sale, also for a video, is a StartOffer: a request that comes to nobody on his first
// three days. Nor does a ShortOffer. That is over in a day or two and can't wait for its turn: it
// goes before all requests and may also come later in the day, between two levels.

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
  struct Place {
    bool inLobby = true, inLevel = true;
    bool (*isDue)() = nullptr;  // asked elsewhere
  };
  static Place InLobby() { return {.inLevel = false}; }
  static Place InLevel(bool (*isDue)()) { return {.inLobby = false, .isDue = isDue}; }

  // False when one of them ended the list, or all have to wait.
  static bool Run(Arrival arrival);
  static void OnLeft();   // the player has gone to another app
  static bool WasAway();  // so long that he begins another visit
  // In a raid, in the store, while a wheel turns. What comes by itself waits for its end.
  static bool IsPlayerBusy();
  // In the lobby, or in the one scene that the game has; not on the way to another.
  static bool IsFreeAtHome();
  // For news that the server tells late: as soon as he is free there. In a level, a mini-game or
  // his forest it is dropped, for his next arrival tells it anyway.
  static void TellOnceFree(Action tell);
  // Else the one scene that the game has is lobby and level.
  static bool HasLobby();
  // For a window that asks for something by the way, such as a gift with one more for a video:
  // whether it may. It is a request like the others, and true takes its turn. A short offer still
  // follows.
  static bool MayAsk(std::string_view name);
  static void NoteAsked(std::string_view name);  // it has, and need not do so again soon
  // The player goes on to a level from this window, which need not greet him there again.
  static void LeadOnFrom(std::string_view window);
  static bool HasLedHere(std::string_view window);  // true once

 private:
  friend struct StartPopup;
  enum class Kind { News, ShortOffer, Request };
  struct Entry {
    Show show;
    Kind kind;
    Place place;
    bool isForSale = false;
  };
  static inline Lasting<Plugs<Entry>> Registered{"StartPopups"};
  static void AskInLobby(const Arrival& arrival);
  static void AskInLevel(const Arrival& arrival);
  static void Ask(Arrival arrival);
  static bool IsLeftToLevel(int lastTurn);
};

struct StartPopup {
  StartPopup(Games games, int order, StartPopups::Show show,
             std::source_location from = std::source_location::current())
      : StartPopup(games, order, {show, Kind::News, {}}, from) {}

 protected:
  using Kind = StartPopups::Kind;
  using Place = StartPopups::Place;
  StartPopup(Games games, int order, const StartPopups::Entry& entry, std::source_location from) {
    StartPopups::Registered().Add({games, order, {}, from}, entry);
  }
};

struct StartRequest : StartPopup {
  StartRequest(Games games, int order, StartPopups::Show show, Place place = {},
               std::source_location from = std::source_location::current())
      : StartPopup(games, order, {show, Kind::Request, place}, from) {}
};

struct StartOffer : StartPopup {
  StartOffer(Games games, int order, StartPopups::Show show, Place place = {},
             std::source_location from = std::source_location::current())
      : StartPopup(games, order, {show, Kind::Request, place, true}, from) {}
};

struct ShortOffer : StartPopup {
  ShortOffer(Games games, int order, StartPopups::Show show, Place place = {},
             std::source_location from = std::source_location::current())
      : StartPopup(games, order, {show, Kind::ShortOffer, place, true}, from) {}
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
  static inline Lasting<Plugs<Show>> Registered{"HintTutorials"};
};

struct HintTutorial {
  HintTutorial(Games games, int order, HintTutorials::Show show,
               std::source_location from = std::source_location::current()) {
    HintTutorials::Registered().Add({games, order, {}, from}, show);
  }
};
