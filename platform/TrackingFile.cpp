/*
 * Appends one JSON line for each call and moves the file aside once it has grown past a limit, so
 * that one older file at most stands beside it.
 */
#include "platform/TrackingFile.h"

#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/play/Options.h"

#include <filesystem>

static constexpr uintmax_t kLargest = 8 << 20;  // bytes; then a new file begins

std::string TrackingFile::Path() {
  const std::string folder = Options::current().gameData();
  return folder.empty() ? "" : folder + "/tracking.jsonl";
}

void TrackingFile::Add(std::string_view tracker, const Json& facts) {
  const std::string path = Path();
  if (path.empty()) return;
  Json line;
  line.Set("tracker", tracker).Set("time", ToText(Clock::utcNow()));
  for (const auto& [name, value] : facts.Members()) line.Set(name, value);

  std::error_code none;
  // A file that does not exist yet sets the error code, and the move is skipped. The size is taken
  // before the new line is added, so the line that crosses the limit still goes into the full
  // file.
  if (const auto size = std::filesystem::file_size(path, none); !none && size > kLargest)
    std::filesystem::rename(path, path + ".old", none);
  Files::Append(path, line.Write() + "\n");
}
