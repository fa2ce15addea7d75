// The pet-rescue board after a word: rescues, balloons, refills and new pets, in that order.

#include "app/player/Deeds.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/levels/SideBySide.h"
#include "games/rescue/modes/PWQGameMode.h"
#include "games/rescue/pets/Snugpaw.h"
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"
#include "ui/audio/Play.h"

#include <algorithm>
#include <cmath>

namespace Pawlexa {

// Counts draws, the first one included: CheckColumns makes at most 50, and then keeps the last
// even if it still offends, so an awkward level cannot hold up the turn.
static constexpr int kMostRefills = 50;

// Runs the turn as one routine, each step working on the columns that the step before has left. A
// victory skips straight to the last three lines, so nothing more flies off or falls in and the
// turn is not saved here.
Routine PWQGameUIController::DoEndOfTurnGridResolution() {
  co_await CheckPetCapture();
  if (!CheckVictory()) {
    // An escape leaves the turn waiting here, until the pets are brought back.
    co_await ProcessBalloons();
    while (PetHasEscaped()) co_await NextFrame();
    co_await CheckColumns();
    co_await CheckAddPets();
    // Pets may still be in the escaped list at this point. The turn waits until that is empty,
    // then runs CheckAddPets again, since the lists it goes by may have changed meanwhile.
    if (CheckNoMorePets()) {
      while (!mode().petsEscapedList.empty()) co_await NextFrame();
      co_await CheckAddPets();
    } else if (!submitAsked_ && CheckNoMoreWords()) {
      // Not reached when the player has submitted a word while CheckAddPets was settling: that
      // word is about to be played, so the level is not yet called lost.
      OnGameEnded(false, LoseCondition::NoMoreWords);
    } else {
      TellOfRareWords();
    }
    SaveTurn();
  }
  DoPlayerTurnComplete();
  processingPetAnimation = false;
  // Plays the word that was submitted during Settle. The exchange clears the request first, so it
  // is played once and the next turn starts with none pending.
  if (std::exchange(submitAsked_, false) && isPlaying) OnSubmitButtonClicked();
}

void PWQGameUIController::SaveTurn() {
  // A hint is stored, but HintedWord no longer yields a word for it.
  const bool passedOver = !Prefs::GetString(kHintedWordKey).empty() && HintedWord().empty();
  // The exchange stands first in the condition so that hintPlayed_ is cleared on every save;
  // behind passedOver it could be skipped and would spoil a later hint.
  if (std::exchange(hintPlayed_, false) || passedOver) Prefs::DeleteKey(kHintedWordKey);
  if (!inFTUX) SaveGame();
  Deeds::Count();  // of the touch that began it
}

bool PWQGameUIController::PetHasEscaped() {
  return HACK_InstantFailEscape && !mode().petsEscapedList.empty();
}

// A pet is rescued when no letters are left in its column. Columns are handled one after another,
// each waiting for its animation, and the plain word sound is played only when nobody was rescued.
Routine PWQGameUIController::CheckPetCapture() {
  bool rescued = false;
  for (const auto& column : currentColumns) {
    const Ref<Pawlexa::PWQPetTile> pet = column->GetPetTile();
    if (!pet || column->GetLetterHeight() > 0) continue;
    rescued = true;
    pet->object()->SetParent(petAnimationTransform);
    PlaySound(GeneralClip::ExtraWordFound);
    co_await pet->AnimateCapture(levelProgressObject->worldPosition());
    // Once the level is won, further pets are still animated and removed but no longer counted.
    if (!won_) mode().AddPetCaptured(pet->petType());
    column->RemoveTile(pet);
    pet->object()->DestroyAfter(4);
    UpdateProgressUI(false);
  }
  if (!rescued) PlaySound(GeneralClip::WordFound);
}

// Works in passes: list the flights, record and save the escapes, show them, and only then end the
// game.
Routine PWQGameUIController::ProcessBalloons() {
  struct Flight {
    Ref<PWQLetterTile> balloon;
    Ref<Pawlexa::PWQPetTile> pet;
  };
  // Listed before anything moves, because removing a tile changes the heights that the indexes
  // below are taken from.
  std::vector<Flight> flights;
  for (const auto& column : currentColumns) {
    const int top = column->GetLetterHeight() - 1;
    // Counts down from the top letter, and the pet goes with the first balloon only. With 5
    // letters and 2 balloons, LetterAt(4) takes the pet and LetterAt(3) flies alone.
    for (int i = 0; i < column->myData->FlyingBalloons(); ++i)
      flights.push_back({column->LetterAt(top - i), i == 0 ? column->GetPetTile() : nullptr});
  }
  if (flights.empty()) co_return;

  bool escaped = false;
  for (const Flight& flight : flights) {
    if (!flight.pet) continue;
    escaped = true;
    mode().AddPetEscaped(flight.pet->petType());
  }
  if (escaped) SaveTurn();  // before it is seen: a kill brings nobody back
  co_await Seconds(0.25);
  for (const Flight& flight : flights) {
    SceneObject* const balloon = flight.balloon->object();
    SceneObject* const flying = flight.pet ? flight.pet->object() : balloon;
    // A fall still running would go on moving the tile against its flight.
    Tween::CompleteAll(balloon, "fall");
    Tween::CompleteAll(flying, "fall");
    flying->SetParent(petAnimationTransform);
    PlaySound("RescueBalloon");
    if (flight.pet) {
      // As the pet's child the balloon is carried along, so one movement serves both.
      balloon->SetParent(flying);
      balloon->MoveToBack();
      co_await flight.pet->FlyAway();
      flight.pet->HideTile();
    } else {
      co_await FlyAway(balloon);
    }
    flight.balloon->Column()->RemoveTile(flight.balloon);
    flying->Destroy();
  }
  // Only now: pets that are brought back must be all that have left.
  if (escaped && HACK_InstantFailEscape) OnGameEnded(false, LoseCondition::PetEscaped);
}

// Rises at an average of 700 units a second and fades over the last 15% of the way's time. For
// 1400 units that is 2 seconds, with the fade starting at 1.7. The distance is measured from
// columnParent, so a balloon's own row does not change its time.
Routine PWQGameUIController::FlyAway(Ref<SceneObject> transform) {
  const float sky = petEscapeTransform->position().y + 1600;
  const float seconds = std::abs(columnParent->anchored().y - sky) / 700;
  Tween::Alpha(transform, 0, seconds * 0.15f).SetDelay(seconds * 0.85f);
  co_await Tween::MoveY(transform, sky, seconds).SetEase(Ease::kInQuad);
}

// Draws new letters for the whole level but uses them just for the columns without letters.
Routine PWQGameUIController::CheckColumns() {
  std::vector<Ref<PWQGameColumn>> emptied = currentColumns;
  std::erase_if(emptied, [](const auto& column) { return column->GetLetterHeight() > 0; });
  if (emptied.empty()) co_return;

  const auto refilled = [this] {
    return currentData->Refilled(*backupData(), PetsInPlay(), UseEasyLetters());
  };
  PWQLevelData filled = refilled();
  // Starts at 1 because one draw is already made above.
  for (int draws = 1; draws < kMostRefills && Offends(filled); ++draws) filled = refilled();
  // The tutorial goes on with DOG.
  if (currentData->level <= 1 && !std::exchange(doneItBefore, true))
    filled.colData[emptied.front()->Id()]->letterData.replace(0, 2, "og");

  float longestFall = 0;
  // Filled one by one; the fall to wait for is the longest among the tiles of these columns.
  for (const auto& column : emptied) {
    co_await AddLettersToColumn(column, filled.colData[column->Id()]->letterData, false);
    for (const auto& tile : column->myTiles)
      longestFall = std::max(longestFall, tile->FallAnimationDuration);
  }
  if (!PawlexaFTUXDemoWindow::WasTutorialShown(FtuxId::ColumnRefill)) co_await Seconds(longestFall);
}

// The tallest without a pet; none when all have one.
PWQGameColumn* PWQGameUIController::ColumnForNewPet() const {
  if (currentData->level <= 1 && currentColumns.size() > 2 && !currentColumns[2]->HasPet())
    return currentColumns[2];
  PWQGameColumn* choice = nullptr;
  for (const auto& column : currentColumns) {
    if (column->HasPet()) continue;
    // The 1 makes the first column without a pet win unopposed. Heights 4, 6, 6 choose the first,
    // then the second (2 more), and the third takes over in half the cases. In the tutorial a tie
    // keeps the earlier column, so the choice can be foreseen.
    const int more = choice ? column->GetLetterHeight() - choice->GetLetterHeight() : 1;
    if (more > 0 || (more == 0 && !inFTUX && Random().Chance(0.5))) choice = column;
  }
  return choice;
}

bool PWQGameUIController::PetIsDue() const {
  return PetsInPlay() < currentData->totalInitialPets && !mode().petsSpawnList.empty();
}

Routine PWQGameUIController::CheckAddPets() {
  while (PetIsDue()) {
    PWQGameColumn* const column = ColumnForNewPet();
    // Checked before GetNextPet, so no pet is asked for that has nowhere to sit.
    if (!column) break;
    const SnugpawType type = mode().GetNextPet()->getType();
    co_await AddPetToColumn(column, type, -1);
  }
  UpdateTileRefillStatus();
  co_await Settle();
}

// The turn waits, the player need not.
Routine PWQGameUIController::Settle() {
  // Stays false in the tutorial, though the wait itself is the same.
  settling_ = !inFTUX;
  // Waits up to 0.8 seconds, less if a word is submitted; DoEndOfTurnGridResolution plays that
  // word at its end.
  for (float left = 0.8f; left > 0 && !submitAsked_; left -= Time::delta()) co_await NextFrame();
  settling_ = false;
}

void PWQGameUIController::UpdateTileRefillStatus() {
  // Does its work once: the flag is dropped as soon as no pets are left to spawn, and later calls
  // return here.
  if (!isTileRefillActive || !mode().petsSpawnList.empty()) return;
  isTileRefillActive = false;
  UpdateProgressUI(true);
  OnTileRefillStateChanged(false);
}

}  // namespace Pawlexa
