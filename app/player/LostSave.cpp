#include "app/player/LostSave.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/play/Settings.h"

static constexpr std::string_view kState = "save_lost";
enum { kWaiting = 1, kPlaysMeanwhile = 2 };

void LostSave::Notice() {
  if (Settings::store().lost() && !Prefs::HasKey(Player::key_created))
    Prefs::SetInt(kState, kWaiting);
}

bool LostSave::pending() {
  return Prefs::HasKey(kState);
}

bool LostSave::holdsStart() {
  return Prefs::GetInt(kState) == kWaiting;
}

void LostSave::PlayMeanwhile() {
  if (pending()) Prefs::SetInt(kState, kPlaysMeanwhile);
}

void LostSave::Recover(Json user) {
  Player& player = *App::Player();
  if (user.Has("level") && user["level"].Int() < player.level()) user.Set("level", player.level());
  player.forceUpdateFromServer = true;
  player.UpdateData(user);
  player.forceUpdateFromServer = false;
  Prefs::DeleteKey(kState);
}
