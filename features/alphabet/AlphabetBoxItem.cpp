#include "features/alphabet/AlphabetBoxItem.h"

#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetTile.h"
#include "words/board/Cell.h"

using This = AlphabetBoxItem;
static const auto described = Describe<This, Component>("AlphabetBoxItem")
                                  .Required("rarityLabel", &This::rarityLabel)
                                  .Required("cell", &This::cell)
                                  .Required("back", &This::back);

Color This::ColorOf(LetterRarity rarity) {
  constexpr uint32_t rarityColors[] = {0x20fb20, 0x0674fc, 0xa800ff, 0xff9c00};
  return Color::Hex(rarityColors[static_cast<size_t>(rarity)]);
}

void This::Setup(const std::string& letter) {
  myRarity = Alphabet2Manager::Instance()->GetRarity(letter);
  cell->letter = letter;
  cell->SetAndShowText();
  cell->getLetter()->SetActive(false);
  back->Setup(myRarity);
  rarityLabel->SetText(myRarity == LetterRarity::SUPER ? "SUPER RARE" : ToText(myRarity));
  rarityLabel->SetTint(Lerp(ColorOf(myRarity), Color(), 0.55f));  // to be read on a dark ground
}

void This::Reveal() {
  cell->getLetter()->SetActive(true);
  back->object()->SetActive(false);
}

void This::Hide() {
  cell->object()->SetActive(false);
  rarityLabel->object()->SetActive(false);
}
