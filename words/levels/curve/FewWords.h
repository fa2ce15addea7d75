#pragma once
// Every tenth level asks for few words, and so for long ones. The generators make it so, and the
// tools that choose the wheels of predefined levels count on it.

constexpr int kFewWords = 6;

constexpr bool AsksForFewWords(int playerLevel) {
  return playerLevel >= 100 && playerLevel % 10 == 0;
}

// As the generators take it: -1 leaves it to the game's economy.
constexpr int MostWords(int playerLevel) {
  return AsksForFewWords(playerLevel) ? kFewWords : -1;
}
