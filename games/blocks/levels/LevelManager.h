#pragma once
// Where levels come from: first the chapters that ship with the game, then generated ones without
// end (see ChapterGenerator). GamePlay asks here whenever there is no saved game to go on with.

#include "app/KestrelSingleton.h"
#include "games/blocks/levelfile/ChapterRef.h"
#include "games/blocks/levelfile/Level.h"

namespace Tessarock {

class LevelManager : public KestrelSingletonSelfGenerating<LevelManager> {
 public:
  static constexpr std::string_view PREFKEY_CHAPTER_DATA = "tkq_chapterdata";

  void Initialize();
  void LoadChapterData();
  const ChapterRef& CurrentChapter() const { return currentChapter; }
  const LevelRef* FindLevel(int levelId) const;  // in that chapter, or none

  std::shared_ptr<Level> GetGameLevel(GameMode mode);  // none for a mode without levels

  static int GetChapterIdFromPlayerLevel(int level);
  static int GetLevelIdFromChapterId(int chapterId);  // its first

  static Level CreateLevel(const LevelRef& levelRef);
  static void MergeSpecialLayoutToLevelLayout(GridLayout& base, const GridLayout& special,
                                              GridLayout::NodeType flag);

  void OnCreated() override { Initialize(); }

 private:
  Level GetGameLevelForChallengeMode();
  static Level GetGameLevelForZenMode();
  static void AddGoalsRemoveColorsForLevel(Level& level, const LevelRef& levelRef);
  static void SetupAdditionalMechanicsForLevel(Level& level, const LevelRef& levelRef);

  ChapterRef currentChapter;
};

}  // namespace Tessarock
