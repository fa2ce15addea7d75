/*
 * Draws one bar and one coin element for each chapter of a book, filled by how far the player has
 * come. Setup works from the level just played and reuses the elements of earlier calls through
 * Element, which adds those still lacking. GrowLastLevel relies on the elements that Setup has
 * made.
 */
#include "words/completion/ChapterBookProgressBar.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "words/completion/ChapterBookProgressElement.h"
#include "words/completion/CompletionHooks.h"
#include "words/levels/ChapterBookLogic.h"

DESCRIBE(ChapterBookProgressBar, Component) {
  REQUIRED(progressChapterElementMoldkit, elementGrid, elementCoinGrid);
}

void ChapterBookProgressBar::Setup(int playerLevel, bool showIncomplete) {
  const int played = playerLevel - 1;
  const int chapters = ChapterBookLogic::GetChaptersPerBook(played);
  const int current = ChapterBookLogic::GetCurrentChapter(played);
  // Counts the played level too: with a chapter of 10 levels that starts at 11, reaching 18 gives
  // 18 - 11 = 7 and a part of 0.7. Reaching 21 gives 10 and a full bar, because the chapter is
  // still that of level 20.
  const int levelsDone = playerLevel - ChapterBookLogic::GetFirstLevelOfChapter(played);
  const float part = static_cast<float>(levelsDone) /
                     static_cast<float>(ChapterBookLogic::GetLevelsPerChapter(played));
  const bool bookAtEnd = CompletionHooks::Get().library();  // instead of coins

  for (int chapter = 1; chapter <= chapters; ++chapter) {
    const float ofCurrent = showIncomplete ? 0 : part;
    // The comparison turns into 1 for chapters before the current one and 0 for those after it.
    const float progress = chapter == current ? ofCurrent : chapter < current;
    Element(elementInstances, *elementGrid, chapter).Setup(chapter, progress);
    Element(elementCoinInstances, *elementCoinGrid, chapter)
        .SetupAsCoin(progress, bookAtEnd && chapter == chapters, chapter == current);
  }
  // A book with fewer chapters than the one shown before leaves elements over; they are switched
  // off and kept for later.
  for (auto* row : {&elementInstances, &elementCoinInstances})
    for (size_t i = static_cast<size_t>(chapters); i < row->size(); ++i)
      (*row)[i]->object()->SetActive(false);
}

void ChapterBookProgressBar::GrowLastLevel(int playerLevel, float delay) {
  const int played = playerLevel - 1;
  const size_t chapter = static_cast<size_t>(ChapterBookLogic::GetCurrentChapter(played) - 1);
  // One level's share of the chapter, 0.1 for a chapter of 10 levels.
  elementInstances[chapter]->GrowBy(
      1.f / static_cast<float>(ChapterBookLogic::GetLevelsPerChapter(played)), delay);
}

ChapterBookProgressElement& ChapterBookProgressBar::Element(
    std::vector<Ref<ChapterBookProgressElement>>& row, SceneObject& parent, int chapter) const {
  // Chapters count from 1. At most one element is added per call, so a row has to be asked for its
  // chapters in ascending order without gaps, as the loop in Setup does.
  const size_t index = static_cast<size_t>(chapter - 1);
  if (index == row.size())
    row.push_back(SceneObject::Copy(progressChapterElementMoldkit, &parent)
                      ->Get<ChapterBookProgressElement>());
  row[index]->object()->SetActive(true);
  return *row[index];
}
