/*
 * Keeps a picture in up to three places: a file at `path_`, pixels in `picture_` and a copy on the
 * card in `native_`. Pixels that the file can give again are dropped from memory after `native`
 * has uploaded them; those without a path stay, and a target has neither. `native` makes the card
 * copy on request, after `Prepare` has begun a load if one is needed and `UploadNext` has carried
 * it through. `failed_` keeps a failed load from being tried again.
 */
#include "engine/draw/Texture.h"

#include "engine/data/Log.h"
#include "engine/draw/Native.h"
#include "engine/draw/TextureLoader.h"

TextureRef Texture::Load(const std::string& path) {
  std::optional<Picture> picture = Picture::Load(path);
  if (!picture) return nullptr;
  TextureRef texture = FromPicture(std::move(*picture));
  texture->path_ = path;
  return texture;
}

TextureRef Texture::FromPicture(Picture picture) {
  if (picture.empty()) return nullptr;
  TextureRef texture(new Texture(picture.width(), picture.height()));
  texture->picture_ = std::move(picture);
  return texture;
}

TextureRef Texture::LoadLater(std::string path, int width, int height) {
  TextureRef texture(new Texture(width, height));
  texture->path_ = std::move(path);
  return texture;
}

TextureRef Texture::Target(int width, int height) {
  TextureRef texture(new Texture(std::clamp(width, 1, Picture::kMaxSide),
                                 std::clamp(height, 1, Picture::kMaxSide)));
  texture->target_ = true;
  return texture;
}

Texture::~Texture() {
  Release();
}

bool Texture::onCard() const {
  const Renderer* renderer = Renderer::current();
  // A handle from another epoch no longer counts, so `native` makes a new copy.
  return renderer && native_ && epoch_ == renderer->native_->epoch;
}

bool Texture::lost() const {
  // Nothing else holds what was drawn into a target, so it cannot be filled again as pictures are.
  return target_ && !onCard();
}

// A closed renderer has taken its textures along.
void Texture::Release() {
  const Renderer* renderer = Renderer::current();
  if (native_ && renderer && session_ == renderer->native_->session) {
    SDL_DestroyTexture(static_cast<SDL_Texture*>(native_));
    TextureLoader::CountFreed(width_, height_);
  }
  native_ = nullptr;
}

bool Texture::Fits(const Picture& read) {
  failed_ = read.width() != width_ || read.height() != height_;
  if (failed_ && !read.empty()) Log::Error(path_, ": is not ", width_, " x ", height_, " pixels");
  return !failed_;
}

bool Texture::ReadPixels() {
  if (!picture_.empty()) return true;
  if (failed_) return false;
  // A half filled copy would pass for a finished one in `onCard`, so it goes before the pixels are
  // read as a whole.
  if (file_) Unload();
  Picture read = Picture::Load(path_).value_or(Picture());
  if (Fits(read)) picture_ = std::move(read);
  return !failed_;
}

void Texture::Update(int x, int y, const Picture& part) {
  if (target_ || !ReadPixels()) return;
  path_.clear();  // the file no longer has what is shown
  // Cuts off what lies outside while x and y still have their signs: at x = -3 the part begins
  // with its column 3, which is then written to column 0.
  const Picture inside = part.Crop(std::max(-x, 0), std::max(-y, 0), width_ - std::max(x, 0),
                                   height_ - std::max(y, 0));
  x = std::max(x, 0), y = std::max(y, 0);
  if (inside.empty()) return;
  for (int row = 0; row < inside.height(); ++row) {
    std::copy_n(&inside.At(0, row), inside.width(), &picture_.At(x, y + row));
  }
  if (onCard()) Upload(x, y, inside);
}

// Takes the part by value, since premultiplying must not reach `picture_`.
void Texture::Upload(int x, int y, Picture part) {
  part.Premultiply();
  const SDL_Rect place{x, y, part.width(), part.height()};
  SDL_UpdateTexture(static_cast<SDL_Texture*>(native_), &place, part.data(),
                    part.width() * int(sizeof(Rgba)));
}

bool Texture::Prepare() {
  used_ = true;
  if (lostHalfway()) Unload();
  const bool needsFile = !path_.empty() && picture_.empty() && !failed_ && !onCard();
  if (needsFile && !file_ && Renderer::hasCard())
    file_ = TextureLoader::Begin(shared_from_this(), path_);
  if (file_) ++file_->asked;
  // False while a file is still streaming in. Without streaming the answer is true, as `native`
  // then brings in the rest at once.
  return !file_ || !TextureLoader::streaming();
}

void Texture::Unload() {
  // Without a path there is no file to load again.
  if (path_.empty()) return;
  Release();
  file_.reset();
  rowsUploaded_ = 0;
}

// Making room on the card is a step of its own: it takes longer than filling a strip of it.
void Texture::UploadNext() {
  if (!onCard()) {
    if (lostHalfway()) return Unload();
    file_->FreeRoom();
    // A failure has set `failed_`, and dropping the file ends the loop in `native`.
    if (!MakeNative()) file_.reset();
    return;
  }
  const Picture strip = file_->Take();
  failed_ = strip.empty();
  if (failed_) return Unload();
  const SDL_Rect place{0, rowsUploaded_, width_, strip.height()};
  SDL_UpdateTexture(static_cast<SDL_Texture*>(native_), &place, strip.data(),
                    width_ * int(sizeof(Rgba)));
  // The next strip starts here: a height of 40 in strips of 16 fills from rows 0, 16 and 32. The
  // call that reaches the full height ends the load.
  rowsUploaded_ += strip.height();
  if (rowsUploaded_ < height_) return;
  rowsUploaded_ = 0;
  file_.reset();
}

bool Texture::MakeNative() {
  Release();
  Renderer::Native& card = *Renderer::current()->native_;
  if (!card.renderer) card.OpenCard(false);
  SDL_Texture* made = SDL_CreateTexture(
      card.renderer, SDL_PIXELFORMAT_RGBA32,
      target_ ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width_, height_);
  if (!made) {
    Log::Error("No texture of ", width_, " x ", height_, " pixels: ", SDL_GetError());
    failed_ = true;
    return false;
  }
  SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
  native_ = made;
  // Kept with the handle: `Release` destroys it just in the session that made it, and `onCard`
  // compares the epoch.
  session_ = card.session;
  epoch_ = card.epoch;
  return true;
}

void* Texture::native() {
  Prepare();
  while (file_) UploadNext();
  if (onCard()) return native_;
  if (failed_ || !MakeNative()) return nullptr;
  if (target_) return native_;
  // In strips: fresh memory for a whole copy would cost the frame more than the upload does.
  constexpr int kRows = 16;
  // A picture 40 high goes up as 16, 16 and 8 rows.
  for (int y = 0; y < picture_.height(); y += kRows)
    Upload(0, y, picture_.Crop(0, y, width_, std::min(kRows, height_ - y)));
  if (!path_.empty()) picture_ = {};
  return native_;
}
