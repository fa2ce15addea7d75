#include "features/pets/screens/LXQPetsFeedFoodPopup.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/kit/EventSound.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetCardItem.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "features/pets/screens/PetFigure.h"
#include "features/pets/screens/WGStore_LXQPets.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/windows/Doors.h"

using This = LXQPetsFeedFoodPopup;
static const auto described =
    Describe<This, Component>("LXQPetsFeedFoodPopup")
        .Field("cards", &This::cards)
        .Required("particles", &This::particles)
        .Required("description", &This::description)
        .Required("storeButton", &This::storeButton)
        .Required("infoButton", &This::infoButton)
        .Required("feedButton", &This::feedButton)
        .Required("visitPetsButton", &This::visitPetsButton)
        .Required("closeButton", &This::closeButton)
        .Function(LXQPetsNotifications::ON_PETS_STATUS_UPDATED, &This::OnPetsStatusUpdated);

void This::OnStart() {
  storeButton->clicked.Add(this, &This::OnClick_FoodStore);
  infoButton->clicked.Add(this, &This::OnClick_Info);
  feedButton->clicked.Add(this, &This::OnClick_Feed);
  visitPetsButton->clicked.Add(this, &This::OnClick_VisitPets);
  closeButton->clicked.Add(this, &This::Close);
  description->SetText(Format(Localization::Localize("feed_your_pets_popup_description",
                                                     "One food feeds all your pets for {0} hours!"),
                              LXQPetsEcon::FedDurationHours()));
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   LXQPetsNotifications::ON_PETS_STATUS_UPDATED);
  OnPetsStatusUpdated();
}

// They may have been fed on their own screen, while it waited or lay below.
void This::OnPetsStatusUpdated() {
  ShowCards();
  if (!answered_ && !LXQPetsManager::IsAnyPetHungry()) Close();
}

void This::ShowCards() {
  const std::span<LXQPet> pets = LXQPetsManager::GetAllPetsCollection();
  for (size_t i = 0; i < std::min(pets.size(), cards.size()); ++i) cards[i]->Setup(pets[i], false);
}

bool This::TakeTap() {
  for (Button* const button : {feedButton.get(), visitPetsButton.get(), storeButton.get()})
    button->SetInteractable(false);
  return !std::exchange(answered_, true);
}

void This::OnClick_Feed() {
  if (!TakeTap()) return;
  if (!LXQPetsManager::Instance()->FeedAllPets()) {
    WGStore_LXQPets::Open(true, WayBack(this));
    return Close();
  }
  for (const LXQPetCardItem* const card : cards) card->figure->Eat();
  particles->Play();
  PlayEventSound("PetsFed");
  After(2, "close", {this, &This::Close});
}

void This::OnClick_VisitPets() {
  if (!TakeTap()) return;
  LXQPetsScreenUI::ShowMainScreen();
  Close();
}

void This::OnClick_Info() {
  if (TakeTap()) Doors::Leave(this, "LXQPetsInfoPopup", Visit::Button);
}

void This::OnClick_FoodStore() {
  if (!TakeTap()) return;
  PurchasePoint::current = TrackerPurchasePoints::PetsScreen_Food_Purchase_Popup;
  WGStore_LXQPets::Open(false, WayBack(this));
  Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
