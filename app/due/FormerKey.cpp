/*
 * Collects handlers for old keys as they are registered and runs them before a lobby or game scene
 * begins, each only if its key is still there.
 */
#include "app/due/FormerKey.h"

#include "app/Plugs.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"

static Lasting<Plugs<FormerKey::TakeOver>> FormerKeys("former key");

FormerKey::FormerKey(Games games, std::string_view key, TakeOver takeOver,
                     std::source_location from) {
  FormerKeys().Add({games, 0, std::string(key), from}, takeOver);
}

// Before the scene's own start, which may show what was won.
static const Step sceneBegins(kAllGames, SceneDictator::SceneBegins(), 0, [](SceneType scene) {
  if (scene != SceneType::Lobby && scene != SceneType::Game) return;
  FormerKeys().ForEach([](FormerKey::TakeOver takeOver, const Plug& plug) {
    if (!Prefs::HasKey(plug.key)) return;
    Guard::Run(nullptr, [&] { takeOver(plug.key); });
    // Deleted after the handler has read it; from then on HasKey skips this entry.
    Prefs::DeleteKey(plug.key);
  });
});
