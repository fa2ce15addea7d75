/*
 * Adapts the shared app behaviour to the block game, and supplies its debug actions and a debug
 * text. One part translates between scene types and scene names, switches features by game mode or
 * player level, and adds the player's figures to analytics. The other ends, skips or restarts
 * levels through GamePlay and describes how the current level was generated. Both look at the
 * running GamePlay to tell Zen from Challenge, and do without it when no game is on.
 */
#include "games/blocks/GYQBehaviors.h"

#include "app/scenes/SceneChange.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levels/ChapterGenerator.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/player/SlabwisePlayer.h"

#include <cmath>

namespace Tessarock {

// False as well when there is no game, so a true answer also tells the caller that
// GamePlay::Instance() is not null.
static bool IsPlaying(GameMode mode) {
  const auto* const game = GamePlay::Instance();
  return game && game->CurrentGameMode() == mode;
}

// ---- scenes ----

std::string GYQMetaGameBeavior::GetSceneNameFromSceneType(SceneType type) const {
  switch (type) {
    case SceneType::Lobby:
      return std::string(kLobbyScene);
    case SceneType::Game:
      return std::string(kChallengeScene);
    case SceneType::GameMode02:
      return std::string(kZenScene);
    case SceneType::Store:
    case SceneType::Minigame:
      return MetaGameBehavior::GetSceneNameFromSceneType(type);
    // Types without a scene of their own here use the type's name as the scene name.
    default:
      return ToText(type);
  }
}

// Compares beginnings, so a scene name with a suffix still matches. The Zen scene counts as Game
// here, not as GameMode02; the Challenge scene is left to the base class.
SceneType GYQMetaGameBeavior::GetSceneTypeFromSceneName(std::string_view name) const {
  if (name.starts_with(kLobbyScene)) return SceneType::Lobby;
  if (name.starts_with(kZenScene)) return SceneType::Game;
  return MetaGameBehavior::GetSceneTypeFromSceneName(name);
}

SceneType GYQMetaGameBeavior::getActiveSceneType() const {
  const SceneType type = TypeOfActiveSceneByName();
  // Logs an error if the type is Minigame but the active scene doesn't bear the minigame's name.
  // The type is returned all the same.
  if (type == SceneType::Minigame && Scenes::active()->name() != GetSceneNameFromSceneType(type))
    Log::Error("unknown scene type!");
  return type;
}

void GYQMetaGameBeavior::LoadScene(SceneType scene, bool) {
  SceneChange::LoadSceneImmediate(GetSceneNameFromSceneType(scene));
}

void GYQMetaGameBeavior::ReloadScene(bool) {
  // The mode has to be asked first: by its name the Zen scene is of type Game, and loading Game
  // would lead to the Challenge scene.
  LoadScene(IsPlaying(GameMode::Zen) ? SceneType::GameMode02 : getActiveSceneType(), true);
}

// ---- features ----

bool GYQMetaGameBeavior::BannerAdsSkipPlayerLevelCheck() const {
  // Applies only while a Zen game is running; in the lobby and in Challenge mode the level check
  // stays.
  return IsPlaying(GameMode::Zen);
}

bool GYQMetaGameBeavior::supportsDailyLoginRewardPopup() const {
  return GameEcon::IsEnabledAndLevelMet(PlayerLevel(),
                                        SlabwiseGameEcon::Instance()->dailyBonusUnlockLevel);
}

std::string GYQMetaGameBeavior::NotifImgUrlDailyBonus() const {
  return ContentUrl("TKQ_RPNS/DailyReward.png");
}

std::string GYQMetaGameBeavior::NotifImgUrlPostAd() const {
  return ContentUrl("TKQ_RPNS/PostAdClick.png");
}

void GYQMetaGameBeavior::AppendUserProperties(std::string_view, Json& properties) const {
  // The player is used without a check, so it has to exist before events are sent. The same holds
  // for AppendCommonEventProperties.
  const SlabwisePlayer& player = *SlabwisePlayer::Instance();
  properties.Set("custom platform", "Android")
      .Set("Lifetime ZM Score", player.zenModeScoreLifetime)
      .Set("Best ZM Score", player.zenModeScoreBest)
      .Set("Lifetime Rotations Used", player.lifetimeRotationsUsed);
}

void GYQMetaGameBeavior::AppendCommonEventProperties(std::string_view, Json& properties) const {
  properties.Set("Lives", SlabwisePlayer::Instance()->livesBalance);
}

// ---- the debug pages ----

static GamePlay* GameOrComplain() {
  auto* const game = GamePlay::Instance();
  if (!game) Log::Info("Option works only in-game.");
  return game;
}

void GYQHackBehavior::Hack_CompleteLevelBehavior() {
  auto* const game = GameOrComplain();
  if (!game) return;
  // The block during the FTUX levels concerns Challenge mode alone; a Zen game can be ended at any
  // time.
  if (IsPlaying(GameMode::Challenge) && SlabwisePlayer::Instance()->IsFTUXGameLevels())
    return Log::Info("Hack usable only after completing FTUX levels.");
  game->HackGameOver(true);
}

void GYQHackBehavior::Hack_CompleteChapterBehavior() {
  // Passing this check means that there is a game, which is why GamePlay is used below without
  // another test.
  if (!IsPlaying(GameMode::Challenge))
    return Log::Info("Option works only in-game for Challenge Mode.");
  const int chapter = LevelManager::GetChapterIdFromPlayerLevel(MetaGame().PlayerLevel());
  // Moves the player to the level just before the one given for the next chapter: if that is 21,
  // the player is put on 20. The game then has to be refreshed before the level is completed, or
  // it would still be playing the old one. The FTUX check in Hack_CompleteLevelBehavior sees the
  // new level, not the one the player came from.
  MetaGame().SetPlayerLevel(LevelManager::GetLevelIdFromChapterId(chapter + 1) - 1);
  GamePlay::Instance()->HackRefreshCurrentLevel();
  Hack_CompleteLevelBehavior();
}

void GYQHackBehavior::Hack_RestartLevel() {
  if (auto* const game = GameOrComplain()) game->Restart();
}

static std::string Heading(std::string_view title) {
  return Concat("<color=#FFDC00><b>", title, "</b></color>\n");
}

static std::string LevelsWith(std::string_view base, std::string_view total, int perChapter,
                              float increment, int count) {
  // The total is worked out here for display: 3 per chapter and 4 increments of 0.5 give 5. Halves
  // go to the even number in the default rounding mode, so 3 increments give 4.5 and show as 4.
  // The arguments are numbered, and the count, though passed before the total's name, is printed
  // ahead of it.
  return Format(
      " > Base{0}PerChapter: {1} \n > ValuePerIncrement: {2} \n > IncrementCount: {3} \n"
      " > <color=#00D9FF>TotalLevelsInChapterWith{4}: {5}</color>\n\n",
      base, perChapter, increment, count, total,
      int(std::nearbyint(float(perChapter) + increment * float(count))));
}

// Sets three things side by side: the quantities the player has now, the base targets for each
// goal type from the econ, and the player's increments to them. The last two are built as JSON
// objects keyed by the goal's name, so that they can be printed indented.
static std::string GoalSizes(const SlabwiseGameEcon& econ, const SlabwisePlayer& player) {
  Json requirements = Json::EmptyObject(), increments = Json::EmptyObject();
  for (const auto& [type, targets] : econ.goalRequirements) {
    Json& list = requirements.Edit(NameOf(type));
    for (const int target : targets) list.Add(target);
  }
  for (const auto& [type, more] : player.goalRequirementIncrement)
    increments.Set(NameOf(type), more);
  return Format(
      " > Goal Quantity Array (Adjusted):\n<color=#00D9FF>{0}</color>\n"
      " > Goal Requirement Base:\n<color=#00D9FF>{1}</color>\n"
      " > Goal Requirement Increment:\n<color=#00D9FF>{2}</color>\n",
      ToText(player.computedGoalQuantity), requirements.WritePretty(), increments.WritePretty());
}

// Adds to the end of the text and leaves what it already holds. The econ, the player and the
// LevelManager have to exist, as none of them is checked.
void GYQHackBehavior::AppendGameLevelInfo(std::string& text) const {
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  const SlabwisePlayer& player = *SlabwisePlayer::Instance();
  const LevelManager& levels = *LevelManager::Instance();
  const int level = MetaGame().PlayerLevel();
  const std::vector<int> themes = ChapterGenerator::RecentThemes();
  // The latest theme is the last in the list. An empty list or a negative entry falls back to goal
  // type 0, so the heading below names a type even then.
  const auto theme = Goal::GoalType(themes.empty() ? 0 : std::max(0, themes.back()));

  text += Format("<b>Level Generation Info [Level <b>{0}</b> | Chapter <b>{1}</b>]</b>\n", level,
                 levels.CurrentChapter().chapterId);
  text += Format("Chapter's Theme Mechanic is <b>{0}</b>\n", NameOf(theme));
  text += Format("Easy mode is <b>{0}</b>\n", econ.IsEasyMode() ? "True" : "False");
  // The count is static, so it can be read without a GamePlay instance.
  text += Format("Fails for this level: <b>{0}</b>\n", GamePlay::currentLevelFailCount);
  // If the level isn't found, the removed colours and layout IDs are left out and the text goes
  // straight on to the jelly figures.
  if (const LevelRef* const ref = levels.FindLevel(level)) {
    text += Format("Colors removed: <b>{0}</b>\n\n", ref->colorsToRemove);
    text += Heading("Level is constructed using these IDs");
    text += Format(" > Normal Base Layout: {0} \n > Dot Layout: {1} \n > Stone Layout: {2} \n\n\n",
                   ref->layoutId, ref->dotLayoutId, ref->stoneLayoutId);
  }
  text += Heading("Jelly");
  text += LevelsWith("Jelly", "Jellies", econ.jellyLevelsPerChapter, econ.jellyLevelIncrement,
                     player.levelGenJellyLevelsIncrementCount);
  text += Heading("Stones");
  text += LevelsWith("Stones", "Stones", econ.stoneLevelsPerChapter, econ.stoneLevelIncrement,
                     player.levelGenStoneLevelsIncrementCount);
  text += Heading("Goals") + GoalSizes(econ, player);
}

}  // namespace Tessarock
