/*
 * Teaches the first words of the board by letting a hand trace each one over the real wheel.
 * Progress is the heart of it: it picks the next line, works out the hand's way, dims the rest of
 * the screen and starts the cursor. A found word or a resize goes through Pause, which clears the
 * screen and calls Progress again after a delay. When no line is left, or something it needs is
 * missing, Progress closes the window. OnUpdate decides in each frame what may be seen, from
 * whether the cursor's sequence is active.
 */
#include "words/tutorials/LexomireFTUXDemoWindow.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/data/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Trail.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WGGameplayMessage.h"
#include "words/board/WordRegion.h"
#include "words/input/LetterTile.h"
#include "words/input/LineDrawer.h"
#include "words/input/Pan.h"
#include "words/input/TextPreview.h"
#include "words/tutorials/WGFTUXManager.h"

#include <algorithm>

DESCRIBE(LexomireFTUXDemoWindow, FTUXDemoWindow) {
  REQUIRED(handCursor, wordFrame, sentence, SkipTutorialBtn);
  FIELDS(padding);
  FUNCTIONS(OnSkipTutorialClick);
}

static constexpr size_t kWordsToTeach = 2;

// ---- the course ----

void LexomireFTUXDemoWindow::OnEnabled() {
  FTUXDemoWindow::OnEnabled();
  if (WordRegion* const board = WordRegion::instance())
    board->addOnWordFoundAction(this, &LexomireFTUXDemoWindow::OnWordFound);
  SkipTutorialBtn->object()->SetActive(WGFTUXManager::Instance()->DisplaySkipTutorial());
  Progress();
}

// The lesson follows what is shown on the board, not a counter of its own. If the second word is
// found first, the first is still returned afterwards; if another word is found, the same line is
// taught again. The smaller of the two bounds covers a board with a single line.
const LineWord* LexomireFTUXDemoWindow::NextLine() const {
  const WordRegion* const board = WordRegion::instance();
  if (!board) return nullptr;
  for (size_t i = 0; i < std::min(kWordsToTeach, board->lines.size()); ++i)
    if (!board->lines[i]->isShown) return board->lines[i];
  return nullptr;
}

// The places of the word's letters on the wheel; empty when the wheel lacks one.
static std::vector<Vec2> WayOver(const Pan& wheel, std::string_view word) {
  std::vector<int> slots;
  for (const std::string& letter : Letters(word)) {
    int slot = 0;
    // A slot already used is passed over, so a double letter gets two tiles: on a wheel K, O, L, O
    // the word LOOK takes slots 2, 1, 3, 0. The bound is tested first, so TileAt is asked only for
    // slots on the wheel.
    while (slot < wheel.numberOfLetters() &&
           (wheel.TileAt(slot)->letter() != letter || std::ranges::count(slots, slot) > 0))
      ++slot;
    if (slot == wheel.numberOfLetters()) return {};
    slots.push_back(slot);
  }
  std::vector<Vec2> way;
  for (const int slot : slots) way.push_back(wheel.LetterPosition(slot));
  return way;
}

// At first the wheel may take only the letters of the first word. The others are pale.
static void ShowFreeLetters() {
  const Pan* const wheel = Pan::instance();
  const LineDrawer* const line = LineDrawer::instance();
  if (!wheel || !line) return;
  for (size_t slot = 0; slot < line->allowedPositions.size(); ++slot)
    if (const LetterTile* const tile = wheel->TileAt(static_cast<int>(slot)))
      Tween::Alpha(tile->letterText->object(), line->allowedPositions[slot] ? 1 : 0.25f, 0.2f);
}

void LexomireFTUXDemoWindow::Progress() {
  const LineWord* const line = NextLine();
  const Pan* const wheel = Pan::instance();
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  if (!line || !wheel || !overlay) return CloseWindow();
  allowedPoints = WayOver(*wheel, line->answer);
  // Past this line the way has at least one point, which AnimateCursor relies on when it takes the
  // front.
  if (allowedPoints.empty()) return CloseWindow();

  ShowFreeLetters();
  FrameWord(*line);
  sentence->SetText(Format(Localization::Localize("ftux_swipe_word", "Swipe to spell {0}"),
                           Concat("<color=#ffd766>", line->answer, "</color>")));

  // The wheel and the word under the finger work as ever; nothing else takes touches.
  std::vector<SceneObject*> lifted{wordFrame};
  for (const Cell* const cell : line->cells) lifted.push_back(cell->object());
  lifted.push_back(wheel->object());
  if (const TextPreview* const preview = TextPreview::instance()) {
    // The sentence takes the place of the word preview; OnUpdate hides it while the player swipes.
    sentence->object()->SetWorldPosition(preview->object()->worldPosition());
    lifted.push_back(preview->object());
  }
  // Looked up anew for each word and kept, because OnUpdate asks it in every frame. It may be
  // missing.
  message_ = Scenes::FindFirst<WGGameplayMessage>();
  if (message_) lifted.push_back(message_->object());
  lifted.insert(lifted.end(), {sentence->object(), SkipTutorialBtn->object(), handCursor});
  overlay->SetOptions(Color{0, 0, 0, 0.45f}, 0.5f, 0.15f);
  overlay->SetInteractable(true);
  overlay->SetBlockRaycasts(true);
  overlay->ShowOverlay(lifted);
  AnimateCursor();
}

// UpdateState comes first, so a derived demo has noted the word before Progress asks NextLine
// again.
void LexomireFTUXDemoWindow::OnWordFound(const std::string& word) {
  UpdateState(word);
  SkipTutorialBtn->object()->SetActive(false);  // half of it is done
  FreeAllLetters();
  Pause(false, 1.1f);
}

// The event goes out before the letters are coloured, because ShowFreeLetters reads the allowed
// positions afresh.
void LexomireFTUXDemoWindow::FreeAllLetters() {
  NotificationCenter::DefaultCenter()->PostNotification(this, LineDrawer::Event_OnEnableAllLetters);
  ShowFreeLetters();
}

// The screen is as ever for a while, then comes the next word.
void LexomireFTUXDemoWindow::Pause(bool atOnce, float seconds) {
  // Killing the sequence is also what hides frame, hand and sentence, since OnUpdate shows them
  // only while it is active.
  cursorSeq.Kill();
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay(atOnce);
  After(seconds, "next", {this, &LexomireFTUXDemoWindow::Progress});
}

// Board and wheel find their new places only when they have all their parts.
void LexomireFTUXDemoWindow::OnResized() {
  Pause(true, 0.1f);
}

void LexomireFTUXDemoWindow::OnSkipTutorialClick() {
  WGFTUXManager::Instance()->SkipTutorial();
  CloseWindow();
}

void LexomireFTUXDemoWindow::CloseWindow() {
  KVQWindow::CloseWindow(object());
}

// Undoes what the demo did to the game screen, however the window came to be closed: the dimming
// goes and the letters are freed.
void LexomireFTUXDemoWindow::OnDisabled() {
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay();
  FreeAllLetters();
  FTUXDemoWindow::OnDisabled();
}

// ---- what points at the word ----

void LexomireFTUXDemoWindow::FrameWord(const LineWord& line) {
  // A word may run in any direction, so its first cell can be the right or the upper one; smallest
  // and largest edges give the same box either way. Cells from 0 to 400 across, with a padding of
  // 10, make a frame 420 wide around 200.
  const Rect first = line.cells.front()->object()->worldRect();
  const Rect last = line.cells.back()->object()->worldRect();
  const Vec2 low{std::min(first.left(), last.left()), std::min(first.bottom(), last.bottom())};
  const Vec2 high{std::max(first.right(), last.right()), std::max(first.top(), last.top())};
  wordFrame->SetSize(high - low + Vec2{2 * padding, 2 * padding});
  wordFrame->SetWorldPosition((low + high) / 2);
}

void LexomireFTUXDemoWindow::AnimateCursor() {
  handCursor->SetWorldPosition(allowedPoints.front());
  // Cleared after the jump to the first letter, or the trail would draw a line there from where
  // the hand last stood.
  if (auto* const trail = handCursor->Get<Trail>()) trail->Clear();
  Sequence way(this);
  way.Append(Tween::Alpha(handCursor, 1, 0.25f));
  for (size_t i = 1; i < allowedPoints.size(); ++i)
    way.Append(Tween::MoveWorld(handCursor, allowedPoints[i], 1).SetEase(Ease::kLinear));
  way.Append(Tween::Alpha(handCursor, 0, 0.75f));
  // The sequence starts its successor when it ends, so the hand repeats the word until Pause kills
  // it. One round for four letters takes 0.25 + 3 * 1 + 0.75 = 4 seconds.
  cursorSeq = way.OnComplete(this, &LexomireFTUXDemoWindow::AnimateCursor);
}

// Hand and sentence make room for the player's own word, and for what the game says to it.
void LexomireFTUXDemoWindow::OnUpdate() {
  const TextPreview* const preview = TextPreview::instance();
  const bool swiping = preview && preview->content->Get<FadeGroup>()->alpha() > 0;
  const bool pointing = cursorSeq.active();
  // The frame stays during a swipe, so the player still sees which word is meant.
  wordFrame->SetActive(pointing);
  handCursor->SetActive(pointing && !swiping);
  sentence->object()->SetActive(pointing && !swiping &&
                                !(message_ && message_->isMessageShowing()));
}
