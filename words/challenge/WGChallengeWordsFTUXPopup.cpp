/*
 * Points the player at the line of the current challenge word and keeps the explaining window at
 * its height. SetupButton finds the line through the manager's word index and leaves it in
 * targetButtonObject; without it OnStart shows no overlay and PlaceWindow moves nothing. Collect
 * records that the popup was seen before it hands over to the base class.
 */
#include "words/challenge/WGChallengeWordsFTUXPopup.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/tutorials/FTUXFeatureWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/challenge/WGChallengeWordsManager.h"

DESCRIBE(WGChallengeWordsFTUXPopup, WGHintButtonDemoPopup) {
  REQUIRED(window, collectButton);
}

void WGChallengeWordsFTUXPopup::SetupButton() {
  WGChallengeWordsManager* const words = WGChallengeWordsManager::Instance();
  const WordRegion* const board = WordRegion::instance();
  if (!words || !board) return;
  // A word index of -1 becomes the largest size_t here, so the one range check below also covers
  // the case of no word in play.
  const auto index = static_cast<size_t>(words->progress.WordIndex());
  if (index >= board->lines.size()) return;
  const LineWord& line = *board->lines[index];
  targetButtonObject = line.object();
  if (board->kind() != WordRegion::Kind::Crossword) return;
  // There a line is only a name for cells of the grid. The window hangs below the last of them.
  for (const Cell* const cell : line.cells) cellsOnGrid_.push_back(cell->object());
  targetButtonObject = cellsOnGrid_.back();
}

void WGChallengeWordsFTUXPopup::OnStart() {
  // Bound ahead of the early return, so the button answers even without an overlay or a target.
  collectButton->clicked.Add(this, &WGChallengeWordsFTUXPopup::OnClick_Collect);
  WGHintButtonDemoPopup::OnStart();
  auto* const overlay = GameMaskOverlay::Instance();
  if (!overlay || !targetButtonObject) return;
  PlaceWindow();
  overlay->SetOptions(Color{0, 0, 0, 0.42f}, 0.25f, 0.15f);
  std::vector<SceneObject*> lifted(cellsOnGrid_.begin(), cellsOnGrid_.end());
  lifted.push_back(window);
  overlay->ShowOverlay(lifted);
  FTUXFeatureWindow::Arrive(window);
}

// Below the word, also when the board moves with the screen's shape.
void WGChallengeWordsFTUXPopup::PlaceWindow() {
  if (targetButtonObject)
    window->SetWorldPosition({window->worldPosition().x, targetButtonObject->worldPosition().y});
}

void WGChallengeWordsFTUXPopup::OnClick_Collect() {
  // Without this flag the popup would come again with the next challenge word, and Decide would go
  // on treating that word as the first.
  if (auto* const words = WGChallengeWordsManager::Instance()) words->FinishFTUX();
  OnClick_UseHint();
}
