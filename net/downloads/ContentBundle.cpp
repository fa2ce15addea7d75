/*
 * Unpacks a tar file from memory so that the target folder only ever receives a complete bundle.
 * UnpackInto walks the blocks and writes into a neighbouring folder, and Unpack renames that one
 * once the end of the archive was reached.
 */
#include "net/downloads/ContentBundle.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"

#include <charconv>
#include <filesystem>
#include <optional>

namespace {

// A tar file is a row of blocks: a header for each file, then its bytes.
constexpr size_t kBlock = 512;

// A field that fills its whole width has no closing NUL; find then yields npos and substr keeps
// all of it.
std::string_view FieldOf(std::string_view header, size_t start, size_t length) {
  const std::string_view field = header.substr(start, length);
  return field.substr(0, field.find('\0'));
}

// Names come from outside, so each part of the path must be a plain one.
std::optional<std::string> PathOf(std::string_view header, const std::string& folder) {
  std::optional<std::string> path = folder;
  // A long path is split: its front part is at 345, the rest at 0. With an empty front,
  // "./a/b.png" becomes "/./a/b.png", and dropping the empty and "." parts leaves a/b.png under
  // the folder. One refused part empties the path for good.
  const std::string name = Concat(FieldOf(header, 345, 155), "/", FieldOf(header, 0, 100));
  for (const std::string& part : Split(name, "/", EmptyParts::Drop))
    if (path && part != ".") path = Files::Inside(*path, part);
  return path;
}

bool UnpackInto(const std::string& folder, std::string_view tar) {
  size_t at = 0;
  while (at + kBlock <= tar.size() && tar[at] != '\0') {
    const std::string_view header = tar.substr(at, kBlock);
    const auto path = PathOf(header, folder);
    const std::string digits = Trim(FieldOf(header, 124, 12));
    size_t size = 0;
    // Sizes are octal text: "1750" means 1000 bytes.
    std::from_chars(digits.data(), digits.data() + digits.size(), size, 8);
    at += kBlock;
    // The loop condition keeps `at` within the data here, so the subtraction cannot wrap.
    if (!path || size > tar.size() - at) return false;

    const char kind = header[156];
    const bool isFolder = kind == '5';
    if (!isFolder && kind != '0' && kind != '\0') return false;  // no links and the like
    const std::filesystem::path file = *path;
    if (!Files::MakeFolder(isFolder ? file : file.parent_path())) return false;
    if (!isFolder && !Files::Write(file, tar.substr(at, size))) return false;
    // Contents are padded to whole blocks: 1000 bytes take up 1024, and 0 bytes none.
    at += (size + kBlock - 1) / kBlock * kBlock;
  }
  // Fails for an archive without entries and for one cut off before its closing block.
  return at > 0 && at + kBlock <= tar.size();  // an empty block ends it
}

}  // namespace

bool ContentBundle::Unpack(std::string_view tar, const std::string& folder) {
  const std::string unfinished = folder + ".new";
  std::error_code ignored, failed;
  // Leftovers of an interrupted run must not get mixed into this bundle.
  std::filesystem::remove_all(unfinished, ignored);
  if (UnpackInto(unfinished, tar)) {
    std::filesystem::remove_all(folder, ignored);
    std::filesystem::rename(unfinished, folder, failed);
    if (!failed) return true;
  }
  Log::Warning("A broken bundle: ", folder);
  std::filesystem::remove_all(unfinished, ignored);
  return false;
}
