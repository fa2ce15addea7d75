/*
 * Darkens the screen around what is being taught and puts a text beside it. After a short delay
 * OnStart branches on type: a new player is taught to match pairs and can tap the board, while a
 * timed object gets a tooltip over a blocked board. The overlay and the canvas order of the board
 * outlive this window, so CloseWindow has to put both back.
 */
#include "games/pairs/play/PSQFTUXWindow.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/play/PSQPointsCollectAnimation.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQFTUXWindow, FTUXDemoWindow) {
  REQUIRED(boardMask, stepText, chestTooltTip, chestTooltTipButton);
}

static void Spotlight(const std::vector<SceneObject*>& lifted, bool blocks) {
  auto* const overlay = GameMaskOverlay::Instance();
  overlay->SetBlockRaycasts(blocks);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, 0.45f}, 0.5f, 0.15f);
  overlay->ShowOverlay(lifted);
}

// What an overlay lifts takes no taps while it lets them through, so the board and its stars
// rise by themselves.
static void RaiseBoard(bool raised) {
  // With the overlay at order 10, the board and the points' parent go to 11; lowering sets them to
  // 0.
  const int aboveOverlay = GameMaskOverlay::Instance()->overlayCanvas->order() + 1;
  for (SceneObject* const part : {PSQBoardController::Instance()->object(),
                                  PSQPointsCollectAnimation::Instance()->pointsParent.get()})
    part->GetOrAdd<Canvas>()->SetOrder(raised ? aboveOverlay : 0);
}

void PSQFTUXWindow::OnStart() {
  if (!PSQBoardController::Instance()) return;  // shown alone, as a template
  chestTooltTipButton->clicked.Add(this, &PSQFTUXWindow::CloseWindow);
  // CloseWindow cancels this timer, so a window closed within the delay does not darken the board
  // afterwards.
  After(0.4f, "init",
        {this, type == Type::NEW_PLAYER ? &PSQFTUXWindow::InitFTUX
                                        : &PSQFTUXWindow::InitTimedObjectFTUX});
}

void PSQFTUXWindow::InitFTUX() {
  PSQBoardController::Instance()->SetBoardMask(boardMask, type);
  SceneObject* const card = stepText->object()->parent();
  boardMask->SetActive(true);
  card->SetActive(true);
  // Taps pass through here, because the player has to match the pair on the real board.
  Spotlight({boardMask, card}, false);
  RaiseBoard(true);
}

std::string PSQFTUXWindow::Rule() {
  return Localization::Localize("psq_ftux_step_3",
                                "To match pics, they must be connected by 3 lines or less");
}

void PSQFTUXWindow::SetupStep(int step) {
  const std::string steps[] = {
      Localization::Localize("psq_ftux_step_1", "Tap a pair of matching pics to remove them."),
      Localization::Localize("psq_ftux_step_2", "Remove all pics to clear the level!"), Rule()};
  // Steps count from 1, so step 1 takes the first text. A number outside 1 to 3 leaves the old
  // text and its time as they were.
  if (step < 1 || step > std::ssize(steps)) return;
  stepText->SetText(steps[step - 1]);
  toldAt_ = Time::now();
  Tween::Scale(stepText->object(), 1, 0.25f).From(0.7f).SetEase(Ease::kOutBack);
}

// Each step is given 4 seconds from the moment it was set: asked after 1.5 seconds this returns
// 2.5, and from 4 on it returns 0, never less.
float PSQFTUXWindow::SecondsToRead() const {
  constexpr double kReading = 4;
  return float(std::max(toldAt_ + kReading - Time::now(), 0.));
}

void PSQFTUXWindow::InitTimedObjectFTUX() {
  const auto* const board = PSQBoardController::Instance();
  // If the mask cannot be set, the window closes before the lesson is marked as completed below.
  if (!board->SetBoardMask(boardMask, type)) return CloseWindow();
  boardMask->SetActive(true);
  ShowTooltip();
  // Taps are blocked and the board is not raised, so the tooltip's button is the way on.
  Spotlight({boardMask, board->FirstTileFor(type)->object(), chestTooltTip}, true);
  if (type == Type::CHEST_OBJECT)
    PSQTreasureChestController::CompletedFtux();
  else
    PSQCollectionsManager::Instance()->CompletedFtux();
}

void PSQFTUXWindow::ShowTooltip() {
  chestTooltTip->GetBelow<Label>(true)->SetText(
      type == Type::CHEST_OBJECT
          ? Localization::Localize("ftux_chest_timed_object",
                                   "Add a reward to your treasure chest before it disappears!")
          : Localization::Localize("ftux_collection_timed_object",
                                   "Match the collection item before it disappears!"));
  chestTooltTip->SetActive(true);
  FollowBoard();
}

// The bubble's tail points at the tile, its box stays in the middle of the screen.
void PSQFTUXWindow::FollowBoard() {
  const auto* const board = PSQBoardController::Instance();
  // Setting the mask again finds the tile's present place, so a call after the board has moved
  // brings the tooltip along.
  if (!board || !boardMask->active() || !board->SetBoardMask(boardMask, type)) return;
  // A mask 80 high puts the tooltip 40 above the mask's position.
  chestTooltTip->SetPosition(boardMask->position() + Vec2{0, boardMask->height() / 2});
  SceneObject* const box = chestTooltTip->Find("Box");
  // The box hangs below the tooltip and has just moved with it, so it is centred afterwards; its
  // height on the screen is kept.
  box->SetWorldPosition({object()->worldPosition().x, box->worldPosition().y});
}

void PSQFTUXWindow::CloseWindow() {
  CancelTimers();
  GameMaskOverlay::Instance()->CloseOverlay(true);
  RaiseBoard(false);
  CloseOnce(this);
}

}  // namespace KVQ::Pairsnap
