#pragma once
// The chapters that come with the game. They are copied into the game's own folder once for each
// version of the app, and read from there once for each start.

#include "app/KestrelSingleton.h"
#include "games/blocks/levelfile/ChapterRef.h"

namespace Tessarock {

class TKQDataParser : public KestrelSingletonSelfGenerating<TKQDataParser> {
 public:
  static constexpr std::string_view PP_HasSynched = "PP_123j86_Sync";  // version of the copies

  void Initialize();  // once
  void LoadData();
  void LoadFromResources();
  void LoadDataIntoMemory();

  int TotalPredefinedLevels() const { return totalPredefinedLevels; }
  int TotalPredefinedChapters() const { return static_cast<int>(chaptersReference.size()); }
  // These three may give none.
  const ChapterRef* TutorialChapter() const {
    return tutorialChapter ? &*tutorialChapter : nullptr;
  }
  const ChapterRef* GetPredefinedChapterFromChapterId(int chapterId) const;
  const ChapterRef* GetPredefinedChapterDataFromLevel(int levelId) const;

  void OnCreated() override { Initialize(); }

 private:
  bool Take(std::string_view file, std::string_view text);

  int totalPredefinedLevels = 20;
  std::vector<ChapterRef> chaptersReference;
  std::optional<ChapterRef> tutorialChapter;
  bool isInitialized = false;
};

}  // namespace Tessarock
