/*
 * Sends a known player's requests to the game's raid server and sorts the replies. DoRequest logs
 * and sends; when the answer comes, PreProcessFilter judges it, and either the failure callback
 * runs or the completion does, followed by the update if it was asked for. OnCreated has to run
 * before the first request, as it makes the requester. Requests and replies share one log of
 * limited length.
 */
#include "features/raids/RaidServerClient.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "net/JsonApiRequester.h"

static constexpr std::string_view kFirstContact = "PP_Raids_InitCall";

bool RaidServerClient::IsInitialResponseSuccess() {
  return Prefs::HasKey(kFirstContact);
}

void RaidServerClient::SetInitialResponseSuccess() {
  // Only the key's presence is asked for, so the number itself makes no difference to
  // IsInitialResponseSuccess.
  Prefs::SetInt(kFirstContact, 10);
}

void RaidServerClient::ForgetInitialResponse() {
  Prefs::DeleteKey(kFirstContact);
}

Json RaidServerClient::Params() {
  return Json().Set("user_id", App::Player()->id);
}

void RaidServerClient::OnCreated() {
  const ApplicationConfig& config = *App::Configuration()->appConfig;
  const auto own = Resources::Text(Concat("game/", config.gamePathName, "/RaidServer"));
  // A file that is absent or can't be parsed leaves no "production" entry, and the address falls
  // back to the one in the app's configuration.
  const Json addresses = Json::Parse(own.value_or("{}")).value_or(Json());
  apiRequester =
      std::make_shared<JsonApiRequester>(addresses["production"].Text(config.ProductionServerURL));
}

void RaidServerClient::DoRequest(RequestType verb, std::string_view path, const Json& params,
                                 OnReply onComplete, bool postUpdate, OnFailure onFailure) {
  // Neither callback runs in this case, so a caller must not wait for one.
  if (!App::Player()->IsKnownToServer()) return;
  LogRequest(verb, path, params);
  const std::string url = Concat(prefix_, path);
  // The url, callbacks and flag are captured by value, because the reply comes after DoRequest has
  // returned.
  const OnReply answered(this, [this, url, onComplete, postUpdate, onFailure](const Json& reply) {
    lastReply = reply;
    // A bad reply ends here: it neither completes the request nor updates the player.
    if (!PreProcessFilter(url, reply)) return onFailure(url, reply);
    onComplete(reply);
    if (postUpdate) TryPostUpdate(reply);
  });
  apiRequester->Do(NameOf(verb), url, params, answered, {.timeout = timeout_, .destroy = true});
}

static std::string_view WithoutQuery(std::string_view path) {
  // Without a question mark rfind gives npos, and substr then keeps the whole path. "news?x=1"
  // becomes "news".
  return path.substr(0, path.rfind('?'));
}

bool RaidServerClient::PreProcessFilter(std::string_view url, const Json& reply) {
  // An object without "success" passes, and one that has it must hold a JSON true. Anything that
  // is no object, such as an array, fails.
  const bool success =
      reply.IsObject() && (!reply.Has("success") || reply["success"] == Json(true));
  // The url must begin with the prefix, which is cut off by length to leave the path as LogRequest
  // wrote it. A good reply is logged as one word, a bad one in full.
  AddLog(Format("    <color=#{0}><b>[reply] {1}</b></color> {2}", success ? "00ee00" : "ee0000",
                WithoutQuery(url.substr(prefix_.size())), success ? "success" : reply.Write()));
  if (!success && CompanyDevices::CompanyDevice())
    Log::Warning("[RaidAttack] '", url, "' response: ", reply);
  return success;
}

// ---- the log ----

void RaidServerClient::LogRequest(RequestType verb, std::string_view path, Json params) {
  // The parameters came by value, so these removals shorten the log line and leave the request as
  // it is.
  params.Remove("user_id");
  if (verb == RequestType::PUT) params.Remove("map");
  AddLog(Format("<color=#ffef00><b>[{0}] {1}</b></color> Params: {2}", NameOf(verb),
                WithoutQuery(path), params.Write()));
}

void RaidServerClient::AddLog(std::string line) {
  constexpr size_t kMostLines = 1000;
  serverLogs.push_back(std::move(line));
  // Each call adds one line, so dropping one is enough: the 1001st pushes out the oldest.
  if (serverLogs.size() > kMostLines) serverLogs.pop_front();
}

std::string RaidServerClient::GetServerLogs() const {
  std::string all;
  for (const std::string& line : serverLogs) all += line + "\n";
  return all;
}
