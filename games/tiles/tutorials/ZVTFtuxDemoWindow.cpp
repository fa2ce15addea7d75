/*
 * Runs one lesson of the letter-tile game in a window over the mask overlay. ShowFtux stores the
 * lesson and its sentence, OnStart subscribes to the game's events, and Show then lifts what the
 * player should look at. The swipe lesson loops a hand over the tiles; the others wait for a
 * press. hasOverlay_ marks the span in which the window holds the overlay and its word
 * subscription, and both CloseWindow and OnDisabled end that span through PutBack.
 */
#include "games/tiles/tutorials/ZVTFtuxDemoWindow.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Trail.h"
#include "engine/ui/touch/Input.h"
#include "games/tiles/answers/WordRegionPage.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/grid/ZVTLetterTile.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTFtuxDemoWindow, FTUXDemoWindow) {
  REQUIRED(handCursor, tutorialMessage, maskTutorialMessage, maskActionStep1);
  Function("OnZvtDragBegin", &ZVTFtuxDemoWindow::CloseWindow);
}

static std::string MessageOf(FTUX_TYPE type) {
  switch (type) {
    case FTUX_TYPE::SWIPE_TO_MAKE_WORDS:
      return Localization::Localize("zvt_ftux_message_1", "Swipe to make words!");
    case FTUX_TYPE::EACH_WORD_GIVES_RANDOM_FREE_LETTER:
      return Localization::Localize("zvt_ftux_message_2",
                                    "Each word made gives a free random letter!");
    case FTUX_TYPE::TILE_REMOVED:
      return Localization::Localize("zvt_ftux_message_3", "Tiles go away when you don’t need them");
    case FTUX_TYPE::SIX_SEVEN_WORDS_GIVES_TWO_RANDOM_FREE_LETTERS:
      return Localization::Localize("zvt_ftux_message_4",
                                    "6-7 letter words give 2 free random letters!");
  }
  // The cases cover the whole enumeration, so this serves a value cast from outside it, such as 2;
  // the label then goes blank.
  return {};
}

// ---- opening ----

void ZVTFtuxDemoWindow::ShowFtux(FTUX_TYPE type) {
  // Kept for Show, which may run much later and chooses between the swipe and the one-touch form
  // by it.
  type_ = type;
  tutorialMessage->SetText(MessageOf(type));
}

void ZVTFtuxDemoWindow::OnStart() {
  ZVTMainController* const game = ZVTMainController::Instance();
  // hasOverlay_ is still false here, so PutBack has nothing to undo and just the window closes.
  if (!game || !GameMaskOverlay::Instance()) return CloseWindow();
  game->OnWordSubmitted.Add(this, &ZVTFtuxDemoWindow::OnWord);
  NotificationCenter::DefaultCenter()->AddObserver(this, ZVTTextPreview::ON_ZVT_DRAG_BEGIN);
  // Must be set before Show, which returns at once without it.
  hasOverlay_ = true;
  Show();
}

void ZVTFtuxDemoWindow::Show() {
  // The delayed call from OnResized can find the lesson already closed, and must not open the
  // overlay again.
  if (!hasOverlay_) return;
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  maskTutorialMessage->SetWorldPosition(ZVTTextPreview::Instance()->object()->worldPosition());
  maskTutorialMessage->SetActive(true);
  Tween::Scale(maskTutorialMessage->child(0), 1, 0.25f).From(0.6f).SetEase(Ease::kOutBack);
  // Touches have to get through to the tiles, because the swipe lesson ends with a real drag.
  overlay->SetBlockRaycasts(false);
  if (type_ == FTUX_TYPE::SWIPE_TO_MAKE_WORDS) return ShowSwipe();
  // These lessons end at a press and darken nothing: the overlay colour has alpha 0.
  checkTouch = true;
  overlay->SetOptions(Color{0, 0, 0, 0}, 0.01f, 0.15f);
  overlay->ShowOverlay({maskTutorialMessage});
}

// What is lifted would keep its old place.
void ZVTFtuxDemoWindow::OnResized() {
  if (!hasOverlay_) return;
  // The path was built from the tiles' old positions, so a running hand would go on along them.
  // hasOverlay_ stays true, which lets the later Show start afresh.
  cursorSeq.Kill();
  GameMaskOverlay::Instance()->CloseOverlay(true);
  After(0.2f, "Show", {this, &ZVTFtuxDemoWindow::Show});  // by then the grid has moved
}

// ---- the swipe ----

// B, U, then the first and the last of the other tiles; empty when one is missing.
static std::vector<Ref<SceneObject>> WayOver(const ZVTUIGrid& grid) {
  std::vector<Ref<SceneObject>> way(4);
  // Tiles T, B, A, U, S give B, U, T, S: A takes the last slot first and S then overwrites it.
  // With a single other tile that slot stays empty and the whole way is dropped.
  for (const ZVTLetterTile* const tile : grid.tiles)
    way[tile->letter() == "B" ? 0 : tile->letter() == "U" ? 1 : !way[2] ? 2 : 3] = tile->object();
  if (!std::ranges::all_of(way, [](const auto& place) { return place.get(); })) way.clear();
  return way;
}

void ZVTFtuxDemoWindow::ShowSwipe() {
  const ZVTUIGrid& grid = *ZVTUIGrid::Instance();
  // The region must already have a page with a line on it, since the first of each is taken
  // unchecked.
  const WordRegionPage& page = *ZVTWordRegion::Instance()->pages.front();
  SceneObject *const answerMask = maskActionStep1[0], *const gridMask = maskActionStep1[1];
  const Rect answer = page.lines.front()->object()->worldRect();
  // Leaves 35 units on each side: an answer of 300 by 60 gets a mask of 370 by 130.
  answerMask->SetSize(answer.size() + Vec2{70, 70});
  answerMask->SetWorldPosition(answer.centre());
  gridMask->SetScale(grid.centerPoint->scale());
  gridMask->SetWorldPosition(grid.centerPoint->worldPosition());
  answerMask->SetActive(true);
  gridMask->SetActive(true);

  std::vector<SceneObject*> lifted{answerMask, gridMask, maskTutorialMessage};
  for (const ZVTLetterTile* const tile : grid.tiles) lifted.push_back(tile->object());
  // The cells of every line on the page are lifted, though the mask lies behind the first line
  // alone.
  for (const LineWord* const line : page.lines)
    for (const Cell* const cell : line->cells) lifted.push_back(cell->object());
  lifted.push_back(handCursor->object());
  GameMaskOverlay::Instance()->SetOptions(Color{0, 0, 0, 0.45f}, 0.5f, 0.15f);
  GameMaskOverlay::Instance()->ShowOverlay(lifted);

  allowedPoints = WayOver(grid);
  // Without a full way the lesson still shows, but the hand is not animated.
  if (!allowedPoints.empty()) AnimateCursor();
}

// The pivot of the hand is the tip of its finger.
void ZVTFtuxDemoWindow::AnimateCursor() {
  std::vector<Vec2> way;
  for (const SceneObject* const tile : allowedPoints) way.push_back(tile->worldPosition());
  SceneObject* const hand = handCursor->object();
  hand->SetActive(true);
  // The cycle before this one left the hand faded to 0.
  hand->Get<FadeGroup>()->SetAlpha(1);
  hand->Get<Trail>()->Clear();
  hand->SetWorldPosition(way.front());
  // With four tiles a cycle takes five seconds: 0.25 waiting, 4 on the path at one second for each
  // tile, and 0.75 fading.
  cursorSeq = Sequence(this)
                  .Wait(0.25f)
                  .Append(Tween::StraightPath(hand, way, float(way.size())).SetEase(Ease::kLinear))
                  .Append(Tween::Alpha(hand, 0, 0.75f))
                  .OnComplete(this, &ZVTFtuxDemoWindow::OnCompleteCycle);
}

void ZVTFtuxDemoWindow::OnCompleteCycle() {
  // This is what ends the loop when the window is hidden without the sequence having been killed.
  if (object()->activeInTree()) AnimateCursor();
}

// ---- closing ----

// The swipe also gives way to a window that the player has asked for: left waiting, that would
// open in the middle of the first word.
void ZVTFtuxDemoWindow::OnUpdate() {
  // A press stays remembered. In the swipe lesson, a window queued some time after the press
  // therefore still closes the lesson without a second touch.
  touched_ |= Input::pressed();
  if (!touched_ || !hasOverlay_) return;
  if (checkTouch || WGWindowManager::Instance()->GetActiveAndQueuedWindowCount() > 1) CloseWindow();
}

void ZVTFtuxDemoWindow::CloseWindow() {
  PutBack();
  KVQWindow::CloseWindow(object());
}

// Also when something else closed the window.
void ZVTFtuxDemoWindow::OnDisabled() {
  FTUXDemoWindow::OnDisabled();
  PutBack();
}

void ZVTFtuxDemoWindow::PutBack() {
  // The exchange lets the clean-up run once for each opening: CloseWindow clears the flag, and a
  // following OnDisabled returns here.
  if (!std::exchange(hasOverlay_, false)) return;
  if (auto* const game = ZVTMainController::Instance()) game->OnWordSubmitted.Remove(this);
  checkTouch = false;
  cursorSeq.Kill();
  allowedPoints.clear();
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay(true);
}

}  // namespace KVQ::Tilewhirl
