/*
 * Keeps the word lengths of a chapter and the words already played, and carries both from one run
 * to the next. Get loads them on first use; after that the methods change the copy in memory, and
 * StorePlayerVars has to be called to keep the changes. The lengths carry a version and a fixed
 * count, and stored ones that fail either check give way to defaults. The played words are read
 * without such a check.
 */
#include "words/levels/curve/PlayerVars.h"

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

#include <algorithm>
#include <optional>

static constexpr std::string_view pref_pl_vars_key = "lxqpkq_pl_vars";
static constexpr std::string_view pref_played_words_key = "lxqpkq_pw_vars";
static constexpr std::string_view pref_chapter_levels_curve_v = "pp_chapter_level_curve_v";
static constexpr int LevelCurveVersion = 3;
static constexpr size_t kPlaces = 20;

static std::optional<PlayerVars>& readVars = PerWorld();

PlayerVars& PlayerVars::Get() {
  if (!readVars) readVars.emplace().LoadPlayerVars();
  return *readVars;
}

int PlayerVars::WordLength(int levelWithinChapter) const {
  const int last = static_cast<int>(plv_chapterWordLengths.size());
  // Place 1 takes the first entry, and with 20 entries place 25 takes the twentieth. The list must
  // not be empty, or the clamp has no valid range; LoadPlayerVars sees to that.
  return plv_chapterWordLengths[static_cast<size_t>(std::clamp(levelWithinChapter, 1, last) - 1)];
}

void PlayerVars::PrepPlayerVarsForNewChapter() {
  Random().Shuffle(plv_chapterWordLengths);
}

bool PlayerVars::HasPlayed(std::string_view word) const {
  return Holds(plv_playedWords, word);
}
void PlayerVars::AddPlayed(std::string_view word) {
  if (!HasPlayed(word)) plv_playedWords.emplace_back(word);
}
void PlayerVars::AddPlayedWheel(const GameLevel& level) {
  const size_t letters = LetterCount(level.baseWord());
  for (const std::string& list : {level.answers, level.extraWords}) {
    for (std::string word : GameLevel::GetWords(list)) {
      // A leading '*' is a mark, not a letter. Left on, it would spoil the count, and HasPlayed
      // would not find the plain word.
      if (word.front() == '*') word.erase(0, 1);
      if (LetterCount(word) == letters) AddPlayed(word);
    }
  }
}
void PlayerVars::ForgetPlayed(std::string_view word) {
  std::erase(plv_playedWords, word);
}
void PlayerVars::ForgetPlayedOfLength(size_t letters) {
  std::erase_if(plv_playedWords,
                [=](const std::string& word) { return LetterCount(word) == letters; });
}

void PlayerVars::StorePlayerVars() const {
  CKeystash::SetString(pref_pl_vars_key, Join(plv_chapterWordLengths, "|"));
  // Stored along with the lengths, since StoredLengths rejects them under another version.
  Prefs::SetInt(pref_chapter_levels_curve_v, LevelCurveVersion);
  CKeystash::SetJson(pref_played_words_key, JsonList(plv_playedWords));
}

static std::vector<int> StoredLengths() {
  std::vector<int> lengths;
  // With no version stored, 1 is assumed, so such lengths are dropped as well.
  if (Prefs::GetInt(pref_chapter_levels_curve_v, 1) != LevelCurveVersion) return lengths;
  // A field that is no number is passed over; the list then comes out short and fails the count in
  // LoadPlayerVars.
  for (const std::string& field : Split(CKeystash::GetString(pref_pl_vars_key), "|"))
    if (int length; FromText(field, length)) lengths.push_back(length);
  return lengths;
}

void PlayerVars::LoadPlayerVars() {
  plv_chapterWordLengths = StoredLengths();
  if (plv_chapterWordLengths.size() != kPlaces) {
    // Ten sixes, then ten sevens: resize fills just the new places. They stay in this order until
    // PrepPlayerVarsForNewChapter shuffles them.
    plv_chapterWordLengths.assign(kPlaces / 2, 6);
    plv_chapterWordLengths.resize(kPlaces, 7);
  }
  plv_playedWords.clear();
  const std::string words = CKeystash::GetString(pref_played_words_key);
  for (const Json& word : Json::Parse(words).value_or(Json()))
    plv_playedWords.push_back(word.Text());
}
