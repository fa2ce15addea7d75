/*
 * Turns a pet type into a small picture: each Setup takes the portrait through SetPet from
 * PWQShelterController, which therefore has to exist, and then adds the "new" tag or the number.
 * The journal's cells build on the same steps but look their pet up by index.
 */
#include "games/rescue/shelter/PetDisplays.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/shelter/PWQShelterController.h"

#include <algorithm>

namespace Pawlexa {

DESCRIBE(PWQCapturedPetDisplay, Component) {
  REQUIRED(petImage);
  FIELDS(newText);
}
DESCRIBE(PWQStoredPetDisplay, PWQCapturedPetDisplay) {
  REQUIRED(petAmount);
}
DESCRIBE(PWQPetJournalEntry, PWQStoredPetDisplay) {
  REQUIRED(petName);
}

SceneObject* PWQCapturedPetDisplay::Make(const SceneObject* moldkit, SceneObject* parent,
                                         SnugpawType type, bool isNew) {
  SceneObject* const made = SceneObject::Copy(moldkit, parent);
  // Setup is not virtual and has another signature in the derived displays, so Make runs the one
  // with the tag, whatever the moldkit carries.
  made->Get<PWQCapturedPetDisplay>()->Setup(type, isNew);
  return made;
}

void PWQCapturedPetDisplay::LineUp(SceneObject* group, size_t perRow) {
  constexpr float kBehind = 0.62f;  // so much of a pet shows over those in front
  const std::vector<SceneObject*>& pets = group->children();
  // With 5 pets and 4 to a row, 2 stand behind and 3 in front; 4 pets still make one row. Halving
  // rounds down, so the front row is never the shorter one and its count alone can set the width.
  const size_t behind = pets.size() > perRow ? pets.size() / 2 : 0, front = pets.size() - behind;
  const float rowsHigh = behind > 0 ? 1 + kBehind : 1;
  // In a group 162 high and 240 wide those 5 pets could be 162 / 1.62 = 100 high, but only 240 / 3
  // = 80 wide, so 80 wins. The max keeps an empty group from dividing by zero.
  const float place = std::min(group->height() / rowsHigh,
                               group->width() / static_cast<float>(std::max<size_t>(front, 1)));
  for (size_t i = 0; i < pets.size(); ++i) {
    const bool isBehind = i < behind;
    const size_t column = isBehind ? i : i - behind, columns = isBehind ? behind : front;
    // Columns are centred on zero: three give -1, 0, 1 and two give -0.5, 0.5, which sets the back
    // row in the gaps.
    const float x = static_cast<float>(column) - static_cast<float>(columns - 1) / 2;
    const float y = isBehind ? 0.5f + kBehind : 0.5f;
    pets[i]->SetSize({place, place});
    pets[i]->SetAnchored({x * place, y * place - group->height() / 2});
    SceneObject* const tag = pets[i]->Get<PWQCapturedPetDisplay>()->newText;
    if (isBehind && tag) tag->SetAnchored({0, place * 1.08f});  // those in front cover its feet
  }
}

void PWQCapturedPetDisplay::SetPet(SnugpawType type) {
  petImage->SetSprite(PWQShelterController::Instance()->GetPet(type)->GetPortrait());
}

void PWQCapturedPetDisplay::Setup(SnugpawType type, bool isNew) {
  SetPet(type);
  if (newText) newText->SetActive(isNew);
}

void PWQStoredPetDisplay::Setup(SnugpawType type, int amount) {
  SetPet(type);
  SetAmount(amount);
}

void PWQStoredPetDisplay::SetAmount(int amount) {
  petAmount->SetText(ToText(amount));
}

void PWQPetJournalEntry::ScrollCellIndex(int index) {
  const auto* const shelter = PWQShelterController::Instance();
  // A cell without a shelter or past the last pet keeps what it showed before.
  if (!shelter || index >= std::ssize(shelter->getPetMoldkits())) return;
  const Snugpaw& pet = *shelter->getPetMoldkits()[index];
  const int amount = shelter->AmountOf(pet.type);
  Setup(pet.type, amount);
  petAmount->object()->parent()->SetActive(amount > 0);
  // A pet that is not in the shelter shows as a faint dark shape, without number or name.
  petImage->SetColor(amount > 0 ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0.18f});
  petName->SetText(amount > 0 ? pet.getName() : "????");
}

}  // namespace Pawlexa
