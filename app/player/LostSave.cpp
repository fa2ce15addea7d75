/*
 * Keeps a mark in the settings that holds up the start after a lost save, until Release deletes
 * it.
 */
#include "app/player/LostSave.h"

#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/play/Settings.h"

static constexpr std::string_view kHoldsStart = "save_lost";  // also when the game is killed

void LostSave::Notice() {
  // With a created player in the settings there is nothing to wait for.
  if (Settings::store().lost() && !Prefs::HasKey(Player::key_created))
    Prefs::SetInt(kHoldsStart, 1);
}

bool LostSave::holdsStart() {
  return Prefs::GetInt(kHoldsStart) == 1;
}

void LostSave::Release() {
  Prefs::DeleteKey(kHoldsStart);
}
