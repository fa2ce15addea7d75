#pragma once
// Changes of the player's name and picture, as both editors make them: to the profile on this
// device, counted and dated. Send tells the server.

#include "social/clubs/Profile.h"

#include <string_view>

namespace KVQ::Social::Leagues {

class ProfileChanges {
 public:
  // The player's profile; one that the server has not filled yet gets the made-up identity.
  static Profile& Mine();

  // False, and nothing changes, for a blank name and for the name or picture that it has already.
  static bool Rename(std::string_view name, bool filter = true);
  static bool ChoosePicture(int avatarId);

  static void Send();
};

}  // namespace KVQ::Social::Leagues
