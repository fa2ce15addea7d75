/*
 * Drives one template in two roles, a chapter's progress bar or its coin: Setup and SetupAsCoin
 * each switch the other's group off. GrowBy replays the last step of a bar that Setup has already
 * filled.
 */
#include "words/completion/ChapterBookProgressElement.h"

#include "common/meters/ExtraProgress.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(ChapterBookProgressElement, Component) {
  REQUIRED(bar, extraProgress, chapterText, checkMark, coinGroup, coinReward, coinRewardGlow);
}

void ChapterBookProgressElement::Setup(int chapter, float completeProgress) {
  const bool complete = completeProgress >= 1;
  extraProgress->target = 1;
  extraProgress->SetCurrent(completeProgress);
  chapterText->SetText(RomanNumeralize(chapter));
  chapterText->object()->SetActive(!complete);
  checkMark->SetActive(complete);
  bar->SetActive(true);
  coinGroup->SetActive(false);
}

void ChapterBookProgressElement::SetupAsCoin(float completeProgress, bool lastChapterInBook,
                                             bool isCurrentChapter) {
  // A finished chapter loses its coin unless it is the current one, and the last of a book has
  // none.
  const bool shown = !lastChapterInBook && (isCurrentChapter || completeProgress < 1);
  bar->SetActive(false);
  coinGroup->SetActive(true);
  coinReward->SetActive(shown);
  coinRewardGlow->SetActive(shown && isCurrentChapter && completeProgress >= 1);
}

void ChapterBookProgressElement::GrowBy(float lastStep, float delay) {
  const float now = extraProgress->current();
  // Steps back at once, so that the end value does not show during the delay: from 0.6 with a step
  // of 0.2 to 0.4, then up again in half a second.
  extraProgress->SetCurrent(now - lastStep);
  Tween::Number(extraProgress, now - lastStep, now, 0.5f,
                {extraProgress.get(), &ExtraProgress::SetCurrent})
      .SetDelay(delay);
}

std::string ChapterBookProgressElement::RomanNumeralize(int num) {
  static constexpr std::string_view kNumerals[] = {"I", "II", "III", "IV", "V"};
  // Beyond the table it falls back to digits: 4 gives IV, 6 gives 6.
  return num >= 1 && num <= 5 ? std::string(kNumerals[num - 1]) : ToText(num);
}
