#pragma once
// How many words levels ask for. From level 100 on it goes in waves of ten: the first and the fifth
// are a rest, from which it rises, the ninth asks for few but long words, and the tenth for as many
// as fit well. The generators make it so, and the tools that choose wheels for levels count on it.

constexpr int kFewWords = 6;

// As the generators take it: -1 leaves it to the game's economy.
constexpr int MostWords(int playerLevel) {
  constexpr int kByLastDigit[] = {-1, 7, 8, 9, -1, 7, 8, 9, -1, kFewWords};
  return playerLevel < 100 ? -1 : kByLastDigit[playerLevel % 10];
}

constexpr bool AsksForFewWords(int playerLevel) {
  return MostWords(playerLevel) == kFewWords;
}
