// What the stand-in for the social network takes from this server: friends, who are seeded people
// under their own ids, and pictures. Also where a game leaves its player's access token.
#include "engine/data/Files.h"
#include "server/GameServer.h"
#include "server/Route.h"
#include "server/people/People.h"
#include "server/users/Users.h"

namespace {

constexpr int kSocialNetworkFriends = 12, kPortraits = 6;

const Route kFriendsOf("GET", "/social/*/friends", [](ServerCall& call) {
  Json friends = Json::EmptyArray();
  for (const Person& person :
       People::Rivals(call, kSocialNetworkFriends, "social " + call.names[0]))
    friends.Add(Json().Set("id", person.id).Set("name", person.name));
  return Json().Set("data", friends);
});

const Route kSocialNetworkPicture("GET", "/social/*/picture", [](ServerRequest& request) {
  const int portrait = People::Dice(request.names[0]).Below(kPortraits);
  const auto bytes =
      Files::Read(Concat(request.server.contentFolder(), "/social/portrait-", portrait, ".png"));
  if (!bytes) return request.Refuse(404);
  request.contentType = "image/png";
  return Json(*bytes);
});

// The token is of no use here, and is not kept.
const Route kCredentials("POST", "/facebook/credentials", [](ServerCall& call) {
  return Users::Find(call, call.player).IsNull() ? call.Refuse() : Success();
});

}  // namespace
