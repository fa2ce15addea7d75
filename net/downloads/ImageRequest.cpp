/*
 * Fetches a picture in two steps after Load has launched the request: finalize decodes the bytes
 * and stores them, then fireCallback turns the result into a texture and tells the caller.
 * picture_ carries the decoded picture from one to the other. The local lookups build their path
 * just as finalize does, so they find what it saved under the same name.
 */
#include "net/downloads/ImageRequest.h"

#include "app/App.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "net/JsonApiRequester.h"

#include <filesystem>

// Bundles are kept below this folder too, so changing it moves them along with the pictures.
std::string ImageRequest::StoragePath() {
  const std::string& data = Options::current().data;
  return data.empty() ? std::filesystem::temp_directory_path().string() + "/wordgames" : data;
}

static std::string PictureFolder() {
  return ImageRequest::StoragePath() + "/scrapbooks";
}

std::shared_ptr<ImageRequest> ImageRequest::Load(std::string_view url, std::string_view filename,
                                                 ImgComplete imgComplete, Action imgError,
                                                 const ImageSettings& settings) {
  const auto request = std::make_shared<ImageRequest>();
  // The error callback runs before the caller has the returned request in hand, and `completed`
  // stays false.
  if (!App::ApiRequester()->Reachable()) {
    request->error = true;
    imgError();
    return request;
  }
  request->http.url = url;
  request->destroy = settings.destroy;
  request->filename_ = filename;
  request->settings_ = settings;
  request->imgOnComplete_ = std::move(imgComplete);
  request->onImageError_ = std::move(imgError);
  NetworkThreadingHandler::Launch(request);
  return request;
}

void ImageRequest::finalize(const HttpAnswer& answer) {
  if (answer.ok()) picture_ = Picture::Decode(answer.body, http.url);
  // Bytes that do not decode are never stored, so LoadLocally does not meet them later. A copy
  // that cannot be written only costs a log line; the picture is still delivered.
  if (!picture_ || !settings_.save) return;
  const auto path = Files::Inside(PictureFolder(), filename_);
  if (!path || !Files::MakeFolder(PictureFolder()) || !Files::Write(*path, answer.body))
    Log::Warning("Unable to save!");
}

void ImageRequest::fireCallback() {
  // The exchange empties picture_, so the decoded pixels do not stay in memory beside the texture.
  if (picture_) imageTexture = Texture::FromPicture(*std::exchange(picture_, std::nullopt));
  error = !imageTexture;
  completed = true;
  // Keeps the texture alive for the callback when the next line lets go of the member. `error` is
  // set before that, so an uncached picture does not count as failed.
  const TextureRef texture = imageTexture;
  if (!settings_.cached) imageTexture = nullptr;
  Guard::Call<const std::string&, const TextureRef&>(imgOnComplete_, filename_, texture);
  if (error) onImageError_();
}

// ---- pictures that are here already ----

bool ImageRequest::ImageInLocal(std::string_view filename) {
  const auto path = Files::Inside(PictureFolder(), filename);
  return path && Files::Exists(*path);
}

TextureRef ImageRequest::LoadLocally(std::string_view filename) {
  // The path can be dereferenced because ImageInLocal has just accepted the same name.
  return ImageInLocal(filename) ? Texture::Load(*Files::Inside(PictureFolder(), filename))
                                : nullptr;
}

TextureRef ImageRequest::LoadFromPreCache(std::string_view filename) {
  // "fox.png" and "fox" both lead to "data/umbrella/precached/fox.png".
  const std::string resource = "data/umbrella/precached/" + Replace(filename, ".png", "");
  const std::string path = Resources::Locate(resource + ".png");
  if (!path.empty()) return Texture::Load(path);
  if (CompanyDevices::CompanyDevice()) Log::Error(resource, " : precached image not found!");
  return nullptr;
}
