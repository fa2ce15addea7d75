/*
 * Loads sounds in the background and reads single samples from them. Load returns a clip at once
 * and queues a job; the loader's thread maps the file, checks its header and fills in the clip.
 * The state turns ready last, so whoever sees it finds the other fields complete. Sample then
 * reads straight from the mapped file. Clips that cannot be found or read become broken and have
 * no frames.
 */
#include "engine/sound/Clip.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <algorithm>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

// The thread that opens files, and what waits for it.
class ClipLoader {
 public:
  // Drops the jobs not yet begun, so that Finish waits for at most the one in progress.
  ~ClipLoader() {
    {
      const std::lock_guard lock(mutex_);
      waiting_.clear();
    }
    Finish();
  }

  void Add(ClipRef clip, std::string path) {
    const std::lock_guard lock(mutex_);
    // Starts with the first job, and again after Finish. Run needs the lock held here, so it first
    // looks at the queue when the job is in it.
    if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
    waiting_.push_back({std::move(clip), std::move(path)});
    changed_.notify_all();
  }

  // The thread ends, too: a copy of the game starts its own.
  void Finish() {
    if (!thread_.joinable()) return;
    {
      const std::lock_guard lock(mutex_);
      finish_ = true;
    }
    changed_.notify_all();
    thread_.join();
    // Left set, it would end the next thread as soon as its queue ran empty.
    finish_ = false;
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
      changed_.wait(lock, [this] { return finish_ || !waiting_.empty(); });
      // Even when finishing, the queue is worked off first; FinishLoading relies on that.
      if (waiting_.empty()) return;
      const Job job = std::move(waiting_.front());
      waiting_.pop_front();
      // Add need not wait for the disk, and the job's own reference keeps the clip alive
      // meanwhile.
      lock.unlock();
      Open(*job.clip, job.path);
      lock.lock();
    }
  }

  // Samples are played from the file as it lies on the disk.
  static void Open(Clip& clip, const std::string& path) {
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
    } header{};
    static_assert(sizeof(header) == 44);
    const auto file = Files::Map(path);
    // Without a file, or with a short one, the header stays zero and fails the checks below, so
    // `file` is set after them.
    if (file && file->size() >= sizeof(header)) std::memcpy(&header, file->data(), sizeof(header));
    const bool half = header.rate * 2 == Clip::kRate && header.channels == 1;
    if (std::memcmp(header.wave, "WAVEfmt ", 8) != 0 || std::memcmp(header.data, "data", 4) != 0 ||
        header.format != 1 || header.bits != 16 || header.channels < 1 || header.channels > 2 ||
        (!half && header.rate != Clip::kRate)) {
      Log::Warning("Broken sound ", path, ": not 16 bits at 44,100 a second, after a plain header");
      return SetBroken(clip);
    }
    // The header may promise more than the file holds; the smaller size counts.
    const size_t size = std::min<size_t>(header.dataSize, file->size() - sizeof(header));
    clip.samples_ = {reinterpret_cast<const int16_t*>(file->data() + sizeof(header)), size / 2};
    clip.owner_ = file;
    clip.channels_ = header.channels;
    clip.halfRate_ = half;
    clip.state_ = Clip::kReady;
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<Job> waiting_;
  std::thread thread_;
  bool finish_ = false;
};

static ClipLoader& Loader() {
  static ClipLoader loader;
  return loader;
}

ClipRef Clip::Load(std::string_view name) {
  auto clip = std::make_shared<Clip>();
  ClipLoader::SetName(*clip, name);
  std::string path = Resources::Locate(Concat("sounds/", name, ".wav"));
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
  // Two channels alternate: frame 3, side 1 is sample 7. One channel serves both sides.
  if (!halfRate_) return samples_[channels_ == 1 ? frame : frame * 2 + side];
  if (frame % 2 == 0) return samples_[frame / 2];
  // A short filter gives the samples in between.
  const auto at = [&](ptrdiff_t offset) -> int {
    return samples_[std::clamp<ptrdiff_t>(frame / 2 + offset, 0, std::ssize(samples_) - 1)];
  };
  // The weights add up to 256, so a steady level stays as it is. Frame 11 lies between samples 5
  // and 6 and draws on 3 to 8; beyond either end, the outermost sample repeats.
  return (150 * (at(0) + at(1)) - 25 * (at(-1) + at(2)) + 3 * (at(-2) + at(3))) / 256;
}

void Clip::FinishLoading() {
  Loader().Finish();
}
