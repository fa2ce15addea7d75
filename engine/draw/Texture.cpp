#include "engine/draw/Texture.h"

#include "engine/data/Log.h"
#include "engine/draw/Native.h"

TextureRef Texture::Load(const std::string& path) {
  std::optional<Picture> picture = Picture::Load(path);
  if (!picture) return nullptr;
  TextureRef texture = FromPicture(std::move(*picture));
  texture->path_ = path;
  return texture;
}

TextureRef Texture::Decode(std::string_view bytes, std::string_view what) {
  std::optional<Picture> picture = Picture::Decode(bytes, what);
  return picture ? FromPicture(std::move(*picture)) : nullptr;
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

bool Texture::lost() const {
  const Renderer* renderer = Renderer::current();
  return target_ && !(renderer && native_ && epoch_ == renderer->native_->epoch);
}

// A closed renderer has taken its textures along.
void Texture::Release() {
  const Renderer* renderer = Renderer::current();
  if (native_ && renderer && session_ == renderer->native_->session) {
    SDL_DestroyTexture(static_cast<SDL_Texture*>(native_));
  }
  native_ = nullptr;
}

bool Texture::ReadPixels() {
  if (!picture_.empty()) return true;
  if (failed_) return false;
  std::optional<Picture> picture = Picture::Load(path_);
  if (picture && picture->width() == width_ && picture->height() == height_) {
    picture_ = std::move(*picture);
    return true;
  }
  if (picture) Log::Error(path_, ": is not ", width_, " x ", height_, " pixels");
  failed_ = true;
  return false;
}

void Texture::Update(int x, int y, const Picture& part) {
  if (target_ || !ReadPixels()) return;
  path_.clear();  // the file no longer has what is shown
  const Picture inside = part.Crop(std::max(-x, 0), std::max(-y, 0), width_ - std::max(x, 0),
                                   height_ - std::max(y, 0));
  x = std::max(x, 0), y = std::max(y, 0);
  if (inside.empty()) return;
  for (int row = 0; row < inside.height(); ++row) {
    std::copy_n(&inside.At(0, row), inside.width(), &picture_.At(x, y + row));
  }
  const Renderer* renderer = Renderer::current();
  if (native_ && renderer && epoch_ == renderer->native_->epoch) Upload(x, y, inside);
}

void Texture::Upload(int x, int y, const Picture& part) {
  std::vector<Rgba> pixels(part.data(), part.data() + size_t(part.width()) * part.height());
  for (Rgba& pixel : pixels) {
    const int alpha = pixel.a;
    if (alpha == 255) continue;
    const auto part255 = [alpha](int value) {
      return static_cast<uint8_t>((value * alpha + 127) / 255);
    };
    pixel = {part255(pixel.r), part255(pixel.g), part255(pixel.b), pixel.a};
  }
  const SDL_Rect place{x, y, part.width(), part.height()};
  SDL_UpdateTexture(static_cast<SDL_Texture*>(native_), &place, pixels.data(),
                    part.width() * int(sizeof(Rgba)));
}

void* Texture::native() {
  Renderer::Native& card = *Renderer::current()->native_;
  if (native_ && epoch_ == card.epoch) return native_;
  Release();
  if (failed_ || (!target_ && !ReadPixels())) return nullptr;

  SDL_Texture* made = SDL_CreateTexture(
      card.renderer, SDL_PIXELFORMAT_RGBA32,
      target_ ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width_, height_);
  if (!made) {
    Log::Error("No texture of ", width_, " x ", height_, " pixels: ", SDL_GetError());
    failed_ = true;
    return nullptr;
  }
  SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
  native_ = made;
  session_ = card.session;
  epoch_ = card.epoch;
  if (!target_) {
    Upload(0, 0, picture_);
    if (!path_.empty()) picture_ = {};
  }
  return native_;
}
