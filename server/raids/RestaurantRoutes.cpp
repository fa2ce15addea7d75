// The restaurant game's raid server. It only keeps profiles: the game makes its rivals up.
#include "server/raids/Homes.h"

namespace {

// The map already has the form that Update demands, an "area" that is an array.
Json Newcomer() {
  return Json()
      .Set("avatar", 0)
      .Set("name", "Player")
      .Set("level", 1)
      .Set("stars", 0)
      .Set("shields", 0)
      .Set("map", Json().Set("area", Json().Add(Json::EmptyArray())));
}

// Works on a copy, so the number goes out with the profile but is not stored in the record.
Json Profile(const Home& home) {
  return Json(home.record).Set("id", home.id);
}

Json Tell(ServerCall& call, const Home& home) {
  Json reply = Success().Set("myself", Profile(home));
  if (const Json econ = call.Settings("raids")["restaurant_econ"]; econ.IsObject())
    reply.Set("econ", econ);
  return reply;
}

// What is absent or makes no sense stays as it was.
void Update(Json& record, const Json& told) {
  constexpr size_t kLongestName = 200, kLongestMap = 50'000;  // bytes
  // A missing number becomes -1, below every `least`, so the old value stays. Stars of 0 are
  // taken, a level of 0 is not. The game's "avatar_id" is kept as "avatar".
  const auto take = [&](std::string_view from, std::string_view to, int least) {
    if (const int number = told[from].Int(-1); number >= least) record.Set(to, number);
  };
  take("level", "level", 1);
  take("stars", "stars", 0);
  take("shields", "shields", 0);
  take("avatar_id", "avatar", 0);
  if (told["map"]["area"].IsArray() && told["map"].Write().size() <= kLongestMap)
    record.Set("map", told["map"]);
  if (const std::string name = told["name"].Text(); !name.empty() && name.size() <= kLongestName)
    record.Set("name", name);
}

const Route kFirstRestaurantContact("POST", "/api/words/restaurants", [](ServerCall& call) {
  // The newcomer's record is used only if the caller has no home yet; a returning player gets his
  // own back.
  const auto home = Homes::Settle(call, Newcomer());
  return home ? Tell(call, *home) : call.Refuse(404);
});

const Route kRestaurantRoutesUpdate("PUT", "/api/words/restaurants/*", [](ServerCall& call) {
  // The number in the path must be that of the caller's own home, so nobody can write to
  // another's.
  auto home = Homes::Own(call, call.names[0]);
  if (!home) return call.Refuse(404);
  Update(home->record, call.body);
  Homes::Save(call, *home);
  return Tell(call, *home);
});

const Route kRestaurantRoutesReset("PUT", "/api/words/restaurants/*/reset", [](ServerCall& call) {
  auto home = Homes::Own(call, call.names[0]);
  if (!home) return call.Refuse(404);
  // Only the record starts afresh; the home keeps its number and player.
  home->record = Newcomer();
  Homes::Save(call, *home);
  return Tell(call, *home);
});

const Route kRestaurantRoutesAll("GET", "/local/restaurants", [](ServerCall& call) {
  Json restaurants = Json::EmptyArray();
  for (const Home& home : Homes::All(call))
    restaurants.Add(Profile(home).Set("player", home.player));
  return Success().Set("restaurants", restaurants);
});

}  // namespace
