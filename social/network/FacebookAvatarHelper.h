#pragma once
// The profile pictures of the social network's users, for rankings and friend lists. Each is
// fetched once a run.

#include "engine/draw/Texture.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

class FacebookAvatarHelper {
 public:
  // Exactly one of the two is called, at once for a picture that is here. The key is "fbavatar_"
  // and the id.
  static void RequestProfilePic(std::string_view fbid,
                                Callback<void(const std::string& key, const TextureRef&)> onSuccess,
                                Action onFailure = {});
};
