#pragma once
// Whole files at once, for saved data, content and tools. Nothing here throws: what fails says so
// in its answer and, unless a file is merely absent, in the log.

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Files {
 public:
  static std::optional<std::string> Read(const std::string& path);
  // The bytes as they lie on the disk, read only where somebody looks. For files that come with the
  // game; none when there is no such file.
  static std::shared_ptr<const std::string_view> Map(const std::string& path);
  // The file has its old contents or all of the new ones, whenever the power goes.
  static bool Write(const std::string& path, std::string_view bytes);
  static bool Append(const std::string& path, std::string_view bytes);

  static bool Exists(const std::string& path);  // a file or a folder
  static bool Remove(const std::string& path);  // a file or an empty folder; true when it is gone
  static bool MakeFolder(const std::string& path);  // with all above it; fine when it exists
  // Names of the files and folders inside, in order; a folder's ends with "/".
  static std::vector<std::string> List(const std::string& folder);

  // The path of a file in the folder whose name came from outside. Nothing when the name could
  // lead elsewhere or is none.
  static std::optional<std::string> Inside(const std::string& folder, std::string_view name);
};
