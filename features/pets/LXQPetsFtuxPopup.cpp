/*
 * Works through a queue of pets and shows each in a bubble beside the thing it helps with.
 * SetupFtux fills the queue; OnStart and then each tap on the button call ShowNext, which drops
 * the last spotlight, skips pets without text or target, and closes the window once the queue is
 * empty. The bubble is placed anew in each update, so it follows a target that moves.
 */
#include "features/pets/LXQPetsFtuxPopup.h"

#include "economy/ads/AdsUIController.h"
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/pets/LocTexts.h"
#include "features/pets/screens/PetFigure.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

DESCRIBE(LXQPetsFtuxPopup, Component) {
  REQUIRED(petsDisplay, shield);
}
DESCRIBE(LXQPetsFtuxDisplay, Component) {
  REQUIRED(Holder, TooltipPick, Description, OkButton, figure);
}

// ---- the bubble ----

void LXQPetsFtuxDisplay::Show(const LXQPet& pet, SceneObject& target) {
  target_ = &target;
  Description->SetText(Format(LocTexts::FtuxDescription(pet.Info.Ability), pet.GetPrettyName()));
  figure->Show(pet);
  // Placed before it is switched on, so it does not flash up where the last pet spoke.
  PointAtTarget();
  Holder->SetActive(true);
}

// Above what lies in the lower half of the screen, below all else.
void LXQPetsFtuxDisplay::PointAtTarget() {
  if (!target_) return;
  const Vec2 at = object()->FromWorld(target_->worldPosition());
  const float side = at.y < 0 ? 1 : -1;
  // From centre to centre: a target 100 high, a tail of 30 and a bubble of 200 give 50 + 30 + 100
  // = 180.
  const float distance = target_->height() / 2 + TooltipPick->height() + Holder->height() / 2;
  // How far the bubble may leave the middle and keep a margin of 40: a width of 1000 and a bubble
  // of 600 give 160. One too wide gives 0 and stays centred.
  const float room = std::max((object()->width() - Holder->width()) / 2 - 40, 0.f);
  const Vec2 place{std::clamp(at.x, -room, room), at.y + side * distance};
  Holder->SetWorldPosition(object()->ToWorld(place));
  // The tail makes up for the clamping: a target at 300 with room for 160 puts it 140 right of the
  // bubble's centre.
  TooltipPick->SetPosition({at.x - place.x, -side * Holder->height() / 2});
  TooltipPick->SetScale({1, side});
}

// ---- one after another ----

// None when it is not on the screen.
static SceneObject* TargetOf(LXQPetAbility ability) {
  using enum LXQPetAbility;
  // Asked before the ads controller, which the tile does not need.
  if (ability == INCREASE_CHANCE_ALPHABET_TILES_APPEARING)
    return Alphabet2Manager::Instance()->GetLetterTransform();
  const AdsUIController* const ads = AdsUIController::Instance();
  if (!ads) return nullptr;
  if (ability == DECREASE_REGULAR_HINT_COST) return ads->HintButtonGroup();
  return ability == DECREASE_PICKER_HINT_COST ? ads->PickerHintButtonGroup()
                                              : ads->FreeHintButtonGroup();
}

void LXQPetsFtuxPopup::SetupFtux(const std::vector<LXQPet*>& pets) {
  // The queue holds plain pointers, so the pets must outlive it; they belong to the manager.
  pendingFtuxes.insert(pendingFtuxes.end(), pets.begin(), pets.end());
}

void LXQPetsFtuxPopup::OnStart() {
  petsDisplay->OkButton->clicked.Add(this, &LXQPetsFtuxPopup::ShowNext);
  ShowNext();
}

void LXQPetsFtuxPopup::ShowNext() {
  CloseSpotlight();
  while (!pendingFtuxes.empty()) {
    const LXQPet& pet = *pendingFtuxes.front();
    pendingFtuxes.pop_front();
    if (LocTexts::FtuxDescription(pet.Info.Ability).empty()) {
      Log::Error(
          Format("Error: showing {0} but it is not setup in the FTUX popup", pet.GetPrettyName()));
    } else if (SceneObject* const target = TargetOf(pet.Info.Ability)) {
      return ShowFtux(pet, *target);
    }
  }
  Close();
}

void LXQPetsFtuxPopup::ShowFtux(const LXQPet& pet, SceneObject& target) {
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  if (overlay) overlay->CloseOverlay(true);
  petsDisplay->Show(pet, target);
  if (overlay) {
    overlay->SetOptions(Color{0, 0, 0, 0}, 0.25f, 0.15f);
    overlay->SetBlockRaycasts(true);
    overlay->SetInteractable(true);
    overlay->ShowOverlay({&target, shield, petsDisplay->Holder});
    // Remembered only once it shows our objects, so CloseSpotlight leaves alone an overlay that
    // this popup did not open.
    spotlight_ = overlay;
  }
  Tween::Scale(petsDisplay->Holder, 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
}

void LXQPetsFtuxPopup::CloseSpotlight() {
  // Emptied before the overlay closes, so a second call, as from Close and then OnDisabled, does
  // nothing.
  if (const Ref<GameMaskOverlay> overlay = std::exchange(spotlight_, nullptr))
    overlay->CloseOverlay(true);
}

void LXQPetsFtuxPopup::Close() {
  CloseSpotlight();
  KVQWindow::CloseWindow(object());
}
