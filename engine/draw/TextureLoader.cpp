#include "engine/draw/TextureLoader.h"

#include "engine/draw/Renderer.h"

#include <SDL_image.h>
#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <thread>

namespace {

class Decoders {
 public:
  Decoders() {
    IMG_Init(IMG_INIT_PNG);  // else they would all do it at once
    for (std::jthread& thread : threads_)
      thread = std::jthread([this](std::stop_token stop) { Work(stop); });
  }

  void Add(const std::shared_ptr<TextureFile>& file) {
    const std::lock_guard lock(mutex_);
    waiting_.push_back(file);
    added_.notify_one();
  }

 private:
  void Work(std::stop_token stop) {
    std::unique_lock lock(mutex_);
    while (added_.wait(lock, stop, [&] { return !waiting_.empty(); }) && !stop.stop_requested()) {
      const std::weak_ptr<TextureFile> next = waiting_.front();
      waiting_.pop_front();
      lock.unlock();
      if (const auto stillWanted = next.lock()) stillWanted->Pixels();
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any added_;
  std::deque<std::weak_ptr<TextureFile>> waiting_;
  std::jthread threads_[3];
};

bool streams = false;
std::vector<std::weak_ptr<Texture>> coming;

}  // namespace

const Picture& TextureFile::Pixels() {
  std::call_once(once_, [this] {
    pixels_ = Picture::Load(path_).value_or(Picture());
    pixels_.Premultiply();
    done_ = true;
  });
  return pixels_;
}

bool TextureLoader::streaming() {
  return streams;
}

void TextureLoader::SetStreaming(bool streaming) {
  streams = streaming;
}

std::shared_ptr<TextureFile> TextureLoader::Begin(const TextureRef& texture,
                                                  const std::string& path) {
  auto file = std::make_shared<TextureFile>(path);
  if (!streams) return file;  // decoded when it is drawn, which in tests it seldom is
  static Decoders decoders;
  decoders.Add(file);
  coming.push_back(texture);
  return file;
}

void TextureLoader::Continue(double seconds) {
  using namespace std::chrono;
  if (coming.empty() || !Renderer::current()) return;
  constexpr int kPixelsAStep = 1 << 16;
  const auto end = steady_clock::now() + duration<double>(seconds);
  const auto asked = [](const std::weak_ptr<Texture>& weak) {
    const TextureRef texture = weak.lock();
    return texture && texture->file_ ? texture->file_->asked : 0;
  };
  std::ranges::stable_sort(coming, std::greater(), asked);
  std::erase_if(coming, [&](const std::weak_ptr<Texture>& weak) {
    const TextureRef texture = weak.lock();
    if (!texture) return true;
    while (texture->file_ && texture->file_->done() && steady_clock::now() < end)
      texture->UploadFile(kPixelsAStep / texture->width());
    return !texture->file_;
  });
}

void TextureLoader::BringNow(Texture& texture) {
  if (Renderer::current()) texture.native();
}

void TextureLoader::WarmUp() {
  Renderer& renderer = *Renderer::current();
  Mesh dot;
  dot.AddQuad({0, 0, 4, 4}, {0, 0, 1, 1}, {255, 255, 255, 128});
  DrawList list;
  list.Begin(renderer.fit());
  list.Add(dot, {});
  for (const int side : {3, 4})  // letters lie on pages of a power of two, sprites do not
    list.Add(dot, {}, {}, Texture::FromPicture(Picture(side, side)));
  renderer.Begin();
  renderer.Draw(list);
}
