/*
 * Collects links from every door and queues them for the delegate. The plugin is asked at launch
 * and on each return to the game, Adjust delivers a URL through the step below, and a browser
 * build reads its own address. All of them meet in ParseDeeplink, which queues a valid action in
 * the helper and then tells the listener to query.
 */
#include "social/links/DeeplinkComponent.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "social/links/DeeplinkDelegate.h"
#include "social/links/DeeplinkPlugin.h"
#include "social/links/DeeplinkUri.h"

static const AppComponentOf<DeeplinkComponent> registered(kAllGames, "DeeplinkComponent", 4);

static Ref<DeeplinkComponent> instance;
std::string& DeeplinkComponent::HACK_actionString = PerWorld();

static const Step deferred(kAllGames, AdjustPlugin::DeeplinkArrived(), 0,
                           [](const std::string& url) {
                             // The step is registered statically and may run while no component
                             // exists.
                             if (instance)
                               instance->CheckForDeeplinkUrl(url, DeeplinkSource::Adjust);
                           });

DeeplinkComponent::DeeplinkComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "DeeplinkComponent";
  instance = this;
  listener = SceneObject::Make("DeeplinkDelegate")->Add<DeeplinkDelegate>();
  if (listener) listener->deeplinkComponent = this;
}

DeeplinkComponent* DeeplinkComponent::Instance() {
  return instance;
}

void DeeplinkComponent::initializeOnMainThread() {
  launchChecked_ = true;
  PerformAction();
}

void DeeplinkComponent::onApplicationPause(bool paused) {
  // A link or a notification may be what brought the player back, so a return runs the same check
  // as the launch.
  if (!paused) return PerformAction();
  SetConsumed(true);  // what brought the player here is used up
  Flush();
}

// ---- the doors ----

void DeeplinkComponent::PerformAction() {
  CheckForNormalDeeplink();
}

void DeeplinkComponent::CheckForNormalDeeplink() {
  DeeplinkAction action = DeeplinkPlugin::GetAction();
  // The override needs both a text and a company device, and replaces the device's own link
  // entirely.
  if (!HACK_actionString.empty() && CompanyDevices::CompanyDevice())
    action = DeeplinkAction(HACK_actionString);
  const std::string notification = DeeplinkPlugin::GetNotificationData();
  // A valid link wins over a notification. With neither, the invalid action still goes on, so that
  // ParseDeeplink reports it as consumed.
  if (action.IsValidAction() || notification.empty())
    return ParseDeeplink(action, DeeplinkSource::PlainDeeplink);
  // Only the payload is replaced; the action keeps its identifier.
  action.ForceJson(notification);
  ParseDeeplink(action, DeeplinkSource::LPNs);
}

// As the device hands over the link that opened the game. Beside a payload in the path, "c" is the
// name of a campaign.
static DeeplinkAction ActionOfWebLink(const DeeplinkUri& uri) {
  std::string query = uri.Query();
  // In a query of question marks alone nothing else is found, and the erase then clears it all.
  query.erase(0, query.find_first_not_of('?'));
  const auto path = Split(uri.AbsolutePath(), "/", EmptyParts::Drop);
  Json parameters = Json::EmptyObject();
  for (const std::string& part : Split(query, "&")) {
    const auto pieces = Split(part, "=");
    // Parts without "=" are skipped, and of a repeated key the first value stays.
    if (pieces.size() < 2 || parameters.Has(pieces[0])) continue;
    // PayloadOf prefers "c" to the action. For "/abc?c=x&k=1" it would decode "x"; with "c" left
    // out it falls back to "abc".
    if (path.empty() || pieces[0] != "c") parameters.Set(pieces[0], pieces[1]);
  }
  return DeeplinkAction(
      Json().Set("action", path.empty() ? "" : path[0]).Set("parameters", parameters).Write());
}

void DeeplinkComponent::CheckForDeeplinkUrl(std::string_view url, DeeplinkSource source) {
  if (url.empty()) return;
  DeeplinkUri uri(url);
  if (uri.Scheme().empty() || uri.Host().empty()) return;
  if (Contains(uri.Scheme(), "http") && !(uri.Query().empty() && uri.AbsolutePath().empty()))
    return ParseDeeplink(ActionOfWebLink(uri), source);
  if (Contains(uri.Scheme(), App::Configuration()->appConfig->deeplinkScheme))
    uri = DeeplinkUri(url, true);
  // Tested again because the URL may have been parsed anew just above.
  if (!uri.Host().empty()) ParseDeeplink(DeeplinkAction(uri.Host()), source);
}

void DeeplinkComponent::ParseDeeplink(const DeeplinkAction& action, DeeplinkSource source) {
  // Nothing is queued for an action without a payload, so it is reported as consumed at once.
  if (!action.IsValidAction()) return DeeplinkPlugin::NotifyActionConsumed(action.Identifier());
  // Has to come before Notify, as the listener answers by querying for what is queued.
  helper.EnqueueAction(action, source);
  Notify();
}

void DeeplinkComponent::Notify() {
  if (listener) listener->QueryDeeplinkComponent();
}

// ---- in a browser ----

WebGLDeeplinkComponent::WebGLDeeplinkComponent(std::string_view gameName, std::string_view receiver)
    : DeeplinkComponent(gameName, receiver) {
  componentName = "WebGLDeeplinkComponent";
}

void WebGLDeeplinkComponent::CheckForDeeplinkInURL() {
  deeplinkParsed = true;
  ParseDeeplink(DeeplinkPlugin::GetAction(), DeeplinkSource::Facebook);
}

void WebGLDeeplinkComponent::onApplicationPause(bool paused) {
  // Once the address has been parsed, only pauses pass through. A return would otherwise run the
  // launch check again on a page whose link has already been taken.
  if (paused || !deeplinkParsed) DeeplinkComponent::onApplicationPause(paused);
}
