/*
 * Fetches a pack, checks what arrived against the list of sizes inside it, and only then opens its
 * art and sounds. Fetch hands the download a callback; Open does the check there, and its verdict
 * goes on to the caller.
 */
#include "minigames/frame/MinigamePacks.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/ResourceLoader.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "net/downloads/DLCManager.h"

#include <algorithm>
#include <filesystem>

namespace KVQ::Minigames {

// Every file that its slip names is there, at its size.
static bool IsWhole(const std::string& folder) {
  const auto lines =
      Split(Files::Read(folder + "/packing-slip").value_or(""), "\n", EmptyParts::Drop);
  // all_of is true for an empty range, so a missing or empty slip has to be ruled out first.
  return !lines.empty() && std::ranges::all_of(lines, [&](const std::string& line) {
    const size_t blank = line.find(' ');
    std::error_code absent;
    // For "2048 a.png" the blank is at 4, and a.png has to be 2048 bytes long. A missing file sets
    // the error code instead of throwing.
    const auto size = std::filesystem::file_size(folder + "/" + line.substr(blank + 1), absent);
    return !absent && std::to_string(size) == line.substr(0, blank);
  });
}

static bool Open(const std::string& pack, const ContentBundle& bundle) {
  std::string path = bundle.Path("");
  path.pop_back();
  const std::string folder = Resources::Locate(path);
  if (folder.empty() || !IsWhole(folder)) {
    Log::Warning("The pack ", pack, " is damaged");
    DLCManager::Discard(pack);
    return false;
  }
  ResourceLoader::OpenArtAndSounds(folder);
  return true;
}

void MinigamePacks::Fetch(std::string_view pack, Callback<void(bool)> then) {
  // The name is copied, since the view may be gone when the download ends.
  const auto arrived = [then, name = std::string(pack)](const BundleRef& bundle) {
    then(bundle && Open(name, *bundle));
  };
  App::DLC()->DownloadResource("word_games", pack, App::Configuration()->dlcConfig->version,
                               arrived);
}

SpriteRef MinigamePacks::Icon(std::string_view name) {
  if (!DLCManager::IsAssetAvailable(kFramework)) return nullptr;
  return ResourceLoader::GetSpriteFromBundle(kFramework, name);
}

}  // namespace KVQ::Minigames
