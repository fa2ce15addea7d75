/*
 * Explains one power-up with a picture page, a title and a text. Initialize finds the page by the
 * number of the kind and the words by key, so a new kind needs a page at its number and an entry
 * in both maps.
 */
#include "games/blocks/powerups/TKQPowerupInfoPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

#include <map>

namespace Tessarock {

using InfoTexts = std::map<PowerUpType, std::string_view>;

DESCRIBE(TKQPowerupInfoPopup, Component) {
  REQUIRED(closeButton, titleText, infoText, pages);
}

// The maps hold views of literals, which last as long as the program.
static const InfoTexts titleDict = {{PowerUpType::Trash, "TRASH CAN"},
                                    {PowerUpType::Bomb, "BOMB BLOCK"},
                                    {PowerUpType::Fill, "RAINBOW BLOCK"}};
static const InfoTexts infoDict = {
    {PowerUpType::Trash,
     "Use Trash to remove pieces you don't want to use. Drag pieces to the trash, or drag trash to "
     "a piece."},
    {PowerUpType::Bomb, "Drag and place a bomb block to clear all spaces around it."},
    {PowerUpType::Fill,
     "Drag and place a Rainbow Block when you need a 1x1 block! It counts as all colors."}};

void TKQPowerupInfoPopup::OnCreated() {
  closeButton->clicked.Add(this, [this] { Get<KVQWindow>()->CloseWindow(); });
}

void TKQPowerupInfoPopup::Initialize(PowerUpType powerupType) {
  // For the bomb, number 1, the second page shows and the others are hidden.
  for (size_t page = 0; page < pages.size(); ++page)
    pages[page]->SetActive(page == size_t(powerupType));
  // A kind missing from the map throws here.
  titleText->SetText(titleDict.at(powerupType));
  infoText->SetText(infoDict.at(powerupType));
}

}  // namespace Tessarock
