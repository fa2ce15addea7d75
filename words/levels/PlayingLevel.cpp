#include "words/levels/PlayingLevel.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/WordLevelGen.h"

#include <map>
#include <optional>

using NewLevel = std::shared_ptr<GameLevel>;

// ---- what is kept ----

namespace {

struct Store {
  std::map<GameplayMode, NewLevel> levels;  // of all modes but the category packs
  std::map<int, NewLevel> packs;
};

std::string PP_Data() {
  return Gameplay().GetCurrentLevelPlayerPrefKey();
}

// None, with a line in the log, when it cannot be played any more; the others stay.
NewLevel ReadLevel(const Json& text) {
  const auto level = std::make_shared<GameLevel>();
  if (level->FromJSON(text.Text())) return level;
  Log::Warning("[PlayingLevel] A stored level cannot be read: ", text);
  return nullptr;
}

// Each level is JSON in a text, by the name of its mode. The category packs are an object of such
// texts by the id of the pack, itself in a text.
Store Load() {
  Store store;
  const Json stored = Prefs::GetJson(PP_Data());
  for (const auto& [name, text] : stored.Members()) {
    const auto mode = ValueOf<GameplayMode>(name);
    if (mode == GameplayMode::CategoryPacks) {
      const Json packs = Json::Parse(text.Text()).value_or(Json());
      for (const auto& [id, packText] : packs.Members())
        if (int pack; FromText(id, pack))
          if (const NewLevel level = ReadLevel(packText)) store.packs[pack] = level;
    } else if (mode) {
      if (const NewLevel level = ReadLevel(text)) store.levels[*mode] = level;
    }
  }
  return store;
}

std::optional<Store> opened;
const ResetWith resetPlayingLevel([] { opened.reset(); });

Store& Opened() {
  if (!opened) opened = Load();
  return *opened;
}

}  // namespace

void PlayingLevel::Save() {
  Json all = Json::EmptyObject();
  for (const auto& [mode, level] : Opened().levels) all.Set(NameOf(mode), level->ToJSON());
  if (!Opened().packs.empty()) {
    Json packs = Json::EmptyObject();
    for (const auto& [id, level] : Opened().packs) packs.Set(ToText(id), level->ToJSON());
    all.Set(NameOf(GameplayMode::CategoryPacks), packs.Write());
  }
  Prefs::SetString(PP_Data(), all.Write());
  PrefsSerializationManager::SaveKeystash();
}

// ---- records ----

template <class Levels, class Key>
static NewLevel Find(const Levels& levels, Key key) {
  const auto found = levels.find(key);
  return found == levels.end() ? nullptr : found->second;
}

NewLevel PlayingLevel::GetLevel(GameplayMode mode, int pack) {
  if (mode == GameplayMode::CategoryPacks) return Find(Opened().packs, pack);
  return Find(Opened().levels, mode);
}

void PlayingLevel::SetLevel(GameplayMode mode, NewLevel level, int pack, bool skipSaving) {
  if (mode != GameplayMode::CategoryPacks)
    Opened().levels[mode] = std::move(level);
  else if (pack != kNoPack)
    Opened().packs[pack] = std::move(level);
  else
    Log::Error("[PlayingLevel] No id specified when saving category level.");
  if (!skipSaving) Save();
}

void PlayingLevel::CompleteLevel(GameplayMode mode, int pack) {
  if (const NewLevel level = GetLevel(mode, pack)) level->completed = true;
  Save();
}

NewLevel PlayingLevel::GetCurrentDailyChallengeLevel() {
  return GetLevel(GameplayMode::DailyChallenges);
}
NewLevel PlayingLevel::GetMissedDailyChallengeLevel() {
  return GetLevel(GameplayMode::MissedDailyChallenges);
}

// ---- the level to play ----

GameplayMode PlayingLevel::CurrentGameplayMode() {
  if (BehaviorHooks::Get().playingCategoryPack()) return GameplayMode::CategoryPacks;
  if (PlayerHooks::Get().playingDailyChallenge()) return GameplayMode::DailyChallenges;
  return GameplayMode::NormalProgression;
}

NewLevel PlayingLevel::GetLevelForPlayerLevel(bool checkLevelSkip) {
  const int playerLevel = App::Player()->level();
  const NewLevel begun = GetLevel(GameplayMode::NormalProgression);
  if (begun && begun->playerLevel == playerLevel && !begun->completed &&
      begun->language == GameLevel::CurrentLanguage() && begun->IsPlayable())
    return begun;
  const NewLevel level =
      LXQChapterManager::Instance()->GetGameLevelForPlayerLevelFromChapter(-1, checkLevelSkip);
  level->playerLevel = playerLevel;
  SetLevel(GameplayMode::NormalProgression, level);
  return level;
}

static NewLevel BuildPackLevel(const std::string& word) {
  const int most = App::getGameEcon()->categoryMaxRequiredWords;
  if (Gameplay().UseNewLevelGen())
    return WordLevelGen::Instance()->BuildLevelBasedOnWord(word, most);
  auto* const generator = LXZDataParser::Instance();
  BuildLevelBasedOnWordParams params;
  params.levelWord = word;
  params.runWordRemoval = true;
  params.amountRequired = most;
  params.calculateAvailableExtraRequired = false;
  params.isChallengingLevel = DifficultySettingManager::WantsChallengingLevels();
  params.includeUncommonAsRequiredWords =
      params.isChallengingLevel || generator->IsWordUncommon(word);
  return generator->BuildLevelBasedOnWord(params);
}

NewLevel PlayingLevel::GetCategoryLevel(int pack) {
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  if (packs && pack < 0) pack = packs->current();
  if (!packs || pack < 0) return nullptr;
  const int progress = packs->progress(pack);
  const NewLevel begun = GetLevel(GameplayMode::CategoryPacks, pack);
  if (begun && begun->playerLevel == progress) return begun;
  const std::string word = packs->nextWord(pack);
  const NewLevel level = word.empty() ? nullptr : BuildPackLevel(word);
  if (!level) return nullptr;
  level->playerLevel = progress;
  SetLevel(GameplayMode::CategoryPacks, level, pack);
  return level;
}

int PlayingLevel::GetCurrentPlayerLevelNumber() {
  return GetCurrentPlayerLevelNumber(CurrentGameplayMode());
}

int PlayingLevel::GetCurrentPlayerLevelNumber(GameplayMode mode) {
  if (mode != GameplayMode::CategoryPacks) return MetaGame().PlayerLevel();
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  const int pack = packs ? packs->current() : kNoPack;
  return pack < 0 ? 0 : packs->progress(pack);
}
