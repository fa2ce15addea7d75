#pragma once
// What the running game has, from which level on, and what new players are told of it. Each feature
// says so from its own folder:
//
//   static const Feature goals(kWordGames, "goals", [] { return GoalsEcon::Get().unlockLevel; },
//                              {.order = 40, .name = LocalizedText("goals", "Goals")});
//
// Whoever names a feature that it does not own, in a reminder, an offer, a badge or a text, asks
// here first:
//
//   if (Features::IsOpen("clubs")) Remind("Join a Club!");

#include "app/Plugs.h"
#include "common/LocalizedText.h"

#include <optional>

class Features {
 public:
  struct Notification {
    std::string_view tag;  // for tracking
    LocalizedText text;
  };
  struct ForNewPlayers {           // each may be left out
    int order = 0;                 // of two that open at one level the first is named
    LocalizedText name = {};       // "Complete Level 5 to unlock Goals"
    Notification soon = {};        // while it is still to come
    Notification invitation = {};  // once it is open
    int invitesFromDay = 1;        // 2: not yet on the first
  };
  struct Entry {
    int (*level)();
    ForNewPlayers told;

    std::optional<int> OpensAt() const;
    bool IsOpen() const;
  };

  // Whether the game is one that it is meant for.
  static bool Has(std::string_view name);
  // The player's level from which on it is there. None: not now, in this language or with these
  // knobs.
  static std::optional<int> OpensAt(std::string_view name);
  static bool IsOpen(std::string_view name);  // to this player, now
  static std::vector<Entry> All();            // in their order
  static int FromTheStart() { return 0; }
};

struct Feature {
  // A level below 0: never.
  Feature(Games games, std::string_view name, int (*level)() = Features::FromTheStart,
          const Features::ForNewPlayers& told = {},
          std::source_location from = std::source_location::current());
};
