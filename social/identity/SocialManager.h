#pragma once
// The name and picture by which others know the player, also before any club or login: made up on
// first use, and then kept. Simulated rivals get theirs from the same stock.

#include "app/Steps.h"

#include <optional>
#include <string>

namespace KVQ::Social {

class SocialManager {
 public:
  static constexpr int MAX_AVATARS = 25;

  static std::string ProfileName();
  static int AvatarID();  // for AvatarConfig
  static void ResetProfileName();
  static void ResetProfileAvatar();

  static std::string GetRandomProfileName();  // "Clever Falcon"
  static int GetRandomAvatarID();

  // What the clubs know of the player. It goes before the stored identity once it has a name.
  struct Identity {
    std::string name;
    int AvatarId = 0;
  };
  static inline Lasting<Question<std::optional<Identity>>> ClubProfile{"SocialManager.ClubProfile"};
};

}  // namespace KVQ::Social
