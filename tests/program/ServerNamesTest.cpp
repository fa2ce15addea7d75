// What a mistyped name in the server's settings is found by: the schemas list the events and games
// that there are.

#include "app/GameTypes.h"
#include "engine/data/Files.h"
#include "events/frame/LiveEvent.h"
#include "tests/support/GameTest.h"

#include <set>

using ServerNamesTest = GameTest;

TEST_F(ServerNamesTest, AreThoseOfTheGames) {
  const auto schema = [](const char* name) {
    return Json::Parse(Files::Read(Concat("server/data/", name, ".schema.json")).value_or(""))
        .value_or(Json());
  };
  const Json events = schema("events"), families = schema("events/frame/families");
  std::set<std::string> types, listed;
  for (const Json& type : events["propertyNames"]["enum"]) listed.insert(type.Text());
  for (const GameId game : GameTypes::All()) {
    if (NameOf(game) == "Cardmoor") continue;  // which SecondGameTest has brought
    Choose(game);
    for (const EventKind& kind : EventKinds::All()) types.emplace(kind.type);
    for (const Json& games : {events["definitions"]["games"]["items"]["enum"],
                              families["additionalProperties"]["items"]["enum"]})
      EXPECT_EQ(std::ranges::count(games, Json(NameOf(game))), 1) << NameOf(game);
  }
  EXPECT_EQ(listed, types);
}
