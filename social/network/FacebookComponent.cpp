/*
 * Ties the social network to the life of the app: it sets the data options, starts FacebookPlugin
 * on the main thread and gives the access token another chance at each server update.
 */
#include "social/network/FacebookComponent.h"

#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "platform/accounts/SocialNetwork.h"
#include "social/network/FacebookPlugin.h"

static const AppComponentOf<FacebookComponent> registered(kAllGames, "FacebookComponent", 7);
DESCRIBE(FacebookEditorController, Component) {
  FIELDS(wholeScreenBlocker);
}

FacebookComponent::FacebookComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "FacebookComponent";
}

void FacebookComponent::initializeOnMainThread() {
  const DateTime start = Clock::utcNow();
  // The options are set before init, so that they are in place when the network's library starts.
  ConfigureAudienceNetwork();
  FacebookPlugin::init(GAME_OBJECT_NAME, gameName);
  const std::string appUserId = Prefs::GetString("facebook_app_user_id", "default");
  // An id other than "default" or "sent" ends the start here, so the time below is logged just for
  // those two.
  if (appUserId != "default" && appUserId != "sent") return;
  FacebookPlugin::requestAppUserId();
  Log::Info("PROFILING, Facebook ends in ", (Clock::utcNow() - start).totalMilliseconds());
}

// Another try for a token that did not get through.
void FacebookComponent::onServerUpdate() {
  // Cheap to call often: it returns at once unless a token is waiting to be sent.
  FacebookPlugin::SendAccessToken();
}

void FacebookComponent::ConfigureAudienceNetwork() {
  SocialNetwork::SetDataProcessingOptions({});
}
