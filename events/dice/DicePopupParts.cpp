#include "events/dice/DicePopupParts.h"

#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

using Entry = WGSnakesAndLaddersBoardProgressUI;
using Header = WGSnakesAndLaddersBoardPopupHeader;
using Die = WGSnakesAndLaddersDiceRollAnim;

static const auto entry = Describe<Entry, Component>("WGSnakesAndLaddersBoardProgressUI")
                              .Required("inProgressGroup", &Entry::inProgressGroup)
                              .Required("notInProgressGroup", &Entry::notInProgressGroup)
                              .Required("checkMark", &Entry::checkMark)
                              .Required("progressText", &Entry::progressText)
                              .Required("boardIndex", &Entry::boardIndex);
static const auto header = Describe<Header, Component>("WGSnakesAndLaddersBoardPopupHeader")
                               .Field("progress", &Header::progress);
static const auto die = Describe<Die, Component>("WGSnakesAndLaddersDiceRollAnim")
                            .Required("pointImg", &Die::pointImg)
                            .Field("pointSp", &Die::pointSp);
static const auto reward =
    Describe<SnakesAndLaddersSpaceRewardUI, Component>("SnakesAndLaddersSpaceRewardUI");
static const auto rules =
    Describe<WGSnakesAndLaddersInfoPopup, Component>("WGSnakesAndLaddersInfoPopup");

void Entry::Setup(int boardNum, bool isCurrentBoard, int percentProgress) {
  inProgressGroup->SetActive(isCurrentBoard);
  notInProgressGroup->SetActive(!isCurrentBoard);
  progressText->SetText(Format("{0}%", percentProgress));
  checkMark->SetActive(percentProgress == 100);
  boardIndex->SetText(percentProgress == 100 ? "" : ToText(boardNum));
}

void Header::Setup(const std::vector<SnakesAndLaddersEvent::Board>& boards, int currentIndex) {
  for (int i = 0; i < std::ssize(boards); ++i)
    progress.at(i)->Setup(i + 1, i == currentIndex, boards[i].WholePercent());
}

Routine Die::AnimateRandomPointSp(int result) {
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
