#pragma once
// Keeps what has been drawn under the digest of what it was drawn from. All build folders of a
// machine share one, also at the same time; it may be deleted whenever no build runs.

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

class Cache {
 public:
  explicit Cache(std::filesystem::path folder);

  // The folder that belongs to `source`. When there is none, `make` is given a path at which to
  // make it.
  std::filesystem::path Get(std::string_view source,
                            const std::function<void(const std::filesystem::path&)>& make) const;
  // Removes what nobody has asked for in a month.
  void Tidy() const;

 private:
  std::filesystem::path folder_;
};

std::string Digest(std::string_view bytes);
// Both throw std::runtime_error.
std::string ReadText(const std::filesystem::path& file);
void WriteText(const std::filesystem::path& file, const std::string& text);
