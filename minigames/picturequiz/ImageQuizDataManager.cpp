/*
 * Keeps a queue of playable picture levels filled while the player works through it. Load picks
 * words that are neither played nor waiting, takes each picture from the device or downloads it,
 * and MakeReady appends the finished level. ConsumeCurrentLevel moves the front level's index from
 * the waiting list to the saved list of played ones and asks for more. Levels are tracked by their
 * index in rawLevelDatas, and DataLoaderState lets only one load run at a time.
 */
#include "minigames/picturequiz/ImageQuizDataManager.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/KeystashX.h"
#include "engine/data/Files.h"
#include "engine/data/Random.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"
#include "net/downloads/ImageLoadingController.h"
#include "net/downloads/ImageRequest.h"
#include "net/downloads/RemoteResourcesLoadingController.h"

#include <algorithm>

namespace KVQ::Minigames::ImageQuiz {

DESCRIBE(ImageQuizDataManager, Component) {}

static constexpr std::string_view kUsedLevels = "IMAGEQUIZ:usedLevels";

std::string ImageQuizDataManager::IMAGE_CDN_URL() {
  return MetaGameBehavior::ContentUrl("mg/iq/");
}

std::string ImageQuizDataManager::LocalImageStoragePath() {
  return ImageRequest::StoragePath() + "/cache/imgquiz";
}

void ImageQuizDataManager::Init() {
  if (std::exchange(isInitialized, true)) return;
  rawLevelDatas = ImageQuizDataParser::LoadData();
  LoadUserData();
}

// ---- the words played ----

void ImageQuizDataManager::LoadUserData() {
  // The saved numbers are indices into rawLevelDatas, so a change in the order of the source data
  // changes which words count as played.
  userImageQuiz.usedLevels = KeystashX::GetIntArray(kUsedLevels);
}

void ImageQuizDataManager::SaveUserData() const {
  KeystashX::SetIntArray(kUsedLevels, userImageQuiz.usedLevels);
}

void ImageQuizDataManager::ResetLevelsPool(bool save) {
  userImageQuiz.usedLevels.clear();
  if (save) SaveUserData();
}

// Case is ignored because the callers differ: finished levels carry the word in capitals, stored
// files in small letters.
int ImageQuizDataManager::FindLevelIndexOfWord(std::string_view word) const {
  for (int index = 0; index < std::ssize(rawLevelDatas); ++index)
    if (EqualsIgnoreCase(rawLevelDatas[index].word, word)) return index;
  return -1;
}

void ImageQuizDataManager::MarkWordsAsConsumed(const std::vector<std::string>& words, bool save) {
  for (const std::string& word : words) {
    const int index = FindLevelIndexOfWord(word);
    userImageQuiz.usedLevels.push_back(index);
    std::erase(levelsLoadedButUnconsumed, index);
  }
  if (save) SaveUserData();
}

void ImageQuizDataManager::ConsumeCurrentLevel() {
  if (stageQuizLevels.empty()) return;
  // Marked before the pop, as the word is read from the front level.
  MarkWordsAsConsumed({stageQuizLevels.front().word}, true);
  stageQuizLevels.pop_front();
  LoadQuizLevels();
}

// The dropped levels are not marked as played, so they can be picked again.
void ImageQuizDataManager::ClearAllQuizLevels() {
  stageQuizLevels.clear();
  levelsLoadedButUnconsumed.clear();
}

// When all have been played, all come again.
std::optional<int> ImageQuizDataManager::PickUnplayed(const std::vector<int>& filter) {
  // If the first round finds nothing, the list of played words is cleared and the second tries
  // again. With 10 levels, 8 played and 2 in the filter, the second round chooses among those 8.
  // Nothing is returned when the filter covers every level or there are none.
  for (int round = 0; round < 2; ++round) {
    std::vector<int> open;
    for (int index = 0; index < std::ssize(rawLevelDatas); ++index) {
      if (!std::ranges::count(userImageQuiz.usedLevels, index) &&
          !std::ranges::count(filter, index))
        open.push_back(index);
    }
    if (!open.empty()) return Random().Pick(open);
    ResetLevelsPool(true);
  }
  return std::nullopt;
}

// ---- loading ----

void ImageQuizDataManager::LoadQuizLevels() {
  if (DataLoaderState == LoaderState::Loading) return;
  Init();
  DataLoaderState = LoaderState::Loading;
  // Outside the preparation it fills up to 5: with 3 levels queued it wants 2, and with 5 or more
  // still 1.
  const int wanted = Game().MinigameState == GameState::Preparation
                         ? INITIAL_LEVELS_TO_BATCH_LOAD
                         : std::max(1, MINIMUM_IMAGE_COUNT_IN_CACHE - int(stageQuizLevels.size()));
  OnDataBegin();
  loadingStepline = StartRoutine(Load(wanted));
}

// OnDataLoaded is not raised for a load that is stopped.
void ImageQuizDataManager::StopLoading() {
  loadingStepline.Stop();
  DataLoaderState = LoaderState::Idling;
}

Routine ImageQuizDataManager::Load(int wanted) {
  // Starts with the waiting levels and gains each pick, so a word whose picture fails is not tried
  // again in this run.
  std::vector<int> attempted = levelsLoadedButUnconsumed;
  int ready = 0, failures = 0;
  while (ready < wanted && failures < MAX_IMAGE_FAIL_ATTEMPTS_BEFORE_ABORT) {
    co_await NextFrame();  // a picture a frame, and nobody hears of it inside his own call
    const std::optional<int> index = PickUnplayed(attempted);
    if (!index) break;
    attempted.push_back(*index);
    const std::string name = PictureName(*index);
    const std::string address = rawLevelDatas[*index].imageUrl = IMAGE_CDN_URL() + name + ".png";
    TextureRef picture = StoredPicture(*index);
    // At most two downloads for a picture: the first and one retry.
    for (int tries = 0; !picture && tries <= MAX_PER_IMAGE_DOWNLOAD_RETRIES; ++tries) {
      // Shared with the callback, which may still answer after StopLoading has ended this routine
      // and its locals.
      const auto answered = std::make_shared<bool>(false);
      RemoteResourcesLoadingController::DownloadItem(
          address, name, "", LocalImageStoragePath(),
          [answered](bool, const std::string&) { *answered = true; });
      while (!*answered) co_await NextFrame();
      // The stored file decides, not the success flag passed to the callback.
      picture = StoredPicture(*index);
    }
    ++(MakeReady(*index, picture) ? ready : failures);
  }
  // Taken before the device fills the gap, so that a load rescued by stored pictures does not at
  // once start another.
  const bool reachable = ready == wanted;
  ready += MakeReadyFromDevice(wanted - ready);
  // Must come before the event and the call below, because LoadQuizLevels returns at once while
  // the state is Loading.
  DataLoaderState = LoaderState::Idling;
  OnDataLoaded(ready == wanted);
  if (reachable && std::ssize(stageQuizLevels) < MINIMUM_IMAGE_COUNT_IN_CACHE) LoadQuizLevels();
}

// Without the server, chance would seldom pick one of the few pictures that are here.
int ImageQuizDataManager::MakeReadyFromDevice(int most) {
  if (most <= 0) return 0;
  std::vector<int> here;
  for (const std::string& name : Files::List(LocalImageStoragePath())) {
    const int index = FindLevelIndexOfWord(name);
    if (index >= 0 && !std::ranges::count(levelsLoadedButUnconsumed, index)) here.push_back(index);
  }
  const std::vector<int>& used = userImageQuiz.usedLevels;
  // Played words are left out without resetting the pool, so fewer than asked for may come back.
  std::erase_if(here, [&used](int index) { return std::ranges::count(used, index) > 0; });
  Random().Shuffle(here);
  int made = 0;
  for (const int index : here)
    if (made < most) made += MakeReady(index, StoredPicture(index));
  return made;
}

std::string ImageQuizDataManager::PictureName(int index) const {
  return ToLower(rawLevelDatas[index].word);
}

// A file that is no picture is thrown away.
TextureRef ImageQuizDataManager::StoredPicture(int index) const {
  const std::string file = Concat(LocalImageStoragePath(), "/", PictureName(index));
  if (!Files::Exists(file)) return nullptr;
  TextureRef picture = ImageLoadingController::GetTexture2D(file);
  // With the bad file gone, the next attempt downloads the picture afresh.
  if (!picture) Files::Remove(file);
  return picture;
}

bool ImageQuizDataManager::MakeReady(int index, TextureRef picture) {
  if (!picture) return false;
  picture->Prepare();
  // The queue and the list of waiting indices grow together here; a level in only one of them
  // could be picked twice or never be released.
  stageQuizLevels.push_back(GenerateLevelInfo(rawLevelDatas[index].word, std::move(picture)));
  levelsLoadedButUnconsumed.push_back(index);
  return true;
}

ImageQuizLevelInfo ImageQuizDataManager::GenerateLevelInfo(std::string_view word,
                                                           TextureRef picture) const {
  ImageQuizLevelInfo level;
  level.word = ToUpper(word);
  level.imageTexture = std::move(picture);
  // Fixed when the level is made ready, so a later change of player level does not affect levels
  // already queued.
  level.numberOfLetterButtons = ImageQuizEcon::GetAmountOfLetterButtons(Game().currentPlayerLevel);
  return level;
}

}  // namespace KVQ::Minigames::ImageQuiz
