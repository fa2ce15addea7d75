#pragma once
// Brings textures from their files to the graphics card without holding up a frame: other threads
// decode them, and each frame hands a little of that to the card. `Texture::Prepare` starts it.
//
// Only a game that runs in real time streams, that is, goes on while a texture is on its way.
// Everywhere else (tests, fast games, screenshots) whoever draws it waits for it, so that the same
// steps always give the same frames.

#include "engine/draw/PictureStrips.h"
#include "engine/draw/Texture.h"

#include <atomic>
#include <chrono>
#include <deque>
#include <mutex>

class DrawList;

// A file on its way to the card, strip by strip.
class TextureFile {
 public:
  TextureFile(std::string path, int width, int height);
  ~TextureFile();

  // Decodes the next strip. False when there is none left. Any thread may go on with it.
  bool Decode();
  // Whether `Take` needs not decode.
  bool ready() const { return waiting_ > 0 || over_; }
  // The next rows, premultiplied. None behind the last, or when the file is not what it should be.
  Picture Take();

  // Memory that is used for the first time costs a frame milliseconds for each megabyte. So the
  // thread that decodes also fills as much as the driver will take for the texture, and that is
  // freed just before the driver asks.
  void FillRoom();
  void FreeRoom();

  // How often. What a frame wants to draw is asked for in each, and so comes first.
  std::atomic<int> asked = 0;

 private:
  void DecodeNext();

  const std::string path_;
  const int width_, height_;
  std::mutex mutex_;
  std::optional<PictureStrips> file_;
  std::deque<Picture> strips_;
  std::vector<char> room_;
  std::atomic<int> waiting_ = 0;  // strips
  std::atomic<bool> over_ = false;
};

class TextureLoader {
 public:
  static bool streaming();
  static void SetStreaming(bool streaming);
  // Once a frame: uploads what has been decoded, for about so long at most.
  static void Continue(std::chrono::nanoseconds time);
  // Once a picture is shown: the time until the next one suits what a frame has no time for.
  static void UsePause();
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
