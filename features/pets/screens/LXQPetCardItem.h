#pragma once
// A pet's small card, with its level and its cards towards the next: on the pets' screen, where a
// tap chooses it, and in the popup that feeds them.

#include "common/controls/MyButton.h"
#include "engine/ui/Sprites.h"
#include "features/pets/LXQPet.h"

class PetFigure;

class LXQPetCardItem : public MyButton {
 public:
  Ref<Image> bg, progressBar;
  Ref<PetFigure> figure;
  Ref<SceneObject> selected, levelGroup, padlock, upgradeArrow;
  Ref<Label> level, progressText;
  SpriteRef lockedSp, progressFillSp, upgradeFillSp;
  Action chosen;

  void Setup(const LXQPet& pet, bool highlight);
  void UpdateCard(const LXQPet* highlightedPet) { Setup(*thisPet, thisPet == highlightedPet); }
  void OnButtonClick() override;

 private:
  const LXQPet* thisPet = nullptr;
};
