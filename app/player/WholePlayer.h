#pragma once
// All that makes a player lies in two places:
//
//   his save          every setting, but for the few of the device (see the .cpp): balances,
//                     levels, words, books, pets, goals, events, what a day gives once, what is
//                     owed
//   the game server   what others see or do, by his id: club, friends and their code, forest,
//                     raids, invites, rankings, letter bank, tickets
//
// The server also keeps a copy of the save, which comes with each synchronisation. So whoever has
// the id and the copy has the whole player, and one road brings him back, after a new installation,
// with a damaged save and on another device: the server's answer holds the copy, and the game
// starts anew with it. Nothing is merged, so nothing is there twice.
//
// One device at a time goes on with a player. When another has gone on since, the server hands out
// the copy again instead of taking an older one: that is how the first device catches up. Only what
// was bought for money comes along into the copy, where that doesn't know of it
// (app/due/Receipts.h).

#include "engine/data/Json.h"

class WholePlayer {
 public:
  // The save, by kind of value. What it enciphers is plain here.
  static Json Save();

  // With each synchronisation.
  static void AddTo(Json& request);
  // Whether the server hands out the copy. Then nothing else in its answer matters: the game starts
  // anew after this frame, with the copy and the texts of `changed`. Until then the save stays as
  // it is, so that a game that is killed asks again.
  static bool ComesBack(const Json& answer, const Json& changed = {});
  // The server had no copy, and only his record came. So a device that has all of him goes first.
  static void CameInPart();
};
