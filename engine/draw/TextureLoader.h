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

class DrawList;

// The pixels of a file, on their way.
class TextureFile {
 public:
  TextureFile(std::string path, int64_t bytes) : path_(std::move(path)), bytes_(bytes) {}
  ~TextureFile();

  // From now on it takes memory, and counts against how much may be decoded at a time.
  void Claim();
  bool done() const { return done_; }
  // Premultiplied; empty when the file is broken. Decodes here, unless another thread has begun.
  const Picture& Pixels(bool withRoom = false);

  // Memory that is used for the first time costs a frame milliseconds for each megabyte. So the
  // thread that has decoded also fills as much as the driver will take for the texture, and that is
  // freed just before the driver asks.
  void FreeRoom() { room_ = std::vector<char>(); }

  // How often. What a frame wants to draw is asked for in each, and so comes first.
  std::atomic<int> asked = 0;

 private:
  std::string path_;
  int64_t bytes_;  // of its pixels
  Picture pixels_;
  std::vector<char> room_;
  std::once_flag once_;
  std::atomic<bool> claimed_ = false, done_ = false;
};

class TextureLoader {
 public:
  static bool streaming();
  static void SetStreaming(bool streaming);
  // Once a frame: uploads what has been decoded, for about so long at most.
  static void Continue(double seconds);
  // Goes on until all that the list draws is on the card: for a picture that nobody sees coming.
  static void Finish(const DrawList& list);
  // To the card within this frame, which had better be one that nobody watches.
  static void BringNow(Texture& texture);
  // Draws, unseen, with each kind of texture. Graphics drivers compile a program for each when they
  // first meet it, which would cost some frame of the game many milliseconds.
  static void WarmUp();

 private:
  friend class Texture;
  static void CountFreed(int width, int height);
  static std::shared_ptr<TextureFile> Begin(const TextureRef& texture, const std::string& path);
};
