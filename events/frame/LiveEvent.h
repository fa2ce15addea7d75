#pragma once
// How a type of event comes into its games, from its own folder:
//
//   static const LiveEvent<PiggyBankHandler> piggy(
//       kWordGames, {.type = "PiggyBank", .picture = "events/piggy/bank", .color = "#ee6f95"});
//
// A game with a subclass of its own says InPlaceOf<PiggyBankHandler, ItsOwn>. A handler to which
// others speak declares a static Ref, Instance, and finds itself in it.

#include "app/Features.h"
#include "common/LocalizedText.h"
#include "engine/data/Lasting.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/list/EventListItemContent.h"

struct EventKind {
  std::string_view type;          // as the feed names it
  std::string_view trackingName;  // empty: the type
  LocalizedText name;

  // The same on its buttons, in its row and at the head of its window.
  std::string_view picture = "ui/rewards/chest";
  std::string_view color = "#8f7bf0";

  Features::Notification news = {};  // tells new players who have left that it runs

  // What its row shows, where that is more than its bar: EventRow<EventListItemContentPiggyBank>.
  EventRowMaker* row = nullptr;

  bool textInLevel = true;  // its button there shows GetGameButtonText
  float textSeconds = 0;    // and reads it anew so often; 0: when the event has changed

  // Templates of its buttons in an EventButtonPanel, for each layout. Empty: it has none.
  std::string_view panelButton, panelProgress;

  // From its start on, all events hear OnAppleAwarded(0) so often; for rankings.
  float appleRefreshSeconds = 0;

  // Golden currency counts from the start of a run, also before the game has heard of that:
  // kit/EarnedBetweenRuns.h.
  bool isContest = false;

  // Both by LiveEvent.
  WGEventHandler* (*addHandler)(SceneObject& to) = nullptr;
  bool mayOwe = false;  // its handler has an Owes of its own
};

// Those of the running game.
class EventKinds {
 public:
  static const EventKind* Find(std::string_view type);
  static std::vector<EventKind> All();  // by type
  static inline Lasting<Plugs<EventKind>> Registered{"type of event"};
};

template <class Handler>
struct LiveEvent {
  LiveEvent(Games games, EventKind kind,
            std::source_location from = std::source_location::current()) {
    kind.addHandler = [](SceneObject& to) -> WGEventHandler* {
      Handler* const handler = to.Add<Handler>();
      if constexpr (requires { Handler::Instance = handler; }) Handler::Instance = handler;
      return handler;
    };
    kind.mayOwe = !std::is_same_v<decltype(&Handler::Owes), decltype(&WGEventHandler::Owes)>;
    EventKinds::Registered().Add({games, 0, std::string(kind.type), from}, kind);
  }
};
