#pragma once
// A picture that the graphics card can draw. It may be made at any time, even without a window:
// its pixels go to the card when it is first drawn, and again by themselves when the card has
// lost them.

#include "engine/draw/Picture.h"

#include <memory>
#include <string>
#include <string_view>

class Texture;
using TextureRef = std::shared_ptr<Texture>;

class Texture {
 public:
  // None, with a log line, when the picture is broken or too large.
  static TextureRef Load(const std::string& path);
  static TextureRef Decode(std::string_view bytes, std::string_view what = "picture");
  static TextureRef FromPicture(Picture picture);
  // Reads the file when it is first drawn. The size must be the file's own.
  static TextureRef LoadLater(std::string path, int width, int height);
  // Something to draw into (`Renderer::DrawInto`). The card may lose what was drawn: `lost()` says
  // so until it is drawn again, and is also true before the first time.
  static TextureRef Target(int width, int height);

  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int width() const { return width_; }
  int height() const { return height_; }
  bool isTarget() const { return target_; }
  bool lost() const;

  // Replaces a region; x and y count from the upper left corner. Not for targets.
  void Update(int x, int y, const Picture& part);

 private:
  friend class Renderer;
  Texture(int width, int height) : width_(width), height_(height) {}
  void* native();  // SDL_Texture of the open renderer, made if needed; null when impossible
  bool ReadPixels();
  void Upload(int x, int y, const Picture& part);
  void Release();

  int width_, height_;
  std::string path_;  // where the pixels come from again; empty: `picture_` keeps them
  Picture picture_;
  void* native_ = nullptr;
  unsigned session_ = 0, epoch_ = 0;  // of the renderer and card memory `native_` belongs to
  bool target_ = false;
  bool failed_ = false;  // logged, not tried again
};
