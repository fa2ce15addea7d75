#include "events/dice/DicePopupParts.h"

#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGSnakesAndLaddersBoardProgressUI, Component) {
  REQUIRED(inProgressGroup, notInProgressGroup, checkMark, progressText, boardIndex);
}
DESCRIBE(WGSnakesAndLaddersBoardPopupHeader, Component) {
  FIELDS(progress);
}
DESCRIBE(WGSnakesAndLaddersDiceRollAnim, Component) {
  REQUIRED(pointImg);
  FIELDS(pointSp);
}
DESCRIBE(SnakesAndLaddersSpaceRewardUI, Component) {}
DESCRIBE(WGSnakesAndLaddersInfoPopup, Component) {}

void WGSnakesAndLaddersBoardProgressUI::Setup(int boardNum, bool isCurrentBoard,
                                              int percentProgress) {
  inProgressGroup->SetActive(isCurrentBoard);
  notInProgressGroup->SetActive(!isCurrentBoard);
  progressText->SetText(Format("{0}%", percentProgress));
  checkMark->SetActive(percentProgress == 100);
  boardIndex->SetText(percentProgress == 100 ? "" : ToText(boardNum));
}

void WGSnakesAndLaddersBoardPopupHeader::Setup(
    const std::vector<SnakesAndLaddersEvent::Board>& boards, int currentIndex) {
  for (int i = 0; i < std::ssize(boards); ++i)
    progress.at(i)->Setup(i + 1, i == currentIndex, boards[i].WholePercent());
}

Routine WGSnakesAndLaddersDiceRollAnim::AnimateRandomPointSp(int result) {
  constexpr int kRounds = 2;
  std::vector<std::string> faces = pointSp;
  Random().Shuffle(faces);
  for (size_t i = 0; i < faces.size() * kRounds; ++i) {
    pointImg->SetSprite(faces[i % faces.size()]);
    co_await Seconds(0.1);
  }
  co_await Seconds(0.1);
  pointImg->SetSprite(pointSp.at(result - 1));
}
