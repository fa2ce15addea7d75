/*
 * Draws the current board, scrolls it and walks the pawn over it. UpdateBoard copies the handler's
 * board into currentBoard, and that copy trails the real progress: it moves on when a walk ends,
 * so an unfinished board stays on screen although the handler may be ahead. Drawing, pawn and
 * lines share PlaceOf for their positions, while scrolling looks up a height by row in
 * scrollPositions. The scroll positions and the drawing must be ready before ShowTargetArea
 * starts, and MovePawn stops that routine before it begins to walk.
 */
#include "events/dice/WGSnakesAndLaddersBoardUI.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Line.h"
#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "ui/audio/Play.h"

#include <cmath>
#include <numbers>

DESCRIBE(SnakesAndLaddersBoardSpace, Component) {
  REQUIRED(number, marks, rewardGround, rewardMark);
}

void SnakesAndLaddersBoardSpace::Setup(const SnakesAndLaddersEvent::BoardSpace& space) {
  BoardSpaceInfo = space;
  object()->SetName(Concat("Space", space.Number));
  number->SetText(ToText(space.Number));
  rewardGround->SetActive(space.IsRewardSpace);
  rewardMark->SetActive(space.IsRewardSpace);
}

namespace SnakesAndLaddersEvent {

DESCRIBE(WGSnakesAndLaddersBoardUI, Component) {
  REQUIRED(boardScrollRect, boardSpaceMoldkit, pawnMoldkit);
  FIELDS(boards, pawnMoveDurationInSec);
}

// Distance between the middles of neighbouring spaces, across and up.
static constexpr Vec2 kPitch{154, 184};
static constexpr float kMargin = 230;  // to the middle of the first and the last row

// From the middle of the board's lower edge. Every other row runs from right to left.
static Vec2 PlaceOf(int space) {
  constexpr int kLast = BoardDefinition::COLS_PER_ROW - 1;
  // With five columns, say, space 7 is in row 1 with along 1. That row is odd, so its column is 4
  // - 1 = 3, one to the right of the middle: x is 154 and y is 184 + 230 = 414.
  const int row = WGSnakesAndLaddersBoardUI::GetRowIndex(space),
            along = (space - 1) % BoardDefinition::COLS_PER_ROW;
  const auto column = static_cast<float>(row % 2 ? kLast - along : along);
  return Vec2{column - kLast / 2.f, static_cast<float>(row)} * kPitch + Vec2{0, kMargin};
}

// ---- drawing ----

void WGSnakesAndLaddersBoardUI::UpdateBoard(const Board* forceUpdateBoard) {
  const auto& event = SnakesAndLaddersEventHandler::Instance;
  // The test uses the copy, not the handler's board. A board just won is replaced the next time
  // this runs, once the pawn has been seen to reach its end.
  if (!event || (board && !currentBoard.IsFinished())) return;
  currentBoard = forceUpdateBoard ? *forceUpdateBoard : event->GetCurrentBoard();
  board = boards.at(currentBoard.GetIndex());
  for (SceneObject* const one : boards) one->SetActive(one == board.get());
  boardScrollRect->content = board;
  SetupScrollPositions();
  Draw();
  overview_ = StartRoutine(ShowTargetArea());
}

void WGSnakesAndLaddersBoardUI::Draw() {
  const BoardDefinition& definition = *currentBoard.Definition;
  while (SceneObject* const old = board->child(0)) old->DestroyNow();
  spaces_.clear();
  // Ten rows, for example, give 9 * 184 + 230 for the middle of the last row and 230 above it,
  // 2116 in all.
  board->SetSizeDelta({0, PlaceOf(definition.MaxSpaceCount).y + kMargin});

  Line* const road = Resources::Make<Line>("events/dice/road", board);
  for (const BoardSpace& space : definition.BoardSpaces) {
    const int along = space.Number % BoardDefinition::COLS_PER_ROW;
    // Only the first and the last space of a row become points of the road. With five columns
    // these are 1, 5, 6, 10 and so on, and the line from 5 to 6 makes the turn.
    if (along <= 1) road->AddPoint(PlaceOf(space.Number));
    // Decorates spaces 2, 7, 12, 17 and so on; those divisible by 3, such as 12 and 27, get the
    // mushroom. The offset is about half a pitch each way, which puts it between the rows.
    if (space.Number % 5 == 2)
      Resources::Make(space.Number % 3 ? "events/dice/flower" : "events/dice/mushroom", board)
          ->SetAnchored(PlaceOf(space.Number) + Vec2{along == 1 ? -76.f : 76.f, 92});
    SceneObject* const made = SceneObject::Copy(boardSpaceMoldkit, board);
    made->SetActive(true);
    made->SetAnchored(PlaceOf(space.Number));
    spaces_.push_back(made->Get<SnakesAndLaddersBoardSpace>());
    spaces_.back()->Setup(space);
  }
  constexpr Vec2 kBesideNumber{18, -16};
  int snakes = 0;
  for (const auto& [from, to, reward] : definition.BoardSpaces) {
    // A target of -1 means that neither a ladder nor a snake starts here. Otherwise a higher
    // target makes a ladder and a lower one a snake.
    if (to == -1) continue;
    const Vec2 start = PlaceOf(from) + kBesideNumber, end = PlaceOf(to) + kBesideNumber;
    to > from ? DrawLadder(start, end) : DrawSnake(start, end, snakes++);
  }
  // The marks move from their spaces to the board after the ladders and snakes were added, so that
  // they lie on top. They are anchored to the middle of the lower edge, where PlaceOf measures
  // from, and so can take over the position of their space.
  for (const SnakesAndLaddersBoardSpace* const space : spaces_) {
    space->marks->SetParent(board, false);
    space->marks->SetAnchor({0.5f, 0});
    space->marks->SetAnchored(space->object()->anchored());
  }
}

void WGSnakesAndLaddersBoardUI::DrawLadder(Vec2 foot, Vec2 top) {
  Resources::Make<Line>("events/dice/ladder", board)->SetPoints({foot, top});
}

// The body is a sine curve around the line from head to tail, which must not be the same point, as
// the length is divided by. Each 115 units give half a wave, with two at least: a length of 460
// gives 4 half waves and 33 points. The swing grows over the first fifth, so the neck leaves the
// head gently, and a whole number of half waves brings the curve back to the line at the tail.
void WGSnakesAndLaddersBoardUI::DrawSnake(Vec2 head, Vec2 tail, int which) {
  constexpr const char* kKinds[] = {"red", "violet", "blue"};
  const float length = head.DistanceTo(tail), waves = std::max(std::round(length / 115), 2.f);
  const Vec2 along = (tail - head) / length, across{-along.y, along.x};
  std::vector<Vec2> points;
  for (float step = 0, steps = waves * 8; step <= steps; ++step) {
    const float t = step / steps;
    const float aside = std::sin(t * waves * std::numbers::pi_v<float>) * std::min(t * 5, 1.f);
    points.push_back(Lerp(head, tail, t) + across * (aside * 26));
  }
  SceneObject* const snake =
      Resources::Make(Concat("events/dice/snake-", kKinds[which % 3]), board);
  for (Line* const line : snake->GetAllBelow<Line>()) line->SetPoints(points);
  snake->Find("Head")->SetAnchored(head);
}

SnakesAndLaddersBoardSpace* WGSnakesAndLaddersBoardUI::GetBoardSpace(int num) const {
  // Spaces count from 1 and the vector from 0, so the definition has to list them in order.
  return num >= 1 && num <= std::ssize(spaces_) ? spaces_[num - 1].get() : nullptr;
}

// ---- scrolling ----

void WGSnakesAndLaddersBoardUI::SetupScrollPositions() {
  // Ten rows on one of the first three boards give 0.07, then 0.1 to 0.8, then 0.96 and 1. That is
  // one entry more than there are rows, which leaves the very top for a row index of ten.
  const int rows = currentBoard.Definition->GetRows();
  const float step = 1.f / static_cast<float>(rows);
  scrollPositions = {0.7f * step};
  for (int row = 1; row < rows - 1; ++row)
    scrollPositions.push_back(static_cast<float>(row) * step);
  scrollPositions.push_back(currentBoard.GetIndex() >= 3 ? 0.975f : 0.96f);
  scrollPositions.push_back(1);
}

void WGSnakesAndLaddersBoardUI::SnapToPosition(int spaceNum) {
  boardScrollRect->SetPosition({0, scrollPositions[GetRowIndex(spaceNum)]});
}

// From wherever the player may have dragged it.
void WGSnakesAndLaddersBoardUI::ScrollToPosition(int endSpace) {
  // Going from 1 to 0.1 takes 0.9 / 0.6 = 1.5 seconds, while a single row of 0.1 would take 0.17
  // and is held to 0.3.
  constexpr float kBoardsASecond = 0.6f, kShortest = 0.3f;
  const float from = boardScrollRect->position().y, to = scrollPositions[GetRowIndex(endSpace)];
  // An earlier scroll still under way would go on setting the position against this one.
  Tween::KillAll(this, "scroll");
  Tween::Number(this, from, to, std::max(std::abs(to - from) / kBoardsASecond, kShortest),
                [this](float y) {
                  boardScrollRect->SetPosition({0, y});
                })
      .SetEase(Ease::kInOutSine)
      .SetName("scroll");
}

Routine WGSnakesAndLaddersBoardUI::ShowTargetArea() {
  if (currentBoard.CurrentNumberSpace > 0) SpawnPawn(currentBoard.CurrentNumberSpace);
  if (currentBoard.IsSeen) co_return SnapToPosition(currentBoard.CurrentNumberSpace);
  EventProgress& progress = SnakesAndLaddersEventHandler::Instance->eventProgress;
  // Marked in the handler's progress, since currentBoard is a copy, and saved before the wait, so
  // that closing the window during the tour does not bring it back.
  progress.Boards[currentBoard.GetIndex()].IsSeen = true;
  progress.SaveToJSON();
  SnapToPosition(currentBoard.Definition->MaxSpaceCount);
  co_await Seconds(1.2);
  ScrollToPosition(currentBoard.CurrentNumberSpace);
}

// ---- the pawn ----

void WGSnakesAndLaddersBoardUI::SpawnPawn(int num) {
  pawn = SceneObject::Copy(pawnMoldkit, board);
  pawn->SetActive(true);
  pawn->SetAnchored(PlaceOf(num));
  Tween::Scale(pawn, 1, 0.25f).From(0).SetEase(Ease::kOutBack);
}

RoutineHandle WGSnakesAndLaddersBoardUI::MovePawn(int start, int end, int final,
                                                  Action onPawnLanded) {
  // The tour ends with a scroll of its own after a wait, which would pull the view away from the
  // walking pawn.
  overview_.Stop();
  return StartRoutine(MovePawnAndScrollStepline(start, end, final, onPawnLanded));
}

Routine WGSnakesAndLaddersBoardUI::MovePawnAndScrollStepline(int start, int end, int final,
                                                             Action onPawnLanded) {
  constexpr float kJump = 60;
  ScrollToPosition(start);
  co_await Seconds(pawnMoveDurationInSec);
  if (!pawn) {
    // A pawn that was not on the board yet appears on space 1, and start changes with it so that
    // the loop goes on from 2. A first roll ending on 4 shows 1, 2, 3, 4; one ending on 1 takes no
    // steps.
    SpawnPawn(start = 1);
    co_await Seconds(pawnMoveDurationInSec);
  }
  for (int space = start + 1; space <= end; ++space) {
    const bool turns = IsDifferentRow(space - 1, space);
    // The step up to the next row is a straight one without a hop, and the view follows before the
    // walk goes on.
    const float jump = turns ? 0 : kJump;
    co_await StepTo(space, jump);
    PlaySound("PawnStep");
    if (!turns) continue;
    ScrollToPosition(space);
    co_await Seconds(pawnMoveDurationInSec);
  }
  // The pawn first lands on the space that was rolled, then glides in a straight line to the other
  // end of the ladder or snake.
  if (final != end) {
    PlaySound(final > end ? "PawnClimbs" : "PawnSlides");
    ScrollToPosition(final);
    co_await StepTo(final, 0);
    co_await Seconds(pawnMoveDurationInSec + 0.2f);
  }
  currentBoard.CurrentNumberSpace = final;
  onPawnLanded();
}

Routine WGSnakesAndLaddersBoardUI::StepTo(int space, float jump) {
  const Vec2 from = pawn->anchored(), to = PlaceOf(space);
  const Tween step = Tween::Number(this, 0, 1, pawnMoveDurationInSec, [=, this](float t) {
                       // The hop is a parabola: 0 at both ends and exactly jump at t = 0.5, so 60
                       // units for a normal step.
                       pawn->SetAnchored(Lerp(from, to, t) + Vec2{0, 4 * jump * t * (1 - t)});
                     }).SetEase(Ease::kInOutSine);
  co_await step;
}

}  // namespace SnakesAndLaddersEvent
