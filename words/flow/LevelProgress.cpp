/*
 * Keeps the found cells in the record of the level and the required extra words under a key of
 * their own, which depends on the mode being played. Restore tries the record first and turns to
 * the older form only when the record does not fit the board. Once older progress has been taken
 * over, its key is deleted, and the next Save writes it in the present form.
 */
#include "words/flow/LevelProgress.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "engine/data/Text.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

using Texts = LevelProgress::Texts;

// Stands for an empty list.
static constexpr std::string_view kNoWords = "n/a";

// ---- where it is stored ----

static int CurrentPack() {
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  return packs ? packs->current() : PlayingLevel::kNoPack;
}

// The daily challenge is asked for first and wins over a category pack. For "catpak_lvlprog_{0}",
// pack 4 gives "catpak_lvlprog_4" and a negative number "catpak_lvlprog_XX".
static std::string KeyOfMode(std::string_view normal, std::string_view dailyChallenge,
                             std::string_view categoryPack) {
  if (PlayerHooks::Get().playingDailyChallenge()) return std::string(dailyChallenge);
  if (!BehaviorHooks::Get().playingCategoryPack()) return std::string(normal);
  const int pack = CurrentPack();
  return Format(categoryPack, pack < 0 ? "XX" : ToText(pack));
}

std::string LevelProgress::GetLevelProgressPrefKey() {
  return KeyOfMode("level_progress2", "lvl_prog_daily_challenge3", "catpak_lvlprog_{0}");
}

std::string LevelProgress::GetExtraRequiredWordsProgressPrefKey() {
  const GameplayBehavior& puzzle = Gameplay();
  return KeyOfMode(puzzle.GetExtraRequiredWordsPrefKey_NormalGameplay(),
                   "xtra_req_words_daily_challenge1", "catpak_lvlprog_ew_{0}");
}

// ---- saving and restoring ----

static std::shared_ptr<GameLevel> RecordInPlay() {
  if (BehaviorHooks::Get().playingCategoryPack()) return PlayingLevel::GetCategoryLevel();
  return PlayingLevel::GetLevel(PlayingLevel::CurrentGameplayMode());
}

void LevelProgress::Save(const GameLevel& level, const Texts& lines, const Texts& extraRequired) {
  // A level without a language counts as one in the current language and is saved.
  const bool isLeft = !level.language.empty() && level.language != GameLevel::CurrentLanguage();
  if (isLeft) return;  // the player has just changed the language
  if (const auto record = RecordInPlay()) {
    // The answers go in front of the lines: a board of three lines makes four texts.
    record->levelProgress = {level.answers};
    record->levelProgress.insert(record->levelProgress.end(), lines.begin(), lines.end());
  }
  PlayingLevel::Save();
  CryptoKeystashX::SetStringArray(
      GetExtraRequiredWordsProgressPrefKey(),
      extraRequired.empty() ? Texts{std::string(kNoWords)} : extraRequired);
}

Texts LevelProgress::Restore(const GameLevel& level, size_t lineCount, Texts& extraRequired) {
  // When the record fits, extraRequired stays as the caller passed it; only the older form fills
  // it.
  if (const Texts lines = level.GetLevelProgress(); lines.size() == lineCount) return lines;
  const Texts ancient = GetAncient(level, extraRequired);
  if (ancient.size() != lineCount) return {};
  ClearAncient();
  return ancient;
}

// The key follows from the mode, so this has to run while the finished level's mode is still in
// force.
void LevelProgress::Clear() {
  Prefs::DeleteKey(GetExtraRequiredWordsProgressPrefKey());
}

Texts LevelProgress::GetAncient(const GameLevel& level, Texts& extraRequired) {
  Texts stored = CryptoKeystashX::GetStringArray(GetLevelProgressPrefKey());
  const auto unstarred = [](std::string_view answers) { return Replace(answers, "*", ""); };
  // Stars are ignored on both sides, so "CA*T" still matches "CAT". Other answers mean that the
  // progress belongs to another level.
  if (stored.empty() || unstarred(stored[0]) != unstarred(level.answers)) return {};
  extraRequired = CryptoKeystashX::GetStringArray(GetExtraRequiredWordsProgressPrefKey());
  if (extraRequired == Texts{std::string(kNoWords)}) extraRequired.clear();
  // The first text held the answers. Without it the count can be compared with the lines of the
  // board.
  stored.erase(stored.begin());
  return stored;
}

void LevelProgress::ClearAncient() {
  Prefs::DeleteKey(GetLevelProgressPrefKey());
}
