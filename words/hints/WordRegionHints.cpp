// Hints on the word board: they reveal a letter, then charge, count and tell.

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/controls/MyButton.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Particles.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/KestrelUtils.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"
#include "words/hints/WGHintButton.h"
#include "words/input/TextPreview.h"
#include "words/tutorials/WGFTUXManager.h"

#include <algorithm>
#include <tuple>

// ---- which letter ----

// The open line that comes first by the given rank; board order among equals.
static LineWord* FirstOpenLine(const std::vector<Ref<LineWord>>& lines, auto rank) {
  // Stays null when no line is open, which also covers an empty board; both HintClick and
  // HintReward check for that.
  LineWord* first = nullptr;
  // The strict comparison keeps the earlier line on a tie: of open lines ranked 5, 3 and 3, the
  // second is chosen.
  for (LineWord* const line : lines)
    if (!line->isShown && (!first || rank(*line) < rank(*first))) first = line;
  return first;
}

static LineWord* ShortestOpenLine(const std::vector<Ref<LineWord>>& lines) {
  return FirstOpenLine(lines, [](const LineWord& line) { return line.numLetters; });
}

static LineWord* MostFoundOpenLine(const std::vector<Ref<LineWord>>& lines) {
  return FirstOpenLine(lines, [](const LineWord& line) {
    // The found count is negated because the lowest rank wins, and length decides between equals.
    // Two of five letters found gives (-2, 5), two of four (-2, 4) and one of three (-1, 3), so
    // the line of four is chosen.
    return std::tuple(-line.numLettersFound(), line.numLetters);
  });
}

// ---- what every hint does ----

static constexpr float kHintFlight = 0.4f;  // seconds from the hint button to the cell

// Sparks where the letter lands.
static void ShowEffect(const WordRegion& board, const Cell& cell, float delay = 0) {
  // The position is read now and copied into the callback, so the delayed part does not touch the
  // cell again.
  if (Particles* const sparks = board.hintEffect)
    Tween::Delay(sparks, delay, {sparks, [sparks, place = cell.object()->worldPosition()] {
                                   sparks->object()->SetWorldPosition(place);
                                   sparks->Play();
                                 }});
  // Sounds at once; the delay holds back only the sparks.
  PlaySound(GeneralClip::UseHint);
}

// The last letter of a word was hinted.
static void CompleteLine(WordRegion& board, const LineWord& line) {
  board.CreditStarBonus(line);
  board.NotifyWordSubmitted(line.answer, true, false);
  PlaySound(GeneralClip::WordFound);
  board.RemindOfNextAnswer();
}

static void UpdateBoard(WordRegion& board, LineWord* line) {
  // Runs after the line's own state has been settled, and looks for the end of the game last, once
  // lines, overlay and progress are up to date.
  board.CheckLinesShowing();
  board.UpdateOverlayUI(line, true);
  board.UpdateProgressBar();
  board.CheckGameComplete();
}

static void CountForLevel() {
  Prefs::AddToNumHint(Prefs::currentWorld(), Prefs::currentChapter(), Prefs::currentLevel());
}

// ---- regular and picker hints ----

static void Count(bool free, bool isPickerHint) {
  // May be null; the stored counts below are kept even then.
  MainController* const flow = MainController::instance();
  CountForLevel();
  if (isPickerHint) {
    Prefs::SetHasUsedHintPicker(true);
    if (flow) flow->SetHintsUsedPicker(flow->HintsUsedPicker() + 1);
  } else {
    Prefs::UsedHint(free);
    if (flow) flow->SetHintsUsed(flow->HintsUsed() + 1);
  }
  PlayerProperties& player = *App::Player()->properties;
  // A free hint does not add to the chapter's count but sets a flag on the running level instead.
  if (!free)
    ++player.HintsUsedOnCurrentChapter;
  else if (flow)
    flow->SetFreeHintsUsed(true);
  player.Save(true);
}

static void TellOfPaidHint(WordRegion* board) {
  NotificationCenter::DefaultCenter()->PostNotification(board, "OnHintUsed");
  App::Tracker()->track(Events::HINT_USED);
  // The second event carries the lifetime count in its name, which ends in "_7" when LifetimeHints
  // is 7. The count is only read here, not raised.
  App::Tracker()->track(Concat(Events::HINT_USED, "_", App::Player()->properties->LifetimeHints));
}

void WordRegion::HintClick(bool free, LineWord* line, Cell* cell, bool isPickerHint) {
  // During the hint demo only calls passed in as free get through. The test comes before the next
  // step, so a free hint from the features does not lift this block.
  if (WGFTUXManager::IsShowing() || !canHint || (_hintDemoFTUX && !free)) return;
  auto* const features = HintFeatureManager::Instance();
  // Features make only regular hints free. A picker hint is free only when the caller says so.
  free = free || (!isPickerHint && features && features->freeHintOnLastCheck);
  isMovingObjectCollected = false;
  // Runs ahead of the default choice further down, which fills in a line only where there is none
  // yet.
  HintHooks::Get().chooseLine.Run(*this, line, isPickerHint);
  MyButton::ClickSounds().Run();

  const HintPrice hint = HintPrice::Of(isPickerHint ? HintKind::Picker : HintKind::Regular);
  // Checked before a letter opens, so a player who cannot pay leaves the board unchanged; the
  // balance at that moment is kept in ooc_coins.
  if (!free && !hint.Affords()) {
    ooc_coins = CurrencyController::GetBalance();
    return;
  }
  if (!line) line = ShortestOpenLine(lines);
  if (!line) return;
  // Taken before the letter opens and kept for NotifyHintUsed, because cell is replaced two steps
  // later.
  const int index = line->GetHintCellIndex(cell);
  // Picking a cell that is already open ends here, before any charge.
  if (cell && cell->isShown) return;
  // The caller may have given no cell. From here on cell is the one that was really opened, and
  // everything below relies on it.
  cell = line->ShowHintGetCell(cell);
  if (!cell) return Log::Warning("Could not get cell for hint, cancel!");

  // From here on the letter is there: it is paid for in the same frame.
  if (!free) hint.Charge();
  // Features hear of regular hints only, paid or free, with the value of free as settled above.
  if (!isPickerHint && features) features->OnHintUsed(free);
  NotifyPreprocessPlayerTurn(true, "", line, cell);
  NotifyHintUsed(line->answer, index, free, isPickerHint);
  onHintUsedAtLocation(cell->object()->worldPosition());
  if (!isPickerHint) DoHintAnimation(cell->getLetter(), nullptr);
  // Needs the letter to be open already, since it decides by line->isShown whether this was the
  // last one.
  ApplyHintToLine(line, cell);
  Count(free, isPickerHint);
  // A picked letter does not fly in, so its sparks come at once; those of a regular hint wait out
  // the 0.4 seconds of flight.
  ShowEffect(*this, *cell, isPickerHint ? 0 : kHintFlight);
  if (!free) TellOfPaidHint(this);
  UpdateBoard(*this, line);
}

void WordRegion::ApplyHintToLine(LineWord* line, Cell* cell) {
  // Exactly one of the two hooks runs for a hint: letterHinted while the word still has gaps,
  // wordCompleted once it is whole.
  if (!line->isShown) return HintHooks::Get().letterHinted.Run(line->answer, *cell);
  CompleteLine(*this, *line);
  onWordFoundAction(line->answer);
  HintHooks::Get().wordCompleted.Run(line->answer);
  if (TextPreview* const preview = TextPreview::instance()) preview->FadeOut();
}

// ---- hints that features give ----

void WordRegion::DoFreeHint(LineWord* line, Cell* cell, SceneObject* hintAnimStartTransform) {
  // Unlike HintClick this neither checks a price nor counts the hint. Whoever calls it does the
  // counting, as HintReward does.
  if (!line || !cell) return;
  isMovingObjectCollected = false;
  // The letter opens first, and the place that ShowHint returns goes straight to the listeners.
  onHintUsedAtLocation(line->ShowHint(cell));
  DoHintAnimation(cell->getLetter(), hintAnimStartTransform);
  ApplyHintToLine(line, cell);
  ShowEffect(*this, *cell, kHintFlight);
  UpdateBoard(*this, line);
}

void WordRegion::HintReward() {
  LineWord* const line = MostFoundOpenLine(lines);
  // Empty when no line is open, so a finished board gives no reward and counts nothing.
  const std::vector<Cell*> hidden = line ? line->HiddenCells() : std::vector<Cell*>();
  if (hidden.empty()) return;
  DoFreeHint(line, hidden.front(), nullptr);
  CountForLevel();
  if (MainController* const flow = MainController::instance())
    flow->SetHintsUsed(flow->HintsUsed() + 1);
  PlayerProperties& player = *App::Player()->properties;
  // The reward counts towards the chapter although it costs nothing, while Count leaves free hints
  // out of that number.
  ++player.HintsUsedOnCurrentChapter;
  player.Save(true);
}

// Reacts to a letter that the caller has already opened: it opens no cell, charges nothing and
// counts nothing. Both line and cell must be given, as they are used unchecked.
void WordRegion::MegalHint(LineWord* line, Cell* cell) {
  if (WGFTUXManager::IsShowing()) return;
  isMovingObjectCollected = false;
  onHintUsedAtLocation(cell->object()->worldPosition());
  if (line->isShown) {
    CompleteLine(*this, *line);
    HintHooks::Get().wordCompleted.Run(line->answer);
  }
  ShowEffect(*this, *cell);
  CheckLinesShowing();
  CheckGameComplete();
}

// ---- how the letter arrives ----

void WordRegion::DoHintAnimation(SceneObject* letterGroup, SceneObject* startTransform) {
  constexpr float kRest = 0.05f;      // seconds
  constexpr int kAboveTheScreen = 4;  // but below windows

  const auto* const features = HintFeatureManager::Instance();
  // Without a start of its own the letter flies from the regular hint button. If there is none
  // either, it simply stays in its cell.
  if (!startTransform && features && features->wgHbutton)
    startTransform = features->wgHbutton->object();
  if (!startTransform) return;

  // The search begins at the parent, so it finds the canvas around the letter and not the one
  // added next.
  const auto* const lifted = letterGroup->parent()->GetAbove<Canvas>();  // in a spotlight
  const Ref<Canvas> canvas = letterGroup->Add<Canvas>();
  // At least 4, and above the surrounding canvas: an order of 10 around the letter gives 11, an
  // order of 2 gives max(4, 3) = 4, and no canvas at all gives 4.
  canvas->SetOrder(std::max(kAboveTheScreen, lifted ? lifted->order() + 1 : 0));
  const KestrelUtils* const shared = KestrelUtils::instance();
  // Copied beneath the letter so that it travels along.
  const Ref<SceneObject> trail = shared && shared->tileTrailEffect
                                     ? SceneObject::Copy(shared->tileTrailEffect, letterGroup)
                                     : nullptr;
  // The letter already belongs to its cell; it is put at the start only now and then flies back.
  letterGroup->SetWorldPosition(startTransform->worldPosition());
  Sequence(letterGroup)
      .Append(Tween::Move(letterGroup, {}, kHintFlight))
      .Wait(kRest)
      .Call(letterGroup, [canvas, trail] {
        // After 0.4 + 0.05 seconds the extra canvas goes, so that the letter is drawn in the order
        // of its surroundings again.
        SceneObject::Destroy(canvas);
        if (trail) trail->Destroy();
      });
}

// ---- tutorials ----

void WordRegion::OnHintDemoEnable() {
  _hintDemoFTUX = true;
}

void WordRegion::OnHintDemoDisable() {
  // The flag is cleared by a scheduled callback and not within this call, so HintClick goes on
  // refusing paid hints until that has run.
  After(0, "hint demo", {this, [this] { _hintDemoFTUX = false; }});
}
