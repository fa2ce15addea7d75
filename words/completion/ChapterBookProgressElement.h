#pragma once
// One chapter in the bar of a book. The same template serves the row of bars and the row of coins.

#include "engine/scene/Component.h"

#include <string>

class ExtraProgress;

class ChapterBookProgressElement : public Component {
 public:
  Ref<SceneObject> bar, checkMark, coinGroup, coinReward, coinRewardGlow;
  Ref<ExtraProgress> extraProgress;
  Ref<Label> chapterText;

  // Chapters count from 1, progress goes from 0 to 1.
  void Setup(int chapter, float completeProgress);
  void SetupAsCoin(float completeProgress, bool lastChapterInBook, bool isCurrentChapter);
  void GrowBy(float lastStep, float delay);  // up to where it is
  static std::string RomanNumeralize(int num);
};
