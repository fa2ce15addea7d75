/*
 * Shows one book of levels as a strip of chapter cells. The strip's Setup turns the book's state
 * into a number for the current chapter, SetupElements compares each cell's number with it, and
 * the cell then switches its own overlay, check mark and percentage to match. A click goes from
 * the cell's button to the strip, which adds the book index and calls the callback it was given.
 * Selecting a chapter is a separate pass that has to follow Setup, because it works on the cells
 * Setup collected and overrides their highlight.
 */
#include "features/library/progress/TheLibraryBookProgressDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/screens/Copies.h"
#include "words/levels/ChapterBookLogic.h"

#include <climits>
#include <cmath>

using enum ProgressState;
DESCRIBE(TheLibraryBookProgressElement, Component) {
  REQUIRED(highlight, darkenOverlay, progressObject, checkMark, progressText, chapterText, button);
  FIELDS(graphicsToDarken);
}
DESCRIBE(TheLibraryBookProgressDisplay, Component) {
  REQUIRED(elementMoldkit, chapterBackground);
  FIELDS(darkenedBackgroundColor);
}

// ---- a chapter ----

void TheLibraryBookProgressElement::OnCreated() {
  button->clicked.Add(this, [this] {
    const auto action = ChapterClickAction;  // it may set this cell up anew
    action(chapterDisplayed);
  });
}

void TheLibraryBookProgressElement::Setup(int chapter, float completeProgress, ProgressState state,
                                          bool interactable,
                                          Callback<void(int)> chapterClickAction) {
  chapterDisplayed = chapter;
  ChapterClickAction = std::move(chapterClickAction);
  button->SetInteractable(interactable);
  darkenOverlay->SetActive(state == FUTURE);
  checkMark->SetActive(state == COMPLETED);
  progressObject->SetActive(state == CURRENT);
  chapterText->SetText(RomanNumeralize(chapter));
  // The progress comes in as a fraction from 0 to 1 and is rounded to a whole percentage: 0.375
  // shows as 38%.
  progressText->SetText(Format("{0}%", std::lround(completeProgress * 100)));
  // Passing false for the dimming keeps the overlay as the state has just set it, so only the
  // highlight changes here.
  ToggleChapterSelected(state == CURRENT, false);
}

// Numbers outside 1 to 5 fall back to plain digits, which also keeps the array index in range: 4
// gives "IV", 6 gives "6".
std::string TheLibraryBookProgressElement::RomanNumeralize(int number) {
  constexpr const char* kNumerals[] = {"I", "II", "III", "IV", "V"};
  return number >= 1 && number <= 5 ? kNumerals[number - 1] : ToText(number);
}

void TheLibraryBookProgressElement::ToggleChapterSelected(bool isOn, bool dimOthers) {
  highlight->SetActive(isOn);
  if (!dimOthers) return;
  darkenOverlay->SetActive(!isOn);
  // The colours are recorded once, before the first dimming, and later calls start from them.
  // Dimming the present colour instead would darken it further each time: 0.8 becomes 0.52, then
  // 0.338.
  if (firstColors_.empty())
    for (const Ref<Graphic>& graphic : graphicsToDarken) firstColors_.push_back(graphic->color());
  constexpr Color kDim{0.65f, 0.65f, 0.65f};
  // A dimmed graphic gets an alpha of 1 whatever it had before; selecting the chapter brings back
  // the recorded colour with its own alpha.
  for (size_t i = 0; i < firstColors_.size(); ++i)
    graphicsToDarken[i]->SetColor(isOn ? firstColors_[i] : (firstColors_[i] * kDim).WithAlpha(1));
}

// ---- the strip ----

void TheLibraryBookProgressDisplay::Setup(int bookIndex, ProgressState state,
                                          Click onChapterItemClicked) {
  // The index and the callback are stored, not bound into the cells, since the click handler reads
  // both when the click comes.
  displayedBookIndex = bookIndex;
  OnChapterItemClicked = std::move(onChapterItemClicked);
  if (state == COMPLETED) SetupElementsForCompletedBook(bookIndex);
  if (state == CURRENT) SetupElementsForCurrentBook();
  if (state == FUTURE) SetupElementsForFutureBook(bookIndex);
}

void TheLibraryBookProgressDisplay::SetupElementsForCompletedBook(int bookIndex) {
  // With INT_MAX as the current chapter every cell number lies below it, so all come out completed
  // and the progress of 0 is not used.
  SetupElements(bookIndex, INT_MAX, 0);
}

void TheLibraryBookProgressDisplay::SetupElementsForCurrentBook() {
  using Logic = ChapterBookLogic;
  // The logic counts books and levels from 1, the strip counts books from 0. On level 3 of 10 the
  // progress is (3 - 1) / 10, or 20%; the cast to float keeps the division from cutting it down to
  // 0.
  SetupElements(Logic::GetCurrentBook() - 1, Logic::GetCurrentChapter(),
                float(Logic::GetLevelWithinChapter() - 1) / float(Logic::GetLevelsPerChapter()));
}

void TheLibraryBookProgressDisplay::SetupElements(int bookIndex, int current, float progress) {
  // A current chapter of 0 stands for a book not yet begun: all cells come out as FUTURE, take no
  // clicks and lie on the darkened background.
  const bool begun = current > 0;
  chapterBackground->SetColor(begun ? Color() : darkenedBackgroundColor);
  const auto chapters = size_t(ChapterBookLogic::GetChaptersFromBook(bookIndex + 1));
  const auto clicked = [this](int chapter) {
    // Calls a copy of the callback, because the click may lead to Setup on this same strip, which
    // replaces the member during the call.
    Click{OnChapterItemClicked}(displayedBookIndex, chapter);
  };
  // Only the list of references is rebuilt; the cells themselves stay in the scene and ShowCopies
  // hands them out again.
  elements_.clear();
  for (SceneObject* cell : ShowCopies(elementMoldkit, object(), chapters)) {
    elements_.push_back(cell->Get<TheLibraryBookProgressElement>());
    // The cell has already been added, so the size is its chapter number, counted from 1.
    const int chapter = int(elements_.size());
    // With 3 as the current chapter, 1 and 2 are completed, 3 is current and those from 4 on are
    // still to come.
    const ProgressState state = chapter < current   ? COMPLETED
                                : chapter > current ? FUTURE
                                                    : CURRENT;
    cell->SetName(Concat("Chapter", chapter));
    elements_.back()->Setup(chapter, state == CURRENT ? progress : float(state == COMPLETED), state,
                            begun, {this, clicked});
  }
}

// Chapters count from 1 and cells from 0. A chapter that no cell has leaves the whole strip
// dimmed.
void TheLibraryBookProgressDisplay::ToggleChapterSelected(int chapter) {
  for (size_t i = 0; i < elements_.size(); ++i)
    elements_[i]->ToggleChapterSelected(int(i) + 1 == chapter, true);
}
