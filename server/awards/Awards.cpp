/*
 * Adds awards to a player's record and takes out those whose ids have been received. Both change
 * only the record passed in, so saving it is left to the caller.
 */
#include "server/awards/Awards.h"

#include <algorithm>

static constexpr std::string_view kAwards = "awards";

void Awards::Give(ServerCall& call, Json& record, const Json& awards) {
  constexpr size_t kMost = 50;
  Json all = record[kAwards];
  for (Json award : awards) {
    if (!award.Has("id")) award.Set("id", call.database.NewId());
    all.AddLatest(award.Set("given", ToText(call.now)), kMost);
  }
  record.Set(kAwards, all);
}

void Awards::Received(Json& record, const Json& ids) {
  Json left = Json::EmptyArray();
  for (const Json& award : Json(record[kAwards]))
    if (std::ranges::count(ids, award["id"]) == 0) left.Add(award);
  // When no id matched, the record stays untouched.
  if (left.size() < record[kAwards].size()) record.Set(kAwards, left);
}
