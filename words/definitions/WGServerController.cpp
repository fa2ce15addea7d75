/*
 * Sends the word game's requests through the app's API requester and sorts the answers. DoRequest
 * wraps the caller's callbacks, and PreProcessFilter decides whether success may run; the update
 * notification follows only after success has returned.
 */
#include "words/definitions/WGServerController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "engine/data/Text.h"
#include "net/JsonApiRequester.h"

static const SceneManager<WGServerController> serverManager(kWordGames, "WGServerController",
                                                            SceneType::Bootstrap, 22);

void WGServerController::GetWordDefinition(std::string_view word, OnAnswer success,
                                           OnAnswer failure) {
  // Escaped, so that a special character in the word cannot change the path.
  DoRequest(RequestType::GET, "/api/word/definitions/" + EscapeUrl(word), Json::EmptyObject(),
            std::move(success), true, std::move(failure));
}

void WGServerController::DoRequest(RequestType type, std::string_view path, const Json& parameters,
                                   OnAnswer success, bool doPostUpdate, OnAnswer failure) {
  const OnAnswer onAnswer(this, [=, this](const Json& answer) {
    if (!PreProcessFilter(answer, failure)) return;
    success(answer);
    if (doPostUpdate) NotificationCenter::DefaultCenter()->PostNotification(this, WG_SERVER_UPDATE);
  });
  App::ApiRequester()->Do(NameOf(type), path, parameters, onAnswer,
                          {.timeout = type == RequestType::GET ? 20 : 10, .destroy = true});
}

bool WGServerController::PreProcessFilter(const Json& answer, const OnAnswer& failure) {
  // An answer that has no "success" field counts as a success; only null or an explicit false
  // fails.
  if (answer.IsNull() || !answer["success"].Bool(true)) {
    failure(answer);
    return false;
  }
  // The filter runs before the flush test, so it also sees answers that are then dropped.
  dataFilter_(answer);
  return !answer["data_flush"].Bool();
}
