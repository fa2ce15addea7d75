// Where every game's pages and store page are, unless it names others. The local server has the
// pages; without one they stand under a name that no real site can have.

#include "app/AppConfigs.h"
#include "engine/play/WorldServer.h"

static constexpr std::string_view kDomain = "word-games.example";

static std::string Page(std::string_view name) {
  const std::string path = Concat("/pages/", name);
  const std::string local = WorldServer::Url(path);
  return local.empty() ? Concat("https://", kDomain, path) : local;
}

static const Step addresses(kAllGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  ApplicationConfig& app = *configs.appConfig;
  const std::string game = ToLower(app.gamePathName);
  app.deeplinkScheme = game;
  app.Free_Android.appName = app.gameName;
  app.domainName = configs.gameConfig->recommenderUrl = kDomain;
  configs.gameConfig->facebookRecommenderUrl = Concat("https://", game, ".", kDomain);
  app.Free_Android.packageName = "games." + game;
  app.Free_Android.marketUrl = "market://details?id=" + app.Free_Android.packageName;
  app.Free_Android.supportUrl = Page("help");
  configs.gameConfig->termsOfServiceURL = Page("terms");
  configs.gameConfig->privacyPolicyUrl = Page("privacy");
});
