#include "features/pets/screens/LXQPetCardItem.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/PetFigure.h"

using This = LXQPetCardItem;
static const auto described = Describe<This, MyButton>("LXQPetCardItem")
                                  .Required("bg", &This::bg)
                                  .Required("progressBar", &This::progressBar)
                                  .Required("figure", &This::figure)
                                  .Required("selected", &This::selected)
                                  .Required("levelGroup", &This::levelGroup)
                                  .Required("padlock", &This::padlock)
                                  .Required("upgradeArrow", &This::upgradeArrow)
                                  .Required("level", &This::level)
                                  .Required("progressText", &This::progressText)
                                  .Field("lockedSp", &This::lockedSp)
                                  .Field("progressFillSp", &This::progressFillSp)
                                  .Field("upgradeFillSp", &This::upgradeFillSp);

void This::Setup(const LXQPet& pet, bool highlight) {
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
  progressBar->SetFill(top ? 0 : ready ? 1 : static_cast<float>(pet.Cards) / needed);
  progressBar->SetSprite(ready ? upgradeFillSp : progressFillSp);
  progressText->SetText(top ? "MAX" : Format("{0}/{1}", pet.Cards, needed));
  upgradeArrow->SetActive(ready);
}

void This::OnButtonClick() {
  MyButton::OnButtonClick();
  if (!selected->active()) chosen();
}
