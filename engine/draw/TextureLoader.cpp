#include "engine/draw/TextureLoader.h"

#include "engine/data/Log.h"
#include "engine/draw/Heap.h"
#include "engine/draw/Renderer.h"

#include <SDL_image.h>
#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <memory>
#include <thread>

namespace {

// In bytes of pixels. Decoding rests while so much waits for the card, as it takes memory twice.
// The longer the frames, the more: the card takes it once in each.
constexpr int64_t kMostDecoded = 3 << 20, kMostInLongFrames = 12 << 20, kMostAtTheStart = 16 << 20;
constexpr std::chrono::milliseconds kUsualShare(2);
// So much must have been freed to be worth handing back to the system, and so much at the most.
constexpr int64_t kWorthReturning = 4 << 20, kMostFreed = 12 << 20;

std::atomic<int64_t> decoded = 0, mostDecoded = kMostDecoded, freed = 0;
std::atomic<bool> starting = true;     // until the first picture, speed matters more than memory
std::atomic<bool> mayReturn = false;   // once between two pictures
bool returnDue = false;                // since the last picture
std::atomic<bool> driverWarm = false;  // so that much of its libraries can be forgotten

int64_t BytesOf(int width, int height) {
  return int64_t(width) * height * int64_t(sizeof(Rgba));
}

// Not while a picture is drawn or a file waits for the card: the driver would be given new memory.
bool MayReturnMemory() {
  return mayReturn && !starting && freed >= kWorthReturning && decoded == 0;
}

class Decoders {
 public:
  static Decoders& Get() {
    static Decoders decoders;
    return decoders;
  }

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

  // For what they do not hear of by themselves: files have reached the card, memory is free.
  void Wake() {
    const std::lock_guard lock(mutex_);
    if (HasWork()) added_.notify_all();
  }

 private:
  // They also rest when much is free, so that the moment comes to return it.
  bool MayDecode() const {
    if (waiting_.empty() || returning_) return false;
    return starting ? decoded < kMostAtTheStart : decoded < mostDecoded && freed < kMostFreed;
  }
  bool HasWork() const { return driverWarm || MayDecode() || MayReturnMemory(); }

  void Work(std::stop_token stop) {
    std::unique_lock lock(mutex_);
    while (added_.wait(lock, stop, [&] { return HasWork(); }) && !stop.stop_requested()) {
      if (driverWarm.exchange(false))
        ForgetLibraries(lock);
      else if (MayReturnMemory())
        ReturnMemory(lock);
      else if (MayDecode())
        DecodeNext(lock);
    }
  }

  // The others rest meanwhile, or they would take memory behind all that is free.
  void ReturnMemory(std::unique_lock<std::mutex>& lock) {
    returning_ = true;
    mayReturn = false;
    freed = 0;
    lock.unlock();
    Heap::ReturnFreed();
    lock.lock();
    returning_ = false;
    added_.notify_all();
  }

  static void ForgetLibraries(std::unique_lock<std::mutex>& lock) {
    lock.unlock();
    Heap::ForgetLibraries();
    lock.lock();
  }

  void DecodeNext(std::unique_lock<std::mutex>& lock) {
    const auto first = std::ranges::max_element(waiting_, {}, [](const auto& weak) {
      const auto file = weak.lock();
      return file ? file->asked.load() : 0;
    });
    std::shared_ptr<TextureFile> next = first->lock();
    waiting_.erase(first);
    lock.unlock();
    if (next) next->FillRoom();
    const bool more = next && next->Decode();
    lock.lock();
    if (more) waiting_.push_back(next);
    next.reset();
  }

  std::mutex mutex_;
  std::condition_variable_any added_;
  std::deque<std::weak_ptr<TextureFile>> waiting_;
  bool returning_ = false;
  std::jthread threads_[3];
};

bool streams = false;
std::vector<std::weak_ptr<Texture>> coming;

void DrawWithEachKindOfTexture(Renderer& renderer) {
  Mesh dot;
  dot.AddQuad({0, 0, 4, 4}, {0, 0, 1, 1}, {255, 255, 255, 128});
  DrawList list;
  list.Begin(renderer.fit());
  list.Add(dot, {});
  for (const int width : {3, 4}) {  // a side may be a power of two or not
    for (const int height : {3, 4})
      list.Add(dot, {}, {}, Texture::FromPicture(Picture(width, height)));
  }
  renderer.Begin();
  renderer.Draw(list);
}

}  // namespace

TextureFile::TextureFile(std::string path, int width, int height)
    : path_(std::move(path)), width_(width), height_(height) {}

TextureFile::~TextureFile() {
  FreeRoom();
  for (const Picture& strip : strips_) decoded -= BytesOf(strip.width(), strip.height());
}

void TextureFile::FillRoom() {
  // As drivers round it, and hardly more: else a smaller gap in the heap would suit them better.
  constexpr int kForAligning = 112;
  const auto up = [](int side, int step) { return (side + step - 1) / step * step; };
  const std::lock_guard lock(mutex_);
  if (file_) return;
  room_.resize(BytesOf(up(width_, 16), up(height_, 4)) + kForAligning);
  decoded += std::ssize(room_);
}

void TextureFile::FreeRoom() {
  const std::lock_guard lock(mutex_);
  decoded -= std::ssize(room_);
  room_ = std::vector<char>();
}

void TextureFile::DecodeNext() {
  if (!file_) {
    file_.emplace(path_);
    over_ = file_->width() != width_ || file_->height() != height_;
    if (over_ && file_->width() > 0)
      Log::Error(path_, ": is not ", width_, " x ", height_, " pixels");
  }
  if (over_) return;
  constexpr int kPixels = 1 << 16;
  Picture strip = file_->Next(std::max(kPixels / width_, 1));
  if (strip.empty()) {
    over_ = true;
    return;
  }
  decoded += BytesOf(strip.width(), strip.height());
  strips_.push_back(std::move(strip));
  ++waiting_;
}

bool TextureFile::Decode() {
  const std::lock_guard lock(mutex_);
  DecodeNext();
  return !over_;
}

Picture TextureFile::Take() {
  const std::lock_guard lock(mutex_);
  if (strips_.empty()) DecodeNext();
  if (strips_.empty()) return {};
  Picture strip = std::move(strips_.front());
  strips_.pop_front();
  --waiting_;
  decoded -= BytesOf(strip.width(), strip.height());
  return strip;
}

bool TextureLoader::streaming() {
  return streams;
}

void TextureLoader::SetStreaming(bool streaming) {
  streams = streaming;
}

std::shared_ptr<TextureFile> TextureLoader::Begin(const TextureRef& texture,
                                                  const std::string& path) {
  auto file = std::make_shared<TextureFile>(path, texture->width(), texture->height());
  if (!streams) return file;  // decoded when it is drawn, which in tests it seldom is
  Decoders::Get().Add(file);
  coming.push_back(texture);
  return file;
}

void TextureLoader::CountFreed(int width, int height) {
  freed += BytesOf(width, height);
}

void TextureLoader::Continue(std::chrono::nanoseconds time) {
  using namespace std::chrono;
  // Where cores are few, the decoders may have had none in the pause. All art would wait for them.
  if (!returnDue) mayReturn = false;
  mostDecoded = std::clamp(kMostDecoded * (time / kUsualShare), kMostDecoded, kMostInLongFrames);
  if (streams) Decoders::Get().Wake();
  if (coming.empty() || !Renderer::hasCard()) return;
  const auto end = steady_clock::now() + time;
  const auto asked = [](const std::weak_ptr<Texture>& weak) {
    const TextureRef texture = weak.lock();
    return texture && texture->file_ ? texture->file_->asked.load() : 0;
  };
  std::ranges::stable_sort(coming, std::greater(), asked);
  std::erase_if(coming, [&](const std::weak_ptr<Texture>& weak) {
    const TextureRef texture = weak.lock();
    if (!texture) return true;
    while (texture->file_ && texture->file_->ready() && steady_clock::now() < end)
      texture->UploadNext();
    return !texture->file_;
  });
}

void TextureLoader::UsePause() {
  mayReturn = true;
  returnDue = MayReturnMemory();
  if (streams)
    Decoders::Get().Wake();
  else if (returnDue && freed.exchange(0) > 0)
    Heap::ReturnFreed();
}

void TextureLoader::Finish(const DrawList& list) {
  constexpr std::chrono::seconds kAllThatIsDecoded(1);
  for (Continue(kAllThatIsDecoded); !list.Prepare(); Continue(kAllThatIsDecoded))
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  if (list.empty() || !starting.exchange(false)) return;
  freed = kWorthReturning;  // at the first pause
  driverWarm = true;
}

void TextureLoader::BringNow(Texture& texture) {
  if (Renderer::hasCard()) texture.native();
}

void TextureLoader::WarmUp() {
  Renderer& renderer = *Renderer::current();
  if (!renderer.hasDriver()) return;
  DrawWithEachKindOfTexture(renderer);
  driverWarm = true;
  if (streams) Decoders::Get().Wake();  // before art takes memory too
}
