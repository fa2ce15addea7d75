#pragma once
// The base of a game's client of its raid server: it sends requests below the game's prefix, tells
// good replies from bad ones and keeps a log for the debug pages. A game adds its operations and
// says what becomes of the "myself" and "econ" that any reply may carry. Nothing is tried again.

#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <deque>
#include <memory>

class JsonApiRequester;

class RaidServerClient : public Component {
 public:
  enum class RequestType { POST = 0, PUT = 1, GET = 2, DELETE = 3 };
  using OnReply = Callback<void(const Json& reply)>;
  using OnFailure = Callback<void(std::string_view url, const Json& reply)>;

  // Whether the server's first profile has been applied on this device.
  static bool IsInitialResponseSuccess();
  static void SetInitialResponseSuccess();
  static void ForgetInitialResponse();  // the next profile is taken like the first

  std::string GetServerLogs() const;
  Json lastReply;  // good or bad, for the debug pages

  void OnCreated() override;

 protected:
  RaidServerClient(std::string_view prefix, int timeoutSeconds)
      : prefix_(prefix), timeout_(timeoutSeconds) {}

  static Json Params();  // {"user_id": ...}, with which every request begins

  // `onComplete` runs before the reply's "myself" is applied. Nobody is called back once another
  // scene has taken over, and nothing is sent for a player whom no server knows yet.
  virtual void DoRequest(RequestType verb, std::string_view path, const Json& params,
                         OnReply onComplete = {}, bool postUpdate = true, OnFailure onFailure = {});
  virtual bool PreProcessFilter(std::string_view url, const Json& reply);  // true: a success
  virtual void TryPostUpdate(const Json& reply) = 0;

 private:
  void LogRequest(RequestType verb, std::string_view path, Json params);
  void AddLog(std::string line);

  std::string_view prefix_;
  int timeout_;
  std::shared_ptr<JsonApiRequester> apiRequester;
  std::deque<std::string> serverLogs;
};
ENUM_NAMES(RaidServerClient::RequestType, POST, PUT, GET, DELETE)
