/*
 * Shows one letter of an opened box: Setup fills the cell and covers it with a back in the
 * rarity's look, Reveal swaps the two, and Hide clears the place.
 */
#include "features/alphabet/AlphabetBoxItem.h"

#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetTile.h"
#include "words/board/Cell.h"

DESCRIBE(AlphabetBoxItem, Component) {
  REQUIRED(rarityLabel, cell, back);
}

// The rarity's number is the index, so the colors must follow the order of LetterRarity, and a new
// rarity needs its own entry.
Color AlphabetBoxItem::ColorOf(LetterRarity rarity) {
  constexpr uint32_t rarityColors[] = {0x20fb20, 0x0674fc, 0xa800ff, 0xff9c00};
  return Color::Hex(rarityColors[static_cast<size_t>(rarity)]);
}

void AlphabetBoxItem::Setup(const std::string& letter) {
  myRarity = Alphabet2Manager::Instance()->GetRarity(letter);
  cell->letter = letter;
  cell->SetAndShowText();
  // Has to follow SetAndShowText, which shows the letter.
  cell->getLetter()->SetActive(false);
  back->Setup(myRarity);
  const std::string english = myRarity == LetterRarity::SUPER ? "SUPER RARE" : ToText(myRarity);
  const std::string key = "alphabet_rarity_" + ToLower(ToText(myRarity));
  rarityLabel->SetText(Localization::Localize(key, english));
  rarityLabel->SetTint(Lerp(ColorOf(myRarity), Color(), 0.55f));  // to be read on a dark ground
}

void AlphabetBoxItem::Reveal() {
  cell->getLetter()->SetActive(true);
  back->object()->SetActive(false);
}

void AlphabetBoxItem::Hide() {
  cell->object()->SetActive(false);
  rarityLabel->object()->SetActive(false);
}
