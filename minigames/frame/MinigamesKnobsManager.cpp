/*
 * Serves the knobs from memory, else from the preferences, else from the default in the code,
 * while each read also asks the server for a newer set.
 */
#include "minigames/frame/MinigamesKnobsManager.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "net/JsonApiRequester.h"

namespace KVQ::Minigames {

static constexpr std::string_view kStored = "mg_knbs";

Json MinigamesKnobsManager::GetKnobs() {
  return Json::Parse(RetrieveRawKnobs()).value_or(Json())["data"]["knobs"];
}

std::string MinigamesKnobsManager::RetrieveRawKnobs() {
  RequestEconData();
  if (rawKnobs.empty()) rawKnobs = Prefs::GetString(kStored, defaultKnobData);
  return rawKnobs;
}

void MinigamesKnobsManager::RequestEconData() {
  // One request at a time: the flag falls again with the answer, good or bad.
  if (requestingEconData || !App::ApiRequester()->Reachable()) return;
  requestingEconData = true;
  App::ApiRequester()->DoGet("/api/mini/knobs", &MinigamesKnobsManager::OnEconDataRequestComplete,
                             Json().Set("p", "a").Set("bucket", App::Player()->playerBucket));
}

void MinigamesKnobsManager::OnEconDataRequestComplete(const Json& response) {
  requestingEconData = false;
  // A failed answer leaves the knobs in memory and in the preferences as they were.
  if (!response["success"].Bool()) return;
  const Json& knobs = response["data"]["knobs"];
  rawKnobs = Json().Set("data", Json().Set("knobs", knobs)).Write();  // the same until they change
  Prefs::SetString(kStored, rawKnobs);
  OnKnobsRecieved(knobs);
}

}  // namespace KVQ::Minigames
