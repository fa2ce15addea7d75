#pragma once
// Introduces pets in a level, one after another: each speaks from a bubble that points at the
// button or tile it helps with, both lifted above the screen. Meanwhile nothing else takes a tap.

#include "engine/scene/Component.h"
#include "features/pets/LXQPet.h"

#include <deque>

class GameMaskOverlay;
class PetFigure;

// The bubble, which serves each pet in turn; its object covers the screen.
class LXQPetsFtuxDisplay : public Component {
 public:
  Ref<SceneObject> Holder;       // the bubble
  Ref<SceneObject> TooltipPick;  // its tail
  Ref<Label> Description;
  Ref<Button> OkButton;
  Ref<PetFigure> figure;

  void Show(const LXQPet& pet, SceneObject& target);

  void OnUpdate() override { PointAtTarget(); }

 private:
  void PointAtTarget();

  Ref<SceneObject> target_;
};

class LXQPetsFtuxPopup : public Component {
 public:
  Ref<LXQPetsFtuxDisplay> petsDisplay;
  Ref<SceneObject> shield;  // between bubble and what is lifted, which thus takes no tap

  void SetupFtux(const std::vector<LXQPet*>& pets);  // after those that wait already
  void AddPetAlphabetTileFtux(LXQPet& pet) { SetupFtux({&pet}); }
  void Close();

  void OnStart() override;
  void OnDisabled() override { CloseSpotlight(); }

 private:
  void ShowNext();
  void ShowFtux(const LXQPet& pet, SceneObject& target);
  void CloseSpotlight();

  Ref<GameMaskOverlay> spotlight_;  // while it holds something of ours
  std::deque<LXQPet*> pendingFtuxes;
};
