#include "games/rescue/shelter/PetDisplays.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/shelter/PWQShelterController.h"

namespace Pawlexa {

using Captured = PWQCapturedPetDisplay;
using Stored = PWQStoredPetDisplay;
using Entry = PWQPetJournalEntry;

static const auto captured = Describe<Captured, Component>("PWQCapturedPetDisplay")
                                 .Required("petImage", &Captured::petImage)
                                 .Field("newText", &Captured::newText);
static const auto stored =
    Describe<Stored, Captured>("PWQStoredPetDisplay").Required("petAmount", &Stored::petAmount);
static const auto entry =
    Describe<Entry, Stored>("PWQPetJournalEntry").Required("petName", &Entry::petName);

SceneObject* Captured::Make(const SceneObject* moldkit, SceneObject* parent, SnugpawType type,
                            bool isNew) {
  SceneObject* const made = SceneObject::Copy(moldkit, parent);
  made->Get<Captured>()->Setup(type, isNew);
  return made;
}

void Captured::SetPet(SnugpawType type) {
  petImage->SetSprite(PWQShelterController::Instance()->GetPet(type)->GetPortrait());
}

void Captured::Setup(SnugpawType type, bool isNew) {
  SetPet(type);
  if (newText) newText->SetActive(isNew);
}

void Stored::Setup(SnugpawType type, int amount) {
  SetPet(type);
  SetAmount(amount);
}

void Stored::SetAmount(int amount) {
  petAmount->SetText(ToText(amount));
}

void Entry::ScrollCellIndex(int index) {
  const auto* const shelter = PWQShelterController::Instance();
  if (!shelter || index >= std::ssize(shelter->getPetMoldkits())) return;
  const Snugpaw& pet = *shelter->getPetMoldkits()[index];
  const int amount = shelter->AmountOf(pet.type);
  Setup(pet.type, amount);
  petImage->SetColor(amount > 0 ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0.18f});
  petName->SetText(amount > 0 ? pet.getName() : "????");
}

}  // namespace Pawlexa
