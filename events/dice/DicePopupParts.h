#pragma once
// The small parts of the window of snakes and ladders: the five boards at its head, the die that
// tumbles, and the window with the rules.

#include "engine/scene/Component.h"
#include "events/dice/DiceProgress.h"

class WGSnakesAndLaddersBoardProgressUI : public Component {
 public:
  Ref<SceneObject> inProgressGroup, notInProgressGroup, checkMark;
  Ref<Label> progressText, boardIndex;

  void Setup(int boardNum, bool isCurrentBoard, int percentProgress);
};

class WGSnakesAndLaddersBoardPopupHeader : public Component {
 public:
  std::vector<Ref<WGSnakesAndLaddersBoardProgressUI>> progress;

  void Setup(const std::vector<SnakesAndLaddersEvent::Board>& boards, int currentIndex);
};

class WGSnakesAndLaddersDiceRollAnim : public Component {
 public:
  Ref<Image> pointImg;
  std::vector<std::string> pointSp;  // the six faces

  void Play(int result) { StartRoutine(AnimateRandomPointSp(result)); }

 private:
  Routine AnimateRandomPointSp(int result);
};

class SnakesAndLaddersSpaceRewardUI : public Component {};
class WGSnakesAndLaddersInfoPopup : public Component {};
