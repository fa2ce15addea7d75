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
// starts anew with it. Only where there is no copy, as for a test player, does his record bring
// back what it has (ServerHandler).
//
// Of two saves the one counts in which more was done (Deeds.h), and it counts as a whole. Nothing
// is merged, so nothing is there twice. What came from outside has an id, and the save that counts
// gets what it lacks: purchases (app/due/Receipts.h) and awards.

#include "engine/data/Json.h"

class WholePlayer {
 public:
  // The save, by kind of value. What it enciphers is plain here.
  static Json Save();
  static bool IsOfDevice(std::string_view key);  // a setting that is not in it

  // With each synchronisation.
  static void AddTo(Json& request);
  // Whether the server hands out a copy that counts. Then nothing else in its answer matters: the
  // game starts anew after this frame, with the copy and, for who signs in, the texts of `changed`.
  // Until then the save stays as it is, so that a game that is killed asks again.
  static bool ComesBack(const Json& answer, const Json& changed = {});

  // He had begun to play here when the copy came. So it waits until he has been told, and goes on.
  static bool waits();
  static void GoOn();
};
