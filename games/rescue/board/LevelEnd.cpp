// How a level of the pet-rescue board is won and lost.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/endings/PWQGameOverPopup.h"
#include "games/rescue/endings/PWQLevelClear.h"
#include "games/rescue/modes/PWQGameMode.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/popups/PWQMessageBanner.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/words/PWQWordList.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

namespace Pawlexa {

// They stand on the ground; their way home is still to be seen.
std::vector<Pawlexa::PWQPetTile*> PWQGameUIController::FreedPets() const {
  std::vector<Pawlexa::PWQPetTile*> freed;
  // A column of two letters and a pet has height 2; once both letters are gone the pet alone gives
  // height 0 and counts as freed.
  for (const auto& column : currentColumns)
    if (column->HasPet() && column->GetLetterHeight() == 0) freed.push_back(column->GetPetTile());
  return freed;
}

// Grants the win before the freed pets have flown home. With 3 captured, 2 on the ground and 5
// required, both are counted now and the level is won; with 6 required nothing is recorded here.
void PWQGameUIController::WinWithThisWord() {
  const auto freed = FreedPets();
  if (mode().PetsCaptured() + std::ssize(freed) < currentData->petsRequired()) return;
  for (const auto* const pet : freed) mode().AddPetCaptured(pet->petType());
  Win();
}

void PWQGameUIController::Win() {
  // Both the early win and OnGameEnded come through here; the exchange lets the first one track
  // and end the level and turns the second away.
  if (std::exchange(won_, true)) return;
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE,
                        PWQPlayer::Instance()->LevelUsage().Set("Level Success", true));
  mode().EndLevel();
}

void PWQGameUIController::OnGameEnded(bool didPlayerWin, LoseCondition loseCondition) {
  // A win that was granted stands: a later loss, say from the retry button, is dropped before it
  // can stop play.
  if (won_ && !didPlayerWin) return;
  isPlaying = false;
  // A power-up tapped during the last turn must not run on a finished board.
  asked_ = nullptr;
  if (!didPlayerWin) return PWQGameOverPopup::Show(loseCondition);
  Win();
  MetaGame().ShowPanelryMonolith<PWQLevelClear>();
}

// True means that the level has just been ended here, with the leftover pets cleared from the
// columns first.
bool PWQGameUIController::CheckVictory() {
  if (mode().PetsCaptured() < currentData->petsRequired()) return false;
  ClearPets();
  OnGameEnded(true, LoseCondition::None);
  return true;
}

// Doesn't look at how many pets were captured, so CheckVictory has to come first. An empty spawn
// list alone is no loss while a column still holds a pet.
bool PWQGameUIController::CheckNoMorePets() {
  if (!mode().petsSpawnList.empty() || PetsInPlay() > 0) return false;
  OnGameEnded(false, LoseCondition::PetEscaped);
  return true;
}

bool PWQGameUIController::CheckNoMoreWords() const {
  return !PWQWordList::Instance()->HasWord(currentData->CharCount(false), butterflyCharCount);
}

// What is left looks hopeless, but is not over.
void PWQGameUIController::TellOfRareWords() const {
  // Speaks up when the full word list still has a word but the shipped words can't form one, and
  // no submitted word is waiting to be played.
  if (isPlaying && !submitAsked_ && !CheckNoMoreWords() &&
      !ShippedWords().TryFormWord(currentData->CharCount(false)))
    messageBanner->ShowMessage("Only rare words are left. New letters or a column help!");
}

void PWQGameUIController::ClearPets() {
  for (const auto& column : currentColumns) column->DestroyPet();
}

void PWQGameUIController::OnVoluntaryRetryClicked() {
  if (TakesPowerUp(&PWQGameUIController::OnVoluntaryRetryClicked))
    OnGameEnded(false, LoseCondition::VoluntaryFail);
}

void PWQGameUIController::SkipFTUX() {
  if (won_) return;
  StopAllRoutines();  // a turn that is being played out
  // The pets on the board count as captured first, then those still to come, until GetNextPet
  // gives null.
  for (const auto& column : currentColumns)
    if (column->HasPet()) mode().AddPetCaptured(column->GetPetTile()->petType());
  while (const Snugpaw* const pet = mode().GetNextPet()) mode().AddPetCaptured(pet->getType());
  // Must come before the win: once won_ is set, PetsAtHome takes off the pets that still stand on
  // the ground.
  UpdateProgressUI(true);
  OnGameEnded(true, LoseCondition::None);
}

static SnugpawType AnyPet() {
  return PWQShelterController::Instance()->GetRandomPet()->getType();
}

void PWQGameUIController::QAHACK_GiveRandomPet() {
  mode().AddPetCaptured(AnyPet());
  UpdateProgressUI(false);
  CheckVictory();
}

// Fills the gap with random pets, three of them at 1 out of 4, and then wins by the usual check.
void PWQGameUIController::QAHACK_ClearLevel() {
  while (mode().PetsCaptured() < currentData->petsRequired()) mode().AddPetCaptured(AnyPet());
  UpdateProgressUI(false);
  CheckVictory();
}

void PWQGameUIController::QAHACK_FailLevel() {
  OnGameEnded(false, LoseCondition::NoMoreWords);
}

}  // namespace Pawlexa
