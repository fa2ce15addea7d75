#pragma once
// Talks JSON with one server: the game server through App::ApiRequester(), side servers through
// requesters of their own. Nothing here ever waits; the answer comes to the callback, on the main
// thread, in a later frame.
//
//   App::ApiRequester()->DoPost("/api/leagues", body, {this, &League::OnJoined}, {.timeout = 10});
//
// The callback gets what the server sent when that is a JSON object, else null. When there was no
// good answer (no connection, too late, a status of 400 or more) it gets {"success": false,
// "errors": ["WebException"], "error_status": kind, "error_message": text}; so it does when nothing
// may be sent, as the game server has forbidden all contact. Nothing is tried again.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

// What a response tracker is told of a finished request.
struct JsonRequestStats {
  std::string method;
  std::string url;
  double duration = 0;     // milliseconds
  int responseCode = 0;    // HTTP status; 0 without an answer
  std::string jsonParams;  // the body as sent
};

enum class ServerType { GAME_SERVER, ADMIN_SERVER };

struct RequestOptions {
  int timeout = 20;      // seconds
  bool destroy = false;  // no callback any more once another scene has taken over
  ServerType serverType = ServerType::GAME_SERVER;
};

class JsonApiRequester {
 public:
  using OnComplete = Callback<void(const Json& answer)>;

  // Addresses without a path. An empty admin address: there is none.
  explicit JsonApiRequester(std::string_view serverURL, std::string_view adminServerURL = {},
                            bool throwExceptions = true);

  // By its verb, such as "GET". The values become params or the body. Without params (null) the
  // path goes out as it stands; an empty object still adds the "?".
  void Do(std::string_view verb, std::string_view path, const Json& values,
          OnComplete onComplete = {}, const RequestOptions& options = {});
  void DoGet(std::string_view path, OnComplete onComplete = {}, const Json& params = {},
             const RequestOptions& options = {}) {
    Do("GET", path, params, std::move(onComplete), options);
  }
  void DoDelete(std::string_view path, OnComplete onComplete = {}, const Json& params = {},
                const RequestOptions& options = {}) {
    Do("DELETE", path, params, std::move(onComplete), options);
  }
  void DoPost(std::string_view path, const Json& body, OnComplete onComplete = {},
              const RequestOptions& options = {}) {
    Do("POST", path, body, std::move(onComplete), options);
  }
  void DoPut(std::string_view path, const Json& body, OnComplete onComplete = {},
             const RequestOptions& options = {}) {
    Do("PUT", path, body, std::move(onComplete), options);
  }

  // Whether a request has any chance: false without a network or a server address, and when nothing
  // may be sent. Quick to ask, and no promise that the server answers.
  bool Reachable() const;

  // "a=1&b=2" as an object of texts; the first value of a name counts.
  static Json GetHashFromQuery(std::string_view query);

  std::string UserAgent, XuserAgent;  // headers, when not empty
  bool throwExceptions;               // failures are logged as errors
  // Told of each request that is sent from now on, once it is done.
  Callback<void(const JsonRequestStats&, const Json& answer)> responseTracker;

 private:
  std::string_view AddressOf(ServerType server) const;

  std::string ServerURL_, adminServerURL_;
};
