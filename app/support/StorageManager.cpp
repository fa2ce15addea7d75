#include "app/support/StorageManager.h"

#include "app/support/KnobsModel.h"
#include "app/support/PrettyPrint.h"

#include <algorithm>

Json StorageManager::EncodeInitialVersions() const {
  return Json().Set("knobs", "1");
}

void StorageManager::OnDataUpdate(const Json& answer) {
  if (!answer["meta"].Has("versions")) return;
  rawKnobsResponse = answer;
  for (const auto& [group, value] : answer["data"]["knobs"].Members()) {
    KnobsModel::Set(group, value);
  }
}

std::string StorageManager::getRawKnobsResponse() const {
  std::vector<JsonMember> knobs = rawKnobsResponse["data"]["knobs"]["word_gameplay"].Members();
  std::sort(knobs.begin(), knobs.end(),
            [](const JsonMember& a, const JsonMember& b) { return a.name < b.name; });
  Json sorted = Json::EmptyObject();
  for (const auto& [name, value] : knobs) sorted.Set(name, value);
  return PrettyPrint::printJSON(sorted);
}
