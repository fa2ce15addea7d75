/*
 * Reads, maps, writes and lists files through POSIX calls and std::filesystem. File holds one open
 * handle for the length of a call, and its members leave the reason for a failure in errno, where
 * Fail picks it up for the log. Write fills a second file and renames it over the first, while
 * Append adds to the file in place.
 */
#include "engine/data/Files.h"

#include "engine/data/Log.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace {

// The default for `error` is taken at the moment of the call, so nothing that may change errno
// should come between the failure and Fail. It returns false so that callers can end with it.
bool Fail(const char* what, const std::string& path, int error = errno) {
  Log::Error("Cannot ", what, " ", path, ": ", std::strerror(error));
  return false;
}

// An open file that closes itself.
class File {
 public:
  File(const std::string& path, int flags) : handle_(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
  ~File() { Close(); }
  File(const File&) = delete;
  File& operator=(const File&) = delete;

  bool IsOpen() const { return handle_ >= 0; }
  int handle() const { return handle_; }

  // The file's size only saves reallocations. Reading goes on until read() gives 0, so a file that
  // grows meanwhile, or one without a size, is still read to its end.
  bool ReadAll(std::string& bytes) {
    struct stat info;
    if (fstat(handle_, &info) == 0 && S_ISREG(info.st_mode)) {
      bytes.reserve(static_cast<size_t>(info.st_size));
    }
    char buffer[16384];
    while (true) {
      const ssize_t count = read(handle_, buffer, sizeof buffer);
      if (count == 0) return true;
      if (count > 0) {
        bytes.append(buffer, static_cast<size_t>(count));
      } else if (errno != EINTR) {
        return false;
      }
    }
  }

  // write() may take less than it was given: of 10 bytes it may take 4, and the next round offers
  // the other 6.
  bool WriteAll(std::string_view bytes) {
    while (!bytes.empty()) {
      const ssize_t count = write(handle_, bytes.data(), bytes.size());
      if (count > 0) {
        bytes.remove_prefix(static_cast<size_t>(count));
      } else if (errno != EINTR) {
        return false;
      }
    }
    return true;
  }

  bool Sync() { return fsync(handle_) == 0; }

  // Some disks report a full one only here.
  bool Close() {
    // The handle is forgotten before it is closed, so the destructor does nothing after an
    // explicit Close. Closing the number twice could hit a file that another thread has just
    // opened.
    const int handle = std::exchange(handle_, -1);
    return handle < 0 || close(handle) == 0;
  }

 private:
  int handle_;
};

}  // namespace

std::optional<std::string> Files::Read(const std::string& path) {
  File file(path, O_RDONLY);
  std::string bytes;
  if (file.IsOpen() && file.ReadAll(bytes)) return bytes;
  if (errno != ENOENT) Fail("read", path);
  return std::nullopt;
}

std::shared_ptr<const std::string_view> Files::Map(const std::string& path) {
  const File file(path, O_RDONLY);
  struct stat facts;
  // An empty file gives nullptr as well, since mmap refuses a length of 0.
  if (!file.IsOpen() || fstat(file.handle(), &facts) != 0 || facts.st_size == 0) return nullptr;
  const size_t size = facts.st_size;
  void* const bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file.handle(), 0);
  if (bytes == MAP_FAILED) return nullptr;
  // The mapping outlives the handle, which closes on return. The last owner of the pointer unmaps
  // the bytes.
  return {new std::string_view(static_cast<const char*>(bytes), size),
          [](const std::string_view* view) {
            munmap(const_cast<char*>(view->data()), view->size());
            delete view;
          }};
}

bool Files::Write(const std::string& path, std::string_view bytes) {
  // A number of its own for each write of this run, so that two threads never share one. What a
  // crash left behind is used again by a later run.
  static std::atomic<int> writes{0};
  const std::string fresh = Concat(path, ".new", writes++ % 100);

  File file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
  if (!file.IsOpen()) return Fail("write", path);
  // The order matters: the bytes must be on the disk before the rename, or a power cut could leave
  // the name on a file without its contents.
  if (!file.WriteAll(bytes) || !file.Sync() || !file.Close() ||
      std::rename(fresh.c_str(), path.c_str()) != 0) {
    // Kept because unlink may overwrite errno.
    const int error = errno;
    unlink(fresh.c_str());
    return Fail("write", path, error);
  }
  // The new name, too, has to reach the disk.
  const std::string folder = fs::path(path).parent_path().string();
  // A path without a slash has an empty parent, which open() would refuse, hence ".". The outcome
  // is not checked, as the file is already in place.
  File(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY).Sync();
  return true;
}

bool Files::Append(const std::string& path, std::string_view bytes) {
  File file(path, O_WRONLY | O_CREAT | O_APPEND);
  return (file.IsOpen() && file.WriteAll(bytes) && file.Close()) || Fail("write", path);
}

bool Files::Exists(const std::string& path) {
  return access(path.c_str(), F_OK) == 0;
}

bool Files::Remove(const std::string& path) {
  return std::remove(path.c_str()) == 0 || errno == ENOENT || Fail("remove", path);
}

bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return !error || Fail("make the folder", path, error.value());
}

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
    // Separate from `error`, so that one entry that cannot be examined does not end the listing.
    std::error_code unknown;
    names.push_back(at->path().filename().string() + (at->is_directory(unknown) ? "/" : ""));
  }
  if (error && error.value() != ENOENT) Fail("list", folder, error.value());
  std::sort(names.begin(), names.end());
  return names;
}

std::optional<std::string> Files::Inside(const std::string& folder, std::string_view name) {
  // The cast keeps the bytes of UTF-8 letters, which are negative where char is signed, from
  // counting as control characters.
  const bool unsafe = std::any_of(name.begin(), name.end(), [](char c) {
    return c == '/' || c == '\\' || c == ':' || static_cast<unsigned char>(c) < ' ';
  });
  if (unsafe || name.empty() || name == "." || name == "..") return std::nullopt;
  return Concat(folder, "/", name);
}
