/*
 * Fills the two texts of the information window from the current library settings each time it is
 * enabled.
 */
#include "features/library/screens/TheLibraryInfoPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"

DESCRIBE(TheLibraryInfoPopup, Popup) {
  REQUIRED(refreshText, rarityText);
}

void TheLibraryInfoPopup::OnEnabled() {
  refreshText->SetText(
      Format(Localization::Localize("library_info_popup_3",
                                    "Books available for purchase refresh every {0} hours."),
             TheLibraryLogic::PurchasableBookRefreshTimeHours));
  std::vector<std::string> chances;
  // The chances fill the placeholders by position, so BookEcon has to run from common to super
  // rare with four entries; another order would put percentages beside the wrong names.
  for (const auto& [rarity, econ] : TheLibraryLogic::BookEcon)
    chances.push_back(Format("{0}%", econ.FreeBookChance));
  rarityText->SetText(FormatTexts(
      Localization::Localize(
          "library_info_popup_6",
          "Book rarity in book packs: Common {0}, Uncommon {1}, Rare {2}, Super Rare {3}"),
      chances));
}
