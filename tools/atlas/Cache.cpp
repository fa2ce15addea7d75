/*
 * Stores folders of finished work by the digest of their source, so that equal input need not be
 * made twice. Get finds the entry, or has it made under a temporary name beside it and then
 * renames it; Tidy goes by the time that Get last set. Builds can share the folder without locks,
 * because an entry appears under its name only by the rename.
 */
#include "tools/atlas/Cache.h"

#include <fstream>
#include <openssl/sha.h>
#include <sstream>
#include <stdexcept>
#include <unistd.h>

namespace fs = std::filesystem;

Cache::Cache(fs::path folder) : folder_(std::move(folder)) {
  fs::create_directories(folder_);
}

fs::path Cache::Get(std::string_view source,
                    const std::function<void(const fs::path&)>& make) const {
  const fs::path entry = folder_ / Digest(source);
  std::error_code absent;
  // Marks the entry as used for Tidy and, by failing, also tells that there is none.
  fs::last_write_time(entry, fs::file_time_type::clock::now(), absent);
  if (!absent) return entry;

  // It gets its name when it is whole: a build may be interrupted, and another may be quicker.
  const fs::path unfinished = entry.string() + "." + std::to_string(gettid());
  fs::remove_all(unfinished);
  make(unfinished);
  std::error_code taken;
  fs::rename(unfinished, entry, taken);
  // When another build was quicker, its entry comes from the same source, so this one is dropped.
  if (taken) fs::remove_all(unfinished);
  return entry;
}

void Cache::Tidy() const {
  const auto limit = fs::file_time_type::clock::now() - std::chrono::days(30);
  for (const fs::directory_entry& entry : fs::directory_iterator(folder_)) {
    std::error_code gone;
    // Leftovers of broken-off work lie here too and age the same way.
    if (entry.last_write_time(gone) < limit && !gone) fs::remove_all(entry, gone);
  }
}

std::string Digest(std::string_view bytes) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
  constexpr char kDigits[] = "0123456789abcdef";
  std::string text;
  for (const unsigned char byte : digest) text += {kDigits[byte >> 4], kDigits[byte & 15]};
  return text;
}

std::string ReadText(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  std::ostringstream text;
  text << in.rdbuf();
  return std::move(text).str();
}

void WriteText(const fs::path& file, const std::string& text) {
  if (!(std::ofstream(file, std::ios::binary) << text << std::flush))
    throw std::runtime_error(file.string() + ": cannot be written");
}
