/*
 * Sends one download on its way and reports the outcome through the callback, with the data on
 * success and an empty text on failure. A name that Files::Inside refuses is answered at once, and
 * no request goes out.
 */
#include "net/downloads/RemoteResourcesLoadingController.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"

#include <filesystem>

void RemoteResourcesLoadingController::DownloadItem(std::string_view url, std::string_view fileName,
                                                    std::string_view fileExtension,
                                                    std::string_view localFolder,
                                                    OnLoaded callback) {
  const std::string folder = localFolder.empty()
                                 ? std::filesystem::temp_directory_path() / "wordgames"
                                 : std::filesystem::path(localFolder);
  // "cat" with "png" gives "cat.png"; with an empty extension it stays "cat", without a dot.
  const std::string name = Concat(fileName, fileExtension.empty() ? "" : ".", fileExtension);
  const auto file = Files::Inside(folder, name);
  // An empty name is not an error: the request is sent all the same, with an empty file path if
  // there is none.
  if (!file && !name.empty()) {
    Log::Warning("Download Error: no name for a file: ", name);
    return callback(false, "");
  }
  // The file is written by the worker; what cannot be written counts as a failed download.
  Http::Send({.url = std::string(url), .timeout = 30, .file = file.value_or("")},
             [callback](const HttpAnswer& answer) {
               if (!answer.ok()) Log::Warning("Download Error: ", answer.trouble());
               callback(answer.ok(), answer.ok() ? answer.body : "");
             });
}
