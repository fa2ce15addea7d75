#pragma once
// One letter of a box that is being opened: face down at first, with the name of its rarity.

#include "engine/scene/Component.h"

class AlphabetTile;
class Cell;
enum class LetterRarity;

class AlphabetBoxItem : public Component {
 public:
  Ref<Label> rarityLabel;
  Ref<Cell> cell;
  Ref<AlphabetTile> back;  // seen until the letter is
  LetterRarity myRarity{};

  static Color ColorOf(LetterRarity rarity);

  void Setup(const std::string& letter);
  void Reveal();
  void Hide();  // it keeps its place in the row
};
