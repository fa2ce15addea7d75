#pragma once
// One entry of a ranking that the server sends: of a tournament, or of a club's letter bank.

#include "social/clubs/Profile.h"

struct RankedPlayer {
  std::string name = "Player";  // from other people: never put it into rich text as it is
  int score = 0;
  int avatarId = -1;
  std::string facebookId;
  bool useFacebook = false;
  bool isMe = false;

  // What is missing or unreadable keeps its default.
  void Read(const Json& entry, std::string_view scoreKey);
  KVQ::Social::ProfilePtr ToProfile() const;

  // The player's own club profile; without the clubs, one of the same name and picture.
  static KVQ::Social::ProfilePtr MyProfile();
};
