#include "app/due/FormerKey.h"

#include "app/Plugs.h"
#include "app/player/Prefs.h"
#include "app/scenes/WGLaunchSceneManager.h"

static Plugs<FormerKey::TakeOver>& FormerKeys() {
  static auto& keys = *new Plugs<FormerKey::TakeOver>("former key");
  return keys;
}

FormerKey::FormerKey(Games games, std::string_view key, TakeOver takeOver,
                     std::source_location from) {
  FormerKeys().Add({games, 0, std::string(key), from}, takeOver);
}

// Before the lobby's other steps, which may show what was won.
static const Step lobbyBegins(kAllGames, WGLaunchSceneManager::LobbyStarts(), -100, [] {
  FormerKeys().ForEach([](FormerKey::TakeOver takeOver, const Plug& plug) {
    if (!Prefs::HasKey(plug.key)) return;
    Guard::Run(nullptr, [&] { takeOver(plug.key); });
    Prefs::DeleteKey(plug.key);
  });
});
