#pragma once
// The popups that may be due when the player arrives in the lobby or a game, or returns to the app.
// Each feature registers its own with its place in the order, queues it when it is due, and may end
// the list. Who has met enough windows since coming to the app is asked for nothing more until the
// next time: such a request must stay due until it was seen.
//
//   static const StartPopup review(kAllGames, StartPopups::Review, [](Arrival&) {
//     if (WGReviewManager::Instance()->CheckAvailable())
//       WGWindowManager::Instance()->ShowPanelryMonolith<WGReviewPopup>();
//   });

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
  // With room between them for what else there may be.
  enum Place {
    Consent = 10,
    Update = 15,
    NotificationPrompt = 20,
    StoryVote = 30,
    DailyBonus = 40,
    TournamentResults = 50,
    DailyChallengeLobbyTutorial = 60,
    DailyChallengeGameTutorial = 70,
    SubscriptionCollect = 80,
    AlphabetTiles = 90,
    Review = 100,
    FriendInvites = 110,
    ProgressRestore = 120,
    GameSpecific = 130,
    Events = 140,
    StarterPack = 150,
    WaterfallSale = 160,
    AdvancedPlayer = 170,
    GameOfTheDay = 180,
    EmailCollect = 190,
    HintTutorial = 200,
    InviteRecommendation = 210,
    MysteryGift = 220,
    FreeHints = 230,
    AdsControl = 240,
    LimitedTimeBundles = 245,
    Goals = 250,
    QuestionOfTheDay = 260,
    ForestNews = 270,
    SceneChange = 280,
  };
  using Show = void (*)(Arrival& arrival);

  // False when one of them ended the list.
  static bool Run(Arrival arrival);

 private:
  friend struct StartPopup;
  static Plugs<Show>& Registered();
};

struct StartPopup {
  StartPopup(Games games, StartPopups::Place place, StartPopups::Show show,
             std::source_location from = std::source_location::current()) {
    StartPopups::Registered().Add({games, place, {}, from}, show);
  }
};

// Tutorials of hints and of what else helps in a level; at most one of them shows at a time.
class HintTutorials {
 public:
  enum Place { Hint = 10, MegaHint = 20, PickerHint = 30, Events = 40, Pets = 50, Forest = 60 };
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
  HintTutorial(Games games, HintTutorials::Place place, HintTutorials::Show show,
               std::source_location from = std::source_location::current()) {
    HintTutorials::Registered().Add({games, place, {}, from}, show);
  }
};
