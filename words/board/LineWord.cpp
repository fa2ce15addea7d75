/*
 * Runs the row of cells for one answer: makes them, lays them out, reveals them and writes their
 * state as text. What is revealed is kept in each cell's isShown; the line's own isShown follows
 * through CheckShown, or is set ahead by ShowAnswer. The answer and cellSize must be set before
 * Build, and stars and progress come after it, since both work on existing cells.
 */
#include "words/board/LineWord.h"

#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "words/board/Cell.h"
#include "words/board/KestrelUtils.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintPickerController.h"
#include "words/input/TextPreview.h"
#include "words/levels/Lists.h"

#include <algorithm>

DESCRIBE(LineWord, Component) {}

static constexpr float kSecondsPerLetter = 0.1f;
static constexpr float kLetterInPreview = 48;  // its width there

// ---- making ----

void LineWord::Build(const SceneObject* cellType, bool clickable) {
  numLetters = static_cast<int>(LetterCount(answer));
  // Cells are added to the list without clearing it, so this is for one call per line; ReBuild
  // handles a later change of size.
  for (int i = 0; i < numLetters; ++i) {
    SceneObject* const made = SceneObject::Copy(cellType, object());
    auto* const cell = made->GetOrAdd<Cell>();
    cells.push_back(cell);
    if (clickable)
      made->GetOrAdd<Button>()->clicked.Add(this, [this, cell] { OnCellClicked(cell); });
  }
  ReBuild();
}

void LineWord::ReBuild() {
  const std::vector<std::string> letters = Letters(answer);
  numLetters = static_cast<int>(letters.size());
  // With cells of 50 and a gap of 0.04 the step is 52, and the cells' places are 25, 77 and 129.
  const float step = cellSize * (1 + WordRegionBase::gap());
  for (size_t i = 0; i < cells.size() && i < letters.size(); ++i) {
    cells[i]->letter = letters[i];
    // The cell itself stays at scale 1 and only the tile is scaled: a cell of 60 gives 0.75.
    cells[i]->SetScale(cellSize / Cell::kDrawnSize);
    SceneObject* const place = cells[i]->object();
    place->SetSize({cellSize, cellSize});
    place->SetScale(1);
    place->SetPosition({cellSize / 2 + step * float(i), cellSize / 2});
  }
}

void LineWord::SetLineWidth() {
  const auto letters = static_cast<float>(LetterCount(answer));
  // There is one gap fewer than letters: three cells of 50 with a gap of 0.04 make 150 + 4 = 154.
  lineWidth = cellSize * letters + cellSize * WordRegionBase::gap() * (letters - 1);
  object()->SetSize({lineWidth, cellSize});
}

void LineWord::SetStarred() {
  for (Cell* const cell : HiddenCells()) cell->ShowStarred();
  isStarred = true;
}

void LineWord::SetProgress(std::string_view progress) {
  // Text of another length belongs to other data; the line then stays as it was.
  if (progress.size() != cells.size()) {
    Log::Error("Mismatched progress and level data, not caught. line: ", answer);
    return;
  }
  for (size_t i = 0; i < cells.size(); ++i)
    if (progress[i] == '1') cells[i]->SetAndShowText();
  // CheckShown returns early on a line that counts as shown, so the flag is cleared to have it
  // judged afresh.
  isShown = false;
  CheckShown();
}

std::string LineWord::GetProgress() const {
  std::string progress;
  for (const Cell* const cell : cells) progress += cell->isShown ? '1' : '0';
  return progress;
}

// ---- revealing ----

void LineWord::SetAnswer() {
  for (Cell* const cell : cells) cell->SetAndShowText();
  CheckShown();
}

void LineWord::ShowAnswer(float waitTime) {
  // The whole word counts as found before the first letter flies, so progress saved or hints asked
  // for meanwhile already see it complete.
  isShown = true;
  for (Cell* const cell : cells) cell->isShown = true;
  StartRoutine(RevealLetters(waitTime));
}

Routine LineWord::RevealLetters(float waitTime) {
  if (waitTime > 0) co_await Seconds(waitTime);
  for (size_t i = 0; i < cells.size(); ++i) {
    Cell* const cell = cells[i];
    // ShowAnswer has set isShown on all cells by now, so only the tile tells whether a hint had
    // revealed this letter. Such a letter turns golden but does not fly again.
    const bool wasHinted = cell->getLetter()->active();
    cell->MarkFound();
    // Looked up for each letter, because the scene may change during the waits between them.
    const KestrelUtils* const shared = KestrelUtils::instance();
    const TextPreview* const preview = TextPreview::instance();
    SceneObject* const source = shared ? shared->textFlySource.get() : nullptr;
    // Letters start where they stand in the preview, counted from its middle: for four letters
    // -1.5 to 1.5, which gives -72, -24, 24 and 72.
    const float fromMiddle = static_cast<float>(i) - static_cast<float>(cells.size() - 1) / 2;
    if (!wasHinted)
      cell->Animate(preview ? preview->object() : source,
                    shared ? shared->textFlyTransform.get() : nullptr,
                    fromMiddle * kLetterInPreview);
    co_await Seconds(kSecondsPerLetter);
  }
}

Vec2 LineWord::ShowHint(Cell* cell) {
  const Cell* const revealed = ShowHintGetCell(cell);
  return revealed ? revealed->object()->worldPosition() : Vec2{};
}

Cell* LineWord::ShowHintGetCell(Cell* cell) {
  // If no cell is hidden any more, cell stays null, nothing is revealed and null is returned.
  if (!cell) {
    const std::vector<Cell*> hidden = HiddenCells();
    if (!hidden.empty()) cell = hidden.front();
  }
  if (cell) cell->ShowHint();
  CheckShown();
  return cell;
}

int LineWord::GetHintCellIndex(Cell* cell) const {
  // A given cell is found even if it is already shown; without one, the first hidden cell is
  // meant.
  const auto wanted = [cell](const Ref<Cell>& c) { return cell ? c == cell : !c->isShown; };
  const auto found = std::find_if(cells.begin(), cells.end(), wanted);
  return found == cells.end() ? -1 : static_cast<int>(found - cells.begin());
}

void LineWord::CheckShown() {
  // Called after single letters appear, it completes the line once none is hidden. The early
  // return keeps a line already found from being marked again.
  if (isShown || HiddenCellsCount() > 0) return;
  isShown = true;
  for (Cell* const cell : cells) cell->MarkFound();
}

void LineWord::ShowExists() {
  for (Cell* const cell : cells)
    if (cell->isShown) cell->ShowExists();
}

void LineWord::MakeVisible(bool visible) {
  for (const Cell* const cell : cells) cell->cellCanvasGroup->SetAlpha(visible ? 1 : 0);
}

// ---- counting ----

std::vector<Cell*> LineWord::HiddenCells() const {
  std::vector<Cell*> hidden;
  for (Cell* const cell : cells)
    if (!cell->isShown) hidden.push_back(cell);
  return hidden;
}

int LineWord::numLettersFound() const {
  return isShown ? numLetters : numLetters - HiddenCellsCount();
}

bool LineWord::Has(const Cell* cell) const {
  return Holds(cells, cell);
}

// ---- taps ----

void LineWord::OnCellClicked(Cell* cell) {
  // The order decides what a tap means: a shown cell asks for its definition, a hidden one goes to
  // the hint picker while a hint is being placed, and only otherwise does the cell's own action
  // run.
  if (cell->isShown) return cell->TryDisplayWord();
  if (HintPickerController::IsPickingHint)
    return HintPickerController::Instance()->HintCellPicked(this, cell);
  if (WordRegion::hackTapToReveal && CompanyDevices::CompanyDevice()) ShowHint(cell);
  cell->TryCellClickedAction();
}

void LineWord::DisplayDefiniton() {
  WordRegion* const board = WordRegion::instance();
  if (board && !cells.empty()) board->TryShowWordDefinition(cells.front());
}
