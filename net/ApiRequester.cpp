/*
 * Queues requests and sends them one after another from a single coroutine. doGet and doPost
 * append through Add, which starts Execute when it is not running; Execute ends once the queue is
 * empty. Good answers go out through onRequestResponse in the order of the requests.
 */
#include "net/ApiRequester.h"

#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "engine/scene/Type.h"

DESCRIBE(ApiRequester, Component) {
  FIELDS(serverUrl, logging);
}

void ApiRequester::doGet(std::string_view url) {
  if (logging) Log::Info("GET REQUEST ", url);
  Add({serverUrl, std::string(url), std::nullopt});
}

void ApiRequester::doPost(std::string_view url, const Request::Fields& post) {
  if (logging) {
    Log::Info("POST REQUEST ", url, " contains: ");
    for (const auto& [key, value] : post) Log::Warning("key : ", key, ", value : ", value);
  }
  Add({serverUrl, std::string(url), post});
}

bool ApiRequester::reachable() const {
  return !Http::offline();
}

void ApiRequester::Add(Request request) {
  requests_.push_back(std::move(request));
  if (!execution_.running()) execution_ = StartRoutine(Execute());
}

static HttpRequest ToHttp(const Request& request) {
  HttpRequest http{.url = request.getFullUrl()};
  // Without a form it stays a GET; an empty form still makes a POST, with an empty body.
  if (!request.parameters) return http;
  http.method = "POST";
  http.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
  // The fields a=1 and b=2 give "a=1&b=2", sorted by name as the map keeps them.
  for (const auto& [key, value] : *request.parameters)
    http.body += Concat(http.body.empty() ? "" : "&", EscapeUrl(key), "=", EscapeUrl(value));
  return http;
}

Routine ApiRequester::Execute() {
  while (!requests_.empty()) {
    const std::shared_ptr<HttpCall> call = Http::Send(ToHttp(requests_.front()));
    co_await Until([&] { return call->done(); });
    // The emptied entry stays in the queue until pop_front and the routine is still running, so a
    // handler that adds a request just appends it and starts no second routine.
    const Request request = std::move(requests_.front());
    const HttpAnswer& answer = call->answer();
    if (!answer.ok()) {
      Log::Info(answer.trouble());
    } else {
      if (logging) Log::Info(request.getFullUrl(), " ", answer.body);
      const Json json = Json::Parse(answer.body).value_or(Json());
      onRequestResponse(request.method, json.IsObject() ? json : Json());
    }
    requests_.pop_front();
  }
}
