/*
 * Turns an address into an action, keeps it in one shared record and hands it to the game through
 * plugin calls. A link comes from the start option, when the game first asks for an action, or
 * from the driver's command, which sends the game away, files the link and brings it back. The
 * game may read the action as often as it likes, until it reports the identifier as consumed. Data
 * of a tapped notification takes the same road, but yields to a waiting link. Invitations in
 * outgoing messages are picked out here too and posted to the local server.
 */
#include "platform/links/DesktopLinks.h"

#include "engine/play/Driver.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/play/WorldServer.h"
#include "engine/scene/World.h"
#include "platform/Attribution.h"
#include "platform/NativePlugin.h"
#include "platform/NotificationTray.h"
#include "platform/TrackingFile.h"

#include <utility>

using Arguments = NativePlugin::Arguments;

namespace {
// Shared by all the plugin calls below. Consuming a link clears just the action, so the address
// and referrer of the latest link can still be asked for afterwards.
struct Launch {
  Json action;  // null: none waits
  std::string url, referrer;
  int count = 0;
  // The first flag lets the start option count once; the second says that the game was given the
  // notification's data and may now report it consumed.
  bool optionRead = false, notificationRead = false;
};
}  // namespace
static Launch launch;
// A game that begins anew by itself is still due what it has not followed.
static const ResetWith resetDesktopLinks([] {
  if (!Settings::awaitNewStart()) launch = {};
});

// ---- from an address to an action ----

static std::string Encoded(const Json& payload) {
  // Base64 can contain "+", "/" and "=", which mean something else in an address, hence the
  // escaping on top.
  return EscapeUrl(ToBase64(payload.Write()));
}

// Cuts at the first of any of these characters, while Behind looks for its mark as a whole.
// Without a match this gives the whole text, and Behind gives nothing.
static std::string_view Before(std::string_view text, std::string_view marks) {
  return text.substr(0, text.find_first_of(marks));
}

static std::string_view Behind(std::string_view text, std::string_view mark) {
  const size_t at = text.find(mark);
  return at == text.npos ? std::string_view() : text.substr(at + mark.size());
}

// The values stay escaped: the game undoes that itself.
static Json ParametersOf(std::string_view url) {
  Json parameters = Json::EmptyObject();
  // The fragment is cut off first. A pair without "=" is dropped and the first of two equal names
  // wins: "?a=1&a=2&b" gives just a = 1. A value may itself contain "=", since the pair is cut at
  // the first one.
  for (const std::string& pair : Split(Behind(Before(url, "#"), "?"), "&"))
    if (Contains(pair, "=") && !parameters.Has(Before(pair, "=")))
      parameters.Set(Before(pair, "="), Behind(pair, "="));
  return parameters;
}

void DesktopLinks::Arrive(std::string_view url) {
  const std::string_view place = Before(Behind(url, "://"), "?#"), host = Before(place, "/");
  const bool web = ToLower(url).starts_with("http");
  const Json parameters = ParametersOf(url);
  launch.url = url;
  launch.referrer = UnescapeUrl(parameters["referrer"].Text());
  launch.action = Json()
                      .Set("identifier", Concat("link-", ++launch.count))
                      .Set("action", web ? Before(Behind(place, "/"), "/") : host)
                      .Set("parameters", parameters);
}

// The member's number is the run of digits after "/?a=", which has to follow "-invite" somewhere:
// "/?a=42&b=1" behind it sends 42. If no number can be read there, nothing is sent.
void DesktopLinks::PassOn(std::string_view message) {
  const std::string_view query = Behind(Behind(message, "-invite"), "/?a=");
  int member = 0;
  if (FromText(query.substr(0, query.find_first_not_of("0123456789")), member))
    WorldServer::Send("POST", "/local/invitations", Json().Set("m_id", member));
}

// ---- the plugin ----

static Json LaunchAction(const Arguments&) {
  // The flag is set on the first call even when there is no option, so the option can't come back
  // after its action is consumed. An empty text tells the game that no link waits.
  const std::string& option = Options::current().link;
  if (!std::exchange(launch.optionRead, true) && !option.empty()) DesktopLinks::Arrive(option);
  return launch.action.IsNull() ? "" : launch.action.Write();
}

// Gives "name:value" pairs joined by commas, such as "a:1,b:2". A comma that is escaped within a
// value stays so and doesn't split the list.
static Json ActionParameters(const Arguments&) {
  std::vector<std::string> pairs;
  for (const auto& [name, value] : launch.action["parameters"].Members())
    pairs.push_back(Concat(name, ":", value.Text()));
  return Join(pairs, ",");
}

// It stays in the tray until it is consumed, so a kill in between loses nothing.
static Json NotificationData(const Arguments&) {
  // A waiting link goes first: the flag then stays false, and a report of consumption leaves the
  // notification in the tray.
  const Json data = NotificationTray::Tapped();
  launch.notificationRead = !data.IsNull() && launch.action.IsNull();
  return launch.notificationRead ? data.Write() : "";
}

// A link is consumed by its own identifier, so a late report for "link-1" doesn't drop "link-2".
// An empty identifier stands for the notification, which is taken from the tray only if its data
// was handed out before.
static Json NotifyConsumed(const Arguments& arguments) {
  const std::string identifier = arguments.at(0).Text();
  if (identifier == launch.action["identifier"].Text()) launch.action = {};
  if (identifier.empty() && std::exchange(launch.notificationRead, false))
    NotificationTray::TakeTapped();
  return {};
}

// Works after the action is consumed too, as it needs only the address of the latest link.
static Json SendToAttribution(const Arguments&) {
  if (!launch.url.empty()) TrackingFile::Add("Adjust", Json().Set("link", RepairUtf8(launch.url)));
  return {};
}

static const NativePlugin linksPlugin(
    "DeeplinkPlugin", {{"getAction", LaunchAction},
                       {"getActionParameters", ActionParameters},
                       {"getNotificationData", NotificationData},
                       {"getReferal", [](const Arguments&) { return Json(launch.referrer); }},
                       {"getSwipedNotification", [](const Arguments&) { return Json(""); }},
                       {"notifyConsumed", NotifyConsumed},
                       {"sendDeferredLinkToAdjust", SendToAttribution}});

// ---- the driver ----

static DriverAnswer Follow(Driver& driver, const std::string& rest) {
  constexpr std::string_view kDeferred = "deferred ";
  const bool deferred = rest.starts_with(kDeferred);
  std::string url = deferred ? rest.substr(kDeferred.size()) : rest;
  // What parses as a JSON object is wrapped into a web address as its parameter "g"; anything else
  // is followed as it stands.
  if (url.empty()) return DriverAnswer::Error("which link?");
  if (const auto payload = Json::Parse(url); payload && payload->IsObject())
    url = "https://word-games.example/?g=" + Encoded(*payload);

  // A deferred link is reported by way of attribution and never becomes a waiting action here. The
  // game has to be in front for it, so it is brought back if it was away.
  if (deferred) {
    if (driver.away()) driver.ComeBack();
    Attribution::ReportDeeplink(url);
  } else {
    driver.Leave();  // nobody taps one from inside the game
    // Has to come between leaving and coming back, as the game looks for a link when it returns.
    DesktopLinks::Arrive(url);
    driver.ComeBack();
  }
  driver.Wait(0.5);  // the game follows links a moment later, and hides a change of scene
  return DriverAnswer::Ok();
}

static const DriverCommand linkCommand(
    "link", "[deferred] URL|JSON",
    "the player follows a link, or one with that payload; deferred: before he installed the game",
    Follow, DriverCommand::kFromAfar);
