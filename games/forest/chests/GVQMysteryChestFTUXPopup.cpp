/*
 * Shows a first window and, after its button, a tip beside the word that holds the chest. That
 * word is looked up afresh from the placement in play and the board each time, so PlaceTip can
 * follow it on each update. The tip's button and a failed lookup both go on through the inherited
 * OnClick_UseHint.
 */
#include "games/forest/chests/GVQMysteryChestFTUXPopup.h"

#include "engine/ui/controls/Button.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(GVQMysteryChestFTUXPopup, WGHintButtonDemoPopup) {
  REQUIRED(ftux_window, tip_window, tip_left, tip_right, letsGoBtn, gotBtn);
}

void GVQMysteryChestFTUXPopup::OnStart() {
  MarkShowing();
  ftux_window->SetActive(true);
  tip_window->SetActive(false);
  targetButtonObject = tip_window;
  letsGoBtn->clicked.Add(this, &GVQMysteryChestFTUXPopup::ShowTip);
  gotBtn->clicked.Add(this, [this] { OnClick_UseHint(); });
}

static const LineWord* WordOfTheChest() {
  const ChestLocData* const placement = GVQMysteryChestManager::Instance()->PlacementInPlay();
  const WordRegion* const board = WordRegion::instance();
  if (!placement || !board || placement->ChestsData.empty()) return nullptr;
  // A negative index turns into a huge unsigned number, so the one bounds check below rejects it
  // too.
  const auto word = static_cast<size_t>(placement->ChestsData.front().WordIndex);
  return word < board->lines.size() ? board->lines[word].get() : nullptr;
}

void GVQMysteryChestFTUXPopup::ShowTip() {
  const LineWord* const word = WordOfTheChest();
  auto* const overlay = GameMaskOverlay::Instance();
  if (!word || !overlay) return OnClick_UseHint();
  ftux_window->SetActive(false);
  tip_window->SetActive(true);
  PlaceTip();

  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  // An alpha of 0 keeps the board in full view while the overlay takes the touches.
  overlay->SetOptions(Color{0, 0, 0, 0}, 0, 0);
  overlay->ShowOverlay({word->object(), tip_window});
}

// Beside the word, also when the board moves with the screen's shape.
void GVQMysteryChestFTUXPopup::PlaceTip() {
  const LineWord* const word = tip_window->active() ? WordOfTheChest() : nullptr;
  if (!word) return;
  // Its pivot is its upper left corner.
  const Vec2 corner = word->cells.front()->object()->ToWorld({-154, -100});
  // The tip's width is taken off because its position is its left edge: between 0 and 10, a tip 4
  // wide may start at 6 at most. If the room is too narrow, the left limit wins.
  const float rightmost = tip_right->worldPosition().x - tip_window->worldRect().size().x;
  tip_window->SetWorldPosition(
      {std::max(tip_left->worldPosition().x, std::min(corner.x, rightmost)), corner.y});
}

}  // namespace Groveline
