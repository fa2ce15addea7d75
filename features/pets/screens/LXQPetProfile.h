#pragma once
// The chosen pet on its meadow: its name and ability, the button that feeds all pets or tells how
// long they are fed, and the one that unlocks or raises it.

#include "app/timing/FrameSkipper.h"
#include "features/pets/LXQPet.h"

class PetFigure;

class LXQPetProfile : public FrameSkipper {
 public:
  Ref<Label> petName, description;
  std::string nameFormat = "{0}";
  Ref<PetFigure> figure;
  Ref<SceneObject> levelupAnim;
  Ref<Button> feedButton, upgradeButton;
  Ref<SceneObject> feedArrow, upgradeArrow;  // bob on their buttons
  Ref<SceneObject> fedGroup;                 // in place of the feed button
  Ref<Label> fedTime;
  Ref<SceneObject> unlockNow, upgradeCostGroup;  // on the upgrade button: these or the progress
  Ref<Label> upgradeCost, upgradeProgressText;

  void Setup(LXQPet& pet);
  void OnClick_FeedAllPets();
  void OnClick_Upgrade();

  void OnStart() override;

 protected:
  void UpdateLogic() override { UpdateTimer(); }

 private:
  void SetupFeeding();
  void SetupUpgrade();
  void UpdateTimer();
  Routine PlayLevelUp();

  LXQPet* thisPet = nullptr;
  bool justRaised_ = false;  // the second tap of a double one buys nothing
};
