/*
 * Holds the answer row, from the letter typed to the word handed in. A letter button calls
 * AddInput, which fills the place at the caret, animates its tile and moves the caret on; once
 * every place is filled, RefreshUI locks the row and the word is submitted when the tiles have
 * come to rest. Clicking a typed tile takes back letters and returns their buttons, and a hint
 * first takes back all that was typed. AllowInput and AllowErase are the shared lock, and the
 * places hold the real state, which the tiles only display.
 */
#include "minigames/picturequiz/ImageQuizDisplayWord.h"

#include "engine/data/Random.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "minigames/frame/HintPlaces.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/picturequiz/ImageQuizLetterButtons.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"
#include "minigames/picturequiz/ImageQuizUIController.h"

#include <algorithm>

namespace KVQ::Minigames::ImageQuiz {

static ImageQuizUIController& Ui() {
  return *ImageQuizUIController::Instance();
}

// ---- one tile ----

DESCRIBE(ImageQuizDisplayLetter, Component) {
  REQUIRED(button, backgroundImage, tileContainer, unconfirmedTile, confirmedTile, letterLabel);
  FUNCTIONS(OnClick);
}

void ImageQuizDisplayLetter::Initialize(int indexInWord) {
  buttonIndex = indexInWord;
  object()->SetName(Concat("Place", indexInWord));
  SetTileStatus(TileStatus::Empty);
}

void ImageQuizDisplayLetter::SetLetter(char letter) const {
  for (Label* const label : letterLabel) label->SetText(std::string(1, letter));
}

// With dontUpdateVisual only the status changes; TileBump uses this to keep the tile's present
// look.
void ImageQuizDisplayLetter::SetTileStatus(TileStatus status, bool dontUpdateVisual) {
  CurrentTileStatus = status;
  if (dontUpdateVisual) return;
  tileContainer->SetActive(status != TileStatus::Empty);
  button->SetInteractable(status == TileStatus::Unconfirmed);
  unconfirmedTile->SetActive(status == TileStatus::Unconfirmed);
  confirmedTile->SetActive(status == TileStatus::Confirmed);
  backgroundImage->SetAlpha(status == TileStatus::Confirmed ? 0 : 1);
}

void ImageQuizDisplayLetter::PlayAnimation(TileAnimation animation, float delay) {
  using enum TileAnimation;
  tileAnimationSequence.Kill();
  // Set before the delay runs, so a tile still waiting for its turn already counts as animating
  // for those who wait on IsTilesAnimating.
  IsAnimating = true;
  button->SetInteractable(false);
  Sequence steps(this);
  steps.Wait(delay);
  if (animation == WithdrawTileFromWord) {
    // The tile stays visible until it has dropped; its place in the row has lost the letter
    // already.
    steps.Append(Tween::MoveAnchored(tileContainer, {0, -16}, 0.1f).SetEase(Ease::kInQuad))
        .Call([this] { SetTileStatus(TileStatus::Empty); });
  } else if (animation == TileBump) {
    SetTileStatus(TileStatus::Confirmed, true);
    steps.Append(Tween::PunchScale(tileContainer, {0.275f, 0.275f}, 0.3f, 1, 0.5f));
  } else {
    // The tile is put at its starting pose at once, and the steps bring it back to scale 1 and
    // position 0.
    Land(animation == AddTileToWordConfirmed ? TileStatus::Confirmed : TileStatus::Unconfirmed);
    steps.Append(Tween::Scale(tileContainer, 1, 0.45f).SetEase(Ease::kOutBounce))
        .Join(Tween::MoveAnchored(tileContainer, {}, 0.45f).SetEase(Ease::kOutQuart));
  }
  tileAnimationSequence = steps.Call(this, &ImageQuizDisplayLetter::OnAnimationComplete);
}

void ImageQuizDisplayLetter::Land(TileStatus status) {
  SetTileStatus(status);
  // SetTileStatus has just enabled the button of an unconfirmed tile; it stays off until the
  // animation ends.
  button->SetInteractable(false);
  tileContainer->SetScale(1.15f);
  tileContainer->SetAnchored({0, -33});
  Audio().PlayGameSpecificSound("PlaceLetter", 0, 1);
}

void ImageQuizDisplayLetter::OnAnimationComplete() {
  // Undoes what a withdrawal, or an animation cut short, left of offset and scale.
  tileContainer->SetAnchored({});
  tileContainer->SetScale(1);
  IsAnimating = false;
  // Only the player's own letters can be clicked away; given ones stay.
  button->SetInteractable(CurrentTileStatus == TileStatus::Unconfirmed);
}

void ImageQuizDisplayLetter::OnClick() {
  Ui().wordInputDisplay->EraseLetter(buttonIndex);
}

// ---- the row ----

DESCRIBE(ImageQuizDisplayWord, Component) {
  REQUIRED(containerCanvasGroup, lettersGridLayoutGroup, letterTileMoldkit, currentInputIndicator);
  FIELDS(preferredCellSize);
}

void ImageQuizDisplayWord::Initialize(int letters) {
  // Also ends a submission or a lock still waiting on the old tiles.
  StopAllRoutines();
  // The indicator sits inside a tile and would be destroyed with it, so it is taken out first.
  currentInputIndicator->SetParent(object(), false);
  for (const Place& place : places_) place.tile->object()->Destroy();
  places_.assign(letters, {});
  for (int i = 0; i < letters; ++i) {
    places_[i].tile = SceneObject::Copy(letterTileMoldkit, lettersGridLayoutGroup->object())
                          ->Get<ImageQuizDisplayLetter>();
    places_[i].tile->Initialize(i);
  }
  DetermineCellSize();
  AllowInput = AllowErase = true;
  caretPosition = 0;
  MoveIndicator(caretPosition);
  containerCanvasGroup->SetAlpha(0);
  FadeVisible(true);
}

void ImageQuizDisplayWord::FadeVisible(bool visible) const {
  Tween::Alpha(containerCanvasGroup->object(), visible, 0.3f);
}

void ImageQuizDisplayWord::DetermineCellSize() const {
  Grid& grid = *lettersGridLayoutGroup;
  const int tiles = std::max(numberOfLetters(), 1);
  const float gap = grid.spacing().x;
  // One gap is added to the width because n tiles have only n - 1 gaps. With a width of 780, a gap
  // of 20 and 5 tiles: 800 / 5 - 20 = 140, used if it is below preferredCellSize.
  const float side =
      std::min(preferredCellSize, (grid.object()->width() + gap) / float(tiles) - gap);
  grid.SetColumns(tiles);
  grid.SetCell({side, side});
}

// Empty places are skipped, so the length is the number of filled places, but with a gap in the
// row the characters no longer match their positions.
std::string ImageQuizDisplayWord::GetCurrentInput() const {
  std::string input;
  for (const Place& place : places_)
    if (place.letter) input += place.letter;
  return input;
}

// found outlasts the letter, since EraseLetter clears only the letter. So this is true for a row
// that is not full but where each place was given or last typed correctly.
bool ImageQuizDisplayWord::IsFound() const {
  return FilledLettersCount() < numberOfLetters() &&
         std::ranges::all_of(places_,
                             [](const Place& place) { return place.given || place.found; });
}

bool ImageQuizDisplayWord::IsTilesAnimating() const {
  return std::ranges::any_of(places_, [](const Place& place) { return place.tile->IsAnimating; });
}

bool ImageQuizDisplayWord::TakesLetters() const {
  return AllowInput && ImageQuizMinigameManager::IsActive() && caretPosition < numberOfLetters();
}

void ImageQuizDisplayWord::AddInput(char letter, ImageQuizLetterButton* originatingButton) {
  if (!TakesLetters()) return;
  Place& place = places_[caretPosition];
  place.letter = letter;
  // The level's word is in capitals and the comparison is exact, so the buttons must carry
  // capitals too.
  place.found = letter == ImageQuizMinigameManager::GetCurrentQuizLevel().word[caretPosition];
  place.sourceLetterButton = originatingButton;
  place.tile->SetLetter(letter);
  place.tile->PlayAnimation(TileAnimation::AddTileToWordUnconfirmed, 0);
  IncrementInputCursor();
  OnInputProcessed();
  // Comes last, as it may lock the row and submit, which needs the letter and the caret in place.
  RefreshUI();
}

// Round to the start; it stays when no other tile is free.
void ImageQuizDisplayWord::IncrementInputCursor() {
  // With 5 places, the caret on 3, and 4 and 0 filled, it tries 4, 0 and 1 and stops at 1.
  for (int step = 1; step < numberOfLetters(); ++step) {
    const int tried = (caretPosition + step) % numberOfLetters();
    if (IsLetterOccupied(tried)) continue;
    caretPosition = tried;
    return;
  }
}

void ImageQuizDisplayWord::RefreshUI() {
  MoveIndicator(caretPosition);
  if (FilledLettersCount() == numberOfLetters()) SubmitCurrentWord();
}

void ImageQuizDisplayWord::MoveIndicator(int position) const {
  currentInputIndicator->SetActive(false);  // its clip begins anew when it appears
  if (position < 0 || position >= numberOfLetters()) return;
  currentInputIndicator->SetParent(places_[position].tile->object(), false);
  currentInputIndicator->SetActive(true);
}

void ImageQuizDisplayWord::SubmitCurrentWord() {
  // AllowInput doubles as the guard against handing in twice: it is off from the first submission
  // on.
  if (!AllowInput) return;
  AllowInput = AllowErase = false;
  MoveIndicator(-1);
  StartRoutine(SubmitAtRest());
}

Routine ImageQuizDisplayWord::SubmitAtRest() {
  while (IsTilesAnimating()) co_await NextFrame();
  ImageQuizMinigameManager::Instance()->SubmitWord(GetCurrentInput());
}

// ---- taking back ----

void ImageQuizDisplayWord::EraseLetter(int letterIndex) {
  if (!AllowErase || !ImageQuizMinigameManager::IsActive()) return;
  const int filled = FilledLettersCount();
  // Everything from the clicked place to the end goes, except given letters.
  for (int i = letterIndex; i < numberOfLetters(); ++i) {
    Place& place = places_[i];
    if (!place.letter || place.given) continue;
    // The last letter leaves first. With 5 filled, place 0 waits 4 * 0.033 / 5 = 0.026 s and place
    // 4 not at all. filled cannot be 0 here, as this place still has its letter.
    const float delay = float(std::max(filled - 1 - i, 0)) * BACK_TRACK_DELAY / float(filled);
    place.tile->PlayAnimation(TileAnimation::WithdrawTileFromWord, delay);
    place.sourceLetterButton->ToggleButtonVisibility(true);
    place.letter = 0;
  }
  caretPosition = 0;
  // Runs backwards so that the lowest free place from letterIndex on wins; without one the caret
  // stays at 0.
  for (int i = numberOfLetters() - 1; i >= letterIndex; --i)
    if (!IsLetterOccupied(i)) caretPosition = i;
  StartRoutine(LockUntilRest());
}

Routine ImageQuizDisplayWord::LockUntilRest() {
  AllowInput = AllowErase = false;
  // Waits at least one frame, even if no tile moves.
  do co_await NextFrame();
  while (IsTilesAnimating());
  AllowInput = AllowErase = true;
  // Shows the caret at its new place, or hands the word in if a hint has filled the row meanwhile.
  RefreshUI();
}

// ---- giving letters ----

bool ImageQuizDisplayWord::GiveLetterHint() {
  // Places already given are left out. The call below can still return false with open places,
  // when the row takes no hints at the moment.
  std::vector<int> open;
  for (int i = 0; i < numberOfLetters(); ++i)
    if (!IsLetterGiven(i)) open.push_back(i);
  const auto isFound = [this](int i) { return places_[i].found; };
  return !open.empty() && GiveLetterHint(Random().Pick(WorthAHint(open, isFound)));
}

bool ImageQuizDisplayWord::GiveLetterHint(int letterIndex) {
  if (!TakesHints() || letterIndex < 0 || letterIndex >= numberOfLetters()) return false;
  // Frees the place for the hint and gives typed buttons back to the grid, so that GetButton below
  // can find an unused one with this letter.
  EraseLetter(0);
  Place& place = places_[letterIndex];
  place.letter = ImageQuizMinigameManager::GetCurrentQuizLevel().word[letterIndex];
  place.given = true;
  place.tile->SetLetter(place.letter);
  place.tile->PlayAnimation(TileAnimation::AddTileToWordConfirmed, 0);
  // May be null when no unused button has the letter; the hint is given all the same.
  place.sourceLetterButton = Ui().letterButtonGrid->GetButton(place.letter, true);
  if (place.sourceLetterButton) place.sourceLetterButton->ToggleButtonVisibility(false);
  // After the erasing the caret is on the first free place. A hint there pushes it on; one further
  // along leaves it alone.
  if (letterIndex == caretPosition) IncrementInputCursor();
  RefreshUI();
  return true;
}

// Changes the tiles only: GetCurrentInput still returns what was entered.
void ImageQuizDisplayWord::ShowAnswer() const {
  const std::string& word = ImageQuizMinigameManager::GetCurrentQuizLevel().word;
  for (size_t i = 0; i < std::min(word.size(), places_.size()); ++i) {
    places_[i].tile->SetLetter(word[i]);
    places_[i].tile->PlayAnimation(TileAnimation::TileBump, 0.05f * float(i));
  }
}

}  // namespace KVQ::Minigames::ImageQuiz
