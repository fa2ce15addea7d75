#pragma once
// Everything a player can be given, by name: "credits", "gems", "pets_food", "golden_currency" and
// whatever features add ("pet_cards", "spins", "dice_rolls"). Purchases, awards and events grant
// through here, and settle the balance before anything is shown.
//
//   static const Rewards::Kind spins(Games{GameId::Larderlux}, "spins", &AwardSpins,
//                                    {"won_spins", "{0} spins", "{0} spin"});

#include "app/Steps.h"
#include "engine/data/Decimal.h"

#include <string_view>

class Rewards {
 public:
  // What a list of prizes calls it: the id of a text, and its English form. Where one of it reads
  // otherwise, that text's id ends in "_singular".
  struct Words {
    std::string_view id, text, one = {};
  };
  static Words WordsFor(std::string_view type);

  using Grant = void (*)(const Decimal& amount, std::string_view source);
  struct Kind {
    Kind(Games games, std::string_view type, Grant grant, Words words,
         std::source_location from = std::source_location::current());
  };

  // False when nothing in this game gives such a thing.
  static bool Give(std::string_view type, const Decimal& amount, std::string_view source);
  static bool CanGive(std::string_view type);

  // Some things are played for, such as a wheel. They open a window of their own, which calls
  // `paid` in the frame in which its outcome is on the balance.
  using Play = bool (*)(std::string_view source, Action paid);
  struct Game {
    Game(Games games, std::string_view type, Play play, Words words,
         std::source_location from = std::source_location::current());
  };
  static bool IsPlayedFor(std::string_view type);
  static bool Knows(std::string_view type) { return CanGive(type) || IsPlayedFor(type); }
  static bool PlayFor(std::string_view type, std::string_view source, Action paid);

  static void RemoveAds();  // for ever
  // For some calendar months from now, or from the end of such a time that still runs.
  static void ExtendNoAdsPeriod(int months = 1);

  // Live events count golden currency that was bought, in games that have such events.
  static Steps<int>& GoldenCurrencyBought();
  static void TellEventsOfGoldenCurrency(const Decimal& amount);
};
