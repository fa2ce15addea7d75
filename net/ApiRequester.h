#pragma once
// A plain requester for servers that want forms instead of JSON: one request at a time, and one
// event for all answers. The game server is reached through JsonApiRequester.

#include "engine/data/Json.h"
#include "engine/scene/Component.h"

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>

struct Request {
  using Fields = std::map<std::string, std::string>;

  std::string url;                   // of the server
  std::string method;                // the path
  std::optional<Fields> parameters;  // the form; none: a plain GET

  std::string getFullUrl() const { return url + method; }
};

class ApiRequester : public Component {
 public:
  // Nothing calls these yet.
  void doGet(std::string_view url);
  void doPost(std::string_view url, const Request::Fields& post);
  bool reachable() const;

  std::string serverUrl;
  bool logging = false;
  // The path, and what came when it is a JSON object, else null. Failures are only logged.
  Event<const std::string&, const Json&> onRequestResponse;

 private:
  void Add(Request request);
  Routine Execute();

  std::deque<Request> requests_;  // the first is under way
  RoutineHandle execution_;
};
