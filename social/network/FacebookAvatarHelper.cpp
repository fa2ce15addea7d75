/*
 * Hands out profile pictures from a map in memory and loads the missing ones through the network's
 * graph address. A picture enters the map when its load has succeeded, so a failed one is
 * requested again at the next call.
 */
#include "social/network/FacebookAvatarHelper.h"

#include "engine/scene/World.h"
#include "net/downloads/ImageRequest.h"
#include "platform/accounts/SocialNetwork.h"

#include <map>

static std::map<std::string, TextureRef>& pictures = PerWorld();  // by key

void FacebookAvatarHelper::RequestProfilePic(
    std::string_view fbid, Callback<void(const std::string&, const TextureRef&)> onSuccess,
    Action onFailure) {
  const std::string key = Concat("fbavatar_", fbid);
  if (const auto found = pictures.find(key); found != pictures.end())
    return onSuccess(key, found->second);
  // The key is captured as a string of its own, because fbid is a view whose text may be gone when
  // the picture arrives.
  const auto arrived = [key, onSuccess](const std::string&, const TextureRef& picture) {
    if (!picture) return;
    // When two requests for the same id overlap, emplace keeps the picture that came first.
    pictures.emplace(key, picture);
    onSuccess(key, picture);
  };
  ImageRequest::Load(
      SocialNetwork::GraphUrl(Concat("/", EscapeUrl(fbid), "/picture?width=256&height=256")), key,
      arrived, std::move(onFailure), {.save = false});
}
