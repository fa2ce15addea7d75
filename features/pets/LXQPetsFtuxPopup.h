#pragma once
// Introduces pets in a level, one after another: each speaks from a bubble that points at the
// button or tile it helps with. Meanwhile nothing else takes a tap.

#include "engine/scene/Component.h"

#include <deque>

class Button;
class LXQPet;
class Label;
class PetFigure;

class LXQPetsFtuxPopup : public Component {
 public:
  Ref<SceneObject> Holder;       // the bubble
  Ref<SceneObject> TooltipPick;  // its tail
  Ref<Label> Description;
  Ref<Button> OkButton;
  Ref<PetFigure> figure;

  void SetupFtux(const std::vector<LXQPet*>& pets);  // after those that wait already
  void AddPetAlphabetTileFtux(LXQPet& pet) { SetupFtux({&pet}); }
  void Close();

  void OnStart() override;

 private:
  void ShowNext();
  void ShowFtux(const LXQPet& pet, const SceneObject& target);

  std::deque<LXQPet*> pendingFtuxes;
};
