#pragma once
// All that makes a player lies in two places:
//
//   his save        every setting, but for the few that belong to the device (see the .cpp):
//   balances,
//                   levels, words, books, pets, goals, events, what a day gives once, what is owed
//   the game server what others see or do, by his id: club, friends and their code, forest, raids,
//                   invites, rankings, letter bank, tickets
//
// The server also keeps a copy of the save, which comes with each synchronisation. So whoever has
// the id and the copy has the whole player, and one road brings him back, after a new installation,
// with a damaged save and on another device: the server's answer holds the copy, and the game
// starts anew with it. Nothing is merged, so nothing is there twice.
//
// One device at a time goes on with a player. When another has gone on since, the server hands out
// the copy again instead of taking an older one: that is how the first device catches up.

#include "engine/data/Json.h"

#include <string_view>
#include <vector>

class WholePlayer {
 public:
  // The save, by kind of value. What it enciphers is plain here.
  static Json Save();

  // With each synchronisation.
  static void AddTo(Json& request);
  // Whether the server hands out the copy. Then nothing else in its answer matters: the game starts
  // anew after this frame. `kept` names settings of this device that the copy must not replace.
  static bool ComesBack(const Json& answer, const std::vector<std::string_view>& kept = {});
};
