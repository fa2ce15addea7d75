#pragma once
// The board in the window of snakes and ladders: a winding path of spaces in a scroll view, with
// ladders and snakes drawn from its definition, and the pawn that walks it.

#include "engine/scene/Component.h"
#include "events/dice/DiceProgress.h"

class SnakesAndLaddersBoardSpace : public Component {
 public:
  Ref<Label> number;
  Ref<SceneObject> marks;  // number and gift, which no ladder may hide
  Ref<SceneObject> rewardGround, rewardMark;
  SnakesAndLaddersEvent::BoardSpace BoardSpaceInfo;

  void Setup(const SnakesAndLaddersEvent::BoardSpace& space);
};

namespace SnakesAndLaddersEvent {

class WGSnakesAndLaddersBoardUI : public Component {
 public:
  Ref<ScrollView> boardScrollRect;
  std::vector<Ref<SceneObject>> boards;  // one for each definition
  Ref<SceneObject> boardSpaceMoldkit, pawnMoldkit;
  float pawnMoveDurationInSec = 0.5f;

  void UpdateBoard(const Board* forceUpdateBoard = nullptr);  // an unfinished one stays
  SnakesAndLaddersBoardSpace* GetBoardSpace(int num) const;
  RoutineHandle MovePawn(int start, int end, int final, Action onPawnLanded = {});
  void SnapToPosition(int spaceNum);
  void ScrollToPosition(int endSpace);

  static int GetRowIndex(int space) {
    return std::max(space - 1, 0) / BoardDefinition::COLS_PER_ROW;
  }
  static bool IsDifferentRow(int a, int b) { return GetRowIndex(a) != GetRowIndex(b); }

  void OnEnabled() override { UpdateBoard(); }

 private:
  void Draw();
  void DrawLadder(Vec2 foot, Vec2 top);
  void DrawSnake(Vec2 head, Vec2 tail, int which);
  void SetupScrollPositions();
  Routine ShowTargetArea();
  void SpawnPawn(int num);
  Routine MovePawnAndScrollStepline(int start, int end, int final, Action onPawnLanded);
  Routine StepTo(int space, float jump);

  Board currentBoard;  // as far as the pawn has been shown to go
  Ref<SceneObject> board, pawn;
  std::vector<Ref<SnakesAndLaddersBoardSpace>> spaces_;
  std::vector<float> scrollPositions;  // by row
  RoutineHandle overview_;
};

}  // namespace SnakesAndLaddersEvent
