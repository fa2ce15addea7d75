#pragma once
// A picture that the graphics card can draw. It may be made at any time, even without a window:
// its pixels go to the card when it is first drawn, and again by themselves when the card has
// lost them.

#include "engine/data/Geometry.h"
#include "engine/draw/Picture.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

class Texture;
class TextureFile;
using TextureRef = std::shared_ptr<Texture>;

class Texture : public std::enable_shared_from_this<Texture> {
 public:
  // None, with a log line, when the picture is broken or too large.
  static TextureRef Load(const std::string& path);
  static TextureRef FromPicture(Picture picture);
  // Reads the file when it is prepared or first drawn. The size must be the file's own.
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

  // A point that is plain white, so that shapes without a texture can be drawn along with this one.
  // None while the texture is not on the card: they would have to wait for it.
  std::optional<Vec2> white() const { return onCard() && !file_ ? white_ : std::nullopt; }
  void SetWhite(Vec2 uv) { white_ = uv; }

  // Replaces a region; x and y count from the upper left corner. Not for targets.
  void Update(int x, int y, const Picture& part);

  // ---- of one that comes from a file; see TextureLoader ----

  const std::string& path() const { return path_; }
  // Starts it on its way to the card. True when there is nothing to wait for.
  bool Prepare();
  bool loaded() const { return file_ || native_; }  // or on its way: it takes memory
  void Unload();                                    // until it is prepared or drawn again
  // Whether it was prepared or drawn since this was last asked.
  bool TakeUsed() { return std::exchange(used_, false); }

 private:
  friend class Renderer;
  friend class TextureLoader;
  Texture(int width, int height) : width_(width), height_(height) {}
  void* native();  // SDL_Texture of the open renderer, made if needed; null when impossible
  bool onCard() const;
  bool MakeNative();
  bool ReadPixels();
  bool Fits(const Picture& read);
  void Upload(int x, int y, Picture part);
  void UploadNext();
  bool lostHalfway() const { return rowsUploaded_ > 0 && !onCard(); }  // then it begins again
  void Release();

  int width_, height_;
  std::optional<Vec2> white_;
  std::string path_;  // where the pixels come from again; empty: `picture_` keeps them
  Picture picture_;
  std::shared_ptr<TextureFile> file_;  // while the pixels are on their way
  int rowsUploaded_ = 0;               // of `file_`
  void* native_ = nullptr;
  unsigned session_ = 0, epoch_ = 0;  // of the renderer and card memory `native_` belongs to
  bool target_ = false, used_ = false;
  bool failed_ = false;  // logged, not tried again
};
