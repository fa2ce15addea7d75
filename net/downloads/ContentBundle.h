#pragma once
// Files that are not built into the game but fetched from the content server as one: the templates,
// pictures and sounds of a mini-game, say. On the server a bundle is a tar file; DLCManager unpacks
// it in a folder that Resources searches, so its files load like any other:
//
//   Resources::Template(bundle->Path("Lobby"))

#include <memory>
#include <string>
#include <string_view>

class ContentBundle {
 public:
  // All of it or nothing; false, with a log line, when it is broken.
  static bool Unpack(std::string_view tar, const std::string& folder);

  explicit ContentBundle(std::string path) : path_(std::move(path)) {}
  // Of a file in the bundle, for Resources.
  std::string Path(std::string_view asset) const { return path_ + "/" + std::string(asset); }

 private:
  std::string path_;
};
using BundleRef = std::shared_ptr<const ContentBundle>;
