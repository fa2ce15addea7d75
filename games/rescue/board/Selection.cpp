// The pet-rescue board while a word is made: taps, taking letters back, and submitting.

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/board/PWQWordDisplay.h"
#include "games/rescue/popups/PWQHintPickerPopup.h"
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"
#include "games/rescue/words/PWQWordList.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Pawlexa {

void PWQGameUIController::ClickTile(PWQLetterTile* tile) {
  if (won_) return;
  // While the board is busy the tap is kept for later instead of being lost.
  if (!TakesLetters()) return ClickEarly(tile);
  // With the picker open a tap previews the power-up, even on a tile that could not be selected.
  if (PWQHintPickerPopup::IsShowing())
    return PWQHintPickerPopup::Instance()->DoPowerupPreview(tile);
  if (!tile->IsSelectable()) return;
  if (tile->Selected) {
    PlaySound(ButtonClip::Default, 0.3f, 0.2f);
    DeselectTile(tile);
  } else {
    PlaySound(ButtonClip::Default, Random().FloatFromTo(0.8f, 0.9f), 0.4f);
    SelectTile(tile);
  }
}

void PWQGameUIController::ClickEarly(PWQLetterTile* tile) {
  if (inFTUX || initilizing || tile->Selected || !tile->IsSelectable()) return;
  PlaySound(ButtonClip::Default, Random().FloatFromTo(0.8f, 0.9f), 0.4f);
  // A second tap on a waiting letter takes it back. The tile merely looks selected until
  // TakeEarlyLetters passes it to SelectTile, which is why Selected cannot be asked here.
  const bool takenBack = std::erase(early_, tile) > 0;
  tile->ToggleSelection(!takenBack);
  if (!takenBack) early_.emplace_back(tile);
}

void PWQGameUIController::OnUpdate() {
  if (TakesLetters()) TakeEarlyLetters();
  // asked_ is emptied before the call; otherwise the same power-up would run again at a later
  // update.
  if (asked_ && TakesPowerUps()) (this->*std::exchange(asked_, nullptr))();
}

void PWQGameUIController::TakeEarlyLetters() {
  for (const auto& tile : std::exchange(early_, {})) {
    // The turn that was playing out may have removed the tile or left it without a row.
    if (!tile || tile->RowIndex() < 0) continue;
    SelectTile(tile);
    if (!tile->Selected) tile->ToggleSelection(false);  // the word is as long as can be
  }
}

void PWQGameUIController::SelectTile(PWQLetterTile* tile) {
  if (!IsBoardLetter(tile->myCharacter()) || currentSelectedTiles.size() >= MAX_LETTERS) return;
  // The tutorial decides which tile comes next, and any other one shakes and stays unselected.
  if (inFTUX) {
    auto* const tutorial = PawlexaFTUXDemoWindow::Current();
    if (!tutorial || !tutorial->Proceed(tile->object())) return tile->Shake();
  }
  currentSelectedTiles.push_back(tile);
  ToggleTileSelectionVisualState(tile, true, false);
  CheckWord();
}

void PWQGameUIController::ToggleTileSelectionVisualState(PWQLetterTile* tile, bool isSelected,
                                                         bool skipAnimation) {
  tile->Selected = isSelected;
  tile->ToggleSelection(isSelected);
  tile->OverrideSort(isSelected);
  if (isSelected)
    myDisplay->AddingTile(tile, skipAnimation);
  else
    myDisplay->RemovingTile(tile, skipAnimation);
}

void PWQGameUIController::DeselectTile(PWQLetterTile* tile) {
  if (inFTUX) return tile->Shake();
  // For a tile that is not selected, find gives the end, so place equals the length and the range
  // check in the other overload turns it down.
  const auto place = std::ranges::find(currentSelectedTiles, tile) - currentSelectedTiles.begin();
  DeselectTile(int(place), true, false);
}

void PWQGameUIController::DeselectTile(int selectionIndex, bool deselectSubsequent,
                                       bool dontAnimate) {
  const int length = int(currentSelectedTiles.size());
  if (selectionIndex < 0 || selectionIndex >= length) return;
  // Holds off input while the letters go back one by one.
  processingPetAnimation = true;
  isValidWordSelected = false;

  Sequence oneByOne(this);
  // Goes from the end so that the erasing leaves the lower indices as they are. With four letters
  // and a tap on index 1, it takes 3, 2 and 1, and the first letter stays.
  for (int i = deselectSubsequent ? length - 1 : selectionIndex; i >= selectionIndex; --i) {
    PWQLetterTile* const tile = currentSelectedTiles[i];
    currentSelectedTiles.erase(currentSelectedTiles.begin() + i);
    // The selection shrinks at once, but the tiles follow 0.035 apart, so the tile is captured by
    // value and not looked up later.
    oneByOne.Call([=, this] { ToggleTileSelectionVisualState(tile, false, dontAnimate); });
    oneByOne.Wait(0.035f);
  }
  deselecting_ = oneByOne.Call([this] {
    // Goes back to settling_ and not to false, because a turn may still be playing out. CheckWord
    // then judges the letters that are left, which may be a word themselves.
    processingPetAnimation = settling_;
    CheckWord();
  });
  if (dontAnimate) deselecting_.Complete();
}

std::string PWQGameUIController::SelectedWord() const {
  std::string word;
  for (const PWQLetterTile* const tile : currentSelectedTiles) word += tile->myCharacter();
  return ToUpper(word);
}

void PWQGameUIController::CheckWord() {
  isValidWordSelected =
      currentSelectedTiles.size() >= MIN_LETTERS && PWQWordList::Instance()->IsWord(SelectedWord());
  // The button pops up when it appears, and does not do so again while longer words stay valid.
  if (isValidWordSelected && !submitButton->active())
    Tween::Scale(submitButton, 1, 0.18f).From(0.7f).SetEase(Ease::kOutBack);
  submitButton->SetActive(isValidWordSelected);
}

PWQLetterTile* PWQGameUIController::FindLetterTile(char letter) const {
  for (PWQLetterTile* const tile : GetTilesWithSelectableLetters())
    if (tile->myCharacter() == letter && !tile->Selected) return tile;
  Log::Error("Error: Cannot find tile that contains letter ", std::string(1, letter));
  return nullptr;
}

void PWQGameUIController::SelectWord(std::string_view word) {
  DeselectAllTiles();
  for (const char letter : ToLower(word))
    if (PWQLetterTile* const tile = FindLetterTile(letter)) SelectTile(tile);
  // Has to come last: each SelectTile runs CheckWord, which sets this flag by its own finding.
  isValidWordSelected = true;
}

// ---- submitting ----

void PWQGameUIController::OnSubmitButtonClicked() {
  // A tap that comes while the board settles is noted, though the next line turns it away for now.
  if (settling_ && isValidWordSelected) submitAsked_ = true;
  if (!AllowUserInput() || !isValidWordSelected) return;
  processingPetAnimation = true;
  // Compared while the letters are still on the board, since HintedWord checks that the word can
  // be spelled there. ShowPrices follows because HintCost depends on the result.
  hintPlayed_ = SelectedWord() == HintedWord();
  ShowPrices();
  submitButton->SetActive(false);
  tutorialLevelTwoDescription->SetActive(false);
  StartRoutine(SubmitStepline());
  if (inFTUX) StartRoutine(ProceedTutorial(0.5f));
}

Routine PWQGameUIController::SubmitStepline() {
  // Has to run before the loop below: it adds the letters of broken crates to the selection, and
  // they are then removed together with the word.
  ClearCrateSpiderWeb();
  myDisplay->DeselectAllTiles();
  for (PWQLetterTile* const tile : currentSelectedTiles) {
    tile->HideTile();
    tile->object()->DestroyAfter(1);
  }
  WinWithThisWord();
  co_await Seconds(0.2);
  KeepDecent();
  for (const auto& column : currentColumns) column->RefreshTiles(false);
  currentSelectedTiles.clear();
  isValidWordSelected = false;
  co_await DoEndOfTurnGridResolution();
}

Routine PWQGameUIController::ProceedTutorial(float delay) {
  co_await Seconds(delay);
  if (auto* const tutorial = PawlexaFTUXDemoWindow::Current()) tutorial->Proceed();
}

std::vector<TilePlace> PWQGameUIController::PlacesOf(const LetterTiles& tiles) {
  std::vector<TilePlace> places;
  for (const PWQLetterTile* const tile : tiles)
    places.push_back({tile->Column()->Id(), tile->RowIndex()});
  return places;
}

PWQGameUIController::LetterTiles PWQGameUIController::GetAdjacentTilesUnique(
    const LetterTiles& tiles) const {
  LetterTiles neighbours;
  for (const auto [column, row] : currentData->Neighbours(PlacesOf(tiles)))
    neighbours.push_back(currentColumns[column]->LetterAt(row));
  return neighbours;
}

void PWQGameUIController::ClearCrateSpiderWeb() {
  bool tore = false, broke = false;
  // The neighbours are a list of their own, so the selection may grow inside the loop, and a crate
  // broken here does not reach its own neighbours.
  for (PWQLetterTile* const tile : GetAdjacentTilesUnique(currentSelectedTiles)) {
    // A tile with both a web and a crate loses just the web this time.
    if (tile->HasSpiderWeb()) {
      tile->SetHasSpiderWeb(false);
      tore = true;
    } else if (tile->HasCrate()) {
      tile->SetHasCrate(false);
      currentSelectedTiles.push_back(tile);
      broke = true;
    }
  }
  if (tore) PlaySound("RescueWeb");
  if (broke) PlaySound("RescueCrate");
}

}  // namespace Pawlexa
