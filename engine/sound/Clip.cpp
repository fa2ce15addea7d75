#include "engine/sound/Clip.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <SDL_mixer.h>
#include <condition_variable>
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

  static void Decode(Clip& clip, const std::string& path) {
    if (!Mix_QuerySpec(nullptr, nullptr, nullptr)) return SetBroken(clip);  // nobody opened sound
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
