#pragma once
// The way into a level, from the lobby and from the end of the last one. The fee and the level that
// it buys are saved together, and a level that is saved costs nothing more.

#include <string_view>

struct EntryFee {
  static int Due();  // coins
  static bool Affordable();
  // Takes what is due. False, and the player is told, when there are no phrases.
  static bool Pay(std::string_view source);
  static void ExplainNoPhrases();  // and leads to the lobby
};
