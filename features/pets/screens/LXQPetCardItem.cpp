/*
 * Draws a pet's small card from its present state and reports a tap through chosen. Setup sets
 * every part whichever way the pet stands, so a card can be given another pet or redrawn.
 * UpdateCard relies on the pet that an earlier Setup remembered.
 */
#include "features/pets/screens/LXQPetCardItem.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/PetFigure.h"

DESCRIBE(LXQPetCardItem, MyButton) {
  REQUIRED(bg, progressBar, figure, selected, levelGroup, padlock, upgradeArrow, level,
           progressText);
  FIELDS(lockedSp, progressFillSp, upgradeFillSp);
}

void LXQPetCardItem::Setup(const LXQPet& pet, bool highlight) {
  thisPet = &pet;
  object()->SetName(pet.GetPrettyName());
  bg->SetSprite(pet.IsUnlocked ? Sprites::Get(pet.Info.Ground) : lockedSp);
  selected->SetActive(highlight);
  figure->Show(pet);
  padlock->SetActive(!pet.IsUnlocked);
  levelGroup->SetActive(pet.IsUnlocked);
  level->SetText(ToText(pet.LevelIndex));

  const bool top = LXQPetsManager::IsPetMaxLevel(pet), ready = pet.HasCardsForUpgrade();
  const int needed = LXQPetsManager::GetUpgradeRequirement(pet.LevelIndex).Cards;
  // The top level is tested first, so its requirement is never divided by. Otherwise the bar is
  // full when the pet is ready, and shows the share before that: 3 of 12 cards give 0.25.
  progressBar->SetFill(top ? 0 : ready ? 1 : static_cast<float>(pet.Cards) / needed);
  progressBar->SetSprite(ready ? upgradeFillSp : progressFillSp);
  progressText->SetText(top ? "MAX" : Format("{0}/{1}", pet.Cards, needed));
  upgradeArrow->SetActive(ready);
}

void LXQPetCardItem::OnButtonClick() {
  MyButton::OnButtonClick();
  // The highlight itself is the flag: a tap on the chosen card still acts as a button but does not
  // choose it again.
  if (!selected->active()) chosen();
}
