#include "engine/sound/Clip.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <SDL_mixer.h>
#include <algorithm>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

// The thread that decodes, and what waits for it.
class ClipLoader {
 public:
  ~ClipLoader() {
    {
      const std::lock_guard lock(mutex_);
      stop_ = true;
      waiting_.clear();
    }
    changed_.notify_all();
    if (thread_.joinable()) thread_.join();
  }

  void Add(ClipRef clip, std::string path) {
    const std::lock_guard lock(mutex_);
    if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
    waiting_.push_back({std::move(clip), std::move(path)});
    changed_.notify_all();
  }

  void Finish() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return waiting_.empty() && !busy_; });
  }

  static void SetBroken(Clip& clip) { clip.state_ = Clip::kBroken; }
  static void SetName(Clip& clip, std::string_view name) { clip.name_ = name; }

 private:
  struct Job {
    ClipRef clip;
    std::string path;
  };

  void Run() {
    std::unique_lock lock(mutex_);
    while (true) {
      changed_.wait(lock, [this] { return stop_ || !waiting_.empty(); });
      if (stop_) return;
      const Job job = std::move(waiting_.front());
      waiting_.pop_front();
      busy_ = true;
      lock.unlock();
      Decode(*job.clip, job.path);
      lock.lock();
      busy_ = false;
      changed_.notify_all();
    }
  }

  // Our own sounds, and music at half the rate, are played from the file as it lies on the disk.
  // False for any other file.
  static bool ReadOneChannel(Clip& clip, const std::string& path) {
    struct Header {  // as tools/sounds writes it
      char riff[4];
      uint32_t size;
      char wave[8];  // "WAVEfmt "
      uint32_t formatSize;
      uint16_t format, channels;
      uint32_t rate, bytesASecond;
      uint16_t bytesAFrame, bits;
      char data[4];
      uint32_t dataSize;
    } header;
    static_assert(sizeof(header) == 44);
    const auto file = path.ends_with(".wav") ? Files::Map(path) : nullptr;
    if (!file || file->size() < sizeof(header)) return false;
    std::memcpy(&header, file->data(), sizeof(header));
    const bool half = header.rate * 2 == Clip::kRate;
    if (std::memcmp(header.wave, "WAVEfmt ", 8) != 0 || std::memcmp(header.data, "data", 4) != 0 ||
        header.format != 1 || header.channels != 1 || header.bits != 16 ||
        (!half && header.rate != Clip::kRate))
      return false;
    const size_t size = std::min<size_t>(header.dataSize, file->size() - sizeof(header));
    clip.samples_ = {reinterpret_cast<const int16_t*>(file->data() + sizeof(header)), size / 2};
    clip.owner_ = file;
    clip.channels_ = 1;
    clip.halfRate_ = half;
    return true;
  }

  static void Decode(Clip& clip, const std::string& path) {
    if (!Mix_QuerySpec(nullptr, nullptr, nullptr)) return SetBroken(clip);  // nobody opened sound
    if (ReadOneChannel(clip, path)) {
      clip.state_ = Clip::kReady;
      return;
    }
    Mix_Chunk* chunk = Mix_LoadWAV(path.c_str());
    if (!chunk) {
      Log::Warning("Broken sound ", path, ": ", Mix_GetError());
      return SetBroken(clip);
    }
    clip.samples_ = {reinterpret_cast<const int16_t*>(chunk->abuf), chunk->alen / 4 * 2};
    clip.owner_ = std::shared_ptr<Mix_Chunk>(chunk, Mix_FreeChunk);
    clip.state_ = Clip::kReady;
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<Job> waiting_;
  std::thread thread_;
  bool busy_ = false, stop_ = false;
};

static ClipLoader& Loader() {
  static ClipLoader loader;
  return loader;
}

static std::string Locate(std::string_view name) {
  for (const char* ending : {".wav", ".ogg", ".mp3"}) {
    std::string path = Resources::Locate(Concat("sounds/", name, ending));
    if (!path.empty()) return path;
  }
  return "";
}

ClipRef Clip::Load(std::string_view name) {
  auto clip = std::make_shared<Clip>();
  ClipLoader::SetName(*clip, name);
  std::string path = Locate(name);
  if (!path.empty()) {
    Loader().Add(clip, std::move(path));
    return clip;
  }
  static std::set<std::string, std::less<>> reported;
  if (reported.emplace(name).second) Log::Warning("No sound \"", name, "\"");
  ClipLoader::SetBroken(*clip);
  return clip;
}

int Clip::Sample(size_t frame, size_t side) const {
  if (!halfRate_) return samples_[channels_ == 1 ? frame : frame * 2 + side];
  if (frame % 2 == 0) return samples_[frame / 2];
  // A short filter gives the samples in between.
  const auto at = [&](ptrdiff_t offset) -> int {
    return samples_[std::clamp<ptrdiff_t>(frame / 2 + offset, 0, std::ssize(samples_) - 1)];
  };
  return (150 * (at(0) + at(1)) - 25 * (at(-1) + at(2)) + 3 * (at(-2) + at(3))) / 256;
}

void Clip::FinishLoading() {
  Loader().Finish();
}
