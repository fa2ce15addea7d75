#pragma once
// Brings textures from their files to the graphics card without holding up a frame: other threads
// decode them, and each frame hands a little of that to the card. `Texture::Prepare` starts it.
//
// Only a game that runs in real time streams, that is, goes on while a texture is on its way.
// Everywhere else (tests, fast games, screenshots) whoever draws it waits for it, so that the same
// steps always give the same frames.

#include "engine/draw/Texture.h"

#include <atomic>
#include <mutex>

// The pixels of a file, on their way.
class TextureFile {
 public:
  explicit TextureFile(std::string path) : path_(std::move(path)) {}

  bool done() const { return done_; }
  // Premultiplied; empty when the file is broken. Decodes here, unless another thread has begun.
  const Picture& Pixels();

  int asked = 0;  // how often; what a frame wants to draw is asked for in each, and so comes first

 private:
  std::string path_;
  Picture pixels_;
  std::once_flag once_;
  std::atomic<bool> done_ = false;
};

class TextureLoader {
 public:
  static bool streaming();
  static void SetStreaming(bool streaming);
  // Once a frame: uploads what has been decoded, for about so long at most.
  static void Continue(double seconds);
  // To the card within this frame, which had better be one that nobody watches.
  static void BringNow(Texture& texture);
  // Draws, unseen, with each kind of texture. Graphics drivers compile a program for each when they
  // first meet it, which would cost some frame of the game many milliseconds.
  static void WarmUp();

 private:
  friend class Texture;
  static std::shared_ptr<TextureFile> Begin(const TextureRef& texture, const std::string& path);
};
