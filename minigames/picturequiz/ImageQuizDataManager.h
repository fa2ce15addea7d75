#pragma once
// Keeps a few levels of the picture quiz ready: picks words not played yet and gets their pictures,
// from the device or from the server.

#include "app/KestrelSingleton.h"
#include "minigames/picturequiz/ImageQuizLevels.h"

#include <deque>
#include <optional>

namespace KVQ::Minigames::ImageQuiz {

class ImageQuizDataManager : public KestrelSingleton<ImageQuizDataManager> {
 public:
  static constexpr int INITIAL_LEVELS_TO_BATCH_LOAD = 2, MINIMUM_IMAGE_COUNT_IN_CACHE = 5,
                       MAX_PER_IMAGE_DOWNLOAD_RETRIES = 1, MAX_IMAGE_FAIL_ATTEMPTS_BEFORE_ABORT = 3;
  enum class LoaderState { Idling, Loading };

  Event<> OnDataBegin;
  Event<bool> OnDataLoaded;  // true: as many as were wanted
  LoaderState DataLoaderState = LoaderState::Idling;

  static std::string IMAGE_CDN_URL();
  static std::string LocalImageStoragePath();

  std::deque<ImageQuizLevelInfo>& QuizLevels() { return stageQuizLevels; }  // the first is played
  const QuizUserData& GetUserQuizData() const { return userImageQuiz; }  // Nothing calls this yet.
  int FindLevelIndexOfWord(std::string_view word) const;                 // -1: none

  void Init();
  void LoadQuizLevels();
  void StopLoading();
  void ConsumeCurrentLevel();
  void ClearAllQuizLevels();
  void ResetLevelsPool(bool save);

 private:
  Routine Load(int wanted);
  std::optional<int> PickUnplayed(const std::vector<int>& filter);
  int MakeReadyFromDevice(int most);
  bool MakeReady(int index, TextureRef picture);
  std::string PictureName(int index) const;
  TextureRef StoredPicture(int index) const;
  ImageQuizLevelInfo GenerateLevelInfo(std::string_view word, TextureRef picture) const;
  void MarkWordsAsConsumed(const std::vector<std::string>& words, bool save);
  void LoadUserData();
  void SaveUserData() const;

  std::vector<QuizLevelData> rawLevelDatas;
  std::deque<ImageQuizLevelInfo> stageQuizLevels;
  QuizUserData userImageQuiz;
  std::vector<int> levelsLoadedButUnconsumed;
  RoutineHandle loadingStepline;
  bool isInitialized = false;
};

inline ImageQuizDataManager& Levels() {
  return *ImageQuizDataManager::Instance();
}

}  // namespace KVQ::Minigames::ImageQuiz
