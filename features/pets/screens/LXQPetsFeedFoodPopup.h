#pragma once
// Follows a gift while pets are hungry: shows them all, and feeds them. It comes back after its
// detours to the food store and the explanation.

#include "ui/windows/Popup.h"

class LXQPetCardItem;

class LXQPetsFeedFoodPopup : public Popup {
 public:
  std::vector<Ref<LXQPetCardItem>> cards;
  Ref<Particles> particles;
  Ref<Label> description;
  Ref<Button> storeButton, infoButton, feedButton, visitPetsButton, closeButton;

  void OnClick_Feed();
  void OnClick_VisitPets();
  void OnClick_Info();
  void OnClick_FoodStore();
  void OnPetsStatusUpdated();

  void OnStart() override;

 private:
  bool TakeTap();  // only the first counts
  void ShowCards();

  bool answered_ = false;
};
