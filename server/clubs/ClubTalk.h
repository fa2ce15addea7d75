#pragma once
// What the seeded members say in the chats, and the mottoes of their clubs, in every language that a
// game offers. Of a chat it is kept which line it was, so each player reads it in his own.

#include "engine/data/Random.h"

#include <string>
#include <string_view>

class ClubTalk {
 public:
  enum Topic {
    kEveryDay,
    kAtTheTop,
    kInTheMiddle,
    kAtTheBottom,
    kWelcome,
    kArrival,
    kHello,
    kAnswer,
    kNod
  };
  // A line about it. Two numbers that follow each other give different ones.
  static int Line(Topic topic, int64_t number);
  static int Line(Topic topic, StableRandom& dice) { return Line(topic, dice.Below(1000)); }

  // An entry of the wall, to somebody or to all. What players write has no such mark in it.
  static constexpr std::string_view kMark = "|";
  static std::string Entry(std::string_view speaker, int line, std::string_view to = {});
  // As the game reads it; any other entry stays as it is.
  static std::string InLanguage(const std::string& entry, std::string_view language);

  static std::string_view Motto(int number);  // in English
  // One that a player has written stays as it is.
  static std::string_view MottoInLanguage(std::string_view motto, std::string_view language);
};
