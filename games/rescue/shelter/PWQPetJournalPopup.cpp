/*
 * Shows the catalogue as a recycling list, where each row holds several entries and hands them
 * consecutive pet indexes. The door and Show lead to the same flyout, and the button text and
 * subtitle share one count.
 */
#include "games/rescue/shelter/PWQPetJournalPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/Doors.h"

namespace Pawlexa {

DESCRIBE(PWQPetJournalPopup, Component) {
  REQUIRED(list, buttonClose, labelSubtitle);
}
DESCRIBE(PWQPetJournalRow, Component) {}

static const Door door(kPawlexa, "PetJournal", [](const Visit&) { PWQPetJournalPopup::Show(); });

// The shelter keeps one record per type, so the first number counts types met and not pets held.
static std::string TypesHeld(std::string_view format) {
  const auto& shelter = *PWQShelterController::Instance();
  return Format(format, shelter.PetDataList().size(), shelter.getPetMoldkits().size());
}

void PWQPetJournalPopup::Show() {
  MetaGame().ShowPanelryFlyOut<PWQPetJournalPopup>();
}

std::string PWQPetJournalPopup::ButtonText() {
  return TypesHeld(Localization::Localize("pwq_journal_count", "PET JOURNAL {0}/{1}"));
}

void PWQPetJournalPopup::OnStart() {
  buttonClose->clicked.Add(this, &PWQPetJournalPopup::CloseWindow);
  Initialize();
}

void PWQPetJournalPopup::Initialize() {
  const size_t pets = PWQShelterController::Instance()->getPetMoldkits().size();
  const size_t perRow = list->row->children().size();
  // Rounds up, so 10 pets at 3 to a row need (10 + 2) / 3 = 4 rows. The row needs at least one
  // child, being the divisor.
  list->SetCount(static_cast<int>((pets + perRow - 1) / perRow));
  labelSubtitle->SetText(TypesHeld("{0}/{1}"));
}

void PWQPetJournalPopup::CloseWindow() {
  CloseOnce(this);
}

void PWQPetJournalRow::ScrollCellIndex(int index) {
  const auto entries = object()->GetAllBelow<PWQPetJournalEntry>();
  // With 3 entries, row 2 begins at pet 6. In the last row the index can run past the catalogue.
  int pet = index * static_cast<int>(entries.size());
  for (PWQPetJournalEntry* const entry : entries) entry->ScrollCellIndex(pet++);
}

}  // namespace Pawlexa
