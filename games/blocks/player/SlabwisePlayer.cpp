/*
 * Binds the block puzzle's player record to its settings keys and keeps that record usable. After
 * a player is created or loaded, lists that are still empty get their starting values, and a load
 * also mends the balance of lives before returned lives are added. Limits and recharge time come
 * from the economy object at each call. Tutorial steps share one integer, which the small bit
 * helper divides up for reading and writing.
 */
#include "games/blocks/player/SlabwisePlayer.h"

#include "app/App.h"
#include "app/player/JoinedSetting.h"
#include "app/player/SavedFields.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/tutorials/TKQFtuxData.h"

#include <algorithm>

namespace Tessarock {

// The server knows lives and tutorial steps under names that other games have given them.
static constexpr std::string_view PREFKEY_PLAYER_LIVES = "tkq_plives";
static constexpr std::string_view PREFKEY_PLAYER_LIVES_SERVER = "experience";
static constexpr std::string_view PREFKEY_LAST_LIFE_TOPUP_TIME = "tkq_life_topuptime";
static constexpr std::string_view PREFKEY_ZEN_SCORE_BEST = "tkq_zen_scr_best";
static constexpr std::string_view PREFKEY_ZEN_SCORE_CURRENT = "tkq_zen_scr_curr";
static constexpr std::string_view PREFKEY_ZEN_SCORE_LIFETIME = "tkq_zen_scr_lftm";
static constexpr std::string_view PREFKEY_ZEN_PIECES_PLACED_CURRENT = "tkq_zen_pipl_curr";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_LIFETIME = "tkq_pwrup_ul";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_CHAPTER = "tkq_pwrup_uc";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_LEVEL = "tkq_pwrup_ulvl";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_LEVEL_FREE = "tkq_pwrup_ulvlfree";
static constexpr std::string_view PREFKEY_CONSECUTIVE_FAILS = "tkq_consecutivefails";
static constexpr std::string_view PREFKEY_PIECEROTATION_LIFETIME = "tkq_prot_ul";
static constexpr std::string_view PREFKEY_PIECEROTATION_CURRENT = "tkq_prot_cur";
static constexpr std::string_view PREFKEY_PIECEROTATION_PROMPT = "tkq_prot_prmt";
static constexpr std::string_view PREFKEY_JELLYLEVEL_INCREMENTS = "tkq_jellylvl_incre";
static constexpr std::string_view PREFKEY_STONELEVEL_INCREMENTS = "tkq_stonelvl_incre";
static constexpr std::string_view PREFKEY_GOALREQUIREMENT_INCREMENTS = "tkq_goalreq_incre";
static constexpr std::string_view PREFKEY_GOALQUANTITY_INCREMENTS = "tkq_goalqty_incre";
static constexpr std::string_view PREFKEY_TUTORIAL_COMPLETED = "tkq_10ksu";
static constexpr std::string_view PREFKEY_TUTORIAL_COMPLETED_SERVER = "keys";

static const JoinedSetting bestInZen(PREFKEY_ZEN_SCORE_BEST), allOfZen(PREFKEY_ZEN_SCORE_LIFETIME);

// Built during static initialisation, so the fields are described before main runs. The first two
// also carry a server key; the others have just their settings key. Changing a key cuts a field
// off from what was stored under the old one.
static const struct SlabwisePlayerFields : SavedFields<SlabwisePlayer, Player> {
  SlabwisePlayerFields() : SavedFields("SlabwisePlayer") {
    Stored<&SlabwisePlayer::tutorialCompleted>(PREFKEY_TUTORIAL_COMPLETED)
        .Taught()
        .Sent(PREFKEY_TUTORIAL_COMPLETED_SERVER)
        .Taken();
    Stored<&SlabwisePlayer::livesBalance>(PREFKEY_PLAYER_LIVES)
        .Sent(PREFKEY_PLAYER_LIVES_SERVER)
        .Taken();
    Stored<&SlabwisePlayer::zenModeScoreBest>(PREFKEY_ZEN_SCORE_BEST);
    Stored<&SlabwisePlayer::zenModeScoreCurrent>(PREFKEY_ZEN_SCORE_CURRENT);
    Stored<&SlabwisePlayer::zenModeScoreLifetime>(PREFKEY_ZEN_SCORE_LIFETIME);
    Stored<&SlabwisePlayer::zenModePiecesPlacedCurrent>(PREFKEY_ZEN_PIECES_PLACED_CURRENT);
    Stored<&SlabwisePlayer::lastLifeTopupTime>(PREFKEY_LAST_LIFE_TOPUP_TIME);
    Stored<&SlabwisePlayer::lifetimePowerupUsed>(PREFKEY_POWERUPUSAGE_LIFETIME);
    Stored<&SlabwisePlayer::chapterPowerupUsed>(PREFKEY_POWERUPUSAGE_CHAPTER);
    Stored<&SlabwisePlayer::levelPowerupUsed>(PREFKEY_POWERUPUSAGE_LEVEL);
    Stored<&SlabwisePlayer::levelPowerupFreeUsed>(PREFKEY_POWERUPUSAGE_LEVEL_FREE);
    Stored<&SlabwisePlayer::lifetimeRotationsUsed>(PREFKEY_PIECEROTATION_LIFETIME);
    Stored<&SlabwisePlayer::currentRotationsUsed>(PREFKEY_PIECEROTATION_CURRENT);
    Stored<&SlabwisePlayer::rotationPrompted>(PREFKEY_PIECEROTATION_PROMPT);
    Stored<&SlabwisePlayer::consecutiveGameFails>(PREFKEY_CONSECUTIVE_FAILS);
    Stored<&SlabwisePlayer::levelGenJellyLevelsIncrementCount>(PREFKEY_JELLYLEVEL_INCREMENTS);
    Stored<&SlabwisePlayer::levelGenStoneLevelsIncrementCount>(PREFKEY_STONELEVEL_INCREMENTS);
    Stored<&SlabwisePlayer::goalRequirementIncrement>(PREFKEY_GOALREQUIREMENT_INCREMENTS);
    Stored<&SlabwisePlayer::computedGoalQuantity>(PREFKEY_GOALQUANTITY_INCREMENTS);
  }
} fields;

static const SlabwiseGameEcon& Econ() {
  return *SlabwiseGameEcon::Instance();
}

// Null when the app has no player or one of another type, because the cast is a dynamic one. Code
// that can run outside the block puzzle has to check the result.
SlabwisePlayer* SlabwisePlayer::Instance() {
  return dynamic_cast<SlabwisePlayer*>(App::Player());
}

// ---- the record ----

void SlabwisePlayer::CreateNewPlayer(const std::string& newId) {
  PlayerWithLives::CreateNewPlayer(newId);
  tutorialCompleted = 0;
  BuildReflectedLists();
}

void SlabwisePlayer::LoadFromLocal() {
  Player::LoadFromLocal();
  BuildReflectedLists();
  // A negative balance counts as none before returned lives are added: a stored -2 goes into the
  // next step as 0, so old debt does not eat up what the clock gives back.
  livesBalance = std::max(livesBalance, 0);
  AddReturnedLives();
}

void SlabwisePlayer::TrustServerData(const Json& server) {
  Player::TrustServerData(server);
  // Must follow the base call, since it passes on livesBalance as the server's data left it.
  SetLives(livesBalance);
}

// Fills only what is empty, so progress read from the settings survives. It therefore has to run
// after loading, and calling it again does no harm to lists that have entries.
void SlabwisePlayer::BuildReflectedLists() {
  using enum Goal::GoalType;
  if (goalRequirementIncrement.empty())
    goalRequirementIncrement = {{ClearColumns, 0}, {ClearRows, 0}, {RemoveBlocks, 0}};
  // Copied, not referred to: a later change in the economy's list does not reach a player who
  // already has one.
  if (computedGoalQuantity.empty()) computedGoalQuantity = Econ().goalQuantityArray;
}

// ---- lives ----

int SlabwisePlayer::MostLives() const {
  return Econ().maxPlayerLives;
}

TimeSpan SlabwisePlayer::Recharge() const {
  return TimeSpan::FromMinutes(Econ().lifeRechargeTimeMins);
}

// The number of lives is ignored; just the source is reported.
void SlabwisePlayer::TrackLives(std::string_view source, int) {
  TrackNonCoinReward(source);
}

// ---- power-ups and turns ----

int SlabwisePlayer::GetPowerupAmountUsedThisLevel(PowerUpType type) const {
  // Looked up with find, as operator[] would add an entry and cannot be used in a const method. A
  // type without an entry counts as 0.
  const auto used = levelPowerupUsed.find(type);
  return used == levelPowerupUsed.end() ? 0 : used->second;
}

// Rests on the level's count alone: with no trash used it is true, and from the first use on it is
// false. The count has to be cleared between levels for the next free one to appear.
bool SlabwisePlayer::IsFreePowerupAvailable(PowerUpType type) const {
  return type == PowerUpType::Trash && GetPowerupAmountUsedThisLevel(type) < 1;
}

void SlabwisePlayer::IncrementCurrentRotationsUsed(GameMode mode, int stepAmt) {
  // A mode without an entry starts from 0, which operator[] puts in.
  currentRotationsUsed[mode] += stepAmt;
  ++lifetimeRotationsUsed;
}

// ---- tutorials ----

static int BitOf(FtuxId id) {
  // NONE has no bit, so it reads as not done and setting it changes nothing. Id 3 gives 1 << 3 =
  // 8. The remainder keeps the shift below the width of the integer, which also means that ids 32
  // apart share a bit. The ids' numbers are part of the stored format and must not be reordered.
  return id == FtuxId::NONE ? 0 : int(1u << unsigned(id) % 32);
}

bool SlabwisePlayer::GetFtuxStatus(FtuxId id) const {
  return tutorialCompleted & BitOf(id);
}

// Leaves the other steps' bits alone: with 5 stored, completing id 1 gives 5 | 2 = 7, and taking
// it back gives 7 & ~2 = 5.
void SlabwisePlayer::SetFtuxStatus(FtuxId id, bool completed) {
  tutorialCompleted = completed ? tutorialCompleted | BitOf(id) : tutorialCompleted & ~BitOf(id);
}

bool SlabwisePlayer::IsFTUXGameLevels() const {
  // Decided by the player's level, not by the tutorial bits above.
  return TKQFtuxData::IsEligibleForCuratedFtuxLevels(level());
}

}  // namespace Tessarock
