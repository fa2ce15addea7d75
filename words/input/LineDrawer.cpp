/*
 * A place on the screen becomes a slot in SlotToTake, which asks the wheel and then the allowed
 * slots. Select and DropLast change currentIndexes by one letter and send the new word to the
 * preview, whose text is what EndDrag submits, so the two have to change together. Draw rebuilds
 * the line from currentIndexes, with the finger as its loose end. A swipe runs DoPointerDown,
 * BeginDrag, DoDrag as often as needed, then EndDrag.
 */
#include "words/input/LineDrawer.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Line.h"
#include "ui/audio/Play.h"
#include "ui/themes/ThemesHandler.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/input/LineDrawerParticles.h"
#include "words/input/Pan.h"
#include "words/input/TextPreview.h"
#include "words/levels/Lists.h"

#include <algorithm>
#include <utility>

DESCRIBE(LineDrawer, Component) {
  FIELDS(lineDrawerParticles);
  Function(LineDrawer::Event_OnEnableAllLetters, &LineDrawer::OnEnableAllLetters);
}

void LineDrawer::OnCreated() {
  OneInScene::OnCreated();
  NotificationCenter::DefaultCenter()->AddObserver(this, Event_OnEnableAllLetters);
}

void LineDrawer::OnStart() {
  if (const ThemesHandler* const themes = App::ThemesHandler())
    GetOrAdd<Line>()->SetColor(themes->CurrentTheme()->themeSettings().lineDragColor);
  if (WordRegion* const board = WordRegion::instance())
    board->onWordFound.Add(this, &LineDrawer::OnWordFound);
}

static bool LevelIsComplete() {
  const MainController* const flow = MainController::instance();
  return flow && flow->isGameComplete;
}

// ---- the finger ----

void LineDrawer::DoPointerDown(Vec2 screenPoint) {
  if (LevelIsComplete() || isDragging) return;
  mousePoint = screenPoint;
  if (const int slot = SlotToTake(screenPoint); slot >= 0 && currentIndexes.empty()) Select(slot);
  Draw(false);
}

void LineDrawer::BeginDrag() {
  if (LevelIsComplete()) return;
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, TextPreview::ON_DRAG_BEGIN);
  isDragging = true;
}

void LineDrawer::DoDrag(Vec2 screenPoint) {
  if (LevelIsComplete()) return;
  // A quick finger is seen only here and there; it takes the letters in between all the same.
  constexpr float kStep = 20;
  // One that it only brushes on its way to the next but one stays where it is.
  constexpr float kMiddle = 0.7f;
  const Vec2 from = mousePoint;
  // Cuts the way into parts shorter than kStep: 50 units give 1 + 2 = 3 steps of about 16.7. The 1
  // also keeps a finger that did not move from dividing by zero.
  const int steps = 1 + static_cast<int>(from.DistanceTo(screenPoint) / kStep);
  for (int step = 1; step <= steps; ++step) {
    mousePoint = Lerp(from, screenPoint, static_cast<float>(step) / static_cast<float>(steps));
    if (const int slot = SlotToTake(mousePoint, kMiddle); slot >= 0) PassOver(slot);
  }
  if (isDragging) Draw(true);
}

void LineDrawer::PassOver(int slot) {
  const size_t count = currentIndexes.size();
  // Going back to the letter before the last undoes the last: with 3, 1, 4 held, slot 1 leaves 3,
  // 1. Slots 3 and 4 would change nothing.
  if (count > 1 && currentIndexes[count - 2] == slot) {
    DropLast();
  } else if (!Holds(currentIndexes, slot)) {
    Select(slot);
  }
}

void LineDrawer::EndDrag(bool checkAnswer) {
  // The last letter counts wherever the finger leaves it.
  if (std::exchange(isDragging, false) && checkAnswer && !LevelIsComplete())
    if (const int slot = SlotToTake(mousePoint); slot >= 0 && !Holds(currentIndexes, slot))
      Select(slot);
  TextPreview* const preview = TextPreview::instance();
  // After a button has dropped the word the pill is fading, and lifting the finger then ends here
  // instead of submitting the same text.
  if (!preview || preview->IsInvisibleOrFading()) return;
  WordRegion* const board = WordRegion::instance();
  if (checkAnswer && board && !LevelIsComplete()) {
    board->CheckAnswer(preview->GetText());
  } else {
    preview->FadeOut();
  }
  // Cleared after the answer is checked, because OnWordFound takes the places for its sparks from
  // these indexes.
  currentIndexes.clear();
  Draw(false);
  if (Pan* const wheel = Pan::instance()) wheel->UnhighlightAllLetters();
}

// ---- letters ----

void LineDrawer::AllowAll() {
  // Keeps the size, so an empty list stays empty and nothing opens before the wheel has set it.
  allowedPositions.assign(allowedPositions.size(), true);
}

int LineDrawer::SlotToTake(Vec2 screenPoint, float part) const {
  const Pan* const wheel = Pan::instance();
  const int slot = wheel ? wheel->IsInRectofAnyTile(screenPoint, part) : -1;
  const auto index = static_cast<size_t>(slot);
  return slot >= 0 && index < allowedPositions.size() && allowedPositions[index] ? slot : -1;
}

void LineDrawer::Select(int slot) {
  // Needs no check for a wheel: the slots passed in come from SlotToTake, which finds none without
  // one.
  Pan::instance()->HighlightLetter(slot, true);
  currentIndexes.push_back(slot);
  ShowWord();
  PlaySound("LetterSelect", static_cast<int>(currentIndexes.size()) - 1);
}

void LineDrawer::DropLast() {
  Pan::instance()->HighlightLetter(currentIndexes.back(), false);
  currentIndexes.pop_back();
  ShowWord();
}

void LineDrawer::ShowWord() const {
  TextPreview* const preview = TextPreview::instance();
  if (!preview) return;
  preview->SetIndexes(currentIndexes);
  preview->SetActive(true, false);
  preview->FadeIn();
}

void LineDrawer::OnWordFound() {
  if (lineDrawerParticles && !currentIndexes.empty()) lineDrawerParticles->Play(BuildPoints(false));
}

// ---- the line ----

std::vector<Vec2> LineDrawer::BuildPoints(bool includeMousePoint) const {
  // With one letter the finger is added even over that letter, for a single point makes no line.
  // Without letters the wheel is not touched, so it may be missing then.
  const Pan* const wheel = Pan::instance();
  std::vector<Vec2> points;
  for (const int slot : currentIndexes) points.push_back(wheel->LetterPosition(slot));
  // Over a letter that was taken the line rests on it.
  if (includeMousePoint && !points.empty() &&
      (points.size() == 1 || !Holds(currentIndexes, wheel->IsInRectofAnyTile(mousePoint))))
    points.push_back(mousePoint);
  return points;
}

// A Catmull-Rom curve through all points.
static std::vector<Vec2> Smooth(std::vector<Vec2> points) {
  const size_t spans = points.size() - 1, steps = 8 * (points.size() + 2);
  // Each span needs a neighbour on both sides, so the ends are mirrored outwards: 0 and 10 gain
  // -10 and 20, which makes two points a straight line. At least two must come in.
  points.insert(points.begin(), points[0] * 2 - points[1]);
  points.push_back(points[spans + 1] * 2 - points[spans]);
  std::vector<Vec2> curve;
  for (size_t step = 1; step <= steps; ++step) {
    const float way = static_cast<float>(step * spans) / static_cast<float>(steps);
    // With 3 points there are 2 spans and 40 steps: step 25 lies at 1.25, a quarter into span 1.
    // Step 40 gives 2, and the limit turns that into span 1 with t = 1, the last point.
    const size_t span = std::min(static_cast<size_t>(way), spans - 1);
    const float t = way - static_cast<float>(span);
    const Vec2 a = points[span], b = points[span + 1], c = points[span + 2], d = points[span + 3];
    curve.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                     (b * 3 - a - c * 3 + d) * (t * t * t)) /
                    2);
  }
  return curve;
}

void LineDrawer::Draw(bool includeMousePoint) {
  std::vector<Vec2> points = BuildPoints(includeMousePoint);
  Line* const line = GetOrAdd<Line>();
  if (points.size() < 2) return line->Clear();
  for (Vec2& point : points) point = object()->FromWorld(point);
  line->SetPoints(Smooth(std::move(points)));
}
