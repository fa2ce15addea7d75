#include "engine/sound/Clip.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <SDL_mixer.h>
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

// Music comes at half the rate, in one channel. The library takes a third of a second to convert a
// piece; a short filter for the samples in between does as well. Empty for any other file.
static std::vector<int16_t> ReadHalfRate(const std::string& path) {
  SDL_AudioSpec spec;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!path.ends_with(".wav") || !SDL_LoadWAV(path.c_str(), &spec, &bytes, &size)) return {};
  const std::unique_ptr<Uint8, void (*)(Uint8*)> owner(bytes, SDL_FreeWAV);
  const int count = static_cast<int>(size / 2);
  if (spec.freq * 2 != Clip::kRate || spec.channels != 1 || spec.format != AUDIO_S16SYS) return {};

  const auto* in = reinterpret_cast<const int16_t*>(bytes);
  const auto at = [&](int i) -> int { return in[std::clamp(i, 0, count - 1)]; };
  std::vector<int16_t> samples(size_t(count) * 4);
  for (int i = 0; i < count; ++i) {
    const int between =
        150 * (at(i) + at(i + 1)) - 25 * (at(i - 1) + at(i + 2)) + 3 * (at(i - 2) + at(i + 3));
    int16_t* out = &samples[size_t(i) * 4];
    out[0] = out[1] = in[i];
    out[2] = out[3] = static_cast<int16_t>(std::clamp(between / 256, -32768, 32767));
  }
  return samples;
}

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

  static void Decode(Clip& clip, const std::string& path) {
    if (!Mix_QuerySpec(nullptr, nullptr, nullptr)) return SetBroken(clip);  // nobody opened sound
    clip.samples_ = ReadHalfRate(path);
    if (!clip.samples_.empty()) {
      clip.state_ = Clip::kReady;
      return;
    }
    Mix_Chunk* chunk = Mix_LoadWAV(path.c_str());
    if (!chunk) {
      Log::Warning("Broken sound ", path, ": ", Mix_GetError());
      return SetBroken(clip);
    }
    const auto* samples = reinterpret_cast<const int16_t*>(chunk->abuf);
    clip.samples_.assign(samples, samples + chunk->alen / 4 * 2);
    Mix_FreeChunk(chunk);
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

void Clip::FinishLoading() {
  Loader().Finish();
}
