/*
 * Picks the level for a player level and announces when one is completed.
 * GetGameLevelForPlayerLevelFromChapter tries a challenging level, then a predefined one, then a
 * generated one, lets an event replace the result, and records its wheel in PlayerVars. Predefined
 * reads that record later to avoid wheels already played. UseNewLevelGen decides which of the two
 * generators serves a request, and questions about chapters go on to ChapterBookLogic.
 */
#include "words/levels/LXQChapterManager.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/WordLevelGen.h"
#include "words/levels/curve/PlayerVars.h"
#include "words/levels/curve/Wave.h"

#include <algorithm>

// Through these two hooks, code that knows PlayerHooks can ask for the chapter and the place in it
// without including this class.
static const Answer chapter(kWordGames, PlayerHooks::Get().chapter,
                            &LXQChapterManager::GetCurrentChapter);
static const Answer place(kWordGames, PlayerHooks::Get().levelWithinChapter,
                          &LXQChapterManager::GetCurrentLevelWithinChapter);

// From this chapter on the words of rebuilt English levels are thinned out.
static constexpr int kFirstThinnedChapter = 11;

static bool UseNewLevelGen() {
  return Gameplay().UseNewLevelGen();
}

void LXQChapterManager::OnCreated() {
  object()->Survive();
}

// ---- predefined levels ----

int LXQChapterManager::MaxPredefinedLevels() {
  if (UseNewLevelGen()) return WordLevelGen::Instance()->DefinedLevelCount();
  return static_cast<int>(LXZDataParser::Instance()->CurrentLevelCurveGameLevels().size());
}

bool LXQChapterManager::FinishedContent(int level) {
  // The last predefined level is not yet past the content: with 100 of them, level 100 gives false
  // and 101 gives true.
  return MaxPredefinedLevels() < level;
}

// Player level 1 plays the first one.
static std::shared_ptr<const GameLevel> LevelOf(const LevelCurve::GameLevels& curve, int level) {
  // Level 0 or less becomes a huge number in the cast, so the one comparison below turns away both
  // ends.
  const auto place = static_cast<size_t>(level - 1);
  return place < curve.size() ? curve[place] : nullptr;
}

std::shared_ptr<const GameLevel> LXQChapterManager::GetGameLevel(int playerLevel) {
  // The new generator counts its defined levels from 0, player levels start at 1.
  if (UseNewLevelGen()) return WordLevelGen::Instance()->GetDefinedLevel(playerLevel - 1);
  return LevelOf(LXZDataParser::Instance()->CurrentLevelCurveGameLevels(), playerLevel);
}

std::shared_ptr<const GameLevel> LXQChapterManager::GetGameLevel(int playerLevel,
                                                                 std::string_view language,
                                                                 std::string_view bucket) {
  // The new generator has one set of defined levels here, so language and bucket play no part.
  if (UseNewLevelGen()) return GetGameLevel(playerLevel);
  return LevelOf(LXZDataParser::Instance()->GetLevels(language, bucket), playerLevel);
}

// ---- choice ----

// English levels of the first generator are made anew around their base word, so that they differ
// from player to player. None when the level stays as it is.
static LXQChapterManager::NewLevel Rebuild(const GameLevel& predefined, int playerLevel) {
  const auto& behavior = MetaGame();
  // Goes by the player's own level, not by playerLevel, which may be another one.
  const bool tutorial = App::Player()->level() <= behavior.FTUXLevel();
  if (UseNewLevelGen() || tutorial || behavior.GetCurrentLanguage() != "en") return nullptr;
  BuildLevelBasedOnWordParams params;
  params.levelWord = predefined.baseWord();
  // The chapter counts from the start of the game. Only the first generator gets here, and its
  // first three books have 3 + 3 + 4 = 10 chapters, so thinning starts with book 4, at level 66.
  params.runWordRemoval = LXQChapterManager::GetCurrentChapter() >= kFirstThinnedChapter;
  params.amountRequired = MostWords(playerLevel);
  params.ignoreRetries = true;  // what cannot be made anew is played as it stands
  const auto level = LXZDataParser::Instance()->BuildLevelBasedOnWord(params);
  if (level) level->avgCompletionTime = predefined.avgCompletionTime;
  return level;
}

static LXQChapterManager::NewLevel Generate(int playerLevel, int length, bool challenging) {
  // A challenging level ignores length in both branches. The result may be none, which the callers
  // check for.
  if (UseNewLevelGen()) {
    auto* const generator = WordLevelGen::Instance();
    if (challenging) return generator->BuildChallengingLevelForNormalProgression();
    return generator->BuildDynamicLevel(length, WordLevelGen::LEVEL_WORD_MINIMUM,
                                        MostWords(playerLevel), false);
  }
  auto* const generator = LXZDataParser::Instance();
  if (challenging) return generator->BuildChallengingLevelForNormalProgression();
  DynamicLevelBuildParams params;
  params.levelWordLength = length;
  params.amountRequired = MostWords(playerLevel);
  return generator->BuildDynamicLevel(params);
}

LXQChapterManager::NewLevel LXQChapterManager::Predefined(int playerLevel, bool checkLevelSkip) {
  // The level skip has the first say; without a choice from it the level at this place in the
  // curve is taken. Returning none for a missing or unplayable level sends the caller on to the
  // generators.
  auto predefined = levelSkip.Choose(playerLevel, checkLevelSkip);
  if (!predefined) predefined = GetGameLevel(playerLevel);
  if (!predefined || !predefined->IsPlayable()) return nullptr;
  const std::string wheel = predefined->baseWord();
  NewLevel level;
  // An event, a pack or the daily challenge has had its wheel.
  if (PlayerVars::Get().HasPlayed(wheel) && playerLevel > MetaGame().FTUXLevel())
    level = Generate(playerLevel, static_cast<int>(LetterCount(wheel)), false);
  // Each step runs only if the one before gave nothing: a new level for a wheel already played,
  // then a rebuilt one, then a copy. The copy is needed because the predefined level is shared and
  // const, while the player's progress is written into the level he plays.
  if (!level) level = Rebuild(*predefined, playerLevel);
  if (!level) level = std::make_shared<GameLevel>(*predefined);
  // The name is the place within the chapter, while GenerateAnother uses the whole player level.
  // SetLevelName also turns it into levelIndex.
  level->SetLevelName(ToText(GetCurrentLevelWithinChapter()));
  return level;
}

// The generators may come back to the wheel that the player has just left, when a list of words
// begins anew or after the last predefined level.
static LXQChapterManager::NewLevel GenerateAnother(int playerLevel, bool challenging) {
  const auto last = PlayingLevel::GetLevel(GameplayMode::NormalProgression);
  const int length =
      PlayerVars::Get().WordLength(LXQChapterManager::GetCurrentLevelWithinChapter());
  LXQChapterManager::NewLevel level = Generate(playerLevel, length, challenging);
  // Makes at most five more attempts and then accepts even the same wheel, so a small supply of
  // words cannot hold the game up. Without a last level the first result stands.
  for (int again = 0; again < 5 && last && level; ++again) {
    const std::string &before = last->word, &now = level->word;
    // Compares the letters in any order, so "C|A|T" and "T|A|C" are the same wheel.
    if (!std::is_permutation(before.begin(), before.end(), now.begin(), now.end())) break;
    level = Generate(playerLevel, length, challenging);
  }
  if (level) level->SetLevelName(ToText(playerLevel));
  return level;
}

LXQChapterManager::NewLevel LXQChapterManager::GetGameLevelForPlayerLevelFromChapter(
    int playerLevel, bool checkLevelSkip) {
  if (playerLevel < 0) playerLevel = App::Player()->level();
  NewLevel level;
  const LevelHooks& hooks = LevelHooks::Get();
  // If no challenging level can be made, the choice goes on as for everyone else.
  if (MetaGame().supportsDifficultySetting() && DifficultySettingManager::WantsChallengingLevels())
    level = GenerateAnother(playerLevel, true);
  if (!level && playerLevel <= MaxPredefinedLevels())
    level = Predefined(playerLevel, checkLevelSkip);
  if (!level) level = GenerateAnother(playerLevel, false);
  // An empty level stands in when all else fails, because the event hook and AddPlayedWheel both
  // need an object and callers count on getting one.
  if (!level) level = std::make_shared<GameLevel>();
  if (const NewLevel wanted = hooks.levelOfEvent(*level)) level = wanted;
  // Comes after the event had its say, so the wheel recorded is that of the level handed out and
  // not of one that was replaced.
  PlayerVars::Get().AddPlayedWheel(*level);
  return level;
}

// ---- after a level ----

void LXQChapterManager::LevelWasCompleted() {
  // The player's level is already the next one, so with 100 predefined levels this first happens
  // after level 99 is finished, and again after each later level.
  if (App::Player()->level() >= MaxPredefinedLevels())
    PlayerVars::Get().PrepPlayerVarsForNewChapter();
  // Saving follows the preparation so that its result is stored too, and comes before the event so
  // that the listeners, ChapterBookLogic among them, run with the finished level already saved.
  SaveData();
  OnLevelCompleted();
}

void LXQChapterManager::SaveData() {
  PlayerVars::Get().StorePlayerVars();
  App::Player()->SaveState();
}

// ---- where the player stands ----

bool LXQChapterManager::ChapterComplete() {
  return ChapterBookLogic::ShowChapterComplete();
}
int LXQChapterManager::GetCurrentChapter() {
  // Counts on across books: with the first generator level 16 opens book 2, and its chapter is 4
  // here, not 1.
  return ChapterBookLogic::GetCurrentCumulativeChapter();
}
int LXQChapterManager::GetNumLevelsInCurrentChapter() {
  return ChapterBookLogic::GetLevelsPerChapter();
}
int LXQChapterManager::GetCurrentLevelWithinChapter() {
  return ChapterBookLogic::GetLevelWithinChapter();
}
int LXQChapterManager::GetCurrentChapterFirstLevel() {
  return ChapterBookLogic::GetFirstLevelOfChapter();
}
int LXQChapterManager::GetCurrentChapterLastLevel() {
  return ChapterBookLogic::GetLastLevelOfChapter();
}
