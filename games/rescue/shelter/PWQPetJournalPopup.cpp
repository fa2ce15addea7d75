#include "games/rescue/shelter/PWQPetJournalPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "ui/windows/Doors.h"

namespace Pawlexa {

using This = PWQPetJournalPopup;

static const auto described = Describe<This, Component>("PWQPetJournalPopup")
                                  .Required("list", &This::list)
                                  .Required("buttonClose", &This::buttonClose)
                                  .Required("labelSubtitle", &This::labelSubtitle);
static const auto describedRow = Describe<PWQPetJournalRow, Component>("PWQPetJournalRow");

static const Door door(kPawlexa, "PetJournal", [](const Visit&) { This::Show(); });

static std::string TypesHeld(std::string_view format) {
  const auto& shelter = *PWQShelterController::Instance();
  return Format(format, shelter.PetDataList().size(), shelter.getPetMoldkits().size());
}

void This::Show() {
  MetaGame().ShowPanelryFlyOut<This>();
}

std::string This::ButtonText() {
  return TypesHeld(Localization::Localize("pwq_journal_count", "PET JOURNAL {0}/{1}"));
}

void This::OnStart() {
  buttonClose->clicked.Add(this, &This::CloseWindow);
  Initialize();
}

void This::Initialize() {
  const size_t pets = PWQShelterController::Instance()->getPetMoldkits().size();
  const size_t perRow = list->row->children().size();
  list->SetCount(static_cast<int>((pets + perRow - 1) / perRow));
  labelSubtitle->SetText(TypesHeld("{0}/{1}"));
}

void This::CloseWindow() {
  CloseOnce(this);
}

void PWQPetJournalRow::ScrollCellIndex(int index) {
  const auto entries = object()->GetAllBelow<PWQPetJournalEntry>();
  int pet = index * static_cast<int>(entries.size());
  for (PWQPetJournalEntry* const entry : entries) entry->ScrollCellIndex(pet++);
}

}  // namespace Pawlexa
