// Leads a player who tapped a notification to the place that it names. A game with deep links
// leaves that to them, and they also hand out what a notification promises.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "device/apps/SharePlugin.h"
#include "engine/scene/Type.h"
#include "platform/NotificationTray.h"

static const Step follow(kAllGames, App::Resumed(), 0, [] {
  if (Type::Find("DeeplinkDelegate")) return;
  const Json data = NotificationTray::TakeTapped();
  if (const std::string url = data["url"].Text(); SharePlugin::IsWebOrStore(url))
    SharePlugin::OpenURL(url);
  MetaGameBehavior& game = MetaGame();
  if (data.Has("scene") && game.getActiveSceneType() == SceneType::Lobby && !game.IsLoadingScene())
    game.LoadScene(SceneType::Game, false);
});
