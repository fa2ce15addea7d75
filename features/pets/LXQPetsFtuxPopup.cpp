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

#include <algorithm>

using This = LXQPetsFtuxPopup;
static const auto described = Describe<This, Component>("LXQPetsFtuxPopup")
                                  .Required("Holder", &This::Holder)
                                  .Required("TooltipPick", &This::TooltipPick)
                                  .Required("Description", &This::Description)
                                  .Required("OkButton", &This::OkButton)
                                  .Required("figure", &This::figure);

// None when it is not on the screen.
static const SceneObject* TargetOf(LXQPetAbility ability) {
  using enum LXQPetAbility;
  if (ability == INCREASE_CHANCE_ALPHABET_TILES_APPEARING)
    return Alphabet2Manager::Instance()->GetLetterTransform();
  const AdsUIController* const ads = AdsUIController::Instance();
  if (!ads) return nullptr;
  if (ability == DECREASE_REGULAR_HINT_COST) return ads->HintButtonGroup();
  return ability == DECREASE_PICKER_HINT_COST ? ads->PickerHintButtonGroup()
                                              : ads->FreeHintButtonGroup();
}

void This::SetupFtux(const std::vector<LXQPet*>& pets) {
  pendingFtuxes.insert(pendingFtuxes.end(), pets.begin(), pets.end());
}

void This::OnStart() {
  OkButton->clicked.Add(this, &This::ShowNext);
  ShowNext();
}

void This::ShowNext() {
  while (!pendingFtuxes.empty()) {
    const LXQPet& pet = *pendingFtuxes.front();
    pendingFtuxes.pop_front();
    if (LocTexts::FtuxDescription(pet.Info.Ability).empty()) {
      Log::Error(
          Format("Error: showing {0} but it is not setup in the FTUX popup", pet.GetPrettyName()));
    } else if (const SceneObject* const target = TargetOf(pet.Info.Ability)) {
      return ShowFtux(pet, *target);
    }
  }
  Close();
}

// Above what lies in the lower half of the screen, below all else.
void This::ShowFtux(const LXQPet& pet, const SceneObject& target) {
  Description->SetText(Format(LocTexts::FtuxDescription(pet.Info.Ability), pet.GetPrettyName()));
  figure->Show(pet);

  const Vec2 at = object()->FromWorld(target.worldPosition());
  const float side = at.y < 0 ? 1 : -1;
  const float distance = target.height() / 2 + TooltipPick->height() + Holder->height() / 2;
  const float room = std::max((object()->width() - Holder->width()) / 2 - 20, 0.f);
  Holder->SetPosition({std::clamp(at.x, -room, room), at.y + side * distance});
  TooltipPick->SetPosition({at.x - Holder->position().x, -side * Holder->height() / 2});
  TooltipPick->SetScale({1, side});
  Holder->SetActive(true);
  Tween::Scale(Holder, 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
