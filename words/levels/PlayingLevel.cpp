/*
 * Keeps one begun level for each gameplay mode and category pack, and decides whether to hand it
 * out again or have a new one made. Opened reads the stored JSON into a Store of shared records
 * when first asked; GetLevel, SetLevel and Save work on that Store, and Save writes it back whole.
 * GetLevelForPlayerLevel and GetCategoryLevel compare the kept record with the number the player
 * has reached. If it does not fit, they build another, number it and pass it to SetLevel. Callers
 * share the records, so a change made to one lasts beyond this run only after a Save.
 */
#include "words/levels/PlayingLevel.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/GameInPlay.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/WordLevelGen.h"
#include "words/levels/curve/PlayerVars.h"

#include <map>
#include <optional>

using NewLevel = std::shared_ptr<GameLevel>;

// ---- what is kept ----

namespace {

struct Store {
  std::map<std::string, NewLevel> levels;  // by name, of all modes but the category packs
  std::map<int, NewLevel> packs;
};

// The other modes are played in one language only.
std::string NameOfLevel(GameplayMode mode) {
  // Ordinary progress gets a key for each language, so levels begun in two languages stand side by
  // side in the Store.
  const std::string name(NameOf(mode));
  return mode == GameplayMode::NormalProgression ? GameInPlay::KeyInLanguage(name) : name;
}

GameInPlay Kept() {
  return GameInPlay(Gameplay().GetCurrentLevelPlayerPrefKey());
}

// None, with a line in the log, when it cannot be played any more; the others stay.
NewLevel ReadLevel(const Json& text) {
  const auto level = std::make_shared<GameLevel>();
  if (level->FromJSON(text.Text())) return level;
  Log::Warning("[PlayingLevel] A stored level cannot be read: ", text);
  return nullptr;
}

// Each level is JSON in a text, by its name. The category packs are an object of such texts by the
// id of the pack, itself in a text.
Store Load() {
  Store store;
  const Json stored = Kept().Read();
  for (const auto& [name, text] : stored.Members()) {
    if (name == NameOf(GameplayMode::CategoryPacks)) {
      // A text that does not parse counts as an empty object: the packs are lost, the other modes
      // still load.
      const Json packs = Json::Parse(text.Text()).value_or(Json());
      for (const auto& [id, packText] : packs.Members())
        if (int pack; FromText(id, pack))
          if (const NewLevel level = ReadLevel(packText)) store.packs[pack] = level;
    } else if (const NewLevel level = ReadLevel(text)) {
      // The stored name stays as it is, with its language, so that Save writes back the levels of
      // other languages too.
      store.levels[name] = level;
    }
  }
  return store;
}

std::optional<Store>& opened = PerWorld();

Store& Opened() {
  if (!opened) opened = Load();
  return *opened;
}

}  // namespace

// Writes every record, not just the changed one. Opened comes first and loads what is stored, so
// even a Save before any other call keeps the rest.
void PlayingLevel::Save() {
  Json all = Json::EmptyObject();
  for (const auto& [name, level] : Opened().levels) all.Set(name, level->ToJSON());
  if (!Opened().packs.empty()) {
    Json packs = Json::EmptyObject();
    for (const auto& [id, level] : Opened().packs) packs.Set(ToText(id), level->ToJSON());
    all.Set(NameOf(GameplayMode::CategoryPacks), packs.Write());
  }
  Kept().Keep(all.Write());
}

// ---- records ----

template <class Levels, class Key>
static NewLevel Find(const Levels& levels, Key key) {
  const auto found = levels.find(key);
  return found == levels.end() ? nullptr : found->second;
}

NewLevel PlayingLevel::GetLevel(GameplayMode mode, int pack) {
  if (mode == GameplayMode::CategoryPacks) return Find(Opened().packs, pack);
  return Find(Opened().levels, NameOfLevel(mode));
}

// With `skipSaving` the record changes in memory alone, until somebody calls Save. A pack level
// without an id is logged and not kept.
void PlayingLevel::SetLevel(GameplayMode mode, NewLevel level, int pack, bool skipSaving) {
  if (level && mode != GameplayMode::NormalProgression) {  // whose choice remembers by itself
    PlayerVars::Get().AddPlayedWheel(*level);
    PlayerVars::Get().StorePlayerVars();
  }
  if (mode != GameplayMode::CategoryPacks)
    Opened().levels[NameOfLevel(mode)] = std::move(level);
  else if (pack != kNoPack)
    Opened().packs[pack] = std::move(level);
  else
    Log::Error("[PlayingLevel] No id specified when saving category level.");
  if (!skipSaving) Save();
}

// Marks the shared record itself, so whoever already holds this level sees it completed too.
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
  // A category pack wins over a daily challenge if both answer yes.
  if (BehaviorHooks::Get().playingCategoryPack()) return GameplayMode::CategoryPacks;
  if (PlayerHooks::Get().playingDailyChallenge()) return GameplayMode::DailyChallenges;
  return GameplayMode::NormalProgression;
}

bool PlayingLevel::IsRegular() {
  return CurrentGameplayMode() == GameplayMode::NormalProgression;
}

// What he found in it is not found again under its new number.
static void Renumber(GameLevel& level, int number) {
  using Book = ChapterBookLogic;
  // The extra words are filed under chapter and place, which follow from the number. They must be
  // read before `playerLevel` changes: for a level going from 40 to 55, they are fetched from the
  // place of 40 and stored at that of 55.
  const Prefs::Words extra = Prefs::GetExtraWords(
      Prefs::currentWorld(), Book::GetCurrentCumulativeChapter(level.playerLevel),
      Book::GetLevelWithinChapter(level.playerLevel));
  Prefs::SetExtraWords(Prefs::currentWorld(), Book::GetCurrentCumulativeChapter(number),
                       Book::GetLevelWithinChapter(number), extra);
  level.playerLevel = number;
  PlayingLevel::Save();
}

// Whether a kept level can be resumed as `number`. One that is completed, in another language, no
// longer playable or of another number makes way for a new one.
static bool IsInPlay(const NewLevel& begun, int number) {
  return begun && begun->playerLevel == number && !begun->completed &&
         begun->language == GameLevel::CurrentLanguage() && begun->IsPlayable();
}

// Looks for a level whose answers are all found but which was not marked completed, and returns
// the way back into it. The ordinary level goes first, then the packs by rising id; an empty
// Action means there is none.
static const Answer solvedLevel(kWordGames, BehaviorHooks::Get().solvedLevel, [] {
  const auto isSolved = [](const NewLevel& begun, int number) {
    return IsInPlay(begun, number) && begun->IsSolved();
  };
  if (isSolved(PlayingLevel::GetLevel(GameplayMode::NormalProgression), App::Player()->level()))
    return Action([] { MetaGame().LoadScene(SceneType::Game, false); });
  if (const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks())
    for (const auto& [pack, begun] : Opened().packs)
      if (isSolved(begun, packs->progress(pack))) return Action([=] { packs->play(pack); });
  return Action();
});

// Once after he was in another language, where he may have got further.
static bool HasJustComeBack() {
  // Asking changes the answer: the new language is stored at once, so a second call says no. With
  // "en" stored and "de" now, the first call gives true and the next false. At the very first run
  // nothing is stored, which does not count as coming back.
  StoredSetting<std::string> playedIn("language_of_levels");
  const std::string before = playedIn, now = GameLevel::CurrentLanguage();
  if (before != now) playedIn = now;
  return !before.empty() && before != now;
}

// The question about the language stands first in its condition, so the setting is brought up to
// date even when no level is begun. Renumbering must come before IsInPlay, which would turn down a
// level that still bears its old number.
NewLevel PlayingLevel::GetLevelForPlayerLevel(bool checkLevelSkip) {
  const int playerLevel = App::Player()->level();
  const NewLevel begun = GetLevel(GameplayMode::NormalProgression);
  // What he left half played here counts as the level that he has reached.
  if (HasJustComeBack() && begun && !begun->completed && begun->HasProgress())
    Renumber(*begun, playerLevel);
  if (IsInPlay(begun, playerLevel)) return begun;
  const NewLevel level =
      LXQChapterManager::Instance()->GetGameLevelForPlayerLevelFromChapter(-1, checkLevelSkip);
  // Numbered before SetLevel saves it; otherwise the stored text would lack the number and the
  // level would not be recognized at the next start.
  level->playerLevel = playerLevel;
  SetLevel(GameplayMode::NormalProgression, level);
  return level;
}

// Both generators get the same limit of answers. The older path also asks for uncommon words when
// the base word is one itself, whatever the difficulty.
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
  // The number of a pack level is the count of levels done before it. At progress 7 a record
  // numbered 7 is resumed, while one numbered 6 belongs to the level just done and is replaced
  // below.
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

// Daily challenges have no number of their own and show the player's level. Without a pack being
// played the answer is 0.
int PlayingLevel::GetCurrentPlayerLevelNumber(GameplayMode mode) {
  if (mode != GameplayMode::CategoryPacks) return MetaGame().PlayerLevel();
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  const int pack = packs ? packs->current() : kNoPack;
  return pack < 0 ? 0 : packs->progress(pack);
}
