#include "server/awards/Awards.h"

#include "server/imports/Heirs.h"
#include "server/users/Users.h"

#include <algorithm>

static constexpr std::string_view kAwards = "awards";

static void Add(Json& record, std::string_view list, const Json& award) {
  constexpr size_t kMost = 50;
  record.Set(list, Json(record[list]).AddLatest(award, kMost));
}

void Awards::Give(ServerCall& call, Json& record, const Json& awards) {
  const std::string heir = Heirs::Of(call, call.player);
  const bool isHis = heir == call.player;
  Json his = isHis ? record : Users::Find(call, heir);
  for (Json award : awards) {
    if (!award.Has("id")) award.Set("id", call.database.NewId());
    Add(his, kAwards, award.Set("given", ToText(call.now)));
  }
  isHis ? void(record = his) : Users::Write(call, heir, his);
}

void Awards::Received(Json& record, const Json& ids) {
  Json left = Json::EmptyArray();
  for (const Json& award : Json(record[kAwards]))
    if (std::ranges::count(ids, award["id"]) == 0)
      left.Add(award);
    else
      Add(record, kHad, award);
  if (left.size() < record[kAwards].size()) record.Set(kAwards, left);
}

// But for what is about that game itself, and months without ads that its save brings (Receipts).
void Awards::Follow(const Json& givenUp, Json& record) {
  constexpr std::string_view kOfTheGame[] = {"level", "name_change", "total_purchase"};
  for (const std::string_view list : {kHad, kAwards})
    for (const Json& award : givenUp[list]) {
      const std::string kind = award["kind"].Text();
      if (std::ranges::count(kOfTheGame, kind) == 0 && (kind != "no_ads" || list == kAwards))
        Add(record, kAwards, award);
    }
}
