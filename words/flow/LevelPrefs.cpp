// What Prefs keep of the word game's levels: extra words and hints.

#include "app/App.h"
#include "app/player/GameInPlay.h"
#include "app/player/KeystashX.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"

// ---- the level being played ----

int Prefs::currentChapter() {
  return PlayerHooks::Get().chapter();
}
int Prefs::currentLevel() {
  return PlayerHooks::Get().levelWithinChapter();
}
// Compares no level numbers: it is true whenever no daily challenge is being played, in category
// packs too.
bool Prefs::IsCurrentLevel() {
  return !PlayerHooks::Get().playingDailyChallenge();
}

// ---- extra words ----

static std::string LevelKey(std::string_view start, int world, int subWorld, int level) {
  // The underscores keep the numbers apart: 1, 2, 13 ends in "1_2_13" and 1, 21, 3 in "1_21_3",
  // which would otherwise be the same key.
  return Concat(start, world, "_", subWorld, "_", level);
}

static std::string ExtraWordsKey(int world, int subWorld, int level) {
  // The words found depend on the language, so each language has its own list for the same level.
  // The hint counts further down use the plain LevelKey and are shared by the languages.
  return GameInPlay::KeyInLanguage(LevelKey("extra_words_", world, subWorld, level));
}

Prefs::Words Prefs::GetExtraWords(int world, int subWorld, int level) {
  return CryptoKeystashX::GetStringArray(ExtraWordsKey(world, subWorld, level));
}
void Prefs::SetExtraWords(int world, int subWorld, int level, const Words& words) {
  CryptoKeystashX::SetStringArray(ExtraWordsKey(world, subWorld, level), words);
}
Prefs::Words Prefs::GetExtraWordsEvents(std::string_view gameType) {
  // Neither level nor language is part of this key: there is one list for each game type, and
  // setting it replaces the previous one.
  return CryptoKeystashX::GetStringArray(Concat("extra_words_", gameType));
}
void Prefs::SetExtraWordsEvents(std::string_view gameType, const Words& words) {
  CryptoKeystashX::SetStringArray(Concat("extra_words_", gameType), words);
}

// ---- hints ----

int Prefs::GetNumHint(int world, int subWorld, int level) {
  return GetInt(LevelKey("numhint_used_", world, subWorld, level));
}

void Prefs::AddToNumHint(int world, int subWorld, int level) {
  const PlayerHooks& hooks = PlayerHooks::Get();
  // The hook runs before the new count is written, so its steps still read the old number. A free
  // hint skips the hook but is counted below all the same.
  if (!hooks.hintWasFreeCheck()) hooks.anyHintUsed.Run();
  SetInt(LevelKey("numhint_used_", world, subWorld, level), GetNumHint(world, subWorld, level) + 1);
}

static PlayerProperties& Properties() {
  return *App::Player()->properties;
}

void Prefs::UsedHint(bool free) {
  ++(free ? Properties().LifetimeFreeHints : Properties().LifetimeHints);
}

bool Prefs::HasUsedHint() {
  return Properties().LifetimeHints > 0 || Properties().LifetimeFreeHints > 0;
}

// Despite the setters' names this is a counter: at 3, true makes it 4 and false puts it back to 0.
// Calling a setter twice with true counts two uses.
static void Count(int& hints, bool used) {
  hints = used ? hints + 1 : 0;
}

bool Prefs::HasUsedHintPicker() {
  return Properties().LifetimeHintPickers > 0;
}
void Prefs::SetHasUsedHintPicker(bool used) {
  Count(Properties().LifetimeHintPickers, used);
}
bool Prefs::HasUsedHintMega() {
  return Properties().LifetimeMegaHints > 0;
}
void Prefs::SetHasUsedHintMega(bool used) {
  Count(Properties().LifetimeMegaHints, used);
}
bool Prefs::HasUsedHintCheck() {
  return Properties().LifetimeCheckHints > 0;
}
void Prefs::SetHasUsedHintCheck(bool used) {
  Count(Properties().LifetimeCheckHints, used);
}
