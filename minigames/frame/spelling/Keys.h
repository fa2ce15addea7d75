#pragma once
// The letter keys from which a word is spelled. Chance chooses the spare ones and their order, but
// never so that a slur or a crude word can be read. Letters are capitals from A to Z.

#include <string>

namespace KVQ::Minigames {

// The letters, and behind them as many spare ones as make `count`.
std::string FillKeys(std::string_view letters, int count, char (*spare)());
std::string ShuffleKeys(std::string keys);

}  // namespace KVQ::Minigames
