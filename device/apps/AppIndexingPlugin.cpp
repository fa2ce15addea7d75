/*
 * Passes app indexing calls to the native plugin of that name, and drops them when the device has
 * none.
 */
#include "device/apps/AppIndexingPlugin.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "platform/NativePlugin.h"

static void CallAppIndexing(std::string_view method, const NativePlugin::Arguments& arguments) {
  if (const NativePlugin* const plugin = NativePlugin::instance("AppIndexingPlugin"))
    plugin->Call(method, arguments);
}

void AppIndexingPlugin::LogStartSession() {
  // The configuration must be set up before this runs, since appConfig is dereferenced without a
  // check. The scheme serves as the subdomain: "quiz" gives quiz, a dot and the domain name.
  const ApplicationConfig& app = *App::Configuration()->appConfig;
  IndexAndLogAction("Play " + app.gameName,
                    Format("https://{0}.{1}", app.deeplinkScheme, app.domainName),
                    App::Configuration()->gameConfig->appIndexDescription);
}

void AppIndexingPlugin::IndexAndLogAction(std::string_view name, std::string_view url,
                                          std::string_view description) {
  CallAppIndexing("IndexAndLogAction", {name, url, description});
}

void AppIndexingPlugin::LogAction(std::string_view name, std::string_view url) {
  CallAppIndexing("LogEndAction", {name, url});
}
