/*
 * Ties the level counts of the phrase game to their saved fields, resets them for a new player and
 * works out the share of levels solved.
 */
#include "games/phrases/level/SWQPlayer.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/SavedFields.h"

#include <cmath>

static const struct SWQPlayerFields : SavedFields<SWQPlayer, Player> {
  SWQPlayerFields() : SavedFields("SWQPlayer") {
    Stored<&SWQPlayer::standardLevelsPlayed>(SWQPlayer::PREFKEY_STN_LVL_PLAYED).Quick();
    Stored<&SWQPlayer::standardLevelsCompleteSuccess>(SWQPlayer::PREFKEY_STN_LVL_SUCCESS).Quick();
    Stored<&SWQPlayer::tutorialCompleted>(SWQPlayer::PREFKEY_TUTORIAL_COMPLETED).Taught();
  }
} fields;

SWQPlayer* SWQPlayer::Instance() {
  return dynamic_cast<SWQPlayer*>(App::Player());
}

void SWQPlayer::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  SetStars(MetaGame().PlayerInitialGoldenCurrency());
  standardLevelsPlayed = standardLevelsCompleteSuccess = tutorialCompleted = 0;
}

// A lost level raises the first count alone, which is what lowers the success rate.
void SWQPlayer::TrackLevelCompleteSuccessRate(bool isSuccess) {
  ++standardLevelsPlayed;
  if (isSuccess) ++standardLevelsCompleteSuccess;
  SoftSave();
}

float SWQPlayer::SuccessPercentageStandardMode() const {
  // 100.f makes this a float division, and the check keeps it from dividing by zero.
  return standardLevelsPlayed > 0 ? 100.f * standardLevelsCompleteSuccess / standardLevelsPlayed
                                  : 0;
}

std::string SWQPlayer::SuccessPercentageStandardModeString() const {
  // Rounds to two decimals: 2 of 3 levels give 66.6667, then 6667 after scaling, then 66.67.
  return ToText(std::round(SuccessPercentageStandardMode() * 100.0) / 100);
}
