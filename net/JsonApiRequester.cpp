/*
 * Turns a call into a JsonRequest, hands it to NetworkThreadingHandler and brings the answer into
 * one shape for the callback. Do chooses the address and puts the values into the query or the
 * body. finalize fills stats, response and failed, and fireCallback reads them, so it has to come
 * second. A request that may not be sent takes the same path with an empty URL, so its caller
 * hears of the failure through the callback as well.
 */
#include "net/JsonApiRequester.h"

#include "app/support/D.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "net/NetworkThreadingHandler.h"
#include "net/ServerHandler.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace {

// An array or object goes into the query as its JSON text, any other value as plain text.
std::string WriteValue(const Json& value) {
  return EscapeUrl(value.IsArray() || value.IsObject() ? value.Write() : value.Text());
}

std::string AddParams(std::string_view path, const Json& params) {
  if (params.IsNull()) return std::string(path);
  std::vector<std::string> pairs;
  for (const auto& [name, value] : params.Members())
    pairs.push_back(EscapeUrl(name) + "=" + WriteValue(value));
  // A space becomes "+" as in forms: {"q": "a b"} on "/find" gives "/find?q=a+b".
  return Replace(Concat(path, "?", Join(pairs, "&")), "%20", "+");
}

// Decides where the values go: POST and PUT carry them as a body, other verbs, DELETE too, in the
// query.
bool HasBody(std::string_view verb) {
  return verb == "POST" || verb == "PUT";
}

// Also true for the last moments of a connection: a request then fails by itself.
bool DeviceHasNetwork() {
  ifaddrs* all = nullptr;
  // When the interfaces cannot be listed, a network is assumed, so that Reachable does not rule
  // out a request that might work.
  if (getifaddrs(&all) != 0) return true;
  bool found = false;
  for (const ifaddrs* one = all; one; one = one->ifa_next)
    found |= one->ifa_addr && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return found;
}

bool IsOnThisMachine(std::string_view url) {
  return Contains(url, "//127.0.0.1") || Contains(url, "//localhost");
}

bool IsOfflineFor(std::string_view url) {
  // A server on this machine needs no network, so the interfaces are not asked about it.
  return Http::offline() || (!IsOnThisMachine(url) && !DeviceHasNetwork());
}

struct JsonRequest : NetworkRequest {
  JsonApiRequester::OnComplete onComplete;
  Callback<void(const JsonRequestStats&, const Json&)> responseTracker;
  bool throwExceptionOnRequestFailure = true;
  bool offline = false;  // when it left or when it failed

  void finalize(const HttpAnswer& answer) override {
    stats = {http.method, http.url, answer.seconds * 1000, answer.status, http.body};
    if (answer.ok()) {
      response = Json::Parse(answer.body).value_or(Json());
      // For an array, a bare value or unreadable text the callback gets null, but the request does
      // not count as failed.
      if (!response.IsObject()) response = {};
      return;
    }
    failed = true;
    // A status means that a server answered, so this is not offline, even if the network seemed
    // gone when the request left. A 404 gives error_status 404; without an answer the code and
    // text of the network error are used.
    const bool refused = answer.status != 0;
    offline = !refused && (offline || IsOfflineFor(http.url));
    response = Json()
                   .Set("success", false)
                   .Set("errors", Json().Add("WebException"))
                   .Set("error_status", refused ? answer.status : static_cast<int>(answer.error))
                   .Set("error_message", refused ? "The server refused it" : answer.errorText);
  }

  void fireCallback() override {
    if (failed && throwExceptionOnRequestFailure) {
      const std::string text = Concat(
          HasBody(http.method) ? "DoPost(). url:" : "DoGet(). url:", http.url,
          " WebException: ", response["error_status"], " : ", response["error_message"].Text());
      // A player without a network is no fault, and nothing to report to the server.
      offline ? Log::Info(text) : D::LogClientError(text);
    }
    // TrueTime hears the answer before the callback runs, failures too. The span counts from the
    // making of the request, so any wait before sending is part of it.
    TrueTime::Hear(response, TimeSpan::FromSeconds(Clock::realSeconds() - asked));
    Guard::Call<const Json&>(onComplete, response);
    responseTracker(stats, response);
  }

  const double asked = Clock::realSeconds();
  JsonRequestStats stats;
  Json response;
  bool failed = false;
};

}  // namespace

JsonApiRequester::JsonApiRequester(std::string_view serverURL, std::string_view adminServerURL,
                                   bool throwExceptions)
    : throwExceptions(throwExceptions), ServerURL_(serverURL), adminServerURL_(adminServerURL) {}

// Empty when nothing may be sent there.
std::string_view JsonApiRequester::AddressOf(ServerType server) const {
  if (!ServerHandler::AllowServerConnection()) return {};
  if (server == ServerType::GAME_SERVER) return ServerURL_;
  if (adminServerURL_.empty())
    Log::Warning("Trying to make an admin API call but admin URL is null");
  return adminServerURL_;
}

void JsonApiRequester::Do(std::string_view verb, std::string_view path, const Json& values,
                          OnComplete onComplete, const RequestOptions& options) {
  const std::string_view address = AddressOf(options.serverType);
  const bool hasBody = HasBody(verb);
  const std::string target = hasBody ? std::string(path) : AddParams(path, values);
  const auto request = std::make_shared<JsonRequest>();
  // Without an address the path is left out as well, so the URL is empty as a whole.
  request->http = {.url = address.empty() ? "" : Concat(address, target),
                   .method = std::string(verb),
                   .headers = {{"Content-Type", "application/json; charset=utf-8"}},
                   .body = hasBody ? values.Write() : "",
                   .packsBody = true,
                   .timeout = static_cast<double>(options.timeout),
                   .cookies = ServerURL_};
  if (!UserAgent.empty()) request->http.headers.emplace_back("User-Agent", UserAgent);
  if (!XuserAgent.empty()) request->http.headers.emplace_back("X-User-Agent", XuserAgent);
  // Noted now, since the network may be back by the time the failure arrives.
  request->offline = Http::offline();
  request->destroy = options.destroy;
  request->onComplete = std::move(onComplete);
  request->responseTracker = responseTracker;
  // Without an address it fails by itself, in a later frame as any other, which is no news.
  request->throwExceptionOnRequestFailure = throwExceptions && !address.empty();
  NetworkThreadingHandler::Launch(request);
}

bool JsonApiRequester::Reachable() const {
  const std::string_view address = AddressOf(ServerType::GAME_SERVER);
  return !address.empty() && !IsOfflineFor(address);
}

Json JsonApiRequester::GetHashFromQuery(std::string_view query) {
  Json values = Json::EmptyObject();
  for (const std::string& pair : Split(query, "&")) {
    const size_t equals = pair.find('=');
    // One pair without "=" voids the whole query, including the pairs already read.
    if (equals == pair.npos) {
      Log::Error("JsonApiRequest: Error trying to parse parameters from query string:", query);
      return Json::EmptyObject();
    }
    const std::string key = pair.substr(0, equals);
    // The cut is at the first "=", so "a=1=2" gives a the text "1=2". Nothing is unescaped, and a
    // pair with an empty name is skipped.
    if (!key.empty() && !values.Has(key)) values.Set(key, pair.substr(equals + 1));
  }
  return values;
}
