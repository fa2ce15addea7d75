/*
 * Leads a Challenge level from its start to its win or loss, driven by the events of GamePlay and
 * of the window manager. Each check of the shapes either prepares a tutorial step or brings the
 * bar in line with whether a piece fits. Each closed window gives the intro animation, the hint
 * and the waiting steps another chance. Two things hold steps back besides open windows:
 * suppressFtuxWindows, set from the end of a game until the next level, and the timer "step",
 * which runs while a step is about to open.
 */
#include "games/blocks/screens/TKQGameplayUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levelfile/TKQDataParser.h"
#include "games/blocks/levels/ChapterReward.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/popups/TKQGameOverScreen.h"
#include "games/blocks/popups/TKQLevelClearPopup.h"
#include "games/blocks/popups/TKQLevelIntroPopup.h"
#include "games/blocks/powerups/TKQTrashShapeButton.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"

namespace Tessarock {

DESCRIBE(TKQGameplayUIController, Component) {
  REQUIRED(buttonTapEnd, buttonEndText, levelLabel, buttonPowerupBomb, buttonPowerupFill,
           buttonPowerupTrash, freeCoinsButton, howToPlayButton);
}

static WGWindowManager& Windows() {
  return *WGWindowManager::Instance();
}

// ---- the start of a level ----

void TKQGameplayUIController::OnStart() {
  Game().OnLevelDataInitialized.Add(this, &TKQGameplayUIController::OnLevelInitialized);
  Game().OnGameOver.Add(this, &TKQGameplayUIController::OnGameOver);
  Game().OnShapesChecked.Add(this, &TKQGameplayUIController::OnShapesChecked);
  Game().OnPowerupUsed.Add(this, &TKQGameplayUIController::OnPowerupUsed);
  Windows().onWindowClosed.Add(this, &TKQGameplayUIController::OnWindowClosed);
  buttonTapEnd->clicked.Add(this, &TKQGameplayUIController::OnButtonTapToEndClicked);
  TKQDataParser::Instance()->Initialize();
  StartRoutine(DelayedGameplayInit());
}

Routine TKQGameplayUIController::DelayedGameplayInit() {
  // The power-up buttons subscribe in their own OnStart. Waiting for the end of the frame lets
  // those that start in this frame hear of the first level.
  co_await EndOfFrame();
  Game().Init(GameMode::Challenge);
}

void TKQGameplayUIController::OnLevelInitialized(const Level& level) {
  levelLabel->SetText(Format("LEVEL {0}", level.levelId));
  const bool videos = AdsManager::Instance()->VideoEnabledAndUnlocked();
  freeCoinsButton->SetActive(videos);
  howToPlayButton->SetActive(!videos);
  if (level.levelId > 1) {
    MetaGame().ShowPanelryMonolith<TKQLevelIntroPopup>();
    isIntroAnimQueued = true;
  }
  // CheckShowFTUX reads both flags and suppressFtuxWindows, so all three have to be set before it
  // is called.
  levelContainsStones = level.gridLayout.GridContainsNodeType(GridLayout::NodeType::Stone);
  levelContainsDots = level.gridLayout.GridContainsNodeType(GridLayout::NodeType::Dot);
  suppressFtuxWindows = false;
  CheckShowFTUX(level);
  // A fold left from the last level is stopped before the bar is hidden, or it could go on
  // changing the bar in the new level.
  Tween::KillAll(buttonTapEnd->object());
  buttonTapEnd->object()->SetActive(false);
}

void TKQGameplayUIController::OnWindowClosed() {
  constexpr int kCentre = 40;
  // The animation waits until the last queued window has gone. Clearing the flag first makes it
  // play once for each intro.
  if (isIntroAnimQueued && !Windows().HasQueuedWindows()) {
    isIntroAnimQueued = false;
    TKQGameplayUIHelper::PlayLevelIntroAnimation(kCentre);
  }
  if (buttonTapEnd->object()->active() && !Windows().HasQueuedWindows()) PointAtWhatHelps();
  CheckShowFTUXDelayed();
}

// ---- tutorials ----

static bool IsDue(FtuxId step) {
  return step != FtuxId::NONE && !SlabwisePlayer::Instance()->GetFtuxStatus(step);
}

static void OpenStep(FtuxId step, SceneObject* target) {
  auto* const window = MetaGame().ShowPanelryMonolith<FTUXDemoWindow>();
  if (auto* const own = dynamic_cast<TKQFTUXDemoWindow*>(window)) own->ShowFTUXStep(step, target);
}

bool TKQGameplayUIController::MayShowFTUX() const {
  return !suppressFtuxWindows && !HasTimer("step") && !Windows().HasQueuedWindows();
}

// Gives one step at a time, the first that applies and has not been seen, so the order of the list
// is the priority and the goals come last. The others get their turn when a window closes.
FtuxId TKQGameplayUIController::DueAtLevelStart(const Level& level) const {
  using enum FtuxId;
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  const std::pair<FtuxId, bool> steps[] = {
      {HOWTOPLAY_POPUP, MetaGame().PlayerLevel() <= 1},
      {BLOCKS_DOT, levelContainsDots},
      {BLOCKS_STONE, levelContainsStones},
      {POWERUP_BOMB, level.levelId == econ.powerupBombTutorialLevel},
      {POWERUP_FILL, level.levelId == econ.powerupFillTutorialLevel}};
  for (const auto& [step, applies] : steps)
    if (applies && IsDue(step)) return step;
  for (const Goal& goal : level.goals) {
    const FtuxId step = TKQFtuxData::StepOfGoal(goal.goalType);
    if (!Goal::IsGoalGridObjective(goal.goalType) && IsDue(step)) return step;
  }
  return NONE;
}

bool TKQGameplayUIController::CheckShowFTUX(const Level& level) {
  const FtuxId step = MayShowFTUX() ? DueAtLevelStart(level) : FtuxId::NONE;
  if (step != FtuxId::NONE) OpenStep(step, nullptr);
  return step != FtuxId::NONE;
}

// A step may have kept the last check of the board from the bar, so that is made up for.
void TKQGameplayUIController::CheckShowFTUXDelayed() {
  if (suppressFtuxWindows) return;
  After(0.1f, "due", [this] {
    // CheckShowFTUX gives false both when nothing is due and when nothing may open, so MayShowFTUX
    // is asked again before the bar is touched.
    if (!Game().currentLevel || CheckShowFTUX(*Game().currentLevel) || !MayShowFTUX()) return;
    const BlockShapeSpawner& tray = *BlockShapeSpawner::Instance();
    if (!tray.IsChecking() && tray.IsStuck()) OnShapesChecked(false);
  });
}

static bool HasCrackedStone(const PlayerGridLayout& layout) {
  for (int node = 0; node < std::ssize(layout.gridBlockData); ++node) {
    // A stone counts as cracked when fewer than two breaks are left: with 2 it is still whole,
    // with 1 it is cracked.
    if (layout.IsFlagSetOnGridDataNode(node, GridLayout::NodeType::Stone) &&
        layout.gridBlockData[size_t(node)].breaksRequired < 2)
      return true;
  }
  return false;
}

// Empty slots are null and are passed over. Two or more pieces, or none, give nullptr.
static SceneObject* OnlyPiece(const BlockShapeSpawner& tray) {
  std::vector<SceneObject*> pieces;
  for (const ShapeInfo* const piece : tray.spawnedShapes)
    if (piece) pieces.push_back(piece->object());
  return pieces.size() == 1 ? pieces[0] : nullptr;
}

FtuxId TKQGameplayUIController::CheckShowFTUXOnInputResolved(const Level& level) {
  using enum FtuxId;
  if (!MayShowFTUX()) return NONE;
  const BlockShapeSpawner& tray = *BlockShapeSpawner::Instance();
  struct {
    FtuxId step = NONE;
    Ref<SceneObject> target;
    float delay = 0;
  } due;
  // Each later match replaces the one before, so rotation wins over the trash can, and the trash
  // can over the cracked stone.
  if (IsDue(BLOCKS_STONE_CRACKED) && HasCrackedStone(level.gridLayout))
    due.step = BLOCKS_STONE_CRACKED;
  if (IsDue(POWERUP_TRASH) && tray.IsAllPiecesUnplaceable() && tray.AnyUnplaceablePieces() &&
      tray.AnyPieceWouldFit())
    due = {POWERUP_TRASH, tray.AnyUnplaceablePieces(), 0.25f};
  if (ShapeInfo::IsRotationAllowed() && IsDue(SHAPE_ROTATE) && level.levelId == 1 &&
      OnlyPiece(tray))
    due = {SHAPE_ROTATE, OnlyPiece(tray), 0.2f};
  if (due.step == NONE) return NONE;

  // Blocks the finger during the short delay, so that the board and the tray stay as they were
  // when the step was chosen.
  TKQGameplayUIHelper::ShowGameplayOverlay(TKQGameplayUIHelper::kClear, true, {});
  After(due.delay, "step", [this, due] {
    if (suppressFtuxWindows) return;
    TKQGameplayUIHelper::CloseGameplayOverlay(false);
    OpenStep(due.step, due.target);
  });
  return due.step;
}

// ---- no more space ----

void TKQGameplayUIController::OnShapesChecked(bool canFit) {
  SceneObject* const bar = buttonTapEnd->object();
  // Brings a running fold to its end first. A fold that hides the bar switches it off only on
  // completion, and active() below must tell the final state.
  Tween::CompleteAll(bar);
  if (CheckShowFTUXOnInputResolved(*Game().currentLevel) != FtuxId::NONE) return;
  // The bar belongs on screen exactly when nothing fits. If the two differ, as with a fit and a
  // hidden bar, it is already right; if they are equal, it has to change.
  if (canFit != bar->active()) return;

  // Starts at the end opposite to the fold's target: from 1 down to 0 to hide, from 0 up to 1 to
  // show.
  bar->SetScale({1, canFit ? 1.0f : 0.0f});
  bar->SetActive(true);
  UpdateTapToEndButtonText();
  Tween fold = Tween::ScaleY(bar, canFit ? 0 : 1, 0.2f).SetEase(Ease::kInOutSine);
  if (canFit)
    fold.OnComplete(this, [bar] { bar->SetActive(false); });
  else
    PointAtWhatHelps();
}

void TKQGameplayUIController::PointAtWhatHelps() {
  // The trash can goes first, when a piece would fit. The bomb is pointed at only otherwise, and
  // only if it can be used.
  if (BlockShapeSpawner::Instance()->AnyPieceWouldFit()) return buttonPowerupTrash->Shake();
  if (buttonPowerupBomb->Interactable())
    Tween::PunchScale(buttonPowerupBomb->object(), {0.25f, 0.25f}, 2, 6);
}

void TKQGameplayUIController::UpdateTapToEndButtonText() {
  const int trashed = SlabwisePlayer::Instance()->GetPowerupAmountUsedThisLevel(PowerUpType::Trash);
  // The trash can is suggested until its first use in the level. After that the text offers the
  // end, even if a piece would fit.
  const bool trashHelps = trashed < 1 && BlockShapeSpawner::Instance()->AnyPieceWouldFit();
  buttonEndText->SetText(trashHelps ? "NO MORE SPACE (USE TRASH CAN)"
                                    : "NO MORE SPACE (TAP HERE TO END)");
}

void TKQGameplayUIController::OnPowerupUsed(PowerUpType) {
  if (buttonTapEnd->object()->active()) UpdateTapToEndButtonText();
}

void TKQGameplayUIController::OnButtonTapToEndClicked() {
  // A tap is ignored once the game has stopped or while windows are queued, so it can't end a game
  // twice.
  if (Game().IsRunning() && !Windows().HasQueuedWindows()) Game().GameOver(false);
}

// ---- the end of a level ----

void TKQGameplayUIController::OnGameOver(bool success) {
  // Set before any window opens, so that a step or check still waiting on its timer gives up.
  suppressFtuxWindows = true;
  PlaySound(success ? "BlocksWon" : "BlocksLost");
  if (!success) {
    MetaGame().ShowPanelryMonolith<TKQGameOverScreen>();
    return;
  }
  // By now the player is a level further, perhaps in another chapter.
  const int level = Game().currentLevel->levelId;
  const int chapter = LevelManager::GetChapterIdFromPlayerLevel(level);
  if (chapter != LevelManager::GetChapterIdFromPlayerLevel(level + 1)) ChapterReward::Owe();
  buttonTapEnd->object()->SetActive(false);
  TKQGameplayUIHelper::ShowGameplayOverlay(TKQGameplayUIHelper::kClear, true, {});
  After(0.85f, "won", {this, &TKQGameplayUIController::OnLevelWon});
}

void TKQGameplayUIController::OnLevelWon() {
  // Tutorial chapters go straight to the next level, without the clear animation or popup.
  if (LevelManager::Instance()->CurrentChapter().chapterId <= TKQFtuxData::TUTORIAL_CHAPTER_ID) {
    TKQGameplayUIHelper::CloseGameplayOverlay(false);
    return Game().Init(GameMode::Challenge);
  }
  TKQGameplayUIHelper::CloseGameplayOverlay(true);
  TKQGameplayUIHelper::PlayLevelClearAnimation();
  const int level = Game().currentLevel->levelId;
  const int chapter = LevelManager::GetChapterIdFromPlayerLevel(level);
  const int first = LevelManager::GetLevelIdFromChapterId(chapter);
  // The last level is the one before the next chapter's first: if that starts at 21, it is 20, and
  // winning 20 counts as the end of the chapter.
  const int last = LevelManager::GetLevelIdFromChapterId(chapter + 1) - 1;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<TKQLevelClearPopup>())
    popup->Setup(level >= last, chapter, level, first, last);
}

}  // namespace Tessarock
