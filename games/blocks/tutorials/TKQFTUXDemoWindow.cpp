/*
 * Plays one tutorial step from display to record. ShowFTUXStep stores the step, OnStart attaches
 * the handlers and DisplayFTUXStep picks the way to show it; the player's action then arrives as a
 * game event and leads to Complete. Every way out runs through CloseWindow, which records the step
 * if it was completed, lifts the locks a step may have set and closes the spotlight before the
 * window. The static `showing` lets other code ask which step is current, and currentFtuxFlag
 * turns NONE as soon as closing begins.
 */
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/goals/GoalDisplayIcon.h"
#include "games/blocks/goals/GoalDisplayUI.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/popups/TKQHowToPlayPopup.h"
#include "games/blocks/powerups/TKQTrashShapeButton.h"
#include "games/blocks/save/GameProgressManager.h"
#include "games/blocks/screens/TKQGameplayUIController.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

namespace Tessarock {

using enum FtuxId;

DESCRIBE(TKQFTUXDemoWindow, FTUXDemoWindow) {
  REQUIRED(handCursor, bubbleObject, bubbleTipImageDown, bubbleTipImageUp, bubbleHeader,
           bubbleButton, groupButton, groupNoButton, tutorialTitle, skipButton);
  FIELDS(bubbleLabel);
}

static constexpr Vec2 kAbovePiece{0, 0.45f * ShapeInfo::kWorldUnit};
static constexpr Vec2 kAboveButton{0, 0.5f * ShapeInfo::kWorldUnit};

static Ref<TKQFTUXDemoWindow> showing;  // the step ends with its window, however that goes

// Relies on the three level steps being neighbours in FtuxId. They differ from the others twice:
// placing a piece completes them, and CloseWindow does not record them.
static bool IsCurated(FtuxId step) {
  return step >= PLAY_LEVEL_1 && step <= PLAY_LEVEL_3;
}

// Also NONE while a window is still closing, since CloseWindow resets the step before the overlay
// is gone.
FtuxId TKQFTUXDemoWindow::CurrentFtux() {
  return showing ? showing->currentFtuxFlag : NONE;
}

bool TKQFTUXDemoWindow::ShowAgain() {
  if (CurrentFtux() == NONE) return false;
  showing->DisplayFTUXStep();
  return true;
}

// Nothing is shown yet. OnStart displays what is stored here, so this has to come first; otherwise
// the step is still NONE and the window closes at once.
void TKQFTUXDemoWindow::ShowFTUXStep(FtuxId stage, SceneObject* targetGO) {
  showing = this;
  currentFtuxFlag = stage;
  actedObject = targetGO;
}

void TKQFTUXDemoWindow::OnStart() {
  GamePlay& game = *GamePlay::Instance();
  game.OnShapePlaced.Add(this, [this](ShapeInfo*) {
    if (IsCurated(currentFtuxFlag)) Complete();
  });
  game.OnShapeRotated.Add(this, [this](ShapeInfo*) {
    if (currentFtuxFlag == SHAPE_ROTATE) Complete();
  });
  // ButtonOfStep gives a button for the three power-up steps alone, so using a power-up leaves any
  // other step as it is.
  game.OnPowerupUsed.Add(this, [this](PowerUpType) {
    if (ButtonOfStep()) Complete();
  });
  game.OnPowerupMode.Add(this, &TKQFTUXDemoWindow::OnPowerupMode);
  bubbleButton->clicked.Add(this, &TKQFTUXDemoWindow::OnSpeechBubbleButtonClicked);
  skipButton->clicked.Add(this, &TKQFTUXDemoWindow::OnSkipTutorialClick);
  GameMaskOverlay::Instance()->OnLiftedAgain = {this, &TKQFTUXDemoWindow::DisplayFTUXStep};
  DisplayFTUXStep();
}

// ---- the steps ----

void TKQFTUXDemoWindow::DisplayFTUXStep() {
  // This can run more than once for a step, from OnStart, ShowAgain or the mask's callback, so a
  // step that waits for the player must bear being shown again over itself.
  switch (currentFtuxFlag) {
    case POWERUP_BOMB:
    case POWERUP_FILL:
    case POWERUP_TRASH:
      return ShowPowerupStep();
    case SHAPE_ROTATE:
      return ShowRotationStep();
    case BLOCKS_DOT:
    case BLOCKS_STONE:
    case GOAL_COLUMNS:
    case GOAL_ROWS:
    case GOAL_REMOVEBLOCK:
      return ShowGoalStep();
    case PLAY_LEVEL_1:
    case PLAY_LEVEL_2:
    case PLAY_LEVEL_3:
      return ShowPointerDemo();
    case HOWTOPLAY_POPUP:
      if (auto* const rules =
              dynamic_cast<TKQHowToPlayPopup*>(MetaGame().ShowPanelryMonolith<WGHowToPlayPopup>()))
        rules->onlyFirstPage = true;
      // The step is done once the rules are open. They are a popup of their own and do not need
      // this window any longer.
      return Complete();
    default:
      // A step with nothing to show, such as BLOCKS_STONE_CRACKED, is completed straight away, so
      // it is recorded too.
      return Complete();
  }
}

TKQPowerupShapeButton* TKQFTUXDemoWindow::ButtonOfStep() const {
  const auto* const screen = TKQGameplayUIController::Instance();
  // Without the Challenge screen there are no buttons, so every step is treated like NONE and
  // gives nullptr.
  switch (screen ? currentFtuxFlag : NONE) {
    case POWERUP_BOMB:
      return screen->buttonPowerupBomb;
    case POWERUP_FILL:
      return screen->buttonPowerupFill;
    case POWERUP_TRASH:
      return screen->buttonPowerupTrash;
    default:
      return nullptr;
  }
}

// The pieces lie on the tray, not in its slots, so spotlights lift all of it.
static SceneObject* PiecesToPlace() {
  return BlockShapeSpawner::Instance()->object();
}

// Finds the piece by its place in the tray: spawnedShapes and ShapeContainers share their indices,
// so a piece found at 2 lies in container 2. Empty places are skipped, and nullptr comes back when
// no piece was given or it has left the tray.
SceneObject* TKQFTUXDemoWindow::SlotOfPiece() const {
  const BlockShapeSpawner& tray = *BlockShapeSpawner::Instance();
  for (size_t i = 0; i < tray.spawnedShapes.size(); ++i)
    if (tray.spawnedShapes[i] && tray.spawnedShapes[i]->object() == actedObject)
      return tray.ShapeContainers[i];
  return nullptr;
}

static std::string TextOfPowerup(FtuxId step) {
  if (step == POWERUP_TRASH) {
    return Localization::Localize(
        "powerup_shuffle_description",
        "Drag a piece to trash to throw it away. First time FREE every level!");
  }
  if (step == POWERUP_FILL) {
    return Localization::Localize(
        "powerup_fill_description",
        "Drag the 1x1 Rainbow block to fill those pesky holes. Try it FREE now!");
  }
  return Localization::Localize(
      "powerup_bomb_description",
      "Drag the BOMB block to explode all spaces around it. Try it FREE now!");
}

// One method serves both directions of dragging. With a slot the hand moves from the piece to the
// button, as for the trash; without one it moves from the button to the board, as for a bomb.
void TKQFTUXDemoWindow::ShowPowerupStep() {
  TKQPowerupShapeButton* const button = ButtonOfStep();
  SceneObject* const slot = SlotOfPiece();
  const bool trash = currentFtuxFlag == POWERUP_TRASH;
  // The trash step needs a piece to throw away. Closing without Complete leaves the step
  // unrecorded, so it can come up another time.
  if (!button || (trash && !slot)) return CloseWindow();
  if (trash) GamePlay::Instance()->GridCellsInteractable = false;
  // The power-up is free while its step is current, so its price label is refreshed now and once
  // more in CloseWindow, when that is over.
  button->RefreshPriceLabel();
  const Color shade = slot ? Color{0, 0, 0, 0.7f} : TKQGameplayUIHelper::kClear;
  TKQGameplayUIHelper::ShowGameplayOverlay(shade,
                                           {button->object(), slot ? PiecesToPlace() : nullptr});
  const Vec2 place = button->object()->worldPosition();
  const Vec2 from = slot ? slot->worldPosition() : place;
  const Vec2 to = slot ? place : GameBoardGenerator::Instance()->BoardContent->worldPosition();
  ShowSpeechBubble({}, TextOfPowerup(currentFtuxFlag), from + (slot ? kAbovePiece : kAboveButton),
                   false, true, shade);
  TKQGameplayUIHelper::ShowGameplayOverlay(shade, {handCursor->object()});  // over the bubble
  MovePointerAlong(from, to, 1, Loop::kRestart, Ease::kLinear);
}

void TKQFTUXDemoWindow::OnPowerupMode(bool isOn) {
  if (!ButtonOfStep()) return;
  // While the power-up is in use, bubble and hand would be in the way. The step stays current and
  // comes back if the mode ends without the power-up being used.
  if (isOn) return HideExplanation();
  // The button is still closing its own spotlight.
  After(0, "again", [this] {
    // Asked again because the step may have been completed between the event and this call.
    if (ButtonOfStep()) ShowPowerupStep();
  });
}

void TKQFTUXDemoWindow::ShowRotationStep() {
  SceneObject* const slot = SlotOfPiece();
  if (!slot) return CloseWindow();
  // Board, trash button and dragging are all switched off, which leaves the tap that rotates the
  // piece. CloseWindow switches all three on again.
  GamePlay::Instance()->GridCellsInteractable = false;
  if (auto* const screen = TKQGameplayUIController::Instance())
    screen->buttonPowerupTrash->SetBlockRaycasts(false);
  actedObject->Get<ShapeInfo>()->draggable = false;
  TKQGameplayUIHelper::ShowGameplayOverlay(TKQGameplayUIHelper::kClear, {PiecesToPlace()});
  ShowSpeechBubble({},
                   Localization::Localize("rotate_shape_description", "Tap to rotate. Try it now!"),
                   slot->worldPosition() + kAbovePiece, false, true, TKQGameplayUIHelper::kClear);
  OfferSkip(TKQGameplayUIHelper::kClear);
}

void TKQFTUXDemoWindow::ShowGoalStep() {
  // Complete resets currentFtuxFlag to NONE, so the step is copied first; the search below would
  // otherwise look for the wrong goal.
  const FtuxId step = currentFtuxFlag;
  Complete();
  // The tooltip is opened as if the player had tapped the goal's icon: GOAL_ROWS, for instance,
  // clicks the icon whose goal is ClearRows. Without a matching icon nothing opens, and the step
  // is still recorded.
  for (const GoalDisplayIcon* const icon : GoalDisplayUI::Instance()->GoalDisplayIconList())
    if (TKQFtuxData::StepOfGoal(icon->goalType) == step) return icon->button->clicked();
}

void TKQFTUXDemoWindow::ShowPointerDemo() {
  const BlockShapeSpawner& tray = *BlockShapeSpawner::Instance();
  const GameBoardGenerator& board = *GameBoardGenerator::Instance();
  tutorialTitle->SetActive(true);
  TKQGameplayUIHelper::ShowGameplayOverlay(
      {board.BoardContent, tray.object(), handCursor->object(), tutorialTitle});
  HideSpeechBubble();
  OfferSkip(TKQGameplayUIHelper::kDark);
  // The hand aims at the middle of the gap, in cells counted from 0. On the third board the gap
  // covers columns and rows 3 and 4, hence 3.5; on the first it is column 4, rows 3 to 5, hence 4.
  const Vec2 gap = currentFtuxFlag == PLAY_LEVEL_3 ? Vec2{3.5f, 3.5f} : Vec2{4, 4};
  // Container 1 is the middle one, where CreateFtuxLevel puts the only piece.
  MovePointerAlong(tray.ShapeContainers[1]->worldPosition(), board.FromGrid(gap), 1, Loop::kRestart,
                   Ease::kLinear);
}

void TKQFTUXDemoWindow::MovePointerAlong(Vec2 startPos, Vec2 endPos, float moveAlongDuration,
                                         Loop moveAlongLoopType, Ease moveAlongEaseType) {
  SceneObject* const hand = handCursor->object();
  // The old sequence has to go first, or two of them would pull at the same hand.
  pointerMoveSeq.Kill();
  hand->SetWorldPosition(startPos);
  handCursor->SetAlpha(0);
  hand->SetActive(true);
  // With a duration of 1, a round takes 0.15 + 1 + 0.15 + 0.5 = 1.8 seconds. It begins by putting
  // the hand back at the start while it is transparent, so the jump is not seen. The loop has no
  // end of its own; HideExplanation or the next call kills it.
  pointerMoveSeq =
      Sequence(this)
          .Call([hand, startPos] { hand->SetWorldPosition(startPos); })
          .Append(Tween::Alpha(hand, 1, 0.15f))
          .Append(Tween::MoveWorld(hand, endPos, moveAlongDuration).SetEase(moveAlongEaseType))
          .Append(Tween::Alpha(hand, 0, 0.15f))
          .Wait(0.5f)
          .SetLoops(-1, moveAlongLoopType);
}

// ---- the bubble ----

void TKQFTUXDemoWindow::ShowSpeechBubble(std::string_view header, std::string_view body,
                                         std::optional<Vec2> worldPos, bool tipFaceUp,
                                         bool noButton, std::optional<Color> maskBgColor) {
  constexpr float kSideMargin = 30, kEndMargin = 10, kTipReach = 0.4f;
  bubbleObject->SetActive(true);
  groupNoButton->SetActive(noButton);
  groupButton->SetActive(!noButton);
  bubbleHeader->object()->SetActive(!header.empty());
  bubbleHeader->SetText(header);
  for (Label* const label : bubbleLabel) {
    label->object()->SetActive(!body.empty());
    label->SetText(body);
  }
  TKQGameplayUIHelper::ShowGameplayOverlay(maskBgColor.value_or(TKQGameplayUIHelper::kDark),
                                           {bubbleObject});

  const Vec2 low = object()->ToWorld(object()->rect().position()), high = low + object()->size();
  const Vec2 point = worldPos.value_or((low + high) / 2), size = bubbleObject->size();
  // The bubble hangs below the point if asked to, or if there is no room above it. In a window
  // from 0 to 1000 with a bubble 200 high, a point at 850 is past 800, so it hangs; one at 700
  // carries the bubble on top.
  const bool hangs = tipFaceUp || point.y >= high.y - size.y;
  const float below = hangs ? size.y : 0;
  const auto within = [](float value, float least, float most) {
    // If the bubble is too big for the window, `least` exceeds `most`. This order then yields
    // `most`, whereas std::clamp would be undefined.
    return std::min(std::max(value, least), most);
  };
  // `place` is where the pivot goes, the top edge if it hangs and the bottom edge if not, and
  // `below` shifts the vertical limits to match. Sideways, a bubble 400 wide in a window from 0 to
  // 1000 keeps its middle between 230 and 770, so a point at 100 gives 230.
  const Vec2 place{
      within(point.x, low.x + kSideMargin + size.x / 2, high.x - kSideMargin - size.x / 2),
      within(point.y, low.y + kEndMargin + below, high.y - kEndMargin - size.y + below)};
  bubbleObject->SetPivot({0.5f, hangs ? 1.0f : 0.0f});
  bubbleObject->SetWorldPosition(place);

  // One tip shows, on the edge that faces the point. It makes up for the sideways shift: with the
  // point at 100 and the bubble at 230 it moves by -130, within the limit of 0.4 * 400 = 160 that
  // keeps it off the corners.
  bubbleTipImageUp->object()->SetActive(hangs);
  bubbleTipImageDown->object()->SetActive(!hangs);
  (hangs ? bubbleTipImageUp : bubbleTipImageDown)
      ->object()
      ->SetAnchored({within(point.x - place.x, -kTipReach * size.x, kTipReach * size.x), 0});
  TKQGameplayUIHelper::PopUp(bubbleObject);
}

void TKQFTUXDemoWindow::HideExplanation() {
  HideSpeechBubble();
  pointerMoveSeq.Kill();
  handCursor->object()->SetActive(false);
}

// ---- the end ----

void TKQFTUXDemoWindow::OfferSkip(Color shade) {
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  // Skipping sets the player's level to skipTutorialLevel, so it is offered below that level only;
  // further on it would take levels away.
  if (!econ.displaySkipTutorial || MetaGame().PlayerLevel() >= econ.skipTutorialLevel) return;
  skipButton->object()->SetActive(true);
  TKQGameplayUIHelper::ShowGameplayOverlay(shade, {skipButton->object()});
}

// The step is not recorded: it was not done.
void TKQFTUXDemoWindow::OnSkipTutorialClick() {
  // CloseWindow sets the step to NONE, so a second tap ends here and cannot load the scene twice.
  if (currentFtuxFlag == NONE) return;
  CloseWindow(true);
  MetaGame().SetPlayerLevel(SlabwiseGameEcon::Instance()->skipTutorialLevel);
  PlayerProperties& properties = *SlabwisePlayer::Instance()->properties;
  properties.SkippedTutorial = true;
  properties.Save(true);
  // The saved Challenge game dates from before the jump in level, so it is cleared before the
  // scene loads.
  GameProgressManager::ClearProgress(GameMode::Challenge);
  MetaGame().LoadScene(SceneType::Game, false);
}

void TKQFTUXDemoWindow::Complete() {
  stepCompletedByPlayer = true;
  CloseWindow();
}

void TKQFTUXDemoWindow::CloseWindow(bool immediate) {
  // Skipped or abandoned steps are not recorded and can be shown again. The curated ones are left
  // to TKQFtuxData::AdvanceFtuxLevel, which records all three together.
  if (stepCompletedByPlayer && !IsCurated(currentFtuxFlag)) {
    SlabwisePlayer::Instance()->SetFtuxStatus(currentFtuxFlag, true);
    SlabwisePlayer::Instance()->SaveState();
  }
  // The locks are lifted whatever the step was, so a new step may use them without a cleanup of
  // its own. The piece may be gone by now, for example in the trash, hence the test.
  GamePlay::Instance()->GridCellsInteractable = true;
  if (actedObject) actedObject->Get<ShapeInfo>()->draggable = true;
  if (auto* const screen = TKQGameplayUIController::Instance())
    screen->buttonPowerupTrash->SetBlockRaycasts(true);
  // The button depends on the step, so it is fetched before the reset; its price is refreshed
  // after it, when the power-up is no longer free.
  TKQPowerupShapeButton* const button = ButtonOfStep();
  currentFtuxFlag = NONE;
  if (button) button->RefreshPriceLabel();
  HideExplanation();
  // The window closes itself in the overlay's callback, so it outlasts the spotlight that it
  // opened.
  TKQGameplayUIHelper::CloseGameplayOverlay(immediate,
                                            {this, [this] { KVQWindow::CloseWindow(object()); }});
}

}  // namespace Tessarock
