/*
 * Sends requests to the server from the options and turns each answer into a Reply. Send and Ask
 * build the request and read the answer through the same helpers; Send reports through a callback,
 * while Ask blocks its thread until the answer is there and lets WorldClock follow it.
 */
#include "engine/play/WorldServer.h"

#include "engine/net/Http.h"
#include "engine/play/Options.h"
#include "engine/play/WorldClock.h"

#include <chrono>
#include <thread>

static HttpRequest RequestFor(std::string_view method, std::string_view path, const Json& body) {
  return {.url = WorldServer::Url(path),
          .method = std::string(method),
          .headers = {{"Content-Type", "application/json"}},
          .body = body.IsNull() ? "" : body.Write(),
          .timeout = 10,
          .evenOffline = true};
}

static WorldServer::Reply ReplyOf(const HttpAnswer& answer) {
  // Tested first, so that the trouble names the real cause and not a failed request to an empty
  // address. Further down, a body that isn't JSON is kept as plain text.
  if (WorldServer::Url().empty()) return {.trouble = "there is no server"};
  if (answer.status == 0) return {.trouble = "no answer from the server: " + answer.errorText};
  return {answer.status, Json::Parse(answer.body).value_or(answer.body),
          answer.ok() ? "" : Concat("the server answered ", answer.status)};
}

std::string WorldServer::Url(std::string_view path) {
  const Options& options = Options::current();
  std::string_view server = options.server;
  if (server.empty()) return "";
  // Paths bring their own slash. For a game "chess", "/local/clock" becomes
  // "/games/chess/local/clock" behind the server; a path that names a game already stays as it is.
  if (server.ends_with('/')) server.remove_suffix(1);
  if (options.game.empty() || path.starts_with("/games/")) return Concat(server, path);
  return Concat(server, "/games/", EscapeUrl(options.game), path);
}

void WorldServer::Send(std::string_view method, std::string_view path, const Json& body,
                       Callback<void(const Reply&)> then) {
  Http::Send(RequestFor(method, path, body),
             [then](const HttpAnswer& answer) { then(ReplyOf(answer)); });
}

WorldServer::Reply WorldServer::Ask(std::string_view method, std::string_view path,
                                    const Json& body) {
  // The loop has no limit of its own and relies on the request's timeout to end.
  const auto call = Http::Send(RequestFor(method, path, body));
  while (!call->done()) std::this_thread::sleep_for(std::chrono::microseconds(200));
  WorldClock::Follow(call->answer());
  return ReplyOf(call->answer());
}

bool WorldServer::IsSlowOnPurpose() {
  const Reply reply = Ask("GET", "/local/next");
  return !reply.ok() || reply.body["waiting"].Int() > 0;
}
