#pragma once
// Where a game mode gets the level to play: the first 300 from chapter files of a hundred levels
// each, later ones from the generator. The first hundred differ by the player's bucket. It reads
// copies of the shipped files in the app's data folder, which the level editor may change, and
// holds only the one in use.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "games/rescue/levels/LevelKeys.h"
#include "games/rescue/levels/PWQLevelData.h"

namespace Pawlexa {

class PWQDataParser : public KestrelSingletonSelfGenerating<PWQDataParser>, public LevelKeys {
 public:
  static constexpr int PREDETERMINED_LEVELS = 300, kLevelsAFile = 100;
  static constexpr Key PP_SAVED = "PP_SavedDataOnce";

  void Init(bool forceInit = false);
  std::shared_ptr<PWQLevelData> GetLevelData(int level);  // a new record, with its letters

  Json getLevelChapterData(int level);  // the levels of the chapter that holds it
  int GetChapterForPlayerLevel(int level);
  std::string GetChapterFilePath(int chapter) const;  // the file that it was read from
  void StoreChapter(int chapter, const Json& file);   // in force at once

  void OnCreated() override { object()->Survive(); }
  void OnStart() override { Init(); }

 private:
  void LoadAllData();
  void CopyShippedFiles() const;
  std::shared_ptr<PWQLevelData> GetPredefinedLevel(int level);

  std::map<int, Json> chapterData;
  bool initd = false;
  std::string predefinedLevelBucket;
  int file_ = 0;  // which hundred
  std::string loadedFile_;
};

}  // namespace Pawlexa
