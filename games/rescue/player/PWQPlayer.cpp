/*
 * Ties the fields of the pet-rescue player to their keys in the save and on the server, and fits
 * the lives into loading and syncing. The counting of lives itself lies in PlayerWithLives; the
 * overrides here supply the maximum and the recharge time from PWQGameEcon, so that economy must
 * be the running one when they are called.
 */
#include "games/rescue/player/PWQPlayer.h"

#include "app/App.h"
#include "app/player/SavedFields.h"
#include "app/support/DateTimeCheat.h"
#include "games/rescue/player/PWQGameEcon.h"

namespace Pawlexa {

// Saved values are found by these keys, so changing one cuts players off from what they have
// stored under it.
static constexpr std::string_view PREFKEY_PLAYER_LIVES = "pwq_plives";
// On the server the lives go by this name, unlike in the local save; the tutorials likewise have a
// second name below.
static constexpr std::string_view PREFKEY_PLAYER_LIVES_SERVER = "experience";
static constexpr std::string_view PREFKEY_LAST_LIFE_TOPUP_TIME = "pwq_life_topuptime";
static constexpr std::string_view PREFKEY_TUTORIAL_COMPLETED = "pwq_tuts";
static constexpr std::string_view PREFKEY_TUTORIAL_COMPLETED_SERVER = "keys";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_LIFETIME = "pwq_pwup_ult";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_COLUMN = "pwq_pwup_ucl";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_SHUFFLE = "pwq_pwup_ulr";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_HINT = "pwq_pwup_hnt";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_COLUMN_CURRENT_LVL = "pwq_pwup_ucl_lvl";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_SHUFFLE_CURRENT_LVL = "pwq_pwup_ulr_lvl";
static constexpr std::string_view PREFKEY_POWERUPUSAGE_HINT_CURRENT_LVL = "pwq_pwup_hnt_lvl";

// Each entry binds a member to its local key, and Sent adds the server's name for it. Only the
// tutorials and the lives have one; the top-up time and the power-up counts do not. A new field
// that should outlast the session needs an entry here.
static const struct PWQPlayerFields : SavedFields<PWQPlayer, Player> {
  PWQPlayerFields() : SavedFields("PWQPlayer") {
    Stored<&PWQPlayer::tutorialCompleted>(PREFKEY_TUTORIAL_COMPLETED)
        .Taught()
        .Sent(PREFKEY_TUTORIAL_COMPLETED_SERVER);
    Stored<&PWQPlayer::livesBalance>(PREFKEY_PLAYER_LIVES).Sent(PREFKEY_PLAYER_LIVES_SERVER);
    Stored<&PWQPlayer::lastLifeTopupTime>(PREFKEY_LAST_LIFE_TOPUP_TIME);
    Stored<&PWQPlayer::powerupUsageLifetime>(PREFKEY_POWERUPUSAGE_LIFETIME);
    Stored<&PWQPlayer::powerupUsageNewColumn>(PREFKEY_POWERUPUSAGE_COLUMN);
    Stored<&PWQPlayer::powerupUsageShuffle>(PREFKEY_POWERUPUSAGE_SHUFFLE);
    Stored<&PWQPlayer::powerupUsageHint>(PREFKEY_POWERUPUSAGE_HINT);
    Stored<&PWQPlayer::powerupUsageNewColumnCurrentLevel>(PREFKEY_POWERUPUSAGE_COLUMN_CURRENT_LVL);
    Stored<&PWQPlayer::powerupUsageShuffleCurrentLevel>(PREFKEY_POWERUPUSAGE_SHUFFLE_CURRENT_LVL);
    Stored<&PWQPlayer::powerupUsageHintCurrentLevel>(PREFKEY_POWERUPUSAGE_HINT_CURRENT_LVL);
  }
} fields;

PWQPlayer* PWQPlayer::Instance() {
  return dynamic_cast<PWQPlayer*>(App::Player());
}

// ---- the record ----

void PWQPlayer::CreateNewPlayer(const std::string& newId) {
  PlayerWithLives::CreateNewPlayer(newId);
  tutorialCompleted = 0;
}

void PWQPlayer::LoadFromLocal() {
  // Has to run first, as it fills livesBalance for SetLives. The lives that came back in the
  // meantime are then added to the loaded balance.
  Player::LoadFromLocal();
  SetLives(livesBalance);
  AddReturnedLives();
}

void PWQPlayer::TrustServerData(const Json& server) {
  // Must be asked before SetLives changes the balance. With full lives no wait was under way, so
  // the clock starts now; otherwise, if the server reports fewer lives, the time spent at full
  // would count towards new ones.
  if (IsLivesMaxed()) lastLifeTopupTime = DateTimeCheat::UtcNow();
  // If the server's record lacks the field, the present balance stays.
  SetLives(server[PREFKEY_PLAYER_LIVES_SERVER].Int(livesBalance));
  Player::TrustServerData(server);
}

Json PWQPlayer::LevelUsage() const {
  return Json()
      .Set("Total Hints Used", powerupUsageHintCurrentLevel)
      .Set("Total New Columns Used", powerupUsageNewColumnCurrentLevel)
      .Set("Total Shuffles Used", powerupUsageShuffleCurrentLevel);
}

// ---- lives ----

int PWQPlayer::MostLives() const {
  // Read at each call, as is the recharge time below, so a changed number in the economy takes
  // effect at once.
  return PWQGameEcon::Instance()->maxPlayerLives;
}

TimeSpan PWQPlayer::Recharge() const {
  return TimeSpan::FromMinutes(PWQGameEcon::Instance()->lifeRechargeTimeMins);
}

void PWQPlayer::TrackLives(std::string_view source, int amount) {
  TrackNonCoinReward(source, {}, "Lives", ToText(amount));
}

// Goes through DebitLife one life at a time instead of setting the balance, so that whatever
// belongs to losing a life happens too. QAHACK_MaxLives does the same with CreditLife.
void PWQPlayer::QAHACK_EmptyLives() {
  while (livesBalance > 0) DebitLife(1);
}

void PWQPlayer::QAHACK_MaxLives() {
  while (!IsLivesMaxed()) CreditLife(1);
}

}  // namespace Pawlexa
