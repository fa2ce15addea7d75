/*
 * Offers the letters from which the answer is spelled. Initialize chooses a grid size, builds that
 * many buttons and spreads the shuffled letters over them. A click hides the button and passes its
 * letter, with the button itself, to the answer row, which calls ToggleButtonVisibility to bring
 * it back when the letter is erased. IsUsed is what both sides go by, not whether the button can
 * be seen.
 */
#include "minigames/picturequiz/ImageQuizLetterButtons.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "minigames/frame/spelling/Keys.h"
#include "minigames/picturequiz/ImageQuizDisplayWord.h"
#include "minigames/picturequiz/ImageQuizLevels.h"
#include "minigames/picturequiz/ImageQuizUIController.h"

namespace KVQ::Minigames::ImageQuiz {

// ---- one button ----

DESCRIBE(ImageQuizLetterButton, Component) {
  REQUIRED(button, spriteDefault, spriteHighlighted, letterLabel);
  FUNCTIONS(OnClick);
}

void ImageQuizLetterButton::SetLetter(char letter) {
  _letter = letter;
  letterLabel->SetText(std::string(1, letter));
}

void ImageQuizLetterButton::SetHighlight(HighlightState state) {
  CurrentHighlightState = state;
  spriteDefault->SetActive(state == HighlightState::None);
  spriteHighlighted->SetActive(state == HighlightState::GivenLetter);
}

void ImageQuizLetterButton::ToggleButtonVisibility(bool isVisible) {
  button->SetInteractable(isVisible);
  // Changes at once, not when the animation ends, so a hint that has just taken letters back can
  // find their buttons free.
  IsUsed = !isVisible;
  // Otherwise an earlier tween would go on changing the scale against the new one.
  buttonTweener.Kill();
  if (isVisible) {
    SetHighlight(HighlightState::None);
    // Switched on before it grows, since a used button is inactive once it has shrunk.
    object()->SetActive(true);
  }
  buttonTweener = Tween::Scale(object(), isVisible ? 1.f : 0.f, 0.15f)
                      .From(isVisible ? 0.f : 1.f)
                      .OnComplete([this] { object()->SetActive(!IsUsed); });
}

void ImageQuizLetterButton::OnClick() {
  ImageQuizDisplayWord& answer = *ImageQuizUIController::Instance()->wordInputDisplay;
  // Asked before hiding: AddInput ignores a letter it cannot take, and the button would be gone
  // with nothing typed.
  if (IsUsed || !answer.TakesLetters()) return;
  ToggleButtonVisibility(false);
  answer.AddInput(_letter, this);
}

// ---- all of them ----

DESCRIBE(ImageQuizLetterButtonGrid, Component) {
  REQUIRED(letterButtonMoldkit, gridLayoutGroup, buttonsCanvasGroup);
}

std::pair<int, int> ImageQuizLetterButtonGrid::GetInputGridSize(int totalButtons) {
  constexpr std::pair<int, int> kSizes[] = {{8, 1}, {5, 2}, {6, 2}, {7, 2}, {8, 2}, {6, 3}};
  for (const auto& size : kSizes)
    if (size.first * size.second == totalButtons) return size;
  // Other totals get 7 columns and at least 3 rows, rounded up: 20 gives 3 rows and 21 buttons, 22
  // gives 4 rows and 28.
  return {7, std::max(3, (totalButtons + 6) / 7)};
}

void ImageQuizLetterButtonGrid::Initialize(std::string letters) {
  const auto [columns, rows] = GetInputGridSize(int(letters.size()));
  // The buttons must exist before the letters are handed out below by index.
  InitializeObjects(rows, columns);
  // The keys are asked for by grid size, not by the number of letters, as the grid may have more
  // cells.
  letters = ShuffleKeys(FillKeys(letters, rows * columns, ImageQuizLevelInfo::AnyLetter));
  for (size_t i = 0; i < letters.size(); ++i) letterButtons[i]->SetLetter(letters[i]);
  SetVisible(true, true);
}

// Each button has a slot, which keeps its place when the button goes.
void ImageQuizLetterButtonGrid::InitializeObjects(int rows, int columns) {
  SceneObject* const grid = gridLayoutGroup->object();
  // A copy is walked, so that removing slots cannot disturb the loop.
  for (SceneObject* const slot : std::vector(grid->children())) slot->Destroy();
  letterButtons.clear();
  // Both counts are divisors in DetermineCellSize, so they are set before it is called.
  gridRowCount = rows;
  gridColumnCount = columns;
  gridLayoutGroup->SetColumns(columns);
  for (int i = 0; i < rows * columns; ++i) {
    SceneObject* const key =
        SceneObject::Copy(letterButtonMoldkit, SceneObject::Make(Concat("Slot_", i), grid));
    key->SetName(Concat(letterButtonMoldkit->name(), "_", i));
    letterButtons.emplace_back(key->Get<ImageQuizLetterButton>());
  }
  DetermineCellSize();
}

void ImageQuizLetterButtonGrid::DetermineCellSize() const {
  const Vec2 gap = gridLayoutGroup->spacing(), room = gridLayoutGroup->object()->size() + gap;
  // The largest square that fits both ways, with one gap added to the room. For 8 columns, a width
  // of 620 and a gap of 20: 640 / 8 - 20 = 60; the height or IdealCellSize may make it smaller.
  const float side = std::min({IdealCellSize, room.x / float(gridColumnCount) - gap.x,
                               room.y / float(gridRowCount) - gap.y});
  gridLayoutGroup->SetCell({side, side});
}

// Of several buttons with the same letter the first one is returned; null if there is none.
ImageQuizLetterButton* ImageQuizLetterButtonGrid::GetButton(char letter,
                                                            bool getOnlyUnusedButtons) const {
  for (ImageQuizLetterButton* const key : letterButtons)
    if (key->Letter() == letter && !(getOnlyUnusedButtons && key->IsUsed)) return key;
  return nullptr;
}

void ImageQuizLetterButtonGrid::SetVisible(bool state, bool isAnimated) const {
  // Input changes at once, so buttons that are fading out no longer take clicks.
  buttonsCanvasGroup->SetTakesInput(state);
  Tween fade = Tween::Alpha(buttonsCanvasGroup->object(), state, 0.3f).From(state ? 0.f : 1.f);
  if (!isAnimated) fade.Complete();
}

}  // namespace KVQ::Minigames::ImageQuiz
