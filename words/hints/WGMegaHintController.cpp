/*
 * Reveals several letters at one go. OnMegaHintPressed checks, charges, reveals and records the
 * hint without a pause, then starts a routine that hides the new letters and lets them fly in one
 * after another. Until it ends, canHint is false here and on the board, so no further hint starts
 * through the entries that check it. A free hint plays as a tutorial, with rays behind the cells
 * and extra pauses.
 */
#include "words/hints/WGMegaHintController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/themes/ScreenOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/hints/HintPrice.h"

DESCRIBE(WGMegaHintController, Component) {
  FIELDS(raySprite, numMegaHints, TimePerAnim, timePerSecondary);
}

void WGMegaHintController::OnMegaHintPressed(bool freeHint) {
  WordRegion* const board = WordRegion::instance();
  if (!canHint || !board || board->GetFirstIncompleteWord().empty()) return;
  // Worked out once, so that the amount checked is the amount charged.
  const HintPrice hint = HintPrice::Of(HintKind::Mega);
  if (!freeHint && !hint.Affords()) return;

  // The letters are there and paid for at once; only their pictures take time.
  if (!freeHint) hint.Charge();
  std::vector<Ref<Cell>> revealed = RevealLetters();
  for (int i = 0; i < 2; ++i)  // it counts as two
    Prefs::AddToNumHint(Prefs::currentWorld(), Prefs::currentChapter(), Prefs::currentLevel());
  Prefs::SetHasUsedHintMega(true);
  PlayerProperties& player = *App::Player()->properties;
  // A free hint leaves the chapter's count alone and sends neither the notification nor the
  // tracking event. The level's count and the used flag above apply to both.
  if (!freeHint) {
    ++player.HintsUsedOnCurrentChapter;
    NotificationCenter::DefaultCenter()->PostNotification(this, "OnHintUsed");
    App::Tracker()->track(Events::WG_MEGA_HINT);
  }
  player.Save(true);
  if (MainController* const flow = MainController::instance()) {
    flow->SetHintsUsedMega(flow->HintsUsedMega() + 1);
    if (freeHint) flow->SetFreeHintsUsed(true);
  }
  // Both flags, because other hints, such as the picker, ask the board and not this controller.
  // CoolMegaHint sets them back as its last step.
  canHint = board->canHint = false;
  StartRoutine(CoolMegaHint(std::move(revealed), freeHint));
}

// From different words as long as there are enough of them.
std::vector<Ref<Cell>> WGMegaHintController::RevealLetters() {
  WordRegion* const board = WordRegion::instance();
  std::vector<LineWord*> open;
  for (LineWord* const line : board->lines)
    if (!line->isShown) open.push_back(line);

  std::vector<Ref<Cell>> revealed;
  for (int left = numMegaHints; left > 0 && !open.empty();) {
    LineWord* const line = Random().Pick(open);
    const std::vector<Cell*> hidden = line->HiddenCells();
    // A word leaves the list when this takes its last hidden letter or when enough words remain.
    // For 3 letters and 5 open words, each pick removes its word, giving 3 different ones. With 2
    // long words, 2 is less than 3, so the first pick keeps its word; from then on each pick
    // removes one.
    if (hidden.size() <= 1 || static_cast<int>(open.size()) >= left) std::erase(open, line);
    // The word was already erased above, so the loop moves on without using up a letter. The loop
    // thus ends even if fewer letters than wanted can be found.
    if (hidden.empty()) continue;  // a crossing word took its last letter
    Cell* const cell = Random().Pick(hidden);
    line->ShowHint(cell);
    board->MegalHint(line, cell);
    revealed.push_back(cell);
    --left;
  }
  return revealed;
}

// ---- how they arrive ----

static SceneObject* AddRay(SceneObject* cell, const SpriteRef& sprite) {
  constexpr int kAboveTheDarkness = 6;
  // Raises the whole cell, while the ray is its child and moved to the back, so the letter stays
  // readable in front of it.
  cell->GetOrAdd<Canvas>()->SetOrder(kAboveTheDarkness);
  SceneObject* const ray = SceneObject::Make("Ray", cell);
  ray->SetScale(2.5f);
  ray->MoveToBack();
  auto* const image = ray->Add<Image>();
  image->SetSprite(sprite);
  image->SetTint({1, 0.9f, 0.3f, 1});
  return ray;
}

// Takes the cells by value, since the routine goes on after OnMegaHintPressed has returned.
Routine WGMegaHintController::CoolMegaHint(std::vector<Ref<Cell>> revealed, bool tutorial) {
  constexpr float kPause = 0.6f;

  std::vector<Ref<SceneObject>> rays;
  for (Cell* const cell : revealed) {
    if (tutorial) rays.push_back(AddRay(cell->object(), raySprite));
    // All letters are hidden before the first flies in; otherwise the later ones would be readable
    // while waiting for their turn.
    cell->getLetter()->SetActive(false);
  }
  if (tutorial) co_await Seconds(kPause);
  for (const Ref<Cell>& cell : revealed) co_await CellAnimation(cell);
  if (tutorial) {
    co_await Seconds(kPause);
    if (auto* const overlay = ScreenOverlay::Instance()) overlay->ToggleDarkener(false);
    for (SceneObject* const ray : rays) {
      // The canvas sits on the cell, the ray's parent, so it has to be reached before the ray is
      // destroyed. Without it the cell returns to the board's own layer.
      SceneObject::Destroy(ray->parent()->Get<Canvas>());
      ray->Destroy();
    }
  }
  canHint = true;
  if (WordRegion* const board = WordRegion::instance()) board->canHint = true;
}

Routine WGMegaHintController::CellAnimation(Ref<Cell> cell) {
  constexpr float kFar = 900, kTremble = 9;

  SceneObject* const letter = cell->getLetter();
  // Ends animations still running on the letter, which could interfere with the flight.
  Tween::CompleteAll(letter);
  letter->SetActive(true);
  // A random direction over the full circle: angle 0 starts the letter 900 to the right of its
  // place, and a quarter turn, about 1.57, starts it 900 along the other axis.
  const float angle = Random().FloatFromTo(0, 6.2832f);
  letter->SetPosition(Vec2{std::cos(angle), std::sin(angle)} * kFar);
  co_await Tween::Move(letter, {}, TimePerAnim).SetEase(Ease::kLinear);
  // Not awaited, so the cell trembles while it shrinks from double size to normal. One cell
  // therefore takes TimePerAnim plus timePerSecondary.
  Tween::Shake(cell->object(), kTremble, timePerSecondary);
  co_await Tween::Scale(cell->object(), 1, timePerSecondary).From(2);
}
