#pragma once
// Fetches a picture from the network and keeps a copy on the device. Ask in this order:
// LoadFromPreCache (comes with the game), LoadLocally (fetched before), then Load.

#include "engine/draw/Texture.h"
#include "net/NetworkThreadingHandler.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct ImageSettings {
  bool destroy = false;  // no callback any more once another scene has taken over
  bool cached = true;    // imageTexture keeps the picture after the callback
  bool save = true;      // a copy goes to the device
};

class ImageRequest : public NetworkRequest {
 public:
  // The name under which the picture is saved, and the picture: none when that failed. Then
  // imgError follows.
  using ImgComplete = Callback<void(const std::string& filename, const TextureRef&)>;

  // Nobody needs to keep the request. Without a network only imgError is called, at once.
  static std::shared_ptr<ImageRequest> Load(std::string_view url, std::string_view filename,
                                            ImgComplete imgComplete, Action imgError = {},
                                            const ImageSettings& settings = {});

  static bool ImageInLocal(std::string_view filename);
  static TextureRef LoadLocally(std::string_view filename);  // none when it is not there
  static TextureRef LoadFromPreCache(std::string_view filename);
  static std::string StoragePath();  // the folder that outlives the game

  bool completed = false;
  bool error = false;
  TextureRef imageTexture;

  void finalize(const HttpAnswer& answer) override;
  void fireCallback() override;

 private:
  std::string filename_;
  ImgComplete imgOnComplete_;
  Action onImageError_;
  ImageSettings settings_;
  std::optional<Picture> picture_;  // between the two threads
};
