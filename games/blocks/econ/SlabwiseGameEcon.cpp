/*
 * Ties the numbers of the block puzzle to the names of their knobs and answers the questions that
 * depend on more than one number. Prices and tutorial levels are chosen by power-up, piece lists
 * by mode and player level, and easy mode by level and recent failures. The answers are worked out
 * from the fields at each call, so a changed field counts from the next question on. Board layouts
 * and the chapter reward come from the app's configuration instead.
 */
#include "games/blocks/econ/SlabwiseGameEcon.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseEconConfig.h"
#include "games/blocks/player/SlabwisePlayer.h"

namespace Tessarock {

// The app's configuration must hold a SlabwiseEconConfig; with another kind the cast throws
// std::bad_cast.
static const SlabwiseEconConfig& Config() {
  return dynamic_cast<const SlabwiseEconConfig&>(*App::Configuration()->econConfig);
}

SlabwiseGameEcon* SlabwiseGameEcon::Instance() {
  return App::GetGameSepeciticEcon<SlabwiseGameEcon>();
}

// All of it or nothing: half a table would leave goals without a target.
static bool ReadRequirements(const Json& knob, std::map<Goal::GoalType, std::vector<int>>& into) {
  if (!knob.IsObject()) return false;
  // Filled aside, so that a refusal halfway leaves the old table untouched.
  std::map<Goal::GoalType, std::vector<int>> read;
  for (const auto& [name, targets] : knob.Members()) {
    Goal::GoalType type{};
    // One unknown goal name refuses the whole table.
    if (!FromText(name, type)) return false;
    // Looking up read[type] has already made the entry, so a goal whose targets are null is still
    // in the table.
    if (!FromKnob(targets, read[type]) && !targets.IsNull()) return false;
  }
  // Replaces the table and does not merge: a goal that the knob leaves out is gone from it
  // afterwards.
  into = std::move(read);
  return true;
}

KnobTable SlabwiseGameEcon::Knobs() {
  // Holds this object's address, so the table must not be used after the econ is gone.
  const auto readRequirements = [this](const Json& knob) {
    return ReadRequirements(knob, goalRequirements);
  };
  // The shared knobs of GameEcon stay in the table, and the puzzle's own are joined to them.
  // Renaming a field here is harmless, but its text is the name a knob is found by.
  return Joined(GameEcon::Knobs(), {{"pw_up_c.nc", powerupCostTrash, 0},
                                    {"pw_up_c.brk", powerupCostBomb, 0},
                                    {"pw_up_c.fill", powerupCostFill, 0},
                                    {"goal_rq.inc", goalRequirementIncrement},
                                    {"goal_rq.req", goalRequirements, readRequirements},
                                    {"per_ch.jelly.lvls", jellyLevelsPerChapter},
                                    {"per_ch.jelly.inc", jellyLevelIncrement},
                                    {"per_ch.stone.lvls", stoneLevelsPerChapter},
                                    {"per_ch.stone.inc", stoneLevelIncrement},
                                    {"goal_q.inc", goalQuantityIncrement},
                                    {"goal_q.max", maxGoalQuantity},
                                    {"goal_q.array", goalQuantityArray},
                                    {"pw_us_thr.nobuy", powerupUsageThresholdNonPurchaser},
                                    {"pw_us_thr.onebuy", powerupUsageThresholdOneTimePurchaser},
                                    {"pw_us_thr.manybuy", powerupUsageThresholdPurchaser},
                                    {"ftux_ezlvls", ftuxEasyModeLevels},
                                    {"ez_failsw", failedAttemptsBeforeEasyMode},
                                    {"mx_l", maxPlayerLives, 1},
                                    {"mx_l_c", maxLivesCost, 0},
                                    {"l_rc_t", lifeRechargeTimeMins, 1},
                                    {"nw_t_l", powerupTrashTutorialLevel},
                                    {"f_t_l", powerupFillTutorialLevel},
                                    {"b_t_l", powerupBombTutorialLevel},
                                    {"bomb_ap", bombBlockAPChance},
                                    {"rnbw_ap", rainbowBlockAPChance},
                                    {"skip_tutorial", displaySkipTutorial},
                                    {"tutorial_level", skipTutorialLevel, 1, Player::kLastLevel},
                                    {"db_ulvl", dailyBonusUnlockLevel}});
}

// The first call loads the layouts; later ones get the same object, which belongs to the
// configuration.
const GridLayoutDefinitions& SlabwiseGameEcon::gridLayoutDefinitions() const {
  return Config().gridLayoutDefinitions();
}

Decimal SlabwiseGameEcon::ChapterClearedReward() const {
  return Config().ChapterCompleteBonus;
}

Decimal SlabwiseGameEcon::GetPowerupCost(PowerUpType type) const {
  switch (type) {
    case PowerUpType::Trash:
      return powerupCostTrash;
    case PowerUpType::Bomb:
      return powerupCostBomb;
    case PowerUpType::Fill:
      return powerupCostFill;
    default:
      // A type without a price gets the largest int, so that it does not come out as free.
      return INT_MAX;
  }
}

int SlabwiseGameEcon::GetPowerupTutorialLevel(PowerUpType type) const {
  switch (type) {
    case PowerUpType::Trash:
      return powerupTrashTutorialLevel;
    case PowerUpType::Bomb:
      return powerupBombTutorialLevel;
    case PowerUpType::Fill:
      return powerupFillTutorialLevel;
    default:
      // No power-up has this as its tutorial level by default; those are 4, 6 and 11.
      return -1;
  }
}

// With the default numbers, no purchase gives 3, exactly one gives 5 and two or more give 10.
int SlabwiseGameEcon::GetPowerupUsageThresholdForPlayer() const {
  const int purchases = App::Player()->num_purchase;
  if (purchases < 1) return powerupUsageThresholdNonPurchaser;
  return purchases == 1 ? powerupUsageThresholdOneTimePurchaser : powerupUsageThresholdPurchaser;
}

bool SlabwiseGameEcon::IsEasyMode() const {
  const auto* const game = GamePlay::Instance();
  // Away from a game, and in modes other than Challenge, the answer is no, whatever the player's
  // level.
  if (!game || game->CurrentGameMode() != GameMode::Challenge) return false;
  // Either reason is enough. By default level 7 is still easy, while level 8 needs three failures
  // in a row.
  return MetaGame().PlayerLevel() <= ftuxEasyModeLevels ||
         SlabwisePlayer::Instance()->consecutiveGameFails >= failedAttemptsBeforeEasyMode;
}

// Modes other than Zen and Challenge get the full Challenge list at once. In Challenge the short
// list lasts through level 20 by default, and level 21 is the first with the full one. The
// reference is to a field of this object, so copy the list before changing it.
const std::vector<int>& SlabwiseGameEcon::GetAllowedShapeIdsForMode(GameMode gameMode) const {
  if (gameMode == GameMode::Zen) return allowedShapeIdsZenMode;
  const bool learning =
      gameMode == GameMode::Challenge && MetaGame().PlayerLevel() <= ftuxPieceListEndLevel;
  return learning ? allowedShapeIdsChallengeModeFtux : allowedShapeIdsChallengeMode;
}

}  // namespace Tessarock
