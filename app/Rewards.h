#pragma once
// The one way onto every balance. It adds, saves, tracks, and tells whoever counts gains:
//
//   Rewards::Give("credits", 50, {"Extra Words"});
//   Rewards::Give("gems_won", 5, {"Season Event", "Tier 3"});
//
// "credits", "gems_won", "pets_food" and "golden_won" (to which a ticket adds; not to
// "golden_plain") are won; "gems" and "golden_currency" are bought. Features add kinds:
//
//   static const Rewards::Kind spins(Games{GameId::Larderlux}, "spins", &AwardSpins,
//                                    {"won_spins", "{0} spins", "{0} spin"});

#include "app/Steps.h"
#include "engine/data/Decimal.h"

#include <concepts>
#include <string_view>

class Rewards {
 public:
  // What a list of prizes calls it: the id of a text, and its English form. Where one of it reads
  // otherwise, that text's id ends in "_singular".
  struct Words {
    std::string_view id, text, one = {};
  };
  static Words WordsFor(std::string_view type);

  // For tracking. Without a source only coins are tracked; those that are "Not Tracked" aren't.
  struct Reason {
    template <std::convertible_to<std::string_view> Text>
    Reason(const Text& reason, std::string_view more = {}, const Json& others = {})
        : source(reason), subSource(more), facts(others) {}
    std::string_view source, subSource;
    Json facts;
  };
  // Counters of coins follow at once, or when the coins have landed there. Those of all else follow
  // what flies to them.
  enum Arrival { kAtOnce, kFlies };

  using Grant = void (*)(const Decimal& amount, const Reason& reason);
  struct Kind {
    Kind(Games games, std::string_view type, Grant grant, Words words,
         std::source_location from = std::source_location::current());
  };

  // False when nothing in this game gives such a thing, and for less than 0, which is an error.
  // With 0 coins, the reason is tracked.
  static bool Give(std::string_view type, const Decimal& amount, const Reason& reason,
                   Arrival arrival = kAtOnce);
  static bool CanGive(std::string_view type);

  // Some things are played for, such as a wheel. They open a window of their own, whose outcome
  // comes by that id (Ledger::Once), and which calls `paid` in the same frame.
  using Play = bool (*)(std::string_view source, const std::string& once, Action paid);
  struct Game {
    Game(Games games, std::string_view type, Play play, Words words,
         std::source_location from = std::source_location::current());
  };
  static bool IsPlayedFor(std::string_view type);
  static bool Knows(std::string_view type) { return CanGive(type) || IsPlayedFor(type); }
  static bool PlayFor(std::string_view type, std::string_view source, const std::string& once,
                      Action paid);

  static void RemoveAds();  // for ever
  // For some calendar months from now, or from the end of such a time that still runs.
  static void ExtendNoAdsPeriod(int months = 1);

  // Live events count golden currency that was bought, in games that have such events.
  static inline Lasting<Steps<int>> GoldenCurrencyBought;
  static void TellEventsOfGoldenCurrency(const Decimal& amount);
};
