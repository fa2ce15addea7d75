#pragma once
// Downloads single files into a folder: the pictures of puzzle collections and picture quizzes.

#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

class RemoteResourcesLoadingController {
 public:
  using OnLoaded = Callback<void(bool success, const std::string& data)>;

  // The file is "name.extension", or the bare name without one. An empty folder stands for one that
  // may be emptied at any time. A file that was there before stays unless the new one is whole.
  static void DownloadItem(std::string_view url, std::string_view fileName,
                           std::string_view fileExtension, std::string_view localFolder,
                           OnLoaded callback);
};
